import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import {
  EMPTY,
  Observable,
  Subject,
  combineLatest,
  filter,
  first,
  map,
  retry,
  startWith,
  switchMap,
  take,
  takeUntil,
  throwIfEmpty,
} from 'rxjs';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { filterDefined, orElse } from '@/core/util/stream-operators';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { FlashcardSessionAdService } from '@/features/feed/public/flashcard-session-ad.service';
import { FlashcardActionsService } from '@/features/flashcards/public/flashcard-actions/flashcard-actions.service';
import { FlashcardContextMenuSelection } from '@/features/flashcards/public/flashcard-actions/flashcard-context-menu-options';
import { FlashcardMode } from '@/features/flashcards/public/flashcard-view/flashcard-mode';
import { DeferredTutorialBaseService } from '@/features/guidance/public/deferred-tutorial.service';
import {
  EXAM_DATE_POPOVER_ANSWER_THRESHOLD,
  ExamDatePopoverService,
} from '@/features/library/public/exam-date-popover/exam-date-popover.service';
import { FlashcardLocation } from '@/models/flashcard-filter-settings';
import { isAdFlashcard } from '@/models/flashcard-type';
import { Studyset } from '@/models/studyset';
import { RecordingTrigger } from '@/models/user-recording';
import { ScreenRecordingService } from '@/session/screen-recording.service';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { LoadingScreenComponent } from '@/ui/kit/loading-screen/loading-screen.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { FlashcardDataServiceDirectory } from '../../public/flashcard-data/flashcard-data-service.directory';
import { SwipeableFlashcardComponent } from '../../public/flashcard-stack/swipeable-flashcard.component';
import {
  CelebrationAction,
  FlashcardTransitionRequest,
  SpacedRepetitionMode,
  TypedAnswerMode,
} from '../../public/learning.types';
import { FlashcardsAdService } from '../../public/session/flashcards-ad.service';
import { FlashcardsAnalyticsAccumulatorService } from '../../public/session/flashcards-analytics-accumulator.service';
import { FlashcardsAnalyticsService } from '../../public/session/flashcards-analytics.service';
import { SessionFrameComponent } from '../../public/session/session-frame.component';
import { CelebrationScreenModalService } from '../celebration-screen/celebration-screen-modal.service';
import { SpacedRepetitionProgressBarComponent } from '../progress-bar/spaced-repetition-progress-bar.component';
import { SpacedRepetitionRatingBarComponent } from '../rating-bar/spaced-repetition-rating-bar.component';
import { PillStatus } from '../repetition-run';
import { FlashcardUpdateState, UnsavedRatingsService } from '../../ratings/unsaved-ratings.service';
import { SpacedRepetitionPageRatingService } from './spaced-repetition-page-rating.service';
import { SpacedRepetitionPageStore } from './spaced-repetition-page.store';

/** In milliseconds, until the studyset is asked for again. */
const RETRY_DELAY = 3000;
/** In milliseconds: a server that is silent must not keep anybody from the end of a session. */
const PATIENCE = 10_000;
/** Nobody ends the attempts after a session. */
const RETRIES_AFTER_SESSION = 10;
/** In milliseconds: it comes unexpectedly. */
const TOAST_DURATION = 5000;

/** A session of spaced repetition: its cards come until each is known, and are then celebrated. */
@Component({
  selector: 'app-spaced-repetition-page',
  imports: [
    ListStateComponent,
    LoadingScreenComponent,
    SessionFrameComponent,
    SpacedRepetitionProgressBarComponent,
    SpacedRepetitionRatingBarComponent,
    SpinnerComponent,
    SwipeableFlashcardComponent,
    TranslatePipe,
  ],
  providers: [
    FlashcardsAdService,
    FlashcardsAnalyticsAccumulatorService,
    SpacedRepetitionPageRatingService,
    SpacedRepetitionPageStore,
  ],
  templateUrl: './spaced-repetition-page.component.html',
  styleUrls: ['../../public/session/session-layout.css', './spaced-repetition-page.component.css'],
})
export class SpacedRepetitionPageComponent {
  protected readonly store = inject(SpacedRepetitionPageStore);
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly celebrationScreenModalService = inject(CelebrationScreenModalService);
  private readonly deferredTutorialService = inject(DeferredTutorialBaseService);
  private readonly examDatePopoverService = inject(ExamDatePopoverService);
  private readonly flashcardActionsService = inject(FlashcardActionsService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardSessionAdService = inject(FlashcardSessionAdService);
  private readonly flashcardsAnalyticsAccumulatorService = inject(FlashcardsAnalyticsAccumulatorService);
  private readonly flashcardsAnalyticsService = inject(FlashcardsAnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly ratingService = inject(SpacedRepetitionPageRatingService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly translationService = inject(TranslationService);
  private readonly unsavedRatingsService = inject(UnsavedRatingsService);
  private readonly utilsService = inject(UtilsService);
  private readonly stack = viewChild(SwipeableFlashcardComponent);

  protected readonly EmoteGif = EmoteGif;
  protected readonly FlashcardMode = FlashcardMode;
  protected readonly PillStatus = PillStatus;
  protected readonly TypedAnswerMode = TypedAnswerMode;
  protected readonly isKeyboardVisible = toSignal(this.appStoreFacade.isKeyboardVisible$);
  protected readonly canAnimate = signal(false);
  protected readonly isAd = computed(() => isAdFlashcard(this.store.currentFlashcard()));
  protected readonly nothingToDoKey = computed(() =>
    this.store.mode() === SpacedRepetitionMode.REVIEW
      ? 'CELEBRATION_SCREEN.REVIEW_COMPLETE'
      : 'FLASHCARDS.LEARN_MODES_CAROUSEL.SPACED_REPETITION.ALL_LEARNED',
  );
  protected isGivenAnswerCorrect: boolean | undefined;
  protected readonly updatingCount = computed(
    () => this.store.progressChunkItems().filter(({ isUpdating }) => isUpdating).length,
  );
  private readonly left$ = new Subject<void>();
  private hasAskedForExam = false;
  /** The card may come back from the editor as another. */
  private isEditing = false;

  constructor() {
    effect(() => {
      // Also a stack that was away while cards were loaded
      const stack = this.stack();
      const presented = this.store.presented();
      untracked(() => stack?.onNewFlashcard(presented?.flashcard));
    });
    toObservable(this.store.isFinished)
      .pipe(
        filter(Boolean),
        switchMap(() => this.celebrate()),
        takeUntil(this.left$),
        takeUntilDestroyed(),
      )
      .subscribe((action) => {
        if (typeof action !== 'string') return;
        this.ratingService.reset();
        this.messageService.sendLearnFlashcardsPageOpenChange(true);
        this.store.startRun(action);
      });
    void inject(ScreenRecordingService).handleScreenRecording(RecordingTrigger.SPACED_REPETITION);
  }

  ionViewDidEnter(): void {
    if (this.isEditing) this.store.refreshCurrentFlashcard();
    this.isEditing = false;
  }

  /** The studyset's page has to show what was learned, once it has been saved. */
  protected finish(): void {
    this.left$.next();
    this.trackQuit();
    this.prepareAd();
    const id = this.store.studysetId();
    if (id !== undefined) this.unsavedRatingsService.whenSettled(id).subscribe((unsaved) => this.refetch(id, unsaved));
  }

  protected rate(request: FlashcardTransitionRequest): void {
    this.deferredTutorialService.removeAllTooltips();
    if (this.canAnimate()) this.stack()?.animateToNextFlashcard(request);
  }
  protected onAnimationToNextFlashcardStarted(request: FlashcardTransitionRequest): void {
    this.ratingService.rate(request, this.isGivenAnswerCorrect);
    this.isGivenAnswerCorrect = undefined;
  }

  protected goToNextFlashcard(): void {
    this.store.goToNextFlashcard();
    // Neither above an advertisement nor above the celebration
    if (this.hasAskedForExam || this.ratingService.answerCount < EXAM_DATE_POPOVER_ANSWER_THRESHOLD) return;
    if (this.isAd() || this.store.isFinished()) return;
    this.hasAskedForExam = true;
    // Somebody may have entered the date elsewhere
    this.studysetsService
      .getStudyset(this.store.studysetId()!, { shouldFetchOnline: true })
      .pipe(orElse<Studyset | undefined>(undefined), filterDefined(), takeUntil(this.left$))
      .subscribe((studyset) => void this.examDatePopoverService.showExamDatePopoverIfApplicable(studyset));
  }

  protected async openContextMenu(): Promise<void> {
    const flashcard = this.store.currentFlashcard();
    const studyset = this.store.studyset();
    if (!flashcard || !studyset) return;
    try {
      const location = FlashcardLocation.SPACED_REPETITION;
      const selection = await this.flashcardActionsService.showContextMenu(flashcard, studyset, location);
      this.isEditing = selection === FlashcardContextMenuSelection.EDIT;
      await this.flashcardActionsService.handleContextMenuAction(studyset, flashcard, selection);
    } catch (error) {
      this.loggerService.debug(error);
    }
  }

  /** Emits how the learner goes on. */
  private celebrate(): Observable<CelebrationAction | boolean> {
    const id = this.store.studysetId()!;
    return this.unsavedRatingsService.whenSettled(id, { patience: PATIENCE }).pipe(
      switchMap(({ length: updateErrorCount }) =>
        this.studysetsService.getStudyset(id).pipe(
          throwIfEmpty(),
          map((studyset) => ({ studyset, updateErrorCount })),
        ),
      ),
      // When the connection comes back, ratings that had been given up come first
      retry({ delay: RETRY_DELAY }),
      take(1),
      switchMap((result) => {
        this.trackQuit();
        const answer$ = this.celebrationScreenModalService.showCelebrationScreenModal(this.store.mode(), {
          ...result,
          totalFlashcardTime: this.ratingService.totalTimeToAnswer,
          flashcardsLearnedInThisSessionCount: this.store.progressChunkItems().length,
        });
        // Waits behind the celebration, so that it comes before the next cards and not above them
        this.prepareAd();
        return answer$;
      }),
    );
  }

  private prepareAd(): void {
    this.flashcardSessionAdService.validateFlashcardSessionAdEvent({
      sessionAnswerCount: this.store.answerCount(),
      feature: TrackedFeature.spacedRepetition,
    });
  }

  private refetch(id: number, unsaved: readonly FlashcardUpdateState[]): void {
    // Without a connection the cards that are there would only go, and they must not go during the next session
    combineLatest([
      this.studysetsService.refetchStudyset(id).pipe(retry({ count: RETRIES_AFTER_SESSION, delay: RETRY_DELAY })),
      this.messageService.onLearnFlashcardsPageOpenChange().pipe(startWith(false)),
    ])
      .pipe(
        first(([, isLearning]) => !isLearning),
        switchMap(() => this.flashcardDataServiceDirectory.getDataServiceForStudysetId(id)?.forceReload() ?? EMPTY),
        orElse<unknown>(undefined),
      )
      .subscribe();
    if (!unsaved.length) return;
    const text = this.translationService.get('FLASHCARDS_SPACED_REPETITION.ERROR_WHILE_UPDATING', {
      count: unsaved.length,
    });
    void this.utilsService.showToastMessage(text, ToastType.ERROR, ToastPosition.BOTTOM, TOAST_DURATION);
  }

  private trackQuit(): void {
    this.flashcardsAnalyticsService.trackSpacedRepetitionQuitEvent({
      complete: this.store.isFinished(),
      mode: this.store.mode(),
      cycleSize: this.store.progressChunkItems().length,
      flashcardsStudied: this.flashcardsAnalyticsAccumulatorService.getStudiedFlashcardsCountPerGenerationSource(),
      duration: this.ratingService.totalTimeToAnswer,
    });
  }
}
