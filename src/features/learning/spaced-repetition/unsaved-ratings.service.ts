import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  Observable,
  distinctUntilChanged,
  filter,
  first,
  fromEvent,
  map,
  merge,
  retry,
  skip,
  throwIfEmpty,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { SpacedRepetitionRating, SpacedRepetitionService } from '../public/spaced-repetition.service';
import { PillStatus } from './repetition-run';

export interface RatedFlashcard extends SpacedRepetitionRating {
  readonly studysetId: number;
  readonly flashcardId: number;
  /** What its pill goes back to when the rating is not saved. */
  readonly initialPillStatus: PillStatus;
}

/** A card whose ratings have not all reached the server. */
export interface FlashcardUpdateState {
  readonly id: number;
  readonly studysetId: number;
  readonly isUpdating: boolean;
  /** All attempts have failed. The next rating of the card, or a new connection, brings others. */
  readonly hasError: boolean;
  readonly initialPillStatus: PillStatus;
}

interface TimedRating extends RatedFlashcard {
  /** In milliseconds. */
  readonly ratedAt: number;
}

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

const toUpdateState = ({ ratings: [first], isUpdating }: Unsaved): FlashcardUpdateState => ({
  id: first!.flashcardId,
  studysetId: first!.studysetId,
  isUpdating,
  hasError: !isUpdating,
  initialPillStatus: first!.initialPillStatus,
});

/**
 * Sends ratings while the learner goes on, also when the session has been left. Those of one card arrive in their order:
 * the server plans by the last one.
 */
@Injectable({ providedIn: 'root' })
export class UnsavedRatingsService {
  private readonly authStore = inject(AuthStore);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly loggerService = inject(LoggerService);
  private readonly spacedRepetitionService = inject(SpacedRepetitionService);
  private readonly unsaved$ = new BehaviorSubject<ReadonlyMap<number, Unsaved>>(this.getKept());

  readonly flashcardUpdateStates$ = this.unsaved$.pipe(map((unsaved) => [...unsaved.values()].map(toUpdateState)));

  constructor() {
    const isConnected$ = inject(AppStoreFacade).connectionInfo$.pipe(map(({ isConnected }) => isConnected));
    // A browser counts as always connected, but says when it is so again
    merge(isConnected$.pipe(distinctUntilChanged(), filter(Boolean)), fromEvent(window, 'online'))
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

  save(rating: RatedFlashcard): void {
    const { ratings = [], isUpdating = false } = this.unsaved$.value.get(rating.flashcardId) ?? {};
    this.change(rating.flashcardId, {
      ratings: [...ratings, { ...rating, ratedAt: Date.now() }],
      isUpdating: true,
    });
    if (!isUpdating) void this.send(rating.flashcardId);
  }

  /** Emits once when nothing of the studyset is on its way any more: the cards whose ratings were not saved. */
  whenSettled(studysetId: number): Observable<readonly FlashcardUpdateState[]> {
    return this.flashcardUpdateStates$.pipe(
      map((states) => states.filter((state) => state.studysetId === studysetId)),
      first((states) => !states.some(({ isUpdating }) => isUpdating)),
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

  private async hasArrived({ studysetId, flashcardId, ...rating }: RatedFlashcard): Promise<boolean> {
    const update$ = this.spacedRepetitionService.updateFlashcardState(studysetId, flashcardId, rating).pipe(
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
      return false;
    }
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
