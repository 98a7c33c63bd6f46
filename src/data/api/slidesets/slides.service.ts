/*
 * Reads the slides of a slideset and sends changes of single ones. The list passes onlyForSameUser
 * before it is mapped; an update emits the slide that the server sends back, and nothing here
 * stores it.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { Slide, SlideUpdateBuilder } from '@/models/slide';

/** The pages of documents, with the user's ratings. */
@Injectable({ providedIn: 'root' })
export class SlidesService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);

  /** In their order. */
  getSlides(studysetId: number, slidesetId: number): Observable<readonly Slide[]> {
    return this.baseService
      .get(`studysets/${studysetId}/slidesets/${slidesetId}/slides/`)
      .pipe(this.authStore.onlyForSameUser(), map(Slide.listFromJson));
  }
  /**
   * The slide is taken from the builder, so both ids passed must belong to that same slide.
   */
  updateSlideState(studysetId: number, slidesetId: number, builder: SlideUpdateBuilder): Observable<Slide> {
    return this.baseService
      .patch<Json>(
        `studysets/${studysetId}/slidesets/${slidesetId}/slides/${builder.slide.id}/`,
        builder.getBackendBody(),
      )
      .pipe(map(Slide.fromJson));
  }
}
