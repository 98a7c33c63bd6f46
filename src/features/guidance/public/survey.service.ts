/*
 * Offers the NPS survey on the feed and passes its answers on for submission. init waits for a
 * user, the news whether the app was updated and an open feed, then offers a dialog: one button
 * stores a postponement, the other opens the survey through the message service. keepAnswers and
 * submitSurvey both pass the responses through addHiddenAnswers, which can add details of the user
 * and the platform, before they hand over to the submission service. Whether it does so depends on
 * a flag that init sets on its way.
 */
import { Injectable, inject } from '@angular/core';
import { EMPTY, combineLatest, filter, first, firstValueFrom, switchMap, tap } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { SurveyStepResponse } from '@/core/bus/survey';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TabName } from '@/core/config/routes';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { DurationMs, millisecondsSince } from '@/core/util/dates';
import { UserFeaturesService } from '@/data/store/user/user-features.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { completeNpsResponses, createNpsSurvey } from '../surveys/nps-survey';
import { SurveySubmissionService } from '../surveys/survey-submission.service';

const SurveyLocation = { NPS: 'nps' } as const;

/** Asks users whom the backend has chosen whether they would recommend the app. */
@Injectable({ providedIn: 'root' })
export class SurveyService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly environment = inject(EnvironmentBase);
  private readonly messageService = inject(MessageService);
  private readonly platformService = inject(PlatformService);
  private readonly routerStoreFacade = inject(RouterStoreFacade);
  private readonly surveySubmissionService = inject(SurveySubmissionService);
  private readonly translationService = inject(TranslationService);
  private readonly userFeaturesService = inject(UserFeaturesService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /**
   * Turns true once init has seen a user and a run without an update, and stays so; until then
   * responses go out as they were given.
   */
  private sendsHiddenAnswers = false;

  /** Whether the user has put the survey off, and is asked on the feed. */
  get showNpsSurveyLater(): boolean {
    const postponedAt = this.browserStorageService.getItemLocalStorage<string>(AppStorageKey.SHOW_NPS_SURVEY_ON_FEED);
    // Put off 29 days ago gives true, 30 days ago gives false; with no stored time it is false as
    // well.
    return !!postponedAt && millisecondsSince(postponedAt) < DurationMs.MONTH_30_DAYS;
  }

  /** Once in each run of the app, and not in the first one after an update, which tells what is new. */
  init(): void {
    if (this.environment.name === 'E2E') return;
    const isFeedOpen$ = this.routerStoreFacade.isTabOpen(TabName.FEED);
    // The order counts: the flag for hidden answers is set before the look at unsent answers, so
    // it also holds for users who get no offer. first(Boolean) then waits for the feed to open,
    // and the second combineLatest checks again whenever the feature or the feed emits. The last
    // first ends the chain after one match, which keeps it to one offer in a run.
    combineLatest([this.userStoreFacade.userAvailable$, this.messageService.onAppHasUpdated()])
      .pipe(
        filter(([, { hasAppUpdated }]) => !hasAppUpdated),
        tap(() => (this.sendsHiddenAnswers = true)),
        // Whoever has answered without a connection is not asked a second time
        switchMap(() => (this.surveySubmissionService.hasUnsent() ? EMPTY : isFeedOpen$.pipe(first(Boolean)))),
        switchMap(() => combineLatest([this.userFeaturesService.isNpsSurveyEnabled$, isFeedOpen$])),
        first(([isEnabled]) => isEnabled && !this.showNpsSurveyLater),
      )
      .subscribe(() => this.offerNpsSurvey());
  }

  /** Opens the survey at once. */
  forceShowNpsSurvey(): void {
    // Clears the postponement, so showNpsSurveyLater turns false whether or not the survey gets
    // answered.
    this.browserStorageService.removeItemLocalStorage(AppStorageKey.SHOW_NPS_SURVEY_ON_FEED);
    this.openNpsSurvey();
  }

  /** For the case that the app ends before the survey does. */
  async keepAnswers(surveyId: string, responses: readonly SurveyStepResponse[]): Promise<void> {
    // The hidden answers are worked out now, so the draft has the same content that a submission
    // at this moment would have.
    this.surveySubmissionService.keepDraft(surveyId, await this.addHiddenAnswers(surveyId, responses));
  }

  async submitSurvey(surveyId: string, responses: readonly SurveyStepResponse[]): Promise<void> {
    await this.surveySubmissionService.submit(surveyId, await this.addHiddenAnswers(surveyId, responses));
  }

  /** The user is not asked again. */
  completeNpsSurvey(): Promise<void> {
    return this.surveySubmissionService.completeNpsSurvey();
  }

  private offerNpsSurvey(): void {
    const properties = { location: SurveyLocation.NPS };
    this.analyticsService.trackEvent({ action: 'survey_dialog_show', properties });
    this.customDialogService.showScheduledCustomDialog(
      {
        imageSource: 'assets/svgs/survey.svg',
        text: this.translationService.get('SURVEY.DIALOG_MESSAGE'),
        buttons: [
          {
            type: CustomDialogButtonType.SECONDARY_ACCENT,
            textTranslationKey: 'SURVEY.MAYBE_LATER',
            // The time stored here is what showNpsSurveyLater compares with; for 30 days it also
            // keeps init from offering the survey.
            handler: () => {
              this.analyticsService.trackEvent({ action: 'survey_decline', properties });
              this.browserStorageService.setItemLocalStorage(
                AppStorageKey.SHOW_NPS_SURVEY_ON_FEED,
                new Date().toISOString(),
              );
            },
          },
          {
            type: CustomDialogButtonType.PRIMARY,
            textTranslationKey: 'GLOBAL.OK',
            handler: () => this.forceShowNpsSurvey(),
          },
        ],
      },
      { backdropDismiss: false },
    );
  }

  /**
   * Sends a message instead of opening the modal itself, so a listener has to do that. The
   * survey's texts are looked up through the callback.
   */
  private openNpsSurvey(): void {
    this.messageService.sendOnOpenSurveyModal({
      survey: createNpsSurvey(this.environment.NPS_SURVEY_ID, (key) => this.translationService.get(key)),
      options: { location: SurveyLocation.NPS, hasRecruitmentPrompt: true },
    });
  }

  /** They tell of the user who has answered, not of the one whom the app has asked. */
  private async addHiddenAnswers(
    surveyId: string,
    responses: readonly SurveyStepResponse[],
  ): Promise<readonly SurveyStepResponse[]> {
    // Read at each call, as the user may have changed since init; the call waits until the stream
    // has a value.
    const user = await firstValueFrom(this.userStoreFacade.userUnfiltered$);
    // Responses come back unchanged without a user, for another survey, or while the flag is
    // unset.
    if (!this.sendsHiddenAnswers || !user || surveyId !== this.environment.NPS_SURVEY_ID) return responses;
    const { isAndroid, isIOS } = this.platformService;
    return completeNpsResponses(responses, user, isAndroid ? 'Android' : isIOS ? 'iOS' : 'Other');
  }
}
