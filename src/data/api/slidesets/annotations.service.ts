/*
 * Lists, creates, changes and deletes annotations on the server, without keeping them here.
 * Reading asks for a whole slideset at once, while each change is addressed to one slide, by the
 * path that pathOf builds. Created and updated annotations are emitted as the server returned
 * them, not as they were sent.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { Annotation, AnnotationUpdateBuilder } from '@/models/annotation';

/** What was drawn on the pages of documents, one by one. */
@Injectable({ providedIn: 'root' })
export class AnnotationsService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);

  getAnnotations(studysetId: number, slidesetId: number): Observable<readonly Annotation[]> {
    return this.baseService
      .get(`studysets/${studysetId}/slidesets/${slidesetId}/annotations/`)
      .pipe(this.authStore.onlyForSameUser(), map(Annotation.listFromJson));
  }
  createAnnotation(
    studysetId: number,
    slidesetId: number,
    slideId: number,
    xfdfString: string,
    tronID: string,
  ): Observable<Annotation> {
    return this.baseService
      .post<Json>(pathOf(studysetId, slidesetId, slideId), { xfdfString, tronID })
      .pipe(map(Annotation.fromJson));
  }
  /**
   * Slide and id come from the annotation in the builder, so it must be one that the server
   * already knows.
   */
  updateAnnotation(studysetId: number, slidesetId: number, builder: AnnotationUpdateBuilder): Observable<Annotation> {
    const { id, slideId } = builder.annotation;
    return this.baseService
      .patch<Json>(`${pathOf(studysetId, slidesetId, slideId)}${id}/`, builder.getBackendBody())
      .pipe(map(Annotation.fromJson));
  }
  deleteAnnotation(studysetId: number, slidesetId: number, slideId: number, annotationId: number): Observable<void> {
    return this.baseService
      .delete(`${pathOf(studysetId, slidesetId, slideId)}${annotationId}/`)
      .pipe(switchToVoidOnce());
  }
}

/**
 * Ends with a slash, so that an id can follow directly: pathOf(4, 7, 2) with id 9 gives
 * studysets/4/slidesets/7/slides/2/annotations/9/.
 */
function pathOf(studysetId: number, slidesetId: number, slideId: number): string {
  return `studysets/${studysetId}/slidesets/${slidesetId}/slides/${slideId}/annotations/`;
}
