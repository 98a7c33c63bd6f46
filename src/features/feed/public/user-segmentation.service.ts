import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, combineLatest, map, of, switchMap, take } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { CountryService } from '@/data/api/countries/country.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { AdLocation } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';
import { Country } from '@/models/country';
import { User } from '@/models/user';
import { StudyFieldService } from '../ads/study-field.service';
import { SegmentationProfile, USER_SEGMENTATION_EVENTS_SERVICE } from './user-segmentation-events.service';

/** By number. */
const UserGroupNames: readonly string[] = [
  'Other',
  'Student',
  'Pupil (DE)',
  'Pupil (DE)',
  'Teacher',
  'Trainee',
  'Language Learner',
  'Adult Learner',
];
const TrackedLocations: readonly AdLocation[] = [AdLocation.FLASHCARD, AdLocation.SPACED_REPETITION];

/** Describes the user to the service that chooses partners' offers. */
@Injectable({ providedIn: 'root' })
export class UserSegmentationService {
  private readonly authStore = inject(AuthStore);
  private readonly countryService = inject(CountryService);
  private readonly eventsService = inject(USER_SEGMENTATION_EVENTS_SERVICE);
  private readonly loggerService = inject(LoggerService);
  private readonly onboardingStore = inject(OnboardingStoreToken);
  private readonly platformService = inject(PlatformService);
  private readonly studyFieldService = inject(StudyFieldService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Once, as soon as somebody is logged in and has been through the onboarding. */
  onAppStart(): void {
    const user$ = this.authStore.isUserLoggedIn$.pipe(
      switchMap((isLoggedIn) => (isLoggedIn ? this.onboardingStore.isRunning$ : EMPTY)),
      switchMap((isRunning) => (isRunning ? EMPTY : this.userStoreFacade.user$)),
    );
    combineLatest([user$, this.countryService.getAllCountries()])
      .pipe(
        take(1),
        switchMap(([user, countries]) => this.describe(user, countries)),
      )
      .subscribe({
        next: (profile) => this.eventsService.onAppStart(profile),
        error: (error: unknown) => this.loggerService.warn('The user was not described to the ad network', error),
      });
  }

  onAdViewed(ad: Advertisement, location: AdLocation): void {
    if (!TrackedLocations.includes(location)) return;
    this.loggerService.debug('UserSegmentationService.onAdViewed');
    this.eventsService.onAdViewed(ad);
  }
  onAdClicked(ad: Advertisement): void {
    this.loggerService.debug('UserSegmentationService.onAdClicked');
    this.eventsService.onAdClicked(ad);
  }

  private describe(user: User, countries: readonly Country[]): Observable<SegmentationProfile> {
    const { isIOS, isAndroid } = this.platformService;
    return this.getStudyFieldName(user).pipe(
      map((studyfield) => ({
        platform: isIOS ? 'iOS' : isAndroid ? 'Android' : 'web',
        user_group: UserGroupNames[user.userGroup ?? -1] ?? null,
        language: user.language || null,
        school_type: user.schoolTypeName ?? null,
        degree: user.degree ?? null,
        studyfield,
        country: countries.find(({ id }) => id === user.countryId)?.nameLocalized['en'] ?? null,
        semester: user.studyStartYear ? 2 * (new Date().getFullYear() - user.studyStartYear) : null,
      })),
    );
  }

  /** In English. */
  private getStudyFieldName({ language, studyFieldId, studyFieldName }: User): Observable<string | null> {
    if (studyFieldId === undefined || language === 'en') return of(studyFieldName ?? null);
    return this.studyFieldService
      .getStudyFieldById(studyFieldId)
      .pipe(map(({ nameLocalized }) => nameLocalized['en'] ?? null));
  }
}
