import { Injectable, inject } from '@angular/core';
import { Observable, concatMap, defer, filter, finalize, map, of, share, switchMap, take, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { ChangeQueue } from '@/core/util/change-queue';
import { Json } from '@/core/util/key-mapping';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { exponentialBackoff } from '@/core/util/stream-timing';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { Slideset, SlidesetStatus, SlidesetUpdateBuilder, isSlidesetInProgress } from '@/models/slideset';
import { Studyset } from '@/models/studyset';

/** The last question comes after about five minutes. */
const CONVERSION_POLLS = 22;
const CONVERSION_INTERVALS = { initialInterval: 1000, maxInterval: 16_000 };

/** The documents of studysets, which need a connection. Every answer is in the store when it is emitted. */
@Injectable({ providedIn: 'root' })
export class SlidesetsService {
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);

  private readonly changeQueue = new ChangeQueue();
  private changeCount = 0;
  /** On their way, by studyset. */
  private readonly lists = new Map<number, Observable<readonly Slideset[]>>();
  /** What became of the files that were sent in this run of the app. The server may hear of it later. */
  private readonly uploadResults = new Map<number, SlidesetStatus>();

  /** Several who ask at a time share one request. */
  fetchSlidesets({ id, slidesetOrder }: Pick<Studyset, 'id' | 'slidesetOrder'>): Observable<readonly Slideset[]> {
    return defer(() => {
      const list$ =
        this.lists.get(id) ??
        this.getNewest(() => this.getSlidesets(id)).pipe(
          tap((slidesets) => this.slidesetsStoreFacade.setSlidesets(id, slidesets, slidesetOrder)),
          finalize(() => this.lists.delete(id)),
          share(),
        );
      this.lists.set(id, list$);
      return list$;
    });
  }
  /** Leaves the store alone. */
  getSlidesets(studysetId: number): Observable<readonly Slideset[]> {
    return this.baseService.get(pathOf(studysetId)).pipe(
      this.authStore.onlyForSameUser(),
      map((json) => Slideset.listFromJson(json).map((slideset) => this.withUploadResult(slideset))),
    );
  }
  fetchSlideset(studysetId: number, slidesetId: number): Observable<void> {
    return this.getNewest(() => this.getSlideset(studysetId, slidesetId)).pipe(
      tap((slideset) => this.slidesetsStoreFacade.setSlideset(studysetId, slideset)),
      switchToVoidOnce(),
    );
  }
  /** Changes of one document arrive in their order. */
  updateSlideset(studysetId: number, builder: SlidesetUpdateBuilder): Observable<void> {
    const { id } = builder.slideset;
    const update$ = this.baseService.patch<Json>(pathOf(studysetId, id), builder.getBackendBody()).pipe(
      this.authStore.onlyForSameUser(),
      tap((json) => {
        this.changeCount++;
        this.slidesetsStoreFacade.setSlideset(studysetId, this.withUploadResult(Slideset.fromJson(json)));
      }),
      switchToVoidOnce(),
    );
    return this.changeQueue.add(id, update$);
  }
  deleteSlideset(studysetId: number, slideset: Slideset): Observable<void> {
    return this.baseService.delete(pathOf(studysetId, slideset.id), '').pipe(
      this.authStore.onlyForSameUser(),
      tap(() => {
        this.changeCount++;
        this.slidesetsStoreFacade.removeSlideset(studysetId, slideset);
        this.flashcardsStoreFacade.removeSlidesetReferencesById(studysetId, slideset.id);
      }),
      switchToVoidOnce(),
    );
  }
  uploadSampleDocument(studysetId: number): Observable<Slideset> {
    return this.baseService.post<Json>(`${pathOf(studysetId)}sample/`, {}).pipe(
      this.authStore.onlyForSameUser(),
      map(Slideset.fromJson),
      tap((slideset) => this.addSlideset(studysetId, slideset)),
    );
  }

  /** Asks until the server has done its work, and emits the document as it is then; nothing when that takes too long. */
  fetchSlidesetUntilConverted(studysetId: number, slidesetId: number): Observable<Slideset> {
    return exponentialBackoff(CONVERSION_INTERVALS).pipe(
      take(CONVERSION_POLLS),
      concatMap(() => this.getNewest(() => this.getSlideset(studysetId, slidesetId))),
      tap((slideset) => {
        if (slideset.status !== SlidesetStatus.WAITING_FOR_UPLOAD)
          this.slidesetsStoreFacade.setSlideset(studysetId, slideset);
      }),
      filter((slideset) => !isSlidesetInProgress(slideset)),
      take(1),
    );
  }

  /** For a new one. */
  addSlideset(studysetId: number, slideset: Slideset): void {
    this.changeCount++;
    this.slidesetsStoreFacade.addSlideset(studysetId, slideset);
  }
  /** The server's answers may still say that it waits for the file. */
  setUploadResult(id: number, status: SlidesetStatus): void {
    this.uploadResults.set(id, status);
    this.slidesetsStoreFacade.updateSlideset({ id, changes: { status } });
  }

  private getSlideset(studysetId: number, slidesetId: number): Observable<Slideset> {
    return this.baseService.get<Json>(pathOf(studysetId, slidesetId)).pipe(
      this.authStore.onlyForSameUser(),
      map((json) => this.withUploadResult(Slideset.fromJson(json))),
    );
  }
  /** Asks again when something was changed meanwhile, of which the answer may not know. */
  private getNewest<Answer>(ask: () => Observable<Answer>): Observable<Answer> {
    return defer(() => {
      const { changeCount } = this;
      return ask().pipe(switchMap((answer) => (changeCount === this.changeCount ? of(answer) : this.getNewest(ask))));
    });
  }
  private withUploadResult(slideset: Slideset): Slideset {
    const status = slideset.status === SlidesetStatus.WAITING_FOR_UPLOAD && this.uploadResults.get(slideset.id);
    return status ? { ...slideset, status } : slideset;
  }
}

function pathOf(studysetId: number, slidesetId?: number): string {
  return `studysets/${studysetId}/slidesets/${slidesetId === undefined ? '' : `${slidesetId}/`}`;
}
