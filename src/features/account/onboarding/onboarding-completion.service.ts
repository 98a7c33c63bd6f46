/*
 * Ends an onboarding run on the backend: remaining answers are sent, studysets provided, the
 * library fetched again, and last of all the user is marked as onboarded. These steps are chained
 * with switchMap, so a step with nothing to do has to emit a placeholder, as an empty stream would
 * end the chain early and count as not finished. Answers that could not be saved lead to an alert
 * but do not stop the run. A failed experiment lookup or auto-favorizing is passed over, while
 * other errors turn the result into false.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, defaultIfEmpty, defer, finalize, map, of, switchMap, take, tap } from 'rxjs';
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
import { UtilsService } from '@/ui/overlays/utils.service';
import { OnboardingType } from '../public/onboarding-type';
import { OnboardingAnswersService } from './onboarding-answers.service';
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
  private readonly onboardingAnswersService = inject(OnboardingAnswersService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly translationService = inject(TranslationService);
  private readonly userService = inject(UserService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly utilsService = inject(UtilsService);

  /** Emits once whether it worked; if not, the user has been told. A second try must know what the first has created. */
  complete(state: OnboardingState, onStudysetCreated: () => void): Observable<boolean> {
    // Deferred so that the overlay appears on subscription and not when the method is called. The
    // finalize below takes it down again on success, on failure and when the caller unsubscribes,
    // as the store does on a logout.
    return defer(() => {
      this.loadingService.showLoading();
      // Before the studysets, which follow from the answers
      return this.onboardingAnswersService.sendMissing();
    }).pipe(
      switchMap((areAllSaved) =>
        this.finish(state, onStudysetCreated).pipe(
          tap(() => areAllSaved || void this.customDialogService.showAlertMessage('ONBOARDING.ANSWERS_NOT_SAVED')),
        ),
      ),
      map(() => true),
      catchError((error: unknown) => {
        // Errors from anywhere in the chain end up here, including a failed creation of the
        // example studyset.
        this.loggerService.error('The onboarding could not be finished:', error);
        if (!this.utilsService.handlePotentialOfflineError(error))
          void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
        // A value instead of an error keeps the caller's stream alive: the effect in the store
        // would otherwise die with the first failure and ignore a second try.
        return of(false);
      }),
      // Held back in a maintenance, which has a page of its own
      defaultIfEmpty(false),
      finalize(() => this.loadingService.hideLoading()),
    );
  }

  /**
   * The completed flag is written last, so a failure in an earlier step leaves it unset and the
   * run can be repeated. The user is read after the fetch, and take(1) keeps later changes in the
   * store from triggering further updates.
   */
  private finish(state: OnboardingState, onStudysetCreated: () => void): Observable<void> {
    // Someone who updates a profile gets no new studysets; the placeholder lets the chain go on.
    const studysets$ =
      state.type === OnboardingType.PROFILE_UPDATE ? of(undefined) : this.provideStudysets(state, onStudysetCreated);
    return studysets$.pipe(
      switchMap(() => this.fetchStudysetsService.fetchMaintopicsAndStudysets()),
      switchMap(() => this.userStoreFacade.user$.pipe(take(1))),
      switchMap((user) => this.userService.updateUser(new UserUpdateBuilder(user).onboardingCompleted(true))),
    );
  }

  private provideStudysets(
    { userSelection, isFirstStudysetCreated }: OnboardingState,
    onStudysetCreated: () => void,
  ): Observable<unknown> {
    // Inside defer, even an exception thrown synchronously by the lookup reaches the catchError
    // below and ends as an undefined value, which leads to favorizing.
    return defer(() =>
      this.abTestService.getExperimentValue(ExperimentFlag.EXAMPLE_STUDYSET_IN_LIBRARY_AFTER_ONBOARDING),
    ).pipe(
      catchError(() => of({ value: undefined })),
      switchMap(({ value }) => {
        // Any value but "treatment" takes this way, a failed lookup included.
        if (value !== 'treatment') return this.favorize(userSelection.studysetIds);
        // The callback runs as soon as the studyset exists, before the fetch and the user update.
        // If one of those fails, the next try comes with isFirstStudysetCreated set and does not
        // create a second example.
        return isFirstStudysetCreated ? of(undefined) : this.createExample().pipe(tap(onStudysetCreated));
      }),
    );
  }

  /**
   * Does not fail: an error or an empty result becomes an empty list, so missing favorites cannot
   * hold up the end of the run.
   */
  private favorize(ids: readonly number[]): Observable<unknown> {
    return this.studysetsService.autoFavorize(ids).pipe(
      tap((studysets) => {
        // Tracked when nothing was selected and exactly one studyset came back. With ids [] and
        // one result of id 7 the event carries set_id 7; with ids [3] there is no event.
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
