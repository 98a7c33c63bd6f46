import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  distinctUntilChanged,
  filter,
  map,
  mergeMap,
  retry,
  skip,
  switchMap,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { EntityComponentStore } from '@/core/component-store/entity-component.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { CreateOnceService, wasMadeSince } from '@/core/http/create-once.service';
import { isRefused } from '@/core/http/is-refused';
import { QuizHistory } from '@/models/quiz-history';

export type QuizResult = Pick<QuizHistory, 'studysetId' | 'score' | 'settings'>;

/** For about an hour: an exam often ends where there is no network. */
const RETRIES = 70;
/** In milliseconds. Each attempt comes later than the one before, up to the longest pause. */
const RETRY_DELAY = 3000;
const MAX_RETRY_DELAY = 60_000;

/** The results of quizzes that the app has asked for. They stay as long as the user does. */
@Injectable({ providedIn: 'root' })
export class QuizHistoriesStore extends EntityComponentStore<QuizHistory> {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly createOnceService = inject(CreateOnceService);
  private readonly loggerService = inject(LoggerService);

  readonly fetchLatestQuizHistory = this.effect<number>((studysetId$) =>
    studysetId$.pipe(
      // The server knows nothing yet of what was made offline
      filter((id) => id > 0),
      // Whoever has moved on to another studyset does not wait for the last one
      switchMap((id) =>
        this.requestLatest(id).pipe(
          tap((quizHistories) => this.upsertMany(quizHistories)),
          catchError((error: unknown) => {
            this.loggerService.error('The last quiz could not be fetched:', error);
            return EMPTY;
          }),
        ),
      ),
    ),
  );

  /** The studyset's page shows the score as soon as the server has it. */
  readonly createQuizHistory = this.effect<QuizResult>((result$) =>
    result$.pipe(
      // A result must not be lost because the next quiz was short
      mergeMap((result) =>
        this.create(result).pipe(
          tap((created) => this.setOne(created)),
          catchError((error: unknown) => {
            this.loggerService.error('The result of a quiz could not be saved:', error);
            return EMPTY;
          }),
        ),
      ),
    ),
  );

  constructor() {
    super();
    // Others have their own results in the same studyset
    const userId$ = this.authStore.authData$.pipe(map((data) => data?.id));
    userId$.pipe(distinctUntilChanged(), skip(1)).subscribe(() => this.removeAll());
  }

  latestQuizHistoryByStudysetId$(studysetId: number): Observable<QuizHistory | undefined> {
    return this.all$.pipe(
      map((quizHistories) =>
        quizHistories
          .filter((quizHistory) => quizHistory.studysetId === studysetId)
          .reduce<QuizHistory | undefined>(
            (latest, next) => (latest && latest.createdAt.localeCompare(next.createdAt) >= 0 ? latest : next),
            undefined,
          ),
      ),
      distinctUntilChanged(),
    );
  }

  private create({ studysetId, ...result }: QuizResult): Observable<QuizHistory> {
    return this.createOnceService
      .create({
        path: pathOf(studysetId),
        body: QuizHistory.toJson(result),
        serialize: (json) => QuizHistory.fromJson(json, studysetId),
        find: (firstTry) =>
          this.requestLatest(studysetId).pipe(
            map((latest) =>
              latest.find(({ createdAt, score }) => score === result.score && wasMadeSince(firstTry, createdAt)),
            ),
          ),
      })
      .pipe(
        retry({
          count: RETRIES,
          delay: (error: unknown, attempt) =>
            isRefused(error) ? throwError(() => error) : timer(Math.min(attempt * RETRY_DELAY, MAX_RETRY_DELAY)),
        }),
        this.authStore.onlyForSameUser(),
        this.authStore.untilLogout(),
      );
  }

  private requestLatest(studysetId: number): Observable<QuizHistory[]> {
    return this.baseService.get(pathOf(studysetId), { params: { page: 1, quantity: 1 } }).pipe(
      this.authStore.onlyForSameUser(),
      map((json) => QuizHistory.listFromJson(json, studysetId)),
    );
  }
}

const pathOf = (studysetId: number) => `studysets/${studysetId}/quiz-histories/`;
