import { Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  catchError,
  defaultIfEmpty,
  defer,
  distinctUntilChanged,
  finalize,
  map,
  of,
  switchMap,
  tap,
} from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { filterDefined } from '@/core/util/stream-operators';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { SynchronizationBaseService } from '@/data/device/synchronization-base.service';
import { StudysetsService } from './studysets.service';

/** Fills the library. */
@Injectable({ providedIn: 'root' })
export class FetchStudysetsService {
  private readonly maintopicsProxyService = inject(MaintopicsProxyService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetMessageService = inject(StudysetMessageService);
  private readonly synchronizationService = inject(SynchronizationBaseService);
  private readonly authStore = inject(AuthStore);
  private readonly loggerService = inject(LoggerService);

  private lastUserId?: number;
  private readonly isLoading$ = new BehaviorSubject(false);
  private readonly lastError$ = new BehaviorSubject<unknown>(undefined);

  readonly studysetsLoading$ = this.isLoading$.pipe(distinctUntilChanged());
  /** Silent while the last fetch was a success. */
  readonly fetchStudysetsError$ = this.lastError$.pipe(filterDefined());
  readonly hasFailed$ = this.lastError$.pipe(map((error) => error !== undefined));

  /** Whether it has been tried for this user. Until then the library shows what the phone has. */
  get hasFetched(): boolean {
    return this.lastUserId !== undefined && this.lastUserId === this.authStore.userId;
  }

  init(): void {
    // The library is fetched once there is a user
  }

  /** Emits whether subjects and studysets are there. Never fails. */
  fetchMaintopicsAndStudysets(showLoading = true): Observable<boolean> {
    return defer(() => {
      if (showLoading) this.isLoading$.next(true);
      return this.maintopicsProxyService.fetchMaintopicsIfNecessary();
    }).pipe(
      switchMap(() => this.studysetsService.getStudysets()),
      tap(() => {
        this.lastError$.next(undefined);
        this.studysetMessageService.sendOnStudysetListChanged();
        this.synchronizationService.triggerSynchronizeAll();
      }),
      map(() => true),
      catchError((error: unknown) => {
        this.loggerService.error('The library could not be fetched:', error);
        this.lastError$.next(error);
        return of(false);
      }),
      // Requests that are held back in a maintenance end like this
      defaultIfEmpty(false),
      finalize(() => {
        this.lastUserId = this.authStore.userId;
        this.isLoading$.next(false);
      }),
    );
  }
}
