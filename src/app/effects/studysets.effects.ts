/*
 * Reacts to login state and to studyset actions with side work. One stream starts the fetch of
 * maintopics and studysets; the other three pass additions, changes and removals on to the offline
 * service, and do so only on a device. All four are declared with dispatch: false, so what they
 * emit never goes back to the store as an action. The device writes all pass through write(),
 * which keeps one failed write from ending the stream it came from.
 */
import { Injectable, inject } from '@angular/core';
import { createEffect, ofType } from '@ngrx/effects';
import { combineLatest, concatMap, distinctUntilChanged, filter, map, mergeMap, switchMap, take } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { debounceFlushOnChange } from '@/core/util/stream-timing';
import { FetchStudysetsService } from '@/data/api/studysets/fetch-studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { StudysetsActions } from '@/data/store/studysets/studysets.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { StudysetsCountEffects } from './studysets-count.effects';

/** Fills the library for whoever logs in, and mirrors its studysets on the device. */
@Injectable()
export class StudysetsEffects extends StudysetsCountEffects {
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly studysetsOfflineService = injectLazily(() =>
    import('@/data/device/studysets-offline.service').then((m) => m.StudysetsOfflineService),
  );
  private readonly platformService = inject(PlatformService);
  private readonly onboardingStore = inject(OnboardingStoreToken);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly fetchStudysetsService = inject(FetchStudysetsService);
  private readonly authStore = inject(AuthStore);
  private readonly loggerService = inject(LoggerService);

  /**
   * combineLatest waits for a first value from each of the three sources and then reacts to a
   * change in any of them, so a running onboarding holds the fetch back and its end sets it off.
   * Comparing ids keeps edits to the same user from fetching again: ids 1, 1, 2 give two fetches.
   * An empty user in between counts as a change, so 1, null, 1 fetches twice.
   */
  readonly fetchStudysetsAndMaintopics$ = createEffect(
    () => {
      const user$ = this.userStoreFacade.userUnfiltered$.pipe(
        distinctUntilChanged((previous, user) => previous?.id === user?.id),
      );
      return combineLatest([user$, this.authStore.isUserLoggedIn$, this.onboardingStore.isRunning$]).pipe(
        filter(([user, isLoggedIn, isOnboardingRunning]) => !!user && isLoggedIn && !isOnboardingRunning),
        // The next user must not wait for the fetch of the one before
        mergeMap(() => this.fetchStudysetsService.fetchMaintopicsAndStudysets()),
      );
    },
    { dispatch: false },
  );

  /**
   * concatMap takes the writes one at a time in the order of the actions, so two actions for the
   * same studyset cannot overtake each other.
   */
  readonly setStudysetInDatabase$ = createEffect(
    () => {
      return this.actions$.pipe(
        ofType(StudysetsActions.setStudyset, StudysetsActions.addStudyset),
        filter(() => this.platformService.isDevice),
        concatMap(({ studyset }) => this.write(() => this.studysetsOfflineService.mirror(studyset))),
      );
    },
    { dispatch: false },
  );

  /**
   * The action carries an update, not the whole studyset, so the studyset is read from the store
   * after the debounce and saved as it stands then. take(1) keeps later store changes from causing
   * saves of their own. Number() matters because the id of an entity update may be a string: '7'
   * becomes 7 for the lookup. A studyset that is no longer in the store comes back undefined and
   * is not written.
   */
  readonly updateStudysetInDatabase$ = createEffect(
    () => {
      return this.actions$.pipe(
        ofType(StudysetsActions.updateStudyset),
        filter(() => this.platformService.isDevice),
        map(({ update }) => Number(update.id)),
        debounceFlushOnChange({ compare: (previous, next) => previous === next, debounceBy: 1500 }),
        switchMap((id) => this.studysetsStoreFacade.studysetByIdUnfiltered(id).pipe(take(1))),
        filter((studyset) => studyset !== undefined),
        // In turn: an older state must not be written after a newer one
        concatMap((studyset) => this.write(() => this.studysetsOfflineService.save(studyset))),
      );
    },
    { dispatch: false },
  );

  readonly removeStudysetFromDatabase$ = createEffect(
    () => {
      return this.actions$.pipe(
        ofType(StudysetsActions.removeStudyset),
        filter(() => this.platformService.isDevice),
        concatMap(({ studysetId }) => this.write(() => this.studysetsOfflineService.remove(studysetId))),
      );
    },
    { dispatch: false },
  );

  /** Never fails: an error that leaves an effect ends it for good. */
  private async write(work: () => Promise<unknown>): Promise<void> {
    // The work comes as a function, not as a promise, so that an error thrown before its promise
    // exists is caught here too.
    try {
      // Without the await, a rejected promise would slip past the catch.
      await work();
    } catch (error) {
      // The method then returns normally, which lets concatMap go on to the next write.
      this.loggerService.error(error);
    }
  }
}
