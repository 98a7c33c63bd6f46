/*
 * Takes a quiz from the choice of its settings to its start. Each change in the filter dialog runs
 * through prepareQuiz, which answers from a FlashcardSupply or fetches new cards and reports their
 * number back to the dialog. Once the user confirms, begin stores the quiz in currentQuiz, and
 * only then does the navigation to its page follow. A restart skips the dialog and fetches again
 * with the settings of the current quiz.
 */
import { Injectable, inject, signal } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  combineLatest,
  defer,
  distinctUntilChanged,
  firstValueFrom,
  map,
  of,
  retry,
  skip,
  startWith,
  switchMap,
  tap,
  throwIfEmpty,
  timer,
} from 'rxjs';
import { OfflineService } from '@/core/app-state/offline.service';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { TranslationService } from '@/core/i18n/translation.service';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import {
  FilterDialogDynamicUpdate,
  QuizFilterModalBaseService,
} from '@/features/flashcards/public/flashcard-filter-modal.service';
import { createAnswerShuffleOrder } from '@/features/learning/public/session/answer-shuffle-order';
import { FeedbackStateFilterConverter } from '@/models/feedback-state-filter';
import { Flashcard } from '@/models/flashcard';
import { FlashcardChunk } from '@/models/flashcard-chunk';
import {
  FlashcardFilterSettings,
  FlashcardLocation,
  areFilterSettingsEqual,
  getDefaultFilterSettings,
  isExamAiOnly,
} from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { FlashcardQuestionType } from '@/models/flashcard-question-type';
import { QuizQuantityLimits, getSmartExamQuestionCount } from '@/models/quiz-quantity-limits';
import { Studyset } from '@/models/studyset';
import { TagContentType } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { DialogSimpleService } from '@/ui/kit/dialog/dialog-simple.service';
import { QuizTrackingService } from './quiz-tracking.service';

const { DEFAULT_QUIZ_QUANTITY, MAX_AI_POWERED_QUANTITY, MAX_QUIZ_QUANTITY, MIN_QUIZ_QUANTITY } = QuizQuantityLimits;
/** An exam by the AI alone chooses its sources from so many cards. */
const EXAM_ONLY_FETCH_QUANTITY = 4 * MAX_AI_POWERED_QUANTITY;
/** In milliseconds. */
const RETRY_DELAY = 5000;

/** What was chosen, and the cards for it. */
export interface Quiz {
  readonly studyset: Studyset;
  readonly settings: FlashcardFilterSettings;
  /**
   * For an exam by the AI alone these can outnumber settings.quantity, because getNeededCount then
   * asks for a larger choice of sources.
   */
  readonly flashcards: readonly Flashcard[];
}

/** Starts a quiz about the flashcards of a studyset: the user chooses what it asks, and then takes it. */
@Injectable({ providedIn: 'root' })
export class FlashcardQuizService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly dialogSimpleService = inject(DialogSimpleService);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly offlineService = inject(OfflineService);
  private readonly quizFilterModalService = inject(QuizFilterModalBaseService);
  private readonly quizTrackingService = inject(QuizTrackingService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);
  private readonly translationService = inject(TranslationService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** The one that was started last. Its page cannot do without. */
  readonly currentQuiz = signal<Quiz | undefined>(undefined);

  constructor() {
    const userId$ = inject(AuthStore).authData$.pipe(map((data) => data?.id));
    // The order matters: distinctUntilChanged first drops repeated data of the same user, then
    // skip passes over the id found at the start. What is left are real changes of the user, a
    // logout included, and each of them removes the quiz.
    userId$.pipe(distinctUntilChanged(), skip(1)).subscribe(() => this.currentQuiz.set(undefined));
  }

  startQuizForStudysetId(studysetId: number, trackingSource: string): void {
    this.studysetsService
      .fetchStudysetIfNecessary(studysetId)
      .pipe(switchMap(() => this.startQuiz(studysetId, trackingSource)))
      // Its failure has led to the library already
      .subscribe({ error: (error: unknown) => this.loggerService.warn('No quiz could be started:', error) });
  }

  /** The same quiz with other cards. Fails when they do not load. */
  restartQuizWithPreviousSettings(): Observable<unknown> {
    // The current quiz is read on subscription and not when the method is called, and nothing is
    // fetched before that. A quiz must have been started, since the assertion does not check for
    // undefined. If the request fails, tap does not run and the quiz stays as it was.
    return defer(() => {
      const { studyset, settings } = this.currentQuiz()!;
      return this.fetchFlashcards(studyset, settings).pipe(
        tap(({ flashcards }) => this.begin({ studyset, settings, flashcards }, 'restart')),
      );
    });
  }

  private async startQuiz(studysetId: number, trackingSource: string): Promise<void> {
    // Waits until all three have given a value and takes just these. What changes in the stores
    // later does not reach the open dialog.
    const { studyset, isPupil, tags } = await firstValueFrom(
      combineLatest({
        studyset: this.studysetsStoreFacade.studysetById(studysetId),
        isPupil: this.userStoreFacade.isPupil$,
        tags: this.tagsStoreFacade.tags(studysetId, TagContentType.FLASHCARDS),
      }),
    );
    const location = FlashcardLocation.QUIZ;
    // A small studyset lowers the preset: with 3 cards the dialog starts at 3 if the default is
    // higher.
    const quantity = Math.min(DEFAULT_QUIZ_QUANTITY, studyset.flashcardCount);
    const initialFilterSettings = getDefaultFilterSettings(location, quantity);
    // A BehaviorSubject hands its value to whoever subscribes, so the cards for the initial
    // settings are fetched before the user has changed anything.
    const settings$ = new BehaviorSubject(initialFilterSettings);
    // Made anew for each dialog, so cards of an earlier dialog or another studyset cannot get into
    // this one.
    const supply = new FlashcardSupply();
    this.quizTrackingService.trackQuizSettingsOpen(trackingSource);
    const settings = await this.quizFilterModalService.showModal(
      {
        studyset,
        location,
        initialFilterSettings,
        showUniversityCreators: !isPupil,
        studysetTags: tags.studysetTags,
        untaggedItemsCount: tags.untaggedItemsCount,
        quantityBounds: {
          minQuantity: MIN_QUIZ_QUANTITY,
          maxQuantity: Math.min(MAX_QUIZ_QUANTITY, studyset.flashcardCount),
        },
      },
      {
        // Of several changes the last one counts
        dynamicUpdate$: settings$.pipe(switchMap((changed) => this.prepareQuiz(studyset, changed, supply))),
        setFilterSettings: (changed) => settings$.next(changed),
        destroy: () => settings$.complete(),
      },
    );
    // Without settings nothing has begun: currentQuiz keeps what it held before, and the user
    // stays on the page.
    if (!settings) return;
    this.begin({ studyset, settings, flashcards: supply.take(settings) }, 'first_start');
    await this.navigationService.navigateToFlashcardQuiz(studysetId, trackingSource);
  }

  /** Sees to the cards while the user still chooses, and says how many there are. */
  private prepareQuiz(
    studyset: Studyset,
    settings: FlashcardFilterSettings,
    supply: FlashcardSupply,
  ): Observable<FilterDialogDynamicUpdate> {
    // Enough cards are answered at once, with no request and no loading state, for example when
    // the user lowers the quantity.
    if (supply.isEnoughFor(settings)) return of(supply.describe(settings));
    // The old cards go before the request starts, so that take cannot return cards of the former
    // settings while the new ones are loading.
    supply.clear();
    return this.fetchFlashcards(studyset, settings).pipe(
      map((chunk) => {
        supply.fill(settings, chunk);
        return supply.describe(settings);
      }),
      // Nobody has to change the settings to try again
      retry({
        // There is no limit to the attempts: every 5 seconds the request is made again until it
        // succeeds or switchMap drops it for newer settings. Attempts count from 1, so only the
        // first failure opens a dialog, while each one is logged. As startWith comes after retry,
        // the loading state is sent once and holds through the pauses.
        delay: (error: unknown, attempt) => {
          this.loggerService.warn('The cards of a quiz could not be fetched:', error);
          if (attempt === 1) void this.tellFailure();
          return timer(RETRY_DELAY);
        },
      }),
      startWith({ isLoading: true, isButtonDisabled: true }),
    );
  }

  /**
   * The order mode is overridden for the request alone; the settings kept with the quiz remain
   * those of the user. A request that completes without a value becomes an error through
   * throwIfEmpty, so that prepareQuiz tries again and a restart fails visibly instead of ending in
   * silence.
   */
  private fetchFlashcards(studyset: Studyset, settings: FlashcardFilterSettings): Observable<FlashcardChunk> {
    const randomly = { ...settings, orderMode: FlashcardOrderMode.RANDOM };
    return this.flashcardsProxyService
      .getInitialFlashcards(studyset.id, randomly, { quantity: getNeededCount(settings) })
      .pipe(throwIfEmpty());
  }

  /**
   * Shared by first start and restart, so both set the same state and are tracked alike; only the
   * intent differs. Cards for which no shuffle order is created get an empty list in the
   * dictionary.
   */
  private begin(quiz: Quiz, intent: 'first_start' | 'restart'): void {
    const { settings, flashcards } = quiz;
    // Before the cards: their view reads the order once
    this.flashcardsStoreFacade.setShuffleOrderDictionary(
      Object.fromEntries(flashcards.map((flashcard) => [flashcard.id, createAnswerShuffleOrder(flashcard) ?? []])),
    );
    this.currentQuiz.set(quiz);
    // Settings without a quantity count as asking all the cards: 12 cards and no quantity are
    // tracked as 12.
    const { quantity = flashcards.length, questionTypes = [] } = settings;
    this.quizTrackingService.trackQuizSessionStart({
      flashcards,
      feedbackStateFilter: FeedbackStateFilterConverter.toArray(settings.feedbackStateFilter),
      creatorMode: settings.creatorMode,
      filterTagId: settings.filterTagIds,
      quantity,
      included_question_types: questionTypes.join(', '),
      freeanswer_number_questions: questionTypes.includes(FlashcardQuestionType.EXAM_AI)
        ? getSmartExamQuestionCount(quantity, { isOnlyExamType: isExamAiOnly(settings) })
        : 0,
      intent,
    });
  }

  private async tellFailure(): Promise<void> {
    const isOffline = await firstValueFrom(this.offlineService.isOffline());
    // Being offline is not tracked as an error of the request; the user still gets a dialog, with
    // a text of its own.
    if (!isOffline) this.analyticsService.trackEvent({ action: 'quiz_fetch_flashcards_error' });
    this.dialogSimpleService.open({
      mainText: this.translationService.get(
        isOffline ? OfflineErrorType.INTERNET_CONNECTION_REQUIRED : 'ERROR.ERROR_FLASHCARDS_GET',
      ),
      buttonText: this.translationService.get('GLOBAL.OK'),
    });
  }
}

/** The cards for the settings of one dialog. Who only changes their number gets some of those that are there. */
class FlashcardSupply {
  private fetched?: FlashcardChunk & { readonly settings: FlashcardFilterSettings };

  /**
   * Compares everything but the quantity, then the number of cards. Say 20 of 50 matching cards
   * were fetched: a wish for 10 is met, as min(10, 50) is 10, but one for 30 is not. If only 12
   * cards match and all are here, 30 is met too, because min(30, 12) is 12 and another request
   * could not bring more.
   */
  isEnoughFor(settings: FlashcardFilterSettings): boolean {
    if (!this.fetched) return false;
    const { flashcards, totalCount, settings: previous } = this.fetched;
    const { quantity } = settings;
    return (
      areFilterSettingsEqual({ ...previous, quantity }, settings) &&
      flashcards.length >= Math.min(getNeededCount(settings), totalCount)
    );
  }
  clear(): void {
    this.fetched = undefined;
  }
  fill(settings: FlashcardFilterSettings, chunk: FlashcardChunk): void {
    // The settings are kept beside the chunk, as isEnoughFor needs to know what the cards were
    // fetched for.
    this.fetched = { ...chunk, settings };
  }
  /**
   * Returns the first cards up to the needed count, fewer if there are fewer, and an empty list
   * after clear or before the first fill.
   */
  take(settings: FlashcardFilterSettings): readonly Flashcard[] {
    return this.fetched?.flashcards.slice(0, getNeededCount(settings)) ?? [];
  }

  /**
   * Counts what take would hand out, so the dialog and the quiz that follows agree. If 40 cards
   * are there for an exam by the AI alone and the user wants 5, the quantity shown is 5. The upper
   * bound comes from totalCount and not from the fetched cards, otherwise nobody could raise the
   * number beyond the last request.
   */
  describe(settings: FlashcardFilterSettings): FilterDialogDynamicUpdate {
    const { length } = this.take(settings);
    return {
      isLoading: false,
      isButtonDisabled: length < MIN_QUIZ_QUANTITY,
      explainerTranslationKey: getExplainer(length),
      // Of an exam by the AI alone more cards are there than it asks
      quantity: Math.min(length, settings.quantity ?? length),
      maxQuantity: Math.min(MAX_QUIZ_QUANTITY, this.fetched?.totalCount ?? 0),
    };
  }
}

function getNeededCount(settings: FlashcardFilterSettings): number {
  // An exam by the AI alone ignores the chosen quantity. Otherwise the default stands in only for
  // a missing quantity; a 0 would stay 0.
  return isExamAiOnly(settings) ? EXAM_ONLY_FETCH_QUANTITY : (settings.quantity ?? DEFAULT_QUIZ_QUANTITY);
}

function getExplainer(flashcardCount: number): string | undefined {
  // Enough cards need no explanation. Below the minimum, a few cards and none at all get different
  // texts.
  if (flashcardCount >= MIN_QUIZ_QUANTITY) return undefined;
  return flashcardCount ? 'FLASHCARD_QUIZ.NOT_ENOUGH_FLASHCARDS_IN_FILTER' : 'FLASHCARD_QUIZ.NO_FLASHCARDS';
}
