/*
 * Holds the state of a documents tab and decides when its documents are fetched. The studyset's id
 * drives two paths: one follows the list of ids in the slidesets store, the other fetches whenever
 * the id changes or the connection returns. The fetch result itself is dropped, as the view model
 * takes its ids from the slidesets store and only the loading and failure flags from here.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import {
  Observable,
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  filter,
  finalize,
  map,
  of,
  switchMap,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { filterDefined, switchToVoidOnce } from '@/core/util/stream-operators';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { Studyset } from '@/models/studyset';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** What one documents tab shows. */
@Injectable()
export class DocumentOverviewStore {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);

  private readonly studyset = signal<Studyset | undefined>(undefined);
  /**
   * Goes by id, so a new studyset object with the same id neither fetches again nor switches the
   * list.
   */
  private readonly studysetId$ = toObservable(computed(() => this.studyset()?.id)).pipe(filterDefined());
  /**
   * Starts as true so that the time before the first fetch is not taken for an empty list.
   */
  private readonly isLoading = signal(true);
  private readonly hasFailed = signal(false);
  private readonly slidesetIds = toSignal(
    this.studysetId$.pipe(switchMap((id) => this.slidesetsStoreFacade.slidesetIds(id))),
    { initialValue: [] },
  );
  private readonly isOffline = toSignal(inject(AppStoreFacade).showOfflineDisclaimer$, { initialValue: false });

  readonly viewModel = computed(() => ({
    slidesetIds: this.slidesetIds(),
    isOffline: this.isOffline(),
    documentsLoading: this.isLoading(),
    haveDocumentsFailed: this.hasFailed(),
  }));

  constructor() {
    // The order matters: distinctUntilChanged must see the false between two trues. For true,
    // true, false, true this emits twice; with the filter first, the reconnection would be dropped
    // as a repeat.
    const isConnected$ = inject(AppStoreFacade).connectionInfo$.pipe(
      map(({ isConnected }) => isConnected),
      distinctUntilChanged(),
      filter(Boolean),
    );
    // Waits until there is both an id and a connection. A newer trigger replaces a fetch that is
    // still running.
    combineLatest([this.studysetId$, isConnected$])
      .pipe(
        switchMap(() => this.getDocuments()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  setStudyset(studyset: Studyset): void {
    this.studyset.set(studyset);
  }

  /** Emits once, also after a failure. What is there stays in view meanwhile. */
  getDocuments(): Observable<void> {
    // Deferred, so the studyset is read and the flags are set on subscription, not when the method
    // is called.
    return defer(() => {
      const studyset = this.studyset();
      if (!studyset) return of(undefined);
      this.isLoading.set(true);
      this.hasFailed.set(false);
      return this.slidesetsService.fetchSlidesets(studyset).pipe(
        catchError((error: unknown) => {
          // Caught inside the inner stream: an error that reached the constructor's pipeline would
          // end it, and no later reconnection would fetch again.
          this.loggerService.error(error);
          this.hasFailed.set(true);
          // An empty tab says so itself
          if (this.slidesetIds().length)
            void this.customDialogService.showAlertMessage('ERROR.ERROR_SLIDESETS_GET', undefined, { givesWay: true });
          return of(undefined);
        }),
        switchToVoidOnce(),
        finalize(() => this.isLoading.set(false)),
      );
    });
  }
}
