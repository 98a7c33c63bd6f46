/*
 * Reads and writes studysets on the server or on the device and brings the result into the store.
 * Where both are possible, a helper of the base class gets one function for each way and picks one
 * by the connection and by whether the device is ahead of the server. Server answers then pass
 * through `onDevice`, so that the device's copy follows, and at last through `tapForSameUser`,
 * which updates the store. Negative ids are given on the device and mean nothing to the server.
 */
import { Injectable, inject } from '@angular/core';
import { EMPTY, MonoTypeOperatorFunction, Observable, defer, map, pipe, switchMap, take, tap } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { ChangeQueue } from '@/core/util/change-queue';
import { calendarDaysBetween, toMidnightDateString } from '@/core/util/dates';
import { injectLazily } from '@/core/util/inject-lazily';
import { LightStudyset } from '@/models/light-studyset';
import { Studyset } from '@/models/studyset';
import { getStudysetEventProperties } from '@/models/studyset-event-properties';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudysetsBaseService } from './studysets-base.service';
import { StudysetCreation, StudysetsOnlineService } from './studysets-online.service';

/**
 * Reads and writes studysets, and keeps the store in step. An answer that arrives after the user has logged out is
 * dropped, without a value: store and device belong to somebody else by then.
 */
@Injectable({ providedIn: 'root' })
export class StudysetsService extends StudysetsBaseService {
  private readonly studysetsOnlineService = inject(StudysetsOnlineService);
  /**
   * The dynamic import lets the bundler keep the device code in a chunk of its own until it is
   * needed.
   */
  private readonly studysetsOfflineService = injectLazily(() =>
    import('@/data/device/studysets-offline.service').then((m) => m.StudysetsOfflineService),
  );
  private readonly messageService = inject(MessageService);
  /**
   * Keyed by the id of the studyset, so that updates of the same one go out in the order of the
   * calls.
   */
  private readonly changeQueue = new ChangeQueue();

  /** The user's own root studysets and favourites. What the server no longer lists leaves the store. */
  getStudysets(): Observable<readonly Studyset[]> {
    // The known ids are read once, before the request, and only these can be removed afterwards: a
    // studyset added in the meantime is not among them. Those with an unfinished favourite change
    // are left out, because the answer may be older than the change. An answer from the device
    // removes nothing.
    return this.onlineOrOffline(
      () =>
        // What comes while the request is on its way is not in its answer
        this.studysetsStoreFacade.libraryStudysetIds$.pipe(
          take(1),
          map((ids) => ids.filter((id) => !this.hasPendingFavoriteChange(id))),
          switchMap((knownIds) =>
            this.studysetsOnlineService.getStudysets().pipe(
              this.onDevice<readonly Studyset[]>((studysets) =>
                this.studysetsOfflineService.mirrorStudysets(studysets),
              ),
              this.tapForSameUser((studysets) => this.removeMissing(knownIds, studysets)),
            ),
          ),
        ),
      () => this.studysetsOfflineService.getStudysets(),
    ).pipe(this.tapForSameUser((studysets) => this.studysetsStoreFacade.setStudysets(studysets)));
  }

  /** `shouldFetchOnline` for what only the server can know, whatever the phone says of its connection. */
  getStudyset(
    id: number,
    { shouldFetchOnline = false }: { readonly shouldFetchOnline?: boolean } = {},
  ): Observable<Studyset> {
    const online = () =>
      this.studysetsOnlineService
        .getStudyset(id)
        .pipe(this.onDevice((studyset) => this.studysetsOfflineService.completeStudyset(studyset)));
    // A negative id is looked up on the device even with a connection, as the server has no such
    // studyset.
    const studyset$ = this.inOrder({
      online,
      offline: () => this.studysetsOfflineService.getStudyset(id),
      isAheadOfServer: () => id < 0,
    });
    // Asking for the server has no effect on a negative id, which takes the usual way to the
    // device.
    return (shouldFetchOnline && id > 0 ? online() : studyset$).pipe(
      this.tapForSameUser((studyset) => this.studysetsStoreFacade.setStudyset(studyset)),
    );
  }

  getSubtopics(id: number): Observable<readonly Studyset[]> {
    return this.inOrder<readonly Studyset[]>({
      online: () =>
        this.studysetsOnlineService
          .getSubtopics(id)
          .pipe(
            this.onDevice<readonly Studyset[]>((subtopics) =>
              this.studysetsOfflineService.completeSubtopics(id, subtopics),
            ),
          ),
      offline: () => this.studysetsOfflineService.getSubtopics(id),
      // The subtopics of a parent made on the device are on the device as well.
      isAheadOfServer: () => id < 0,
    }).pipe(this.tapForSameUser((subtopics) => this.studysetsStoreFacade.insertSubtopics(id, subtopics)));
  }

  /** To choose from; leaves the store alone. */
  getStudysetsForFlashcardMove(): Observable<readonly LightStudyset[]> {
    return this.studysetsOnlineService.getStudysetsForFlashcardMove();
  }

  /** After the changes before it: each answer is the whole studyset, and takes the place of the one in the store. */
  updateStudyset(builder: StudysetUpdateBuilder): Observable<Studyset> {
    // The user is noted on subscription, not when the method is called, since the returned stream
    // may be started later.
    return defer(() => {
      const { userId } = this.authStore;
      // The user is compared again when the turn comes. A change that waited through a new login
      // is not sent and ends without a value.
      return this.changeQueue.add(
        builder.studysetId,
        defer(() => (this.authStore.userId === userId ? this.sendUpdate(builder) : EMPTY)),
      );
    });
  }

  /** Leaves the store alone. */
  autoFavorize(studysetIds: readonly number[]): Observable<readonly Studyset[]> {
    return this.studysetsOnlineService.autoFavorize(studysetIds);
  }

  createStudyset(creation: StudysetCreation): Observable<Studyset> {
    return this.inOrder({
      online: () => this.studysetsOnlineService.createStudyset(creation),
      offline: () => this.studysetsOfflineService.createStudyset(creation),
      // A new root studyset builds on nothing that may still be waiting, so the connection alone
      // decides.
      isAheadOfServer: () => false,
      creation,
    }).pipe(
      this.tapForSameUser((studyset) => {
        // The store comes first, so that whoever hears the announcement finds the studyset there.
        this.studysetsStoreFacade.addStudyset(studyset);
        this.reportCreation(studyset, creation.trackingSource);
        this.messageService.sendStudysetCreated(studyset);
      }),
    );
  }

  createSubtopic(parentId: number, name: string): Observable<Studyset> {
    return this.inOrder({
      online: () => this.studysetsOnlineService.createSubtopic(parentId, name),
      offline: () => this.studysetsOfflineService.createSubtopic(parentId, name),
      // The server cannot hang a subtopic below a parent that it does not know, so this one is
      // made on the device too.
      isAheadOfServer: () => parentId < 0,
      creation: [parentId, name],
    }).pipe(this.tapForSameUser((subtopic) => this.studysetsStoreFacade.addStudyset(subtopic)));
  }

  deleteStudyset(studyset: Studyset): Observable<void> {
    return this.inOrder({
      // The device forgets the studyset only after the server has deleted it. If the server
      // refuses, device and store keep it.
      online: () =>
        this.studysetsOnlineService
          .deleteStudyset(studyset)
          .pipe(this.onDevice(() => this.studysetsOfflineService.mirrorDeletion(studyset.id))),
      offline: () => this.studysetsOfflineService.deleteStudyset(studyset),
      isAheadOfServer: () => studyset.id < 0,
    }).pipe(this.tapForSameUser(() => this.studysetsStoreFacade.deleteStudyset(studyset)));
  }

  /**
   * Known 4, 5 and -1 with an answer of 4 removes just 5.
   */
  private removeMissing(knownIds: readonly number[], studysets: readonly Studyset[]): void {
    const ids = new Set(studysets.map(({ id }) => id));
    // What only the phone knows has a negative id
    for (const id of knownIds) if (id > 0 && !ids.has(id)) this.studysetsStoreFacade.removeStudyset(id);
  }

  private sendUpdate(builder: StudysetUpdateBuilder): Observable<Studyset> {
    return this.inOrder({
      online: () =>
        this.studysetsOnlineService
          .updateStudyset(builder)
          .pipe(
            this.onDevice((studyset) =>
              this.studysetsOfflineService.mirrorUpdate(studyset, builder.partialUpdate.changes),
            ),
          ),
      offline: () => this.studysetsOfflineService.updateStudyset(builder),
      // Asks the device instead of looking at the id: a studyset known to the server may have
      // changes waiting too. If 'Waves' were sent while 'Prisms' still waits, the older name would
      // win in the end.
      isAheadOfServer: () => this.studysetsOfflineService.isAheadOfServer(builder.studysetId),
    }).pipe(
      this.tapForSameUser((studyset) => {
        this.studysetsStoreFacade.setStudyset(studyset);
        // Taken from the changes, not from the answer, which carries the date after a mere change
        // of name as well. A removed date is falsy and not announced.
        const { examDate } = builder.partialUpdate.changes;
        if (examDate) this.messageService.sendExamDateAddedToStudySet(examDate);
      }),
    );
  }

  private reportCreation(studyset: Studyset, source: string | undefined): void {
    const action = 'create_subject_complete';
    // An empty string counts as no date, so that both date properties become null.
    const examDate = studyset.examDate || undefined;
    this.analyticsService.trackEvent({
      action,
      properties: {
        ...getStudysetEventProperties(studyset),
        source,
        examDate: toMidnightDateString(examDate),
        daysUntilDueDate: examDate ? calendarDaysBetween(examDate) : null,
      },
    });
    // These two get less than the event above: the source alone, and nothing but the name.
    this.analyticsService.trackSingularEvent(action, { source });
    this.analyticsService.trackFacebookEvent(action);
  }

  /**
   * The check of the user has to stand before the callback; the other way round, the store would
   * already hold the answer.
   */
  private tapForSameUser<Value>(callback: (value: Value) => void): MonoTypeOperatorFunction<Value> {
    return pipe(this.authStore.onlyForSameUser<Value>(), tap(callback));
  }
}
