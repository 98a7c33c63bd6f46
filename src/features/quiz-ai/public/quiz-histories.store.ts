import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, distinctUntilChanged, filter, map, skip, switchMap, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { EntityComponentStore } from '@/core/component-store/entity-component.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { QuizHistory } from '@/models/quiz-history';

/** The results of quizzes that the app has asked for. They stay as long as the user does. */
@Injectable({ providedIn: 'root' })
export class QuizHistoriesStore extends EntityComponentStore<QuizHistory> {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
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

  private requestLatest(studysetId: number): Observable<QuizHistory[]> {
    return this.baseService.get(`studysets/${studysetId}/quiz-histories/`, { params: { page: 1, quantity: 1 } }).pipe(
      this.authStore.onlyForSameUser(),
      map((json) => QuizHistory.listFromJson(json, studysetId)),
    );
  }
}
