/*
 * Turns each change to a document into one request to the server, after looking up what that
 * request needs. Annotations and slides are remembered once fetched or saved, and this memory
 * decides whether an annotation is created, updated or needs no request at all. An annotation
 * neither fetched nor marked by doubt counts as new, so fetchAnnotations comes before the first
 * change to an existing one. When a change had no answer, the caller has to call doubt before
 * sending it again. Failures reject the promise of send; nothing is retried here.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AnnotationsService } from '@/data/api/slidesets/annotations.service';
import { SlidesService } from '@/data/api/slidesets/slides.service';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { Annotation, AnnotationUpdateBuilder } from '@/models/annotation';
import { Slide, SlideUpdateBuilder } from '@/models/slide';
import { SlidesetUpdateBuilder } from '@/models/slideset';
import { AnnotationChange, DocumentAddress, DocumentChange, RatingChange, ReadingChange } from './document-change';

/** The page on which something was drawn is not known to the server yet. */
export class MissingSlideError extends Error {}

/** Tells the server of one change. It knows what the server has, so that nothing is made twice. */
@Injectable({ providedIn: 'root' })
export class DocumentChangeSender {
  private readonly annotationsService = inject(AnnotationsService);
  private readonly slidesService = inject(SlidesService);
  private readonly slidesetsService = inject(SlidesetsService);

  /** By the ids that viewers give them. */
  private readonly annotations = new Map<string, Annotation>();
  /** The server may have them although it has not said so: the ids with those of their documents. */
  private readonly doubtful = new Map<string, number>();
  /** By document. */
  private readonly slides = new Map<number, readonly Slide[]>();

  async fetchAnnotations({ studysetId, slidesetId }: DocumentAddress): Promise<readonly Annotation[]> {
    const annotations = await firstValueFrom(this.annotationsService.getAnnotations(studysetId, slidesetId));
    // Adds to what is known, replacing entries with the same id. A failed request throws before
    // this and leaves the map as it was.
    for (const annotation of annotations) this.annotations.set(annotation.tronID, annotation);
    return annotations;
  }
  async fetchSlides({ studysetId, slidesetId }: DocumentAddress): Promise<readonly Slide[]> {
    const slides = await firstValueFrom(this.slidesService.getSlides(studysetId, slidesetId));
    // Replaces the list of this document. Its order matters, as getSlideId finds a page by its
    // position.
    this.slides.set(slidesetId, slides);
    return slides;
  }

  send(change: DocumentChange): Promise<unknown> {
    switch (change.kind) {
      case 'annotation':
        // Only undefined means deleted; an empty string would still be saved.
        return change.xfdfString === undefined
          ? this.deleteAnnotation(change)
          : this.saveAnnotation(change, change.xfdfString);
      case 'rating':
        return this.sendRating(change);
      case 'reading':
        return this.sendReading(change);
    }
  }

  /** For one that was sent, perhaps by an earlier run of the app, and had no answer. */
  doubt(change: DocumentChange): void {
    // Only annotations can be made twice. Ratings and readings update something that exists, so
    // repeating them creates nothing.
    if (change.kind === 'annotation') this.doubtful.set(change.tronID, change.slidesetId);
  }

  /** Somebody else has logged in. */
  forgetAll(): void {
    for (const known of [this.annotations, this.doubtful, this.slides]) known.clear();
  }

  private async saveAnnotation(change: AnnotationChange, xfdfString: string): Promise<void> {
    const { studysetId, slidesetId, tronID } = change;
    // Whether to create or update hangs on this answer, so changes to one annotation have to be
    // sent one after the other: two at once could both find nothing and both create.
    const stored = await this.findAnnotation(change);
    const saved$ = stored
      ? this.annotationsService.updateAnnotation(
          studysetId,
          slidesetId,
          new AnnotationUpdateBuilder(stored).xfdfString(xfdfString),
        )
      : this.annotationsService.createAnnotation(
          studysetId,
          slidesetId,
          await this.getSlideId(change),
          xfdfString,
          tronID,
        );
    // Stored only after the answer, so a failed save leaves the former state. The server's version
    // is what the next update builds on, and it has the id that deleting needs.
    this.annotations.set(tronID, await firstValueFrom(saved$));
  }

  private async deleteAnnotation(change: AnnotationChange): Promise<void> {
    const { studysetId, slidesetId, tronID } = change;
    const stored = await this.findAnnotation(change);
    // Not known to the server, as when something was drawn and erased before it was ever sent:
    // done without a request.
    if (!stored) return;
    const { id, slideId } = stored;
    await firstValueFrom(this.annotationsService.deleteAnnotation(studysetId, slidesetId, slideId, id));
    // Comes after the request, so that a failed attempt still finds the ids when it is repeated.
    this.annotations.delete(tronID);
  }

  /** One question settles all doubts about a document. */
  private async findAnnotation(change: AnnotationChange): Promise<Annotation | undefined> {
    if (this.doubtful.has(change.tronID)) {
      // Noted before the request: an id that becomes doubtful while it runs may be missing from
      // the answer and has to stay doubtful. With three doubtful ids in document 7 and one in
      // document 8, a change in 7 settles three and leaves one.
      const asked = [...this.doubtful].filter(([, slidesetId]) => slidesetId === change.slidesetId);
      await this.fetchAnnotations(change);
      // Reached only if the fetch succeeded; otherwise the doubts remain for the next attempt.
      for (const [tronID] of asked) this.doubtful.delete(tronID);
    }
    // If the server had a doubtful annotation after all, the fetch has put it here, and saving
    // updates it instead of creating a second one.
    return this.annotations.get(change.tronID);
  }

  private async getSlideId(change: AnnotationChange): Promise<number> {
    // A remembered list is used even if it is too short for the page; a later attempt succeeds
    // only after fetchSlides has brought a longer one.
    const slides = this.slides.get(change.slidesetId) ?? (await this.fetchSlides(change));
    // Pages count from 1 and the list from 0: page 3 is slides[2].
    const slide = slides[change.pageNumber - 1];
    if (!slide) throw new MissingSlideError(`Page ${change.pageNumber} is not known yet`);
    return slide.id;
  }

  private sendRating({ studysetId, slidesetId, slideId, state }: RatingChange): Promise<unknown> {
    // The builder starts from a slide, but the change has only its ids and state, so one is put
    // together here. The remembered slides are not touched; getSlideId needs nothing but their
    // ids.
    const slide: Slide = { id: slideId, slidesetId, state, slideNumber: 0 };
    return firstValueFrom(
      this.slidesService.updateSlideState(studysetId, slidesetId, new SlideUpdateBuilder(slide).state(state)),
    );
  }

  private sendReading({ studysetId, slidesetId, lastUsed, currentSlide }: ReadingChange): Promise<unknown> {
    const builder = new SlidesetUpdateBuilder({ id: slidesetId, name: '', studysetIds: [] });
    // Only what the change carries is set on the builder, so a reading with just one of the two
    // does not set the other.
    if (lastUsed) builder.lastUsed(lastUsed);
    if (currentSlide) builder.currentSlide(currentSlide);
    return firstValueFrom(this.slidesetsService.updateSlideset(studysetId, builder));
  }
}
