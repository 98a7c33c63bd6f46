/*
 * Runs a survey from the first question to the closing page, with one index as the state from
 * which pages, progress and buttons are derived. The step components report to it as their
 * delegate; each response is stored under the current index, passed on to be kept, and decides
 * whether the user may continue. All ways out meet in closeSurvey, which sends the answers and the
 * events and dismisses the modal. Moving on and the recruitment buttons share one time stamp that
 * filters double taps.
 */
import { Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Survey, SurveyStepResponse, SurveyStepType } from '@/core/bus/survey';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { SurveyService } from '@/features/guidance/public/survey.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ProgressbarMobileComponent } from '@/ui/kit/progressbar-mobile/progressbar-mobile.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { RecruitmentFinishedMessageComponent } from './closing/recruitment-finished-message.component';
import { getResponseProperties } from './survey-response-properties';
import { SurveyStepContainerComponent } from './survey-step-container.component';
import { SurveyStepDelegate } from './survey-step-delegate';

/** Until the browser lies above the page. */
const RECRUITMENT_FINISHED_DELAY = 1000;
/** In milliseconds. The second tap of a double tap is not meant for the page that the first one has opened. */
const DOUBLE_TAP_TIME = 400;

/** Asks one question after the other. However it is closed, the answers given so far are sent. */
@Component({
  selector: 'app-survey-modal',
  imports: [
    ButtonComponent,
    IconButtonComponent,
    IonButtons,
    IonHeader,
    IonTitle,
    IonToolbar,
    ProgressbarMobileComponent,
    RecruitmentFinishedMessageComponent,
    SurveyStepContainerComponent,
    TranslatePipe,
  ],
  templateUrl: './survey-modal.component.html',
  styleUrl: './survey-modal.component.css',
})
export class SurveyModalComponent implements OnInit, SurveyStepDelegate {
  readonly survey = input.required<Survey>();
  /** Where the survey comes from, such as "nps". */
  readonly location = input.required<string>();
  /** Whether the last page invites the user to an interview. */
  readonly hasRecruitmentPrompt = input(false);

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly modalController = inject(ModalController);
  private readonly surveyService = inject(SurveyService);
  private readonly recruitmentLink = inject(EnvironmentBase).RECRUITMENT_LINK;

  /** By the index of their step. */
  private readonly responses = new Map<number, SurveyStepResponse>();
  /**
   * Lets one recruitment event through per survey: whichever of sign-up and cancel comes first.
   */
  private isRecruitmentTracked = false;
  /**
   * Several ways lead to closeSurvey, such as the back button after a tap on close. The answers
   * may go out only once.
   */
  private isClosed = false;
  /** Until the next answer. */
  private continuedAt?: number;

  /** Behind the last question comes the closing page. */
  private readonly index = signal(0);
  protected readonly stepCount = computed(() => this.survey().steps.length);
  /** From the first question to the current page: those that the user can go back to stay as they are. */
  protected readonly openPages = computed(() => {
    const { steps } = this.survey();
    // On the closing page the index lies one past the end, so the list ends with undefined, which
    // the step container shows as the end. With 2 steps and index 2, it holds both steps and
    // undefined.
    return steps.length ? Array.from({ length: this.index() + 1 }, (_, index) => steps[index]) : [];
  });
  /**
   * True on the closing page, not on the last question: with 3 steps, at index 3.
   */
  protected readonly isLastStep = computed(() => this.index() === this.stepCount());
  protected readonly canGoBack = computed(() => this.index() !== 0 && !this.isLastStep());
  /**
   * Counts from 1 and stops at the number of steps, so that the closing page after 3 questions
   * still shows 3.
   */
  protected readonly activeStepCount = computed(() => Math.min(this.index() + 1, this.stepCount()));
  /**
   * Index 1 of 4 steps gives 25, the closing page 100. Without steps, 0 / 0 is NaN, which the last
   * part turns into 0.
   */
  protected readonly progress = computed(() => Math.min((100 * this.index()) / this.stepCount(), 100) || 0);
  protected readonly isContinueDisabled = signal(false);
  protected readonly showActions = signal(true);

  constructor() {
    goBackWithBackButton(() => {
      // Leaving from the closing page counts as finished, from any question as cancelled.
      if (this.canGoBack()) this.back();
      else this.closeSurvey(!this.isLastStep());
      return true;
    });
  }

  /**
   * Required inputs cannot be read in the constructor yet, so the first step is set up here.
   */
  ngOnInit(): void {
    this.showStep();
    this.analyticsService.trackEvent({ action: 'survey_start', properties: { location: this.location() } });
  }

  onSurveyStepResponse(response: SurveyStepResponse): void {
    const { type, choicesResponse, singleRatingResponse } = response;
    // A choice can be taken back, and then a response arrives that holds no chosen option.
    // Multiple ratings need no check, as their component sends only complete sets.
    const isMissing =
      (type === SurveyStepType.MULTIPLE_CHOICE && !choicesResponse?.choices.some(({ isSelected }) => isSelected)) ||
      (type === SurveyStepType.SINGLE_RATING && singleRatingResponse === undefined);
    this.isContinueDisabled.set(isMissing);
    // Stored by index, so that an answer changed after going back replaces the earlier one.
    this.responses.set(this.index(), response);
    // Whoever has answered means the next tap, however soon it follows. Without this, a quick
    // answer would have its tap on continue ignored.
    this.continuedAt = undefined;
    void this.surveyService.keepAnswers(this.survey().gid, this.getResponses());
  }
  getEarlierResponse(): SurveyStepResponse | undefined {
    return this.responses.get(this.index());
  }

  protected continue(): void {
    if (this.isDoubleTap()) return;
    // Also noted when the closing page opens, so that its recruitment buttons ignore the second
    // tap.
    this.continuedAt = performance.now();
    if (this.isLastStep()) return this.closeSurvey(false);
    this.index.update((index) => index + 1);
    this.showStep();
  }
  protected back(): void {
    // Callers must check canGoBack first, as nothing here keeps the index from falling below 0.
    this.index.update((index) => index - 1);
    // The user got past this question before, so its answer suffices. showStep would disable the
    // button again.
    this.isContinueDisabled.set(false);
  }
  protected close(): void {
    if (this.hasRecruitmentPrompt() && this.isLastStep()) this.trackRecruitment('cancel');
    this.closeSurvey(!this.isLastStep());
  }

  protected finishRecruitment(): void {
    // Once a sign-up or a cancel is tracked, further taps do not open the link again.
    if (this.isDoubleTap() || this.isRecruitmentTracked) return;
    this.trackRecruitment('sign_up');
    void this.inAppBrowserService.openLink(this.recruitmentLink, () => {
      void this.customDialogService.showAlertMessage('ERROR.ERROR_OPEN_LINK');
      this.closeSurvey(false);
    });
    setTimeout(() => this.showActions.set(false), RECRUITMENT_FINISHED_DELAY);
  }
  protected cancelRecruitment(): void {
    if (this.isDoubleTap()) return;
    this.closeSurvey(false);
    // Does nothing if the sign-up was tracked before.
    this.trackRecruitment('cancel');
  }

  /**
   * An arrow function, so that it keeps its this when it is handed on as a callback.
   */
  protected readonly finish = (): void => this.closeSurvey(false);

  private closeSurvey(isCancelled: boolean): void {
    if (this.isClosed) return;
    // Set before anything is sent, so that a second call ends at the check above.
    this.isClosed = true;
    const responses = this.getResponses();
    const location = this.location();
    for (const response of responses) {
      const properties = { location, ...getResponseProperties(response) };
      this.analyticsService.trackEvent({ action: 'survey_response', properties });
    }
    // Not awaited: the modal closes without waiting for the submission.
    void this.surveyService.submitSurvey(this.survey().gid, responses);
    this.analyticsService.trackEvent({ action: 'survey_finish', properties: { location, cancelled: isCancelled } });
    void this.modalController.dismiss();
  }
  private getResponses(): readonly SurveyStepResponse[] {
    // A map keeps the order of insertion, so the entries are sorted by step. The numbers are
    // subtracted because the default sort compares text and would put 10 before 2.
    return [...this.responses].sort(([a], [b]) => a - b).map(([, response]) => response);
  }

  private isDoubleTap(): boolean {
    // With no time stamp, the tap counts. After a tap on continue, one 250 ms later is ignored and
    // one 450 ms later goes through.
    return this.continuedAt !== undefined && performance.now() - this.continuedAt < DOUBLE_TAP_TIME;
  }

  /**
   * Disables the button until an answer comes. On the closing page there is no step, so the button
   * stays enabled.
   */
  private showStep(): void {
    const step = this.survey().steps[this.index()];
    // What one could write may stay unsaid
    this.isContinueDisabled.set(!!step && step.type !== SurveyStepType.FREE_TEXT);
  }

  private trackRecruitment(action: 'sign_up' | 'cancel'): void {
    if (this.isRecruitmentTracked) return;
    this.isRecruitmentTracked = true;
    this.analyticsService.trackEvent({ action: 'survey_interviews_sign_up', properties: { action } });
  }
}
