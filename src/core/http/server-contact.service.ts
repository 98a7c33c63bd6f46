import { HttpClient, HttpContext, HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  EMPTY,
  MonoTypeOperatorFunction,
  NEVER,
  Observable,
  Subject,
  catchError,
  defer,
  filter,
  finalize,
  map,
  merge,
  of,
  retry,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { BaseService } from './base.service';
import { TimeLimit } from './time-limit.interceptor';

// In milliseconds.
/** How long nothing may be heard of a request before the server is asked whether it is there. */
export const PATIENCE = 4000;
/** For a request that may take minutes. */
const LONG_LOSS = 20_000;
const ANSWER_TIME_LIMIT = 5000;
const QUESTION_INTERVAL = 10_000;

/** Whether the server itself has not answered: nothing did, or a hotel's login page or a gateway in its place. */
export function isUnanswered(error: unknown): boolean {
  return error instanceof HttpErrorResponse && (error.status < 400 || [502, 503, 504].includes(error.status));
}

/**
 * Whether the server can be reached. A phone also reports a connection where nothing gets through, as on a train. Who
 * doubts it has the server asked, until it answers.
 */
@Injectable({ providedIn: 'root' })
export class ServerContactService {
  private readonly http = inject(HttpClient);
  private readonly baseService = inject(BaseService);
  private readonly destroyRef = inject(DestroyRef);
  readonly isLost$ = new BehaviorSubject(false);
  /** True for those that something has waited for. */
  private readonly answer$ = new Subject<boolean>();
  private isAsking = false;
  private isAwaited = false;

  /** Emits at once while the contact is lost. */
  readonly losses$ = this.isLost$.pipe(filter(Boolean));
  /** The server answers after a loss, or after something was left for it. */
  readonly returns$ = this.answer$.pipe(filter(Boolean));

  get isLost(): boolean {
    return this.isLost$.value;
  }

  /** For a request of which nothing is heard. */
  ask(): void {
    if (this.isAsking) return;
    this.isAsking = true;
    this.http
      .get(`${this.baseService.baseUrl}status/`, {
        headers: this.baseService.buildHeaders({ preventAuthorization: true }),
        context: new HttpContext().set(TimeLimit, ANSWER_TIME_LIMIT),
      })
      .pipe(
        catchError((error: unknown) => (isUnanswered(error) ? throwError(() => error) : of(undefined))),
        tap({ error: () => this.isLost$.next(true) }),
        retry({ delay: QUESTION_INTERVAL }),
        takeUntilDestroyed(this.destroyRef),
        finalize(() => (this.isAsking = false)),
      )
      .subscribe({ complete: () => this.onAnswer() });
  }

  /** For what must not be sent in vain: without an answer nobody would know what has become of it. */
  isReachable(): Observable<boolean> {
    return merge(
      this.answer$.pipe(map(() => true)),
      this.losses$.pipe(map(() => false)),
      defer(() => {
        this.ask();
        return EMPTY;
      }),
    ).pipe(take(1));
  }

  /** For what was recorded on the phone although it reports a connection: no new one will tell when to send it. */
  awaitAnswer(): void {
    this.isAwaited = true;
    this.ask();
  }

  /** Ends a request that may take long, without a value, when nothing else gets through either. */
  untilLongLoss<Answer>(): MonoTypeOperatorFunction<Answer> {
    return takeUntil(
      timer(PATIENCE).pipe(
        tap(() => this.ask()),
        switchMap(() => this.isLost$),
        switchMap((isLost) => (isLost ? timer(LONG_LOSS) : NEVER)),
      ),
    );
  }

  private onAnswer(): void {
    const isExpected = this.isLost || this.isAwaited;
    this.isAwaited = false;
    this.isLost$.next(false);
    this.answer$.next(isExpected);
  }
}
