import { Injectable, inject } from '@angular/core';
import { MonoTypeOperatorFunction, Observable, concatMap, map, of, pipe, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { PlatformService } from '@/core/platform/platform.service';
import { calendarDaysBetween, toMidnightDateString } from '@/core/util/dates';
import { injectLazily } from '@/core/util/inject-lazily';
import { LightStudyset } from '@/models/light-studyset';
import { Studyset } from '@/models/studyset';
import { getStudysetEventProperties } from '@/models/studyset-event-properties';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudysetsRepository } from '@/data/device/studysets.repository';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { StudysetsBaseService } from './studysets-base.service';
import { StudysetCreation, StudysetsOnlineService } from './studysets-online.service';

/**
 * Reads and writes studysets, and keeps the store in step. An answer that arrives after the user has logged out is
 * dropped, without a value: store and device belong to somebody else by then.
 */
@Injectable({ providedIn: 'root' })
export class StudysetsService extends StudysetsBaseService {
  private readonly studysetsOnlineService = inject(StudysetsOnlineService);
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly studysetCopiesService = injectLazily(() =>
    import('./studyset-copies.service').then((m) => m.StudysetCopiesService),
  );
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly offlineActionsService = injectLazily(() =>
    import('@/data/device/offline-actions.service').then((m) => m.OfflineActionsService),
  );
  private readonly platformService = inject(PlatformService);
  private readonly messageService = inject(MessageService);
  private readonly authStore = inject(AuthStore);

  /** The user's own root studysets and favourites. */
  getStudysets(): Observable<readonly Studyset[]> {
    return this.onlineOrOffline(
      () =>
        this.studysetsOnlineService.getStudysets().pipe(
          this.onDevice((studysets) => this.studysetCopiesService.mergeIntoStudysets(studysets)),
          this.onDevice((studysets) => this.studysetsRepository.synchronize(studysets)),
        ),
      () => this.studysetsRepository.getStudysets(),
    ).pipe(this.tapForSameUser((studysets) => this.studysetsStoreFacade.setStudysets(studysets)));
  }

  /** `shouldFetchOnline` for what only the server can know, whatever the phone says of its connection. */
  getStudyset(
    id: number,
    { shouldFetchOnline = false }: { readonly shouldFetchOnline?: boolean } = {},
  ): Observable<Studyset> {
    const online = () => this.studysetsOnlineService.getStudyset(id);
    return (shouldFetchOnline ? online() : this.onlineOrOffline(online, () => this.getCopy(id))).pipe(
      this.tapForSameUser((studyset) => this.studysetsStoreFacade.setStudyset(studyset)),
    );
  }

  getSubtopics(id: number): Observable<readonly Studyset[]> {
    return this.onlineOrOffline(
      () =>
        this.studysetsOnlineService
          .getSubtopics(id)
          .pipe(this.onDevice((subtopics) => this.studysetCopiesService.mergeIntoSubtopics(id, subtopics))),
      () =>
        this.syncInfoService.runIfStudysetIsSynchronized(id, () =>
          this.studysetsRepository.getSubtopicsForStudyset(id),
        ),
    ).pipe(this.tapForSameUser((subtopics) => this.studysetsStoreFacade.insertSubtopics(id, subtopics)));
  }

  /** To choose from; leaves the store alone. */
  getStudysetsForFlashcardMove(): Observable<readonly LightStudyset[]> {
    return this.studysetsOnlineService.getStudysetsForFlashcardMove();
  }

  updateStudyset(builder: StudysetUpdateBuilder): Observable<Studyset> {
    return this.onlineOrOffline(
      () =>
        this.studysetsOnlineService
          .updateStudyset(builder)
          .pipe(this.onDevice((studyset) => this.studysetCopiesService.refresh(studyset))),
      () => this.studysetsRepository.updateStudysetOffline(builder.studyset),
    ).pipe(
      this.tapForSameUser((studyset) => {
        this.studysetsStoreFacade.setStudyset(studyset);
        const { examDate } = builder.partialUpdate.changes;
        if (examDate) this.messageService.sendExamDateAddedToStudySet(examDate);
      }),
    );
  }

  /** Leaves the store alone. */
  autoFavorize(studysetIds: readonly number[]): Observable<readonly Studyset[]> {
    return this.studysetsOnlineService.autoFavorize(studysetIds);
  }

  createStudyset(creation: StudysetCreation): Observable<Studyset> {
    return this.onlineOrOffline(
      () => this.studysetsOnlineService.createStudyset(creation),
      () => this.createOffline(creation),
    ).pipe(
      this.tapForSameUser((studyset) => {
        this.studysetsStoreFacade.addStudyset(studyset);
        this.reportCreation(studyset, creation.trackingSource);
        this.messageService.sendStudysetCreated(studyset);
      }),
    );
  }

  createSubtopic(parentId: number, name: string): Observable<Studyset> {
    return this.onlineOrOffline(
      () => this.studysetsOnlineService.createSubtopic(parentId, name),
      () =>
        this.syncInfoService.runIfStudysetIsSynchronized(parentId, () =>
          this.studysetsRepository.createSubtopicOffline(parentId, name),
        ),
    ).pipe(this.tapForSameUser((subtopic) => this.studysetsStoreFacade.addStudyset(subtopic)));
  }

  deleteStudyset(studyset: Studyset): Observable<void> {
    const isOnServer = studyset.id > 0;
    return this.onlineOrOffline(
      () => (isOnServer ? this.studysetsOnlineService.deleteStudyset(studyset).pipe(map(() => false)) : of(false)),
      () => of(isOnServer),
    ).pipe(
      this.authStore.onlyForSameUser(),
      concatMap(async (isLeftOnServer) => {
        if (this.platformService.isDevice) await this.studysetCopiesService.remove(studyset);
        this.studysetsStoreFacade.deleteStudyset(studyset);
        if (isLeftOnServer) await this.recordDeletion(studyset);
      }),
    );
  }

  private async getCopy(id: number): Promise<Studyset> {
    const studyset = await this.studysetsRepository.getStudyset(id);
    if (!studyset) throw new OfflineModeError(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
    return studyset;
  }

  private async createOffline({ name, colorId, isShared, maintopicId, examDate }: StudysetCreation): Promise<Studyset> {
    const { syncAvailable } = await this.syncInfoService.isSyncAllowed();
    if (!syncAvailable) throw new OfflineModeError(OfflineErrorType.OFFLINE_MODE_UNAVAILABLE);
    return this.studysetsRepository.createStudysetOffline({ name, colorId, shared: isShared, maintopicId, examDate });
  }

  private recordDeletion(studyset: Studyset): Promise<void> {
    return studyset.parentId
      ? this.offlineActionsService.onSubtopicDeletedOffline(studyset)
      : this.offlineActionsService.onStudysetDeletedOffline(studyset.id);
  }

  private reportCreation(studyset: Studyset, source: string | undefined): void {
    const action = 'create_subject_complete';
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
    this.analyticsService.trackSingularEvent(action, { source });
    this.analyticsService.trackFacebookEvent(action);
  }

  private tapForSameUser<Value>(callback: (value: Value) => void): MonoTypeOperatorFunction<Value> {
    return pipe(this.authStore.onlyForSameUser<Value>(), tap(callback));
  }

  private onDevice<Value>(work: (value: Value) => Promise<Value>): MonoTypeOperatorFunction<Value> {
    return pipe(
      this.authStore.onlyForSameUser<Value>(),
      concatMap((value) => (this.platformService.isDevice ? work(value) : of(value))),
    );
  }
}
