/*
 * Runs a practice: shows the store's current card in a swipeable stack, takes ratings and multiple
 * choice answers, and moves on. A rating button only updates the display and starts an animation;
 * updateFlashcardAndContinue tracks the card, stores its rating through applyRating and then moves
 * the session. The component keeps what belongs to one showing of a card, while the store holds
 * the session itself. The end goes through finish, which settles a card still in flight before it
 * shows the result.
 */
import {
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { TrackingSourceQueryParam } from '@/core/analytics/tracking-source';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { DevtoolsActionLabel, DevtoolsService } from '@/core/devtools/devtools.service';
import { LoggerService } from '@/core/errors/logger.service';
import { isOfflineError } from '@/core/errors/offline-mode.error';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FlashcardSessionAdService } from '@/features/feed/public/flashcard-session-ad.service';
import { FlashcardActionsService } from '@/features/flashcards/public/flashcard-actions/flashcard-actions.service';
import { FlashcardContextMenuSelection } from '@/features/flashcards/public/flashcard-actions/flashcard-context-menu-options';
import { FlashcardFilterModalService } from '@/features/flashcards/public/flashcard-filter-modal.service';
import { FeedbackService } from '@/features/guidance/public/feedback.service';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardLocation } from '@/models/flashcard-filter-settings';
import { isAdFlashcard, isStudyFlashcard } from '@/models/flashcard-type';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { AnimatedToastComponent } from '@/ui/widgets/animated-toast/animated-toast.component';
import { FeedbackFooterComponent } from '@/ui/widgets/feedback-footer/feedback-footer.component';
import { PageNavButtonComponent } from '@/ui/widgets/feedback-footer/page-nav-button.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { SwipeableFlashcardComponent } from '../../public/flashcard-stack/swipeable-flashcard.component';
import { FlashcardTransitionRequest, TypedAnswerMode } from '../../public/learning.types';
import { FlashcardsAdService } from '../../public/session/flashcards-ad.service';
import { FlashcardsAnalyticsAccumulatorService } from '../../public/session/flashcards-analytics-accumulator.service';
import { FlashcardsAnalyticsService } from '../../public/session/flashcards-analytics.service';
import { SessionFrameComponent } from '../../public/session/session-frame.component';
import { FlashcardConfirmationService } from '../progress/flashcard-confirmation.service';
import { feedbackStateCountItems } from '../progress/learning-progress';
import { StackedProgressbarComponent } from '../progress/stacked-progressbar.component';
import { PracticeAchievementsService } from '../progress/practice-achievements.service';
import { LearnFlashcardsPageStore } from './learn-flashcards-page.store';

/** In milliseconds: it comes unexpectedly. */
const TOAST_DURATION = 5000;

/** Goes through the cards of a studyset, each of which gets a rating. */
@Component({
  selector: 'app-learn-flashcards-page',
  imports: [
    AnimatedToastComponent,
    FeedbackFooterComponent,
    IconButtonComponent,
    IonButtons,
    ListStateComponent,
    PageNavButtonComponent,
    SessionFrameComponent,
    SpinnerComponent,
    StackedProgressbarComponent,
    SwipeableFlashcardComponent,
    TranslatePipe,
  ],
  providers: [
    FlashcardsAdService,
    FlashcardsAnalyticsAccumulatorService,
    LearnFlashcardsPageStore,
    PracticeAchievementsService,
  ],
  templateUrl: './learn-flashcards-page.component.html',
  styleUrls: ['../../public/session/session-layout.css', './learn-flashcards-page.component.css'],
})
export class LearnFlashcardsPageComponent {
  protected readonly store = inject(LearnFlashcardsPageStore);
  protected readonly achievements = inject(PracticeAchievementsService);
  protected readonly EmoteGif = EmoteGif;
  private readonly analyticsService = inject(AnalyticsService);
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly devtoolsService = inject(DevtoolsService);
  private readonly feedbackService = inject(FeedbackService);
  private readonly flashcardActionsService = inject(FlashcardActionsService);
  private readonly flashcardConfirmationService = inject(FlashcardConfirmationService);
  private readonly flashcardFilterModalService = inject(FlashcardFilterModalService);
  private readonly flashcardSessionAdService = inject(FlashcardSessionAdService);
  /**
   * Provided by this component, so the store injects the same instance: the calls made here and
   * the store's question whether an ad is due reach one object, which lives as long as the page.
   */
  private readonly flashcardsAdService = inject(FlashcardsAdService);
  private readonly flashcardsAnalyticsAccumulatorService = inject(FlashcardsAnalyticsAccumulatorService);
  private readonly flashcardsAnalyticsService = inject(FlashcardsAnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly route = inject(ActivatedRoute);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);
  private readonly frame = viewChild.required(SessionFrameComponent);
  private readonly stack = viewChild(SwipeableFlashcardComponent);

  protected readonly TypedAnswerMode = TypedAnswerMode;
  protected readonly isKeyboardVisible = toSignal(this.appStoreFacade.isKeyboardVisible$);
  protected readonly isLoading = signal(true);
  /**
   * While this is false, rate and goToNext return at once. Going back does not ask it.
   */
  protected readonly canAnimate = signal(false);
  protected readonly progressItems = computed(() =>
    feedbackStateCountItems(this.store.stats(), { isTrashIncluded: true }),
  );
  private readonly isPupil = toSignal(inject(UserStoreFacade).isPupil$);
  /** Stays the same while the card on screen is rated or edited. */
  private readonly presented = computed(() => this.store.currentFlashcard(), {
    // Equal seed and id keep the old object, so what depends on this signal is not reset by an
    // edit or a new rating. The object can therefore be out of date: read the card's content from
    // the store's currentFlashcard.
    equal: (a, b) => a?.seed === b?.seed && a?.id === b?.id,
  });
  /**
   * Can be set by a rating and falls back to the card's own state only with the next showing. If
   * it followed the store's card directly, each update of that card would overwrite it.
   */
  protected readonly currentFeedbackState = linkedSignal(() => this.presented()?.state);
  /** The rating that the card had when it came. */
  private readonly previousState = linkedSignal(() => this.presented()?.state);
  private readonly multipleChoiceState = linkedSignal<unknown, FeedbackState | undefined>({
    source: this.presented,
    // Each new showing begins unanswered, even if it is the same card under another seed.
    computation: () => undefined,
  });
  /** The card that flies out is rated once it has gone, or when the learner goes before. */
  protected cardOnItsWay?: FlashcardTransitionRequest;
  private hasToldOfLostRating = false;
  /**
   * Set once the cards could not be loaded. finish then skips the result and the session ad, since
   * there was no real practice.
   */
  private hasFailed = false;

  constructor() {
    effect(() => {
      // Also a stack that was away while something was loaded
      const stack = this.stack();
      const flashcard = this.presented();
      // Only the stack and the presented card may run this effect again. Signals that the two
      // services read inside would otherwise become dependencies too, and the stack would be told
      // of a new card when none has come.
      untracked(() => {
        if (flashcard) this.flashcardsAdService.setNextAdIfNecessary(flashcard);
        stack?.onNewFlashcard(flashcard);
      });
    });
    this.registerDeveloperAction();
    this.store.loading$.pipe(takeUntilDestroyed()).subscribe(({ loading, error }) => {
      // An error leaves isLoading as it is, because the page is on its way out.
      if (error) this.leaveAfterError(error);
      else this.isLoading.set(loading);
    });
  }

  /**
   * Ionic calls this each time the page becomes active, not just once after creation, so a page
   * that was kept while another lay on top of it tracks a start again.
   */
  ionViewDidEnter(): void {
    this.analyticsService.trackPageView('Flashcards');
    const source = this.route.snapshot.queryParamMap.get(TrackingSourceQueryParam) ?? undefined;
    this.flashcardsAnalyticsService.trackPracticeStartEvent(source);
  }

  protected async finish(left: Promise<unknown>): Promise<void> {
    // Has to come first: it runs synchronously, so the last card is in the accumulator before the
    // quit event reads its counts, and its rating is with the achievements before the result is
    // shown.
    if (this.cardOnItsWay) this.updateFlashcardAndContinue(this.cardOnItsWay);
    this.flashcardsAnalyticsService.trackPracticeQuitEvent(
      this.flashcardsAnalyticsAccumulatorService.getStudiedFlashcardsCountPerGenerationSource(),
    );
    await left;
    try {
      // A failure here is only logged, so that the steps after it still run.
      if (!this.hasFailed) await this.achievements.showResult(this.store.studyset());
    } catch (error) {
      this.loggerService.warn('The result of a practice was not shown', error);
    }
    void this.feedbackService.showCustomAppRating();
    if (this.hasFailed) return;
    this.flashcardSessionAdService.validateFlashcardSessionAdEvent({
      sessionAnswerCount: this.achievements.answerCount,
      feature: TrackedFeature.flashcards,
    });
  }

  /**
   * Stores nothing yet. The rating travels in the request and reaches the store when
   * updateFlashcardAndContinue gets that request. An ad has no state of its own, so its display
   * stays unchanged while the stack still moves on.
   */
  protected rate(feedbackState: FeedbackState): void {
    if (!this.canAnimate()) return;
    if (!isAdFlashcard(this.store.currentFlashcard())) this.currentFeedbackState.set(feedbackState);
    this.stack()?.animateToNextFlashcard({ feedbackState, eventTrackingAction: 'rate_button_click' });
  }
  protected goToNext(): void {
    if (!this.store.currentFlashcard() || !this.canAnimate()) return;
    // A card that is passed without a rating never gets to applyRating, so it is counted here. The
    // feedbackState below is undefined for it, while an answered multiple choice card carries GOOD
    // or BAD.
    this.countAsAnswered();
    this.stack()?.animateToNextFlashcard({
      feedbackState: this.multipleChoiceState(),
      eventTrackingAction: 'next_button_click',
    });
  }
  protected goToPrevious(): void {
    if (this.store.currentFlashcard()) this.stack()?.animateToPreviousFlashcard();
  }

  /**
   * Rates at once, while the card stays on screen. Setting previousState makes the later
   * interaction event report this answer as the state before, and multipleChoiceState tells both
   * goToNext and that event how the question was answered.
   */
  protected onMultipleChoiceAnswered(isCorrect: boolean): void {
    const state = isCorrect ? FeedbackState.GOOD : FeedbackState.BAD;
    this.applyRating(state);
    this.previousState.set(state);
    this.multipleChoiceState.set(state);
  }

  protected updateFlashcardAndContinue(request: FlashcardTransitionRequest): void {
    const flashcard = this.store.currentFlashcard();
    // Compared by identity: a request that has been dealt with, or replaced by a newer one, does
    // nothing. Both the end of the flight and finish may come with the same request, and clearing
    // the field before the work makes the second call harmless.
    if (!flashcard || request !== this.cardOnItsWay) return;
    this.cardOnItsWay = undefined;
    const { feedbackState, eventTrackingAction } = request;
    const answer = this.multipleChoiceState();
    // Tracked before anything moves, because afterwards the current card and previousState belong
    // to another showing. The correctness has three outcomes: undefined without an answer, true
    // for GOOD, false for BAD.
    this.flashcardsAnalyticsService.trackStudyFlashcardInteractEvent({
      flashcard,
      newState: feedbackState,
      previousState: this.previousState(),
      mode: TypedAnswerMode.PRACTICE,
      action: eventTrackingAction,
      isGivenAnswerCorrect: answer === undefined ? undefined : answer === FeedbackState.GOOD,
    });
    this.flashcardsAnalyticsAccumulatorService.trackFlashcardInteraction(flashcard, eventTrackingAction);
    // Going back never rates, whatever the display shows.
    if (feedbackState === 'previous') return this.store.goToPreviousFlashcard();
    // Must precede goToNextFlashcard: applyRating takes the current card from the store and would
    // otherwise rate the one that follows. Cards that are not study cards, such as ads, pass
    // without a rating.
    if (feedbackState !== undefined && isStudyFlashcard(flashcard)) this.applyRating(feedbackState);
    this.store.goToNextFlashcard();
  }

  protected async openContextMenu(): Promise<void> {
    // Taken before the menu opens, so that the actions below apply to the card it was opened for,
    // even if the session has moved during the wait.
    const flashcard = this.store.currentFlashcard();
    const studyset = this.store.studyset();
    if (!flashcard || !studyset) return;
    const { allParentTags } = this.store.tags();
    const previousState = this.previousState();
    try {
      const selection = await this.flashcardActionsService.showContextMenu(
        flashcard,
        studyset,
        FlashcardLocation.LEARN,
      );
      const done = await this.flashcardActionsService.handleContextMenuAction(studyset, flashcard, selection, {
        allParentTags,
        previousState,
      });
      switch (done?.selection) {
        case FlashcardContextMenuSelection.DELETE:
          this.store.removeFlashcard(flashcard.id);
          break;
        case FlashcardContextMenuSelection.MOVE:
          // The card leaves the session at once, without waiting for the reload.
          this.store.removeFlashcard(flashcard.id);
          this.store.reload();
          break;
        case FlashcardContextMenuSelection.HIDE:
          // Hiding is a rating like the others and takes their path: the card flies out, and
          // updateFlashcardAndContinue stores HIDDEN.
          this.stack()?.animateToNextFlashcard({
            feedbackState: FeedbackState.HIDDEN,
            eventTrackingAction: 'hide_click',
          });
          break;
        case FlashcardContextMenuSelection.UNLINK:
          // Without a copy there is nothing to put in the card's place, so the session stays as it
          // is. With one, the session points to the copy before the editor opens it.
          if (!done.result) break;
          this.store.unlinkFlashcard(flashcard.id, done.result);
          void this.navigationService.navigateToEditFlashcard(studyset.id, done.result.id);
      }
    } catch (error) {
      this.loggerService.debug(error);
    }
  }

  protected async openFilter(): Promise<void> {
    const studyset = this.store.studyset();
    if (!studyset) return;
    const { studysetTags, untaggedItemsCount } = this.store.tags();
    const settings = await this.flashcardFilterModalService.showModal({
      studyset,
      showUniversityCreators: !this.isPupil(),
      location: FlashcardLocation.LEARN,
      initialFilterSettings: this.store.filterSettings(),
      studysetTags,
      untaggedItemsCount,
    });
    // Without settings from the modal the running session is kept. Any settings restart the list,
    // even if they equal the old ones.
    if (settings) this.store.changeSettings(settings);
  }

  protected addTag(): void {
    const flashcard = this.store.currentFlashcard();
    const studyset = this.store.studyset();
    if (flashcard && studyset)
      void this.flashcardActionsService.showTagModal(studyset, flashcard, this.store.tags().allParentTags);
  }

  private applyRating(state: FeedbackState): void {
    // Anew for each rating: counts would otherwise lose the old one twice
    const flashcard = this.store.currentFlashcard();
    if (!flashcard) return;
    // A hidden card is stored as such but counts neither as rated nor as answered in the
    // achievements.
    if (state !== FeedbackState.HIDDEN) {
      this.achievements.countRating(state);
      this.countAsAnswered();
    }
    // Not awaited, so the learner can go on while the rating is being saved. False means that it
    // was not kept, and the toast then appears for the first such case only, however many follow.
    void this.store.rate(flashcard, state).then((wasKept) => {
      if (wasKept || this.hasToldOfLostRating) return;
      this.hasToldOfLostRating = true;
      const text = this.translationService.get('FLASHCARDS.RATINGS_SENT_LATER');
      // Below lie the buttons that rate
      void this.utilsService.showToastMessage(text, ToastType.ERROR, ToastPosition.TOP, TOAST_DURATION);
    });
  }

  private countAsAnswered(): void {
    const flashcard = this.store.currentFlashcard();
    const studyset = this.store.studyset();
    // Ads and other cards that are not for study do not count towards the achievements.
    if (flashcard && studyset && isStudyFlashcard(flashcard)) this.achievements.countAnswer(studyset, flashcard.id);
  }

  private registerDeveloperAction(): void {
    const label = DevtoolsActionLabel.SHOW_PRACTICE_RESULT;
    this.devtoolsService.registerAdditionalAction({
      label,
      action: () => {
        const studyset = this.store.studyset();
        return studyset && this.flashcardConfirmationService.showConfirmation(studyset, 0, 10);
      },
    });
    // The service outlives the page, so the action has to be removed or it would keep using a
    // destroyed store. inject works only during construction, which is why this method is called
    // from the constructor.
    inject(DestroyRef).onDestroy(() => this.devtoolsService.unregisterAdditionalAction(label));
  }

  private leaveAfterError(error: unknown): void {
    const text = isOfflineError(error) ? error.type : 'ERROR.ERROR_FLASHCARDS_GET';
    // Set before the alert opens, so that finish sees it however the page is left. The page itself
    // leaves only after the alert has been closed.
    this.hasFailed = true;
    void this.customDialogService.showAlertMessage(text).then(() => this.frame().leave());
  }
}
