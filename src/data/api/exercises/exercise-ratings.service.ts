import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  MonoTypeOperatorFunction,
  Observable,
  Subject,
  catchError,
  defaultIfEmpty,
  defer,
  distinctUntilChanged,
  filter,
  finalize,
  fromEvent,
  map,
  merge,
  of,
  tap,
  throwError,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { ChangeQueue } from '@/core/util/change-queue';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { ExerciseChunk } from '@/models/exercise';
import { FeedbackState } from '@/models/feedback-state';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';

interface Rating {
  /** Address of the exercise. */
  readonly path: string;
  readonly id: number;
  readonly state: FeedbackState;
  readonly userId: number | undefined;
  /** In milliseconds. */
  readonly ratedAt: number;
}

/** In milliseconds. Older ratings would undo what was rated elsewhere meanwhile. */
const MAX_AGE = 24 * 60 * 60 * 1000;

/** Sends how exercises were rated. What the server does not hear is kept, also when the app is closed, and sent later. */
@Injectable({ providedIn: 'root' })
export class ExerciseRatingsService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);
  private readonly loggerService = inject(LoggerService);

  private readonly queue = new ChangeQueue();
  /** By exercise: the last one, until the server has answered. */
  private readonly unanswered = new Map(this.getKept().map((rating) => [rating.id, rating]));
  /** Those of them that wait for a connection. */
  private readonly waiting = new Set(this.unanswered.values());
  private readonly shown$ = new Subject<Rating>();

  constructor() {
    const isConnected$ = inject(AppStoreFacade).connectionInfo$.pipe(map(({ isConnected }) => isConnected));
    merge(isConnected$.pipe(distinctUntilChanged(), filter(Boolean)), fromEvent(window, 'online')).subscribe(() =>
      this.sendAgain(),
    );
  }

  /** Shows when the server has accepted it, or cannot be reached. Fails when the server refuses it. */
  rate(path: string, id: number, state: FeedbackState): Observable<void> {
    return defer(() => {
      const rating = { path, id, state, userId: this.authStore.userId, ratedAt: Date.now() };
      this.unanswered.set(id, rating);
      this.keep();
      return this.queue.add(id, this.send(rating));
    });
  }

  /** For exercises from the server, which may stand there as they were before the user rated them. */
  withOwnRatings(): MonoTypeOperatorFunction<ExerciseChunk> {
    return (chunk$) =>
      defer(() => {
        const ratings = new Map<number, Rating>();
        const subscription = this.shown$.subscribe((rating) => ratings.set(rating.id, rating));
        return chunk$.pipe(
          map((chunk) => {
            for (const rating of this.waiting) if (this.isOwn(rating)) ratings.set(rating.id, rating);
            const results = chunk.results.map((exercise) => {
              const { state } = ratings.get(exercise.id) ?? exercise;
              return { ...exercise, state };
            });
            return { ...chunk, results };
          }),
          // There is a connection, whatever the phone says
          tap(() => this.sendAgain()),
          finalize(() => subscription.unsubscribe()),
        );
      });
  }

  private sendAgain(): void {
    for (const rating of [...this.waiting].filter((one) => this.isOwn(one))) {
      this.waiting.delete(rating);
      // The exercise may be rated anew before it is the turn of this one
      const stillLast$ = defer(() => (this.unanswered.get(rating.id) === rating ? this.send(rating) : EMPTY));
      this.queue.add(rating.id, stillLast$).subscribe({
        error: (error: unknown) => this.loggerService.warn('A rating was refused later:', error),
      });
    }
  }

  private send(rating: Rating): Observable<void> {
    const { path, state } = rating;
    return this.baseService.patch(path, { state }, { version: '2.1' }).pipe(
      map(() => true),
      // Held back in a maintenance
      defaultIfEmpty(false),
      catchError((error: unknown) => {
        const isUnheard = error instanceof HttpErrorResponse && error.status === 0;
        if (!isUnheard) this.forget(rating);
        return isUnheard ? of(false) : throwError(() => error);
      }),
      filter(() => this.isOwn(rating)),
      tap((isAnswered) => {
        if (isAnswered) this.forget(rating);
        else if (this.unanswered.get(rating.id) === rating) this.waiting.add(rating);
        this.shown$.next(rating);
        this.exercisesStoreFacade.updateExercise({ id: rating.id, changes: { state } });
      }),
      switchToVoidOnce(),
    );
  }

  private isOwn({ userId }: Rating): boolean {
    return userId === this.authStore.userId;
  }

  private forget(rating: Rating): void {
    if (this.unanswered.get(rating.id) === rating) this.unanswered.delete(rating.id);
    this.keep();
  }
  private keep(): void {
    const kept = this.unanswered.size ? [...this.unanswered.values()] : undefined;
    this.browserStorageService.setItemLocalStorage(AppStorageKey.UNSENT_EXERCISE_RATINGS, kept);
  }
  private getKept(): readonly Rating[] {
    const kept = this.browserStorageService.getItemLocalStorage<Rating[]>(AppStorageKey.UNSENT_EXERCISE_RATINGS) ?? [];
    return kept.filter((rating) => this.isOwn(rating) && Date.now() - rating.ratedAt < MAX_AGE);
  }
}
