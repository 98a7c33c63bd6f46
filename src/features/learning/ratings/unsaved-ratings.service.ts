import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  auditTime,
  combineLatest,
  distinctUntilChanged,
  filter,
  first,
  fromEvent,
  map,
  merge,
  retry,
  skip,
  startWith,
  throwIfEmpty,
  timer,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { firstValueOrNull, switchToVoidOnce } from '@/core/util/stream-operators';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { FeedbackState } from '@/models/feedback-state';
import { SpacedRepetitionRating, SpacedRepetitionService } from '../public/spaced-repetition.service';
import { PillStatus } from '../spaced-repetition/repetition-run';

export interface PracticeRating {
  readonly studysetId: number;
  /** When that is a subtopic. */
  readonly parentId?: number;
  readonly flashcardId: number;
  readonly state: FeedbackState;
}

/** Of spaced repetition, by which the server plans. */
export interface RepetitionRating extends SpacedRepetitionRating {
  readonly studysetId: number;
  readonly flashcardId: number;
  /** What its pill goes back to when the rating is not saved. */
  readonly initialPillStatus: PillStatus;
}

/** A card whose ratings of spaced repetition have not all reached the server. */
export interface FlashcardUpdateState {
  readonly id: number;
  readonly studysetId: number;
  readonly isUpdating: boolean;
  /** All attempts have failed. The next rating of the card, or a new connection, brings others. */
  readonly hasError: boolean;
  readonly initialPillStatus: PillStatus;
}

type Rating = PracticeRating | RepetitionRating;
/** In milliseconds. */
type TimedRating = Rating & { readonly ratedAt: number };

interface Unsaved {
  /** Oldest first. */
  readonly ratings: readonly TimedRating[];
  readonly isUpdating: boolean;
}

/** What outlives the app. */
interface KeptRatings {
  readonly userId: number;
  /** Those of one card in their order. */
  readonly ratings: readonly TimedRating[];
}

/** In milliseconds. Older ratings would undo what was learned elsewhere meanwhile. */
const MAX_AGE = 24 * 60 * 60 * 1000;

/** In milliseconds, from a failure until the next attempt. A new connection comes first. */
const PAUSE = 60_000;
const PRACTICE_RETRIES = { count: 2, delay: 2000 };

function toUpdateStates({ ratings, isUpdating }: Unsaved): FlashcardUpdateState[] {
  const first = ratings.find((rating) => 'timeToAnswer' in rating);
  if (!first) return [];
  const { flashcardId: id, studysetId, initialPillStatus } = first;
  return [{ id, studysetId, isUpdating, hasError: !isUpdating, initialPillStatus }];
}

/**
 * Sends ratings while the learner goes on, also when the session has been left. Those of one card arrive in their order:
 * the last one counts. What does not arrive is kept, also when the app is closed, and sent later.
 */
@Injectable({ providedIn: 'root' })
export class UnsavedRatingsService {
  private readonly authStore = inject(AuthStore);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly loggerService = inject(LoggerService);
  private readonly spacedRepetitionService = inject(SpacedRepetitionService);
  private readonly unsaved$ = new BehaviorSubject<ReadonlyMap<number, Unsaved>>(this.getKept());

  readonly flashcardUpdateStates$ = this.unsaved$.pipe(map((unsaved) => [...unsaved.values()].flatMap(toUpdateStates)));

  constructor() {
    const isConnected$ = inject(AppStoreFacade).connectionInfo$.pipe(map(({ isConnected }) => isConnected));
    // A browser counts as always connected, but says when it is so again
    merge(
      isConnected$.pipe(distinctUntilChanged(), filter(Boolean)),
      fromEvent(window, 'online'),
      this.unsaved$.pipe(auditTime(PAUSE)),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.sendAgain());
    // What the next user sends would count for their own cards
    const user$ = this.authStore.authData$.pipe(map((data) => data?.id));
    user$.pipe(distinctUntilChanged(), skip(1), takeUntilDestroyed()).subscribe(() => {
      this.unsaved$.next(new Map());
      this.keep();
    });
    this.sendAgain();
  }

  /** At once. Emits when the rating has arrived, and ends without a value when that has to wait. */
  save(rating: Rating): Observable<void> {
    const { flashcardId } = rating;
    const { ratings = [], isUpdating = false } = this.unsaved$.value.get(flashcardId) ?? {};
    const timed: TimedRating = { ...rating, ratedAt: Date.now() };
    this.change(flashcardId, { ratings: [...ratings, timed], isUpdating: true });
    if (!isUpdating) void this.send(flashcardId);
    return this.unsaved$.pipe(
      map((unsaved) => unsaved.get(flashcardId)),
      map((unsaved) => ({ isWaiting: !!unsaved?.ratings.includes(timed), isUpdating: unsaved?.isUpdating })),
      first((state) => !state.isWaiting || !state.isUpdating),
      filter((state) => !state.isWaiting),
      switchToVoidOnce(),
    );
  }

  /**
   * Emits once when nothing of the studyset is on its way any more, or after so many milliseconds: the cards whose ratings
   * have not been saved by then.
   */
  whenSettled(
    studysetId: number,
    { patience }: { readonly patience?: number } = {},
  ): Observable<readonly FlashcardUpdateState[]> {
    const isOver$ = patience === undefined ? EMPTY : timer(patience).pipe(map(() => true));
    return combineLatest([this.flashcardUpdateStates$, isOver$.pipe(startWith(false))]).pipe(
      map(([states, isOver]) => ({ isOver, states: states.filter((state) => state.studysetId === studysetId) })),
      first(({ isOver, states }) => isOver || !states.some(({ isUpdating }) => isUpdating)),
      map(({ states }) => states),
    );
  }

  private sendAgain(): void {
    for (const [flashcardId, { ratings, isUpdating }] of this.unsaved$.value) {
      if (isUpdating) continue;
      this.change(flashcardId, { ratings, isUpdating: true });
      void this.send(flashcardId);
    }
  }

  private async send(flashcardId: number): Promise<void> {
    for (let rating; (rating = this.unsaved$.value.get(flashcardId)?.ratings[0]);) {
      const hasArrived = await this.hasArrived(rating);
      const { ratings = [] } = this.unsaved$.value.get(flashcardId) ?? {};
      // Another user has logged in meanwhile
      if (ratings[0] !== rating) return;
      this.change(flashcardId, { ratings: hasArrived ? ratings.slice(1) : ratings, isUpdating: hasArrived });
      if (!hasArrived) return;
    }
  }

  private async hasArrived(rating: Rating): Promise<boolean> {
    const update$ = this.request(rating).pipe(
      // Held back in a maintenance
      throwIfEmpty(),
      // Has tried three times by then
      retry(1),
      this.authStore.untilLogout(),
    );
    try {
      return !!(await firstValueOrNull(update$));
    } catch (error) {
      this.loggerService.warn('Failed to update flashcard state', error);
      // Deleted meanwhile: there is nothing left to rate
      return error instanceof HttpErrorResponse && error.status === 404;
    }
  }
  private request(rating: Rating): Observable<unknown> {
    const { studysetId, flashcardId, state } = rating;
    if ('timeToAnswer' in rating) {
      const { timeToAnswer, isFirstLearned } = rating;
      return this.spacedRepetitionService.updateFlashcardState(studysetId, flashcardId, {
        state,
        timeToAnswer,
        isFirstLearned,
      });
    }
    const studyset = { id: studysetId, parentId: rating.parentId };
    return this.flashcardsProxyService
      .updateFlashcardState(studyset, { id: flashcardId }, state)
      .pipe(retry(PRACTICE_RETRIES));
  }

  private change(flashcardId: number, change: Unsaved): void {
    const unsaved = new Map(this.unsaved$.value).set(flashcardId, change);
    if (!change.ratings.length) unsaved.delete(flashcardId);
    this.unsaved$.next(unsaved);
    this.keep();
  }

  /** The app may be closed at any moment. */
  private keep(): void {
    const { userId } = this.authStore;
    const ratings = [...this.unsaved$.value.values()].flatMap((unsaved) => unsaved.ratings);
    if (userId === undefined || !ratings.length)
      return this.browserStorageService.removeItemLocalStorage(AppStorageKey.UNSAVED_RATINGS);
    const kept: KeptRatings = { userId, ratings };
    this.browserStorageService.setItemLocalStorage(AppStorageKey.UNSAVED_RATINGS, kept);
  }

  private getKept(): ReadonlyMap<number, Unsaved> {
    const kept = this.browserStorageService.getItemLocalStorage<KeptRatings>(AppStorageKey.UNSAVED_RATINGS);
    const unsaved = new Map<number, Unsaved>();
    if (!kept || kept.userId !== this.authStore.userId) return unsaved;
    for (const rating of kept.ratings.filter(({ ratedAt }) => Date.now() - ratedAt < MAX_AGE)) {
      const { ratings = [] } = unsaved.get(rating.flashcardId) ?? {};
      unsaved.set(rating.flashcardId, { ratings: [...ratings, rating], isUpdating: false });
    }
    return unsaved;
  }
}
