/*
 * Shows the learning modes of a studyset in a row that can be scrolled, and turns clicks into
 * navigation, a session, a quiz or a dialog. The template reads signals derived from the studyset
 * and the connection, while the click handlers read the studyset at the moment of the click and
 * start nothing without one. The render effect and the swipe handler share activeIndex: the first
 * sets it back to 0, the second compares with it to recognize a move forward. What the constructor
 * subscribes to ends with the component.
 */
import { Component, DestroyRef, ElementRef, afterRenderEffect, computed, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, debounceTime, delay, filter, fromEvent, of, startWith, switchMap } from 'rxjs';
import { OfflineService } from '@/core/app-state/offline.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { DeferredTutorialService } from '@/features/guidance/public/deferred-tutorial.service';
import { FlashcardQuizService } from '@/features/quiz-ai/public/flashcard-quiz.service';
import { QuizHistoriesStore } from '@/features/quiz-ai/public/quiz-histories.store';
import { SpacedRepetitionDeferredTutorialAction } from '@/models/spaced-repetition-deferred-tutorial-action';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { DialogConfirmService } from '@/ui/kit/dialog/dialog-confirm.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { SpacedRepetitionMode } from '../learning.types';
import { SpacedRepetitionUtilService } from '../spaced-repetition-util.service';
import { SpacedRepetitionService } from '../spaced-repetition.service';
import { AiLearnModeWidgetComponent } from '../../learn-modes/ai-learn-mode-widget.component';
import { LearnModeType, getLearnModeOrder } from '../../learn-modes/learn-mode-type';
import { PracticeLearnModeWidgetComponent } from '../../learn-modes/practice-learn-mode-widget.component';
import { PracticeProgressUtil } from '../../learn-modes/practice-progress-util';
import { SmartExamAnalyticsService } from '../../learn-modes/smart-exam-analytics.service';
import { SpacedRepetitionLearnModeWidgetComponent } from '../../learn-modes/spaced-repetition-learn-mode-widget.component';

/**
 * Practice, spaced repetition and the quiz all get this same value, so that starts from here can
 * be told from starts elsewhere.
 */
const TRACKING_SOURCE = 'studyset_dashboard_progress';
/** In ms, until the page around has come to rest. */
const HINT_DELAY = 1000;
/** In ms without movement after which a swipe has ended. */
const SWIPE_END = 100;
/**
 * Only the front part of two keys which showInfo() completes, so a search for the full keys does
 * not lead here.
 */
const INFO_TEXTS = 'FLASHCARDS.LEARN_MODES_CAROUSEL.SMART_EXAM';

/**
 * Pairs each tutorial action with the condition for offering it. The functions are called detached
 * from their class and may receive undefined instead of a studyset, so an entry added here has to
 * cope with both.
 */
const Hints = [
  {
    action: SpacedRepetitionDeferredTutorialAction.SPACED_REPETITION_REVIEW_SESSION_IN_FUTURE,
    isDue: SpacedRepetitionUtilService.isReviewDateInTheFuture,
  },
  {
    action: SpacedRepetitionDeferredTutorialAction.SPACED_REPETITION_FIRST_REVIEW_SESSION_AVAILABLE,
    isDue: SpacedRepetitionUtilService.canReview,
  },
];

/** The learning modes of a studyset side by side, each with what has been reached in it. */
@Component({
  selector: 'app-learn-modes-carousel',
  imports: [
    AiLearnModeWidgetComponent,
    ListLayoutComponent,
    PracticeLearnModeWidgetComponent,
    SpacedRepetitionLearnModeWidgetComponent,
  ],
  templateUrl: './learn-modes-carousel.component.html',
  styleUrl: './learn-modes-carousel.component.css',
})
export class LearnModesCarouselComponent {
  /**
   * May be undefined, for instance until the parent has one to hand in; whoever reads it has to
   * check.
   */
  readonly studyset = input<Studyset>();
  readonly isStudysetSynchronized = input(false);
  readonly spacedRepetitionOptionsClick = output();
  readonly learnMoreAboutSmartExamClick = output();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly deferredTutorialService = inject(DeferredTutorialService);
  private readonly dialogConfirmService = inject(DialogConfirmService);
  private readonly flashcardQuizService = inject(FlashcardQuizService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly quizHistoriesStore = inject(QuizHistoriesStore);
  private readonly smartExamAnalyticsService = inject(SmartExamAnalyticsService);
  private readonly spacedRepetitionService = inject(SpacedRepetitionService);
  private readonly translationService = inject(TranslationService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly Mode = LearnModeType;
  /**
   * Counts as online until the service has given its first value.
   */
  protected readonly isOffline = toSignal(inject(OfflineService).isOffline(), { initialValue: false });
  /**
   * A change of connection can change the order, which makes the render effect in the constructor
   * run again.
   */
  protected readonly modes = computed(() => getLearnModeOrder(this.isOffline()));
  protected readonly chunkSize = toSignal(inject(SpacedRepetitionUtilService).getSpacedRepetitionChunkSize());
  protected readonly hasStartedPractice = computed(() => PracticeProgressUtil.shouldShowProgressBar(this.studyset()));
  /**
   * The inner computed() passes on the id only when it differs. A new studyset object with id 5
   * after another with id 5 leaves the running query alone, whereas a change from 5 to 7 makes
   * switchMap drop the old query and start one for 7. Without an id the value becomes undefined.
   */
  protected readonly latestQuizHistory = toSignal(
    toObservable(computed(() => this.studyset()?.id)).pipe(
      switchMap((id) => (id ? this.quizHistoriesStore.latestQuizHistoryByStudysetId$(id) : of(undefined))),
    ),
  );
  /** Place of the card that shows at the start of the row. */
  private activeIndex = 0;

  /**
   * The effect, toObservable() and takeUntilDestroyed() without an argument need an injection
   * context, so offerHints() has to be called from here and not from a later hook.
   */
  constructor() {
    afterRenderEffect(() => {
      // Read only to make the effect depend on it. Without this line the effect would run once and
      // not again when the order changes.
      this.modes();
      // The browser would follow the card that was in front to its new place
      this.row?.scrollTo({ left: 0 });
      // Goes together with the scroll to the start: the scroll event that may follow finds index
      // 0, which is not greater than 0, so no switch is tracked for a move the learner did not
      // make.
      this.activeIndex = 0;
    });
    // Only the row itself tells that it is scrolled
    const scrolls$ = fromEvent(this.host, 'scroll', { capture: true, passive: true });
    // Each scroll event restarts the wait, so a swipe that fires twenty of them leads to one call,
    // 100 ms after the last.
    scrolls$.pipe(debounceTime(SWIPE_END), takeUntilDestroyed()).subscribe(() => this.onSwipeEnd());
    this.offerHints(inject(LoadingService));
  }

  protected startPractice(): void {
    this.loggerService.debug('startPractice()');
    const studyset = this.studyset();
    if (studyset)
      void this.navigationService.navigateToLearnFlashcards(studyset.id, { trackingSource: TRACKING_SOURCE });
  }

  /**
   * Can be awaited, unlike startPractice(), which lets its navigation run on. Without a studyset
   * the promise resolves at once.
   */
  protected async startSpacedRepetition(): Promise<void> {
    this.loggerService.debug('startSpacedRepetition()');
    const studyset = this.studyset();
    if (studyset) await firstValueOrNull(this.spacedRepetitionService.startSpacedRepetition(studyset, TRACKING_SOURCE));
  }
  protected onSpacedRepetitionLearnModeButtonClick(): void {
    this.loggerService.debug('onSpacedRepetitionLearnModeButtonClick()');
    this.openSpacedRepetition(SpacedRepetitionMode.LEARN);
  }
  protected onSpacedRepetitionReviewModeButtonClick(): void {
    this.loggerService.debug('onSpacedRepetitionReviewModeButtonClick()');
    this.openSpacedRepetition(SpacedRepetitionMode.REVIEW);
  }

  /**
   * Needs a connection as well as a studyset; otherwise the click has no effect.
   */
  protected startSmartExam(): void {
    const studyset = this.studyset();
    if (this.isOffline() || !studyset) return;
    this.loggerService.debug('goToQuiz()');
    this.flashcardQuizService.startQuizForStudysetId(studyset.id, TRACKING_SOURCE);
  }
  /**
   * Counts the click at once, but the second event and the message to the parent follow only if
   * the dialog closes with a truthy result. The DestroyRef is passed explicitly because a click
   * handler runs outside the injection context.
   */
  protected showInfo(): void {
    this.smartExamAnalyticsService.trackExamHelpClick();
    this.dialogConfirmService
      .open({
        mainText: this.translationService.get(`${INFO_TEXTS}.INFO_TITLE`),
        helpText: this.translationService.get(`${INFO_TEXTS}.INFO_TEXT`),
        confirmButtonText: this.translationService.get('GLOBAL.LEARN_MORE'),
        cancelButtonText: this.translationService.get('GLOBAL.OK'),
      })
      .afterClosed.pipe(filter(Boolean), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => {
        this.smartExamAnalyticsService.trackOpenHelp();
        this.learnMoreAboutSmartExamClick.emit();
      });
  }

  protected removeHints(): void {
    this.deferredTutorialService.removeAllTooltips();
  }

  /**
   * Shared by the two button handlers, which differ only in the mode. The result is not awaited.
   */
  private openSpacedRepetition(mode: SpacedRepetitionMode): void {
    const studyset = this.studyset();
    if (studyset) void this.spacedRepetitionService.openSpacedRepetitionMode(mode, studyset, TRACKING_SOURCE);
  }

  /**
   * Sets up one independent stream for each entry of Hints, so one hint does not wait for the
   * other. A stream may fire more than once: each change of the studyset or of the loading state
   * that passes the filter offers the action again.
   */
  private offerHints({ isLoading$ }: LoadingService): void {
    // combineLatest() stays silent until both sources have a value, so this start value keeps the
    // hints from depending on a first message of the loading service.
    const isLoadingOverlayShown$ = isLoading$.pipe(startWith(false));
    for (const { action, isDue } of Hints) {
      combineLatest([toObservable(this.studyset), isLoadingOverlayShown$])
        .pipe(
          filter(([studyset, isLoading]) => !isLoading && isDue(studyset)),
          delay(HINT_DELAY),
          takeUntilDestroyed(),
        )
        .subscribe(() => this.deferredTutorialService.onActionsExecutable([action]));
    }
  }

  /**
   * Works out which card is at the start of the row from the distance between the left edges of
   * the first two, which includes any gap. With edges at 16 and 316 the step is 300, and a
   * scrollLeft of 580 gives 1.93, rounded to index 2. Both edges move together while scrolling, so
   * the step stays the same.
   */
  private onSwipeEnd(): void {
    const { row } = this;
    // With fewer than two cards there is no step to divide by, and the method ends below.
    const [first, second] = row?.children ?? [];
    if (!row || !first || !second) return;
    const index = Math.round(
      row.scrollLeft / (second.getBoundingClientRect().left - first.getBoundingClientRect().left),
    );
    // Has to be compared before the next line overwrites the old place. That place is stored in
    // both directions, though only moves forward are tracked: from 0 to 2 sends one event with
    // modes()[2], back to 1 sends none, and on to 2 sends one again.
    const isForward = index > this.activeIndex;
    this.activeIndex = index;
    if (isForward)
      this.analyticsService.trackEvent({
        action: 'studyset_progress_dashboard_switch',
        properties: { location: this.modes()[index] },
      });
  }

  /**
   * Looked up afresh on each use, so no outdated element is kept. Depends on the class name
   * "carousel" in the rendered markup; both callers accept null.
   */
  private get row(): Element | null {
    return this.host.querySelector('.carousel');
  }
}
