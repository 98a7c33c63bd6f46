/*
 * Starts the survey service with stubs for the user, the feed tab and the submission, then counts
 * the dialogs it schedules or inspects the answers it submits. startApp prepares local storage and
 * the update message before init, since init may act on both at once.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, map, of } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { MessageService } from '@/core/bus/message.service';
import { environment } from '@/core/config/environment';
import { provideTexts } from '@/core/i18n/texts.testing';
import { FakePhone } from '@/core/platform/phone.testing';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { DurationMs } from '@/core/util/dates';
import { UserFeaturesService } from '@/data/store/user/user-features.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { User } from '@/models/user';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { SurveySubmissionService } from '../surveys/survey-submission.service';
import { SurveyService } from './survey.service';

/**
 * The two differ in their country alone, so the country in the answers shows whose they are.
 */
const [mia, oliver] = [227, 381].map((countryId) => ({ countryId, appUser: {} }) as User);

function startApp({ hasAppUpdated = false, hasUnsent = false, postponedForMs = 0, isOnFeed = true } = {}) {
  localStorage.clear();
  // A Date becomes an ISO string in JSON, the form in which the service stores a postponement.
  if (postponedForMs)
    localStorage.setItem('show_nps_survey_on_feed', JSON.stringify(new Date(Date.now() - postponedForMs)));
  const user$ = new BehaviorSubject(mia!);
  const isFeedOpen$ = new BehaviorSubject(isOnFeed);
  const showScheduledCustomDialog = vi.fn();
  const submit = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsService, useValue: new FakeAnalytics() },
      new FakePhone().providers,
      provideTexts(),
      { provide: CustomDialogService, useValue: { showScheduledCustomDialog } },
      { provide: RouterStoreFacade, useValue: { isTabOpen: () => isFeedOpen$ } },
      { provide: SurveySubmissionService, useValue: { hasUnsent: () => hasUnsent, submit } },
      { provide: UserFeaturesService, useValue: { isNpsSurveyEnabled$: user$.pipe(map(() => true)) } },
      { provide: UserStoreFacade, useValue: { userAvailable$: of(mia), userUnfiltered$: user$ } },
    ],
  });
  // Sent before init subscribes, so an offer depends on the message service replaying its latest
  // value.
  TestBed.inject(MessageService).sendOnAppHasUpdated({ hasAppUpdated, fromVersion: '', toVersion: '' });
  const surveyService = TestBed.inject(SurveyService);
  surveyService.init();
  return { surveyService, user$, isFeedOpen$, submit, countOffers: () => showScheduledCustomDialog.mock.calls.length };
}

// The last two rows mark the border: a minute short of 30 days the survey is still put off, at 30
// days it is due again.
it.each([
  [1, {}],
  [0, { hasAppUpdated: true }],
  [0, { hasUnsent: true }],
  [0, { postponedForMs: DurationMs.MONTH_30_DAYS - DurationMs.MINUTE }],
  [1, { postponedForMs: DurationMs.MONTH_30_DAYS }],
])('offers the survey %i times in a run with %o', (count, run) => {
  const { isFeedOpen$, countOffers } = startApp({ ...run, isOnFeed: false });
  expect(countOffers()).toBe(0);
  // Opening the feed a second time must not add an offer.
  for (const isOpen of [true, false, true]) isFeedOpen$.next(isOpen);
  expect(countOffers()).toBe(count);
});

it('tells of the user who has answered, not of the one who was asked', async () => {
  const { surveyService, user$, submit } = startApp();
  // userAvailable$ keeps giving the first user while userUnfiltered$ moves on, so the answers show
  // which of the two streams the service reads.
  user$.next(oliver!);
  await surveyService.submitSurvey(environment.NPS_SURVEY_ID, []);
  const answers = JSON.stringify(submit.mock.calls[0]);
  expect(answers).toContain('United Kingdom');
  expect(answers).not.toContain('Germany');
});
