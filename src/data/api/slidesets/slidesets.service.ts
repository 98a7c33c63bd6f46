import { Injectable, inject } from '@angular/core';
import { Observable, map, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { Slideset, SlidesetUpdateBuilder } from '@/models/slideset';
import { Studyset } from '@/models/studyset';

/** The documents of studysets, which need a connection. Every answer is in the store when it is emitted. */
@Injectable({ providedIn: 'root' })
export class SlidesetsService {
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);

  fetchSlidesets({ id, slidesetOrder }: Pick<Studyset, 'id' | 'slidesetOrder'>): Observable<readonly Slideset[]> {
    return this.baseService.get(pathOf(id)).pipe(
      this.authStore.onlyForSameUser(),
      map(Slideset.listFromJson),
      tap((slidesets) => this.slidesetsStoreFacade.setSlidesets(id, slidesets, slidesetOrder)),
    );
  }
  fetchSlideset(studysetId: number, slidesetId: number): Observable<void> {
    return this.baseService.get<Json>(pathOf(studysetId, slidesetId)).pipe(
      this.authStore.onlyForSameUser(),
      tap((json) => this.slidesetsStoreFacade.setSlideset(studysetId, Slideset.fromJson(json))),
      switchToVoidOnce(),
    );
  }
  updateSlideset(studysetId: number, builder: SlidesetUpdateBuilder): Observable<void> {
    return this.baseService.patch<Json>(pathOf(studysetId, builder.slideset.id), builder.getBackendBody()).pipe(
      this.authStore.onlyForSameUser(),
      tap((json) => this.slidesetsStoreFacade.setSlideset(studysetId, Slideset.fromJson(json))),
      switchToVoidOnce(),
    );
  }
  deleteSlideset(studysetId: number, slideset: Slideset): Observable<void> {
    return this.baseService.delete(pathOf(studysetId, slideset.id), '').pipe(
      this.authStore.onlyForSameUser(),
      tap(() => {
        this.slidesetsStoreFacade.removeSlideset(studysetId, slideset);
        this.flashcardsStoreFacade.removeSlidesetReferencesById(studysetId, slideset.id);
      }),
      switchToVoidOnce(),
    );
  }
}

function pathOf(studysetId: number, slidesetId?: number): string {
  return `studysets/${studysetId}/slidesets/${slidesetId === undefined ? '' : `${slidesetId}/`}`;
}
