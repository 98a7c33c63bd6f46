import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, of } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { USER_SEGMENTATION_EVENTS_SERVICE } from './user-segmentation-events.service';
import { UserSegmentationService } from './user-segmentation.service';

const names = (en: string, de: string) => ({ name_localized: { en, de } });
const answers: Record<string, unknown> = {
  'countries/': { results: [{ id: 227, ...names('Germany', 'Deutschland') }] },
  'study-fields/7': names('Biology', 'Biologie'),
};

it('describes the user to the ad network in English, once, and not during the onboarding', () => {
  const isRunning$ = new BehaviorSubject(true);
  const user$ = new BehaviorSubject({ userGroup: 3, language: 'de', studyFieldId: 7, studyFieldName: 'Biologie' });
  const onAppStart = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      ...new FakePhone().providers,
      { provide: AuthStore, useValue: { isUserLoggedIn$: of(true) } },
      { provide: BaseService, useValue: { get: (path: string) => of(answers[path]) } },
      { provide: OnboardingStoreToken, useValue: { isRunning$ } },
      { provide: USER_SEGMENTATION_EVENTS_SERVICE, useValue: { onAppStart } },
      { provide: UserStoreFacade, useValue: { user$ } },
    ],
  });
  TestBed.inject(UserSegmentationService).onAppStart();
  expect(onAppStart).not.toHaveBeenCalled();
  const user = { ...user$.value, countryId: 227, studyStartYear: new Date().getFullYear() - 2 };
  user$.next(user);
  isRunning$.next(false);
  user$.next({ ...user });
  expect(onAppStart.mock.calls).toEqual([
    [
      {
        platform: 'Android',
        user_group: 'Pupil (DE)',
        language: 'de',
        school_type: null,
        degree: null,
        studyfield: 'Biology',
        country: 'Germany',
        semester: 4,
      },
    ],
  ]);
});
