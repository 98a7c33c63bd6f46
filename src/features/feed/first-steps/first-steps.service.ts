/*
 * Works out from store data and bus messages which of the four first steps are done, and navigates
 * to those that are not. Each step has its own shared stream of booleans; completedSteps$ combines
 * them for display, while reportCompletedSteps listens to the same streams to tell analytics about
 * steps finished during this run. The flashcard step counts from the user's number, and the
 * invitation step searches study groups, loading those the store lacks. Steps that need a studyset
 * pick one through withStudyset.
 */
import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import {
  MonoTypeOperatorFunction,
  Observable,
  catchError,
  combineLatest,
  distinctUntilChanged,
  first,
  firstValueFrom,
  from,
  map,
  merge,
  mergeMap,
  of,
  pairwise,
  pipe,
  scan,
  startWith,
  switchMap,
  take,
  withLatestFrom,
} from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { shareReplayWithRefCount } from '@/core/util/stream-operators';
import { StudygroupsProxyService } from '@/data/api/studygroups/studygroups-proxy.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { StudygroupsStoreFacade } from '@/data/store/studygroups/studygroups-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { Studygroup } from '@/models/studygroup';
import { Studyset } from '@/models/studyset';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { hasUsedWebApp } from '@/models/user-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { FirstStepsStatusService } from './first-steps-status.service';

/** In the order of the checklist. */
export const FirstStepId = {
  FIRST_STUDYSET: 'first_studyset',
  TRY_WEB_APP: 'try_web_app',
  FIRST_FLASHCARD: 'first_flashcard',
  INVITE_FRIENDS: 'invite_friends',
} as const;
export type FirstStepId = (typeof FirstStepId)[keyof typeof FirstStepId];

const TRACKING_SOURCE = 'onboarding';
/** Study groups are asked for one by one: so many at a time, those of the studysets that were used last. */
const PARALLEL_GROUPS = 3;
/**
 * With 50 studysets the last 20 are not looked at, which bounds the number of requests. Company
 * found only there does not complete the step.
 */
const MAX_GROUPS = 30;

/** What a newcomer has done so far, and the way to what is left. */
@Injectable({ providedIn: 'root' })
export class FirstStepsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly navController = inject(NavController);
  private readonly navigationService = inject(NavigationService);
  private readonly studygroupsProxyService = inject(StudygroupsProxyService);
  private readonly studygroupsStoreFacade = inject(StudygroupsStoreFacade);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Those that the library lists, the last used first. */
  private readonly ownStudysetIds$ = inject(MaintopicsStoreFacade).currentMaintopicId$.pipe(
    switchMap((maintopicId) => this.studysetsStoreFacade.listStudysetData(maintopicId)),
    map(({ ownRootStudysetIds }) => ownRootStudysetIds),
    shareReplayWithRefCount(1),
  );

  /**
   * The message completes the step at once, without waiting for the list. Whichever source emitted
   * last decides.
   */
  private readonly firstStudysetCompleted$ = merge(
    this.ownStudysetIds$.pipe(map((ids) => ids.length > 0)),
    this.messageService.onStudysetCreated().pipe(map(() => true)),
  ).pipe(changes());
  /**
   * The inner distinctUntilChanged matters: after a code login has given true, another update of a
   * user for whom hasUsedWebApp is still false would otherwise set the step back.
   */
  private readonly tryWebAppCompleted$ = merge(
    this.userStoreFacade.user$.pipe(map(hasUsedWebApp), distinctUntilChanged()),
    this.messageService.onCodeLoginSuccess().pipe(map(() => true)),
  ).pipe(changes());
  /**
   * Each emission of the user starts a new count, and switchMap ends the old one, so cards of a
   * former user do not count. A missing createdFlashcardCount is taken as 0.
   */
  private readonly firstFlashcardCompleted$ = this.userStoreFacade.userAvailable$.pipe(
    switchMap(({ createdFlashcardCount = 0 }) => this.countFlashcards(createdFlashcardCount)),
    map((count) => count > 0),
    changes(),
  );
  /**
   * A new list of studysets abandons a search that is still running and begins another.
   */
  private readonly inviteFriendsCompleted$ = merge(
    this.ownStudysetIds$.pipe(switchMap((ids) => this.hasCompany(ids))),
    this.messageService.onStudygroupSharedOrInvited().pipe(map(() => true)),
  ).pipe(changes());

  /** For each step whether it is done. */
  readonly completedSteps$: Observable<Readonly<Record<FirstStepId, boolean>>> = combineLatest({
    [FirstStepId.FIRST_STUDYSET]: this.firstStudysetCompleted$.pipe(startWith(false)),
    [FirstStepId.TRY_WEB_APP]: this.tryWebAppCompleted$.pipe(startWith(false)),
    [FirstStepId.FIRST_FLASHCARD]: this.firstFlashcardCompleted$.pipe(startWith(false)),
    [FirstStepId.INVITE_FRIENDS]: this.inviteFriendsCompleted$.pipe(startWith(false)),
  }).pipe(shareReplayWithRefCount(1));

  /**
   * The check is made once, when the service is created. The subscriptions are not ended, as the
   * service lives as long as the app.
   */
  constructor() {
    // Also while the checklist is out of sight
    if (!inject(FirstStepsStatusService).isCompleted()) this.reportCompletedSteps();
  }

  /**
   * The click is tracked before navigating, whether or not a page opens. The navigation's promise
   * is dropped, so callers cannot wait for it.
   */
  goToStep(id: FirstStepId): void {
    this.trackProgress('feed_first_steps_carousel_step_click', id);
    switch (id) {
      case FirstStepId.FIRST_STUDYSET:
        return void this.navigationService.navigateToCreateStudyset({ trackingSource: TRACKING_SOURCE });
      case FirstStepId.TRY_WEB_APP:
        return void this.navController.navigateForward('/code');
      case FirstStepId.FIRST_FLASHCARD:
        return void this.withStudyset((studysetId) =>
          this.navigationService.navigateToCreateFlashcard(studysetId, TRACKING_SOURCE),
        );
      case FirstStepId.INVITE_FRIENDS:
        return void this.withStudyset((studysetId) =>
          this.navigationService.navigateForwardToStudyset(
            studysetId,
            'feed_first_steps',
            StudysetDetailSelection.STUDYGROUP,
          ),
        );
    }
  }

  /**
   * Prefers the first listed studyset, then the newest of all own ones. With 5 listed, 5 is opened
   * even if 6 is newer; with an empty list it is 6.
   */
  private async withStudyset(open: (studysetId: number) => Promise<boolean>): Promise<void> {
    // A list that is already there is emitted on subscription and wins. Otherwise the resolved
    // promise supplies an empty one a moment later, so a tap does not hang on this part.
    const [listedIds, studysets] = await Promise.all([
      // Silent until there is a list
      firstValueFrom(merge(this.ownStudysetIds$, from(Promise.resolve([])))),
      firstValueFrom(this.studysetsStoreFacade.ownRootStudysets$),
    ]);
    // The library may be filtered by a subject that the new studyset does not have
    const [newest] = studysets.toSorted((a, b) => Date.parse(b.created) - Date.parse(a.created));
    const studysetId = listedIds[0] ?? newest?.id;
    // Without any own studyset nothing opens.
    if (studysetId !== undefined) await open(studysetId);
  }

  /**
   * Adds 1 for each created card and takes off the number of deleted ones. From 3, deleting 5
   * gives 0, not -2, and the next creation gives 1. The start value has to be emitted by
   * startWith, because scan does not emit its seed.
   */
  private countFlashcards(countAtStart: number): Observable<number> {
    return merge(
      this.messageService.onFlashcardCreated().pipe(map(() => 1)),
      this.messageService.onDeletedFlashcards().pipe(map(({ flashcardIds }) => -flashcardIds.length)),
    ).pipe(
      // Cards of others can be deleted, too
      scan((count, change) => Math.max(0, count + change), countAtStart),
      startWith(countAtStart),
    );
  }

  /** Whether somebody else learns one of the studysets, or is invited to. */
  private hasCompany(studysetIds: readonly number[]): Observable<boolean> {
    // Emits exactly one value: true at the first hit, which also cancels the requests still
    // running, or false once all groups are through, also for an empty list. A group with one
    // member and no pending invitation is no company.
    return from(studysetIds.slice(0, MAX_GROUPS)).pipe(
      mergeMap((id) => this.getStudygroup(id), PARALLEL_GROUPS),
      map((group) => !!group && (group.pendingEmails.length > 0 || group.members.length > 1)),
      // The first hit ends the search
      first(Boolean, false),
    );
  }

  private getStudygroup(studysetId: number): Observable<Studygroup | undefined> {
    // Ends after one value. If it stayed open, it would occupy one of the three places in
    // mergeMap, and the search could not finish with false.
    return this.studysetsStoreFacade.studysetById(studysetId).pipe(
      take(1),
      switchMap((studyset) => (studyset.studygroupId ? this.loadStudygroup(studyset) : of(undefined))),
    );
  }

  private loadStudygroup(studyset: Studyset): Observable<Studygroup | undefined> {
    // Subscribed to up to twice: first to see whether the group is known, then after the fetch to
    // read it from the store. The fetch's own result is not used, so this relies on it filling the
    // store.
    const stored$ = this.studygroupsStoreFacade.studygroupById(studyset.studygroupId).pipe(take(1));
    return stored$.pipe(
      switchMap((group) =>
        group ? of(group) : this.studygroupsProxyService.fetchStudygroup(studyset).pipe(switchMap(() => stored$)),
      ),
      catchError((error: unknown) => {
        this.loggerService.warn('A study group did not load:', error);
        // A group that fails counts as none, and the search goes on. An uncaught error would
        // travel up into completedSteps$ and end it for all steps.
        return of(undefined);
      }),
    );
  }

  private reportCompletedSteps(): void {
    // The streams without startWith(false). With it, a step done long ago would go from false to
    // true at the start and be reported as new.
    const completions: Readonly<Record<FirstStepId, Observable<boolean>>> = {
      [FirstStepId.FIRST_STUDYSET]: this.firstStudysetCompleted$,
      [FirstStepId.TRY_WEB_APP]: this.tryWebAppCompleted$,
      [FirstStepId.FIRST_FLASHCARD]: this.firstFlashcardCompleted$,
      [FirstStepId.INVITE_FRIENDS]: this.inviteFriendsCompleted$,
    };
    for (const id of Object.values(FirstStepId))
      completions[id]
        // What holds at the start was not done just now
        .pipe(pairwise(), withLatestFrom(this.completedSteps$))
        .subscribe(([[, isCompleted], steps]) => {
          // A step can also be undone, for instance when the only card is deleted; that is not
          // reported.
          if (!isCompleted) return;
          // The step is set here because completedSteps$ may not have taken in the change yet.
          // With two others done, this gives 3 either way.
          const completedAsNr = Object.values({ ...steps, [id]: true }).filter(Boolean).length;
          this.trackProgress('feed_first_steps_carousel_step_complete', id, { completedAsNr });
        });
  }

  private trackProgress(action: string, step: FirstStepId, properties: Readonly<Record<string, unknown>> = {}): void {
    this.analyticsService.trackEvent({ action, properties: { step, ...properties } });
  }
}

/**
 * Lets only real changes through, which pairwise in reportCompletedSteps relies on, and shares one
 * run between that method and completedSteps$, so that groups are not searched twice.
 */
function changes(): MonoTypeOperatorFunction<boolean> {
  return pipe(distinctUntilChanged(), shareReplayWithRefCount(1));
}
