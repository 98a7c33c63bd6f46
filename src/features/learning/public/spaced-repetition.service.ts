/*
 * Switches spaced repetition on and off for a studyset, opens its sessions, fetches their cards
 * and sends the ratings. A start runs through the instructions, the switch and the opening of a
 * first session, in this order, because openSpacedRepetitionMode turns away a studyset that is not
 * switched on. Before a switch or a session the studyset is put into the store if it is missing
 * there. Two things are remembered between calls: whether a start is under way, and, in local
 * storage, whether there has ever been a session.
 */
import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  defaultIfEmpty,
  defer,
  finalize,
  map,
  of,
  retry,
  switchMap,
  take,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { Json } from '@/core/util/key-mapping';
import { firstValueOrNull, switchToVoidOnce, voidOnce$ } from '@/core/util/stream-operators';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardChunk } from '@/models/flashcard-chunk';
import {
  FlashcardFilterSettings,
  FlashcardLocation,
  getDefaultFilterSettings,
} from '@/models/flashcard-filter-settings';
import { FlashcardOrderModeConverter } from '@/models/flashcard-order-mode';
import { Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { NavigationService } from '@/session/navigation.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SpacedRepetitionMode } from './learning.types';
import { FlashcardsAnalyticsService } from './session/flashcards-analytics.service';
import {
  InstructionScreenId,
  InstructionScreenModalService,
} from '../spaced-repetition/instruction-screen/instruction-screen-modal.service';
import { SpacedRepetitionSettingsService } from '../spaced-repetition/spaced-repetition-settings.service';
import { SpacedRepetitionUtilService } from './spaced-repetition-util.service';

/**
 * The public methods that accept a missing studyset answer without a request.
 */
type MaybeStudyset = Studyset | null | undefined;

export interface SpacedRepetitionPaging {
  /** Cards in the session; the server decides when it is absent. */
  readonly quantity?: number;
  /**
   * Sent as sr_mode, for example "review".
   */
  readonly spacedRepetitionMode: SpacedRepetitionMode;
}

export interface SpacedRepetitionRating {
  /** One of the four ratings of spaced repetition. */
  readonly state: FeedbackState;
  /** "00:01:05" */
  readonly timeToAnswer: string;
  /** Whether the session has brought the card to its end. */
  readonly isFirstLearned?: boolean;
}

/**
 * The count is of repeats after the first attempt. If all three fail, the error reaches the
 * subscriber after two waits, 4 seconds in all, plus the time of the requests.
 */
const RATING_RETRIES = { count: 2, delay: 2000 };

/** The phone's side of spaced repetition: which cards come when is up to the server. */
@Injectable({ providedIn: 'root' })
export class SpacedRepetitionService {
  private readonly baseService = inject(BaseService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly spacedRepetitionSettingsService = inject(SpacedRepetitionSettingsService);
  private readonly instructionScreenModalService = inject(InstructionScreenModalService);
  private readonly flashcardsAnalyticsService = inject(FlashcardsAnalyticsService);
  private readonly navigationService = inject(NavigationService);
  private readonly loadingService = inject(LoadingService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly loggerService = inject(LoggerService);
  private readonly utilsService = inject(UtilsService);
  /**
   * True from the subscription to a start until that start ends in whatever way. The service is a
   * singleton, so this holds for all buttons together.
   */
  private isStarting = false;

  /** What a learn mode's button does. Emits once when it is done. */
  performSpacedRepetitionAction(
    action: 'start' | SpacedRepetitionMode,
    studyset: MaybeStudyset,
    trackingSource: string,
  ): Observable<void> {
    if (!studyset) {
      this.loggerService.warn('studyset undefined, should not happen');
      return voidOnce$;
    }
    // A start ends without a value when the learner goes back, when there is progress already,
    // when it fails or when another one is running. The default turns each of these into one
    // emission, so callers can wait for it.
    if (action === 'start')
      return this.startSpacedRepetition(studyset, trackingSource).pipe(defaultIfEmpty(undefined), switchToVoidOnce());
    // An async method runs as soon as it is called; defer holds it back until somebody subscribes.
    // A failed navigation reaches the subscriber as an error.
    return defer(() => this.openSpacedRepetitionMode(action, studyset, trackingSource));
  }

  /** Emits the studyset when a first session has been opened. Tells the learner when it fails. */
  startSpacedRepetition(studyset: Studyset, trackingSource: string): Observable<Studyset> {
    // Deferred so that the flag is checked and set on subscription, not when the observable is
    // merely created.
    return defer(() => {
      // A second tap would bring the instructions once more
      if (this.isStarting) return EMPTY;
      // Cleared by the finalize below, which also runs on an error or when the subscriber leaves.
      // A second tap gets EMPTY without that finalize, so it cannot clear the flag of the start
      // still running.
      this.isStarting = true;
      return this.showInstructionScreenIfApplicable().pipe(
        switchMap((goesOn) => (goesOn ? this.activateSpacedRepetition(studyset) : EMPTY)),
        catchError((error: unknown) => {
          // Reached when the instructions or the switching on fail. After the alert the stream
          // ends empty, which to a caller looks the same as a learner who went back.
          this.loggerService.error('Spaced repetition could not be started:', error);
          this.utilsService.alertAboutError(error);
          return EMPTY;
        }),
        take(1),
        switchMap(async (activated) => {
          // The array stands for no or one emission and is flattened by the next switchMap. With
          // learnedCount 3 and the other counts 0 the sum is 3, so the result is empty and no
          // session opens.
          if (SpacedRepetitionUtilService.isStudysetWithSpacedRepetitionProgress(activated)) return [];
          // It has to be the studyset that came back from the switch: the one passed in may still
          // say that spaced repetition is off and would be turned away.
          await this.openSpacedRepetitionMode(SpacedRepetitionMode.LEARN, activated, trackingSource, {
            isFirstStart: true,
          });
          return [activated];
        }),
        switchMap((opened) => opened),
        finalize(() => (this.isStarting = false)),
      );
    });
  }

  /** Emits whether the learner wants to go on. */
  showInstructionScreenIfApplicable(): Observable<boolean> {
    // Only a plain true goes on. Instructions that are closed with undefined, or that end without
    // a value, count as a no.
    return defer(() =>
      this.instructionScreenModalService.shouldShowInstructionScreenModal(InstructionScreenId.SPACED_REPETITION)
        ? this.instructionScreenModalService.showModal(InstructionScreenId.SPACED_REPETITION)
        : of(true),
    ).pipe(
      map((goesOn) => goesOn === true),
      defaultIfEmpty(false),
    );
  }

  activateSpacedRepetition(studyset: Studyset): Observable<Studyset> {
    // Emitted unchanged and without a request, so a start goes on with it as if it had just been
    // switched on.
    if (studyset.isSpacedRepetitionStarted) {
      this.loggerService.warn('spaced repetition already activated, should not happen');
      return of(studyset);
    }
    return this.switchSpacedRepetition(studyset, true);
  }

  async openSpacedRepetitionMode(
    mode: SpacedRepetitionMode,
    studyset: Studyset,
    trackingSource: string,
    { isFirstStart = false }: { readonly isFirstStart?: boolean } = {},
  ): Promise<void> {
    // The promise still resolves, so a caller cannot tell from it that no page was opened.
    if (!studyset.isSpacedRepetitionStarted) {
      this.loggerService.warn('spaced repetition not yet enabled, should not happen');
      return;
    }
    // The call also writes the note, so it comes after the check above, which would otherwise use
    // it up without a session. The first session ever wins over the first in a studyset; a later
    // session that is not a first start has no intent.
    const intent = this.noteFirstSessionEver() ?? (isFirstStart ? 'first_time_in_the_studyset' : undefined);
    // Awaited because the page that opens next reads the studyset from the store.
    await firstValueOrNull(this.provideStudyset(studyset));
    if (mode === SpacedRepetitionMode.LEARN)
      await this.navigationService.navigateToLearnSpacedRepetition(studyset.id, trackingSource);
    else await this.navigationService.navigateToReviewSpacedRepetition(studyset.id, trackingSource);
    // Comes after the navigation, so a session that could not be opened is not tracked.
    this.flashcardsAnalyticsService.trackSpacedRepetitionStartEvent(studyset, { source: trackingSource, mode, intent });
  }

  /** The progress stays where it is. Answers the studyset as it is then. */
  async pauseSpacedRepetition(studyset: MaybeStudyset): Promise<Studyset | undefined> {
    if (!studyset) return undefined;
    // Tracked before the request, so a pause counts even if the server does not take it.
    this.flashcardsAnalyticsService.trackPauseSpacedRepetitionEvent();
    return (await firstValueOrNull(this.switchSpacedRepetition(studyset, false))) ?? undefined;
  }

  /** The new cards of the next session. */
  getFlashcardsToLearn(studyset: Pick<Studyset, 'id'>): Observable<FlashcardChunk> {
    return this.getSessionFlashcards(studyset.id, SpacedRepetitionMode.LEARN);
  }
  /** The cards due in the next session. */
  getFlashcardsToReview(studyset: Pick<Studyset, 'id'>): Observable<FlashcardChunk> {
    return this.getSessionFlashcards(studyset.id, SpacedRepetitionMode.REVIEW);
  }
  getFlashcards(
    studysetId: number,
    { feedbackStateFilter, orderMode }: FlashcardFilterSettings,
    { quantity, spacedRepetitionMode }: SpacedRepetitionPaging,
  ): Observable<FlashcardChunk> {
    // Gives undefined instead of false, which leaves the parameter out of the query: without
    // hidden cards there is no s_trash at all, not s_trash=false.
    const orNothing = (state: FeedbackState) => feedbackStateFilter[state] || undefined;
    const params = {
      sr_mode: spacedRepetitionMode,
      quantity,
      all: true,
      order: FlashcardOrderModeConverter.toBackendString(orderMode),
      s_bad: orNothing(FeedbackState.BAD),
      s_medium: orNothing(FeedbackState.MEDIUM),
      s_good: orNothing(FeedbackState.GOOD),
      s_trash: orNothing(FeedbackState.HIDDEN),
      s_unseen: orNothing(FeedbackState.UNRATED),
    };
    // The page number stands after the spread, so the chunk is page 1 whatever the answer says.
    return this.baseService
      .get<Json>(`studysets/${studysetId}/flashcards/`, { params, version: '2.1' })
      .pipe(map((page) => FlashcardChunk.fromJson({ ...page, page: 1 })));
  }

  /** Tries three times. Emits the card as the server has planned it anew. */
  updateFlashcardState(
    studysetId: number,
    flashcardId: number,
    { state, timeToAnswer, isFirstLearned = false }: SpacedRepetitionRating,
  ): Observable<Flashcard> {
    const body = { state, time_to_answer: timeToAnswer, first_learned: isFirstLearned };
    // retry stands after map, so an answer that cannot be turned into a card is also asked for
    // again. Each attempt sends the same body.
    return this.baseService
      .patch<Json>(`studysets/${studysetId}/flashcards/${flashcardId}/`, body)
      .pipe(map(Flashcard.fromJson), retry(RATING_RETRIES));
  }

  /** Forgets all progress. Emits the studyset as the server counts it then. */
  resetSpacedRepetition(studyset: MaybeStudyset): Observable<Studyset | undefined> {
    if (!studyset) return of(undefined);
    return this.loadingService.whileLoading(() => {
      this.flashcardsAnalyticsService.trackResetSpacedRepetitionEvent(studyset);
      // The studyset is fetched only once the deletion has succeeded, since the counts at hand are
      // outdated from then on.
      return this.baseService
        .delete(`studysets/${studyset.id}/spaced-repetition-progress/`)
        .pipe(switchMap(() => this.studysetsService.getStudyset(studyset.id)));
    });
  }

  private getSessionFlashcards(studysetId: number, mode: SpacedRepetitionMode): Observable<FlashcardChunk> {
    const { spacedRepetitionSettingsService: settingsService } = this;
    // Waits until both settings are there, then takes them once. Without take(1) a setting changed
    // during a session would fetch its cards again.
    return combineLatest([settingsService.getChunkSize(), settingsService.getOrderMode()]).pipe(
      take(1),
      switchMap(([quantity, order]) => {
        // The filter is the default one for spaced repetition; only the order comes from the
        // learner's settings.
        const settings = getDefaultFilterSettings(FlashcardLocation.SPACED_REPETITION);
        const orderMode = FlashcardOrderModeConverter.from(order);
        return this.getFlashcards(studysetId, { ...settings, orderMode }, { quantity, spacedRepetitionMode: mode });
      }),
    );
  }

  private switchSpacedRepetition(studyset: Studyset, isStarted: boolean): Observable<Studyset> {
    // The update is sent after the studyset is in the store. The lookup emits at most once, so
    // there is at most one update for each switch.
    return this.loadingService.whileLoading(() =>
      this.provideStudyset(studyset).pipe(
        switchMap(() =>
          this.studysetsService.updateStudyset(new StudysetUpdateBuilder(studyset).spacedRepetition(isStarted)),
        ),
      ),
    );
  }

  /** A studyset that was found somewhere else is not in the store yet, where the pages look for it. */
  private provideStudyset(studyset: Studyset): Observable<void> {
    // Without take(1) each later change of the studyset in the store would run what follows again,
    // including the update request of a switch.
    return this.studysetsStoreFacade.studysetByIdUnfiltered(studyset.id).pipe(
      take(1),
      map((stored) => {
        // A stored studyset is left alone, as it may be newer than the one passed in. Either way
        // the stream emits, so the next step follows.
        if (!stored) this.studysetsStoreFacade.setStudyset(studyset);
      }),
    );
  }

  private noteFirstSessionEver(): string | undefined {
    const key = SharedStorageKey.USER_ALREADY_STARTED_SPACED_REPETITION;
    // Reads and writes in one go: the first call gives the intent, and later ones give undefined
    // for as long as local storage keeps the note.
    if (this.browserStorageService.getItemLocalStorage(key)) return undefined;
    this.browserStorageService.setItemLocalStorage(key, 'true');
    return 'first_time_ever';
  }
}
