import { Injectable, inject } from '@angular/core';
import {
  Observable,
  catchError,
  defaultIfEmpty,
  defer,
  finalize,
  map,
  of,
  switchMap,
  take,
  tap,
  throwIfEmpty,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { AbTestService } from '@/session/ab-test.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ExperimentFlag } from '@/session/experiments';
import { FetchStudysetsService } from '@/data/api/studysets/fetch-studysets.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { UserService } from '@/data/api/user/user.service';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { OnboardingType } from '../public/onboarding-type';
import { OnboardingState } from './onboarding-state';

/** Saves that a run is through, and sees to it that newcomers do not find an empty library. */
@Injectable({ providedIn: 'root' })
export class OnboardingCompletionService {
  private readonly abTestService = inject(AbTestService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly fetchStudysetsService = inject(FetchStudysetsService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly translationService = inject(TranslationService);
  private readonly userService = inject(UserService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Emits once whether it worked; if not, the user has been told. A second try must know what the first has created. */
  complete(state: OnboardingState, onStudysetCreated: () => void): Observable<boolean> {
    return defer(() => {
      this.loadingService.showLoading();
      return state.type === OnboardingType.PROFILE_UPDATE
        ? of(undefined)
        : this.provideStudysets(state, onStudysetCreated);
    }).pipe(
      switchMap(() => this.fetchStudysetsService.fetchMaintopicsAndStudysets()),
      switchMap(() => this.userStoreFacade.user$.pipe(take(1))),
      switchMap((user) => this.userService.updateUser(new UserUpdateBuilder(user).onboardingCompleted(true))),
      map(() => true),
      throwIfEmpty(),
      catchError((error: unknown) => {
        this.loggerService.error('The onboarding could not be finished:', error);
        void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
        return of(false);
      }),
      finalize(() => this.loadingService.hideLoading()),
    );
  }

  private provideStudysets(
    { userSelection, isFirstStudysetCreated }: OnboardingState,
    onStudysetCreated: () => void,
  ): Observable<unknown> {
    return defer(() =>
      this.abTestService.getExperimentValue(ExperimentFlag.EXAMPLE_STUDYSET_IN_LIBRARY_AFTER_ONBOARDING),
    ).pipe(
      catchError(() => of({ value: undefined })),
      switchMap(({ value }) => {
        if (value !== 'treatment') return this.favorize(userSelection.studysetIds);
        return isFirstStudysetCreated ? of(undefined) : this.createExample().pipe(tap(onStudysetCreated));
      }),
    );
  }

  private favorize(ids: readonly number[]): Observable<unknown> {
    return this.studysetsService.autoFavorize(ids).pipe(
      tap((studysets) => {
        if (ids.length || studysets.length !== 1) return;
        this.analyticsService.trackEvent({
          action: 'onboarding_get_trivia_set',
          properties: { set_id: studysets[0]?.id },
        });
      }),
      catchError((error: unknown) => {
        this.loggerService.error('ERROR - auto-favorize failed on Onboarding', error);
        return of([]);
      }),
      defaultIfEmpty([]),
    );
  }

  private createExample(): Observable<unknown> {
    const name = this.translationService.get('STUDYSETS.FIRST_STUDYSET_NAME');
    return this.studysetsService.createStudyset({ name, colorId: 1, isShared: false });
  }
}
