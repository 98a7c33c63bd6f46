import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, auditTime, distinctUntilChanged, filter, firstValueFrom, fromEvent, map, merge, skip } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { isUnanswered } from '@/core/http/server-contact.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnnotationsService } from '@/data/api/slidesets/annotations.service';
import { SlidesService } from '@/data/api/slidesets/slides.service';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { Annotation, AnnotationUpdateBuilder } from '@/models/annotation';
import { Slide, SlideUpdateBuilder } from '@/models/slide';
import { SlidesetUpdateBuilder } from '@/models/slideset';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import {
  AnnotationChange,
  DocumentAddress,
  DocumentChange,
  KeptDocumentChange,
  RatingChange,
  ReadingChange,
  keyOf,
} from './document-change';
import { KeptDocumentChanges } from './kept-document-changes';

/** At a time. */
const MAX_REQUESTS = 4;
// In milliseconds.
const PAUSE = 60_000;
/** Older ratings would undo what was done elsewhere meanwhile. What was drawn is nowhere else. */
const MAX_AGE = 24 * 60 * 60 * 1000;

/** The page on which something was drawn is not known to the server yet. */
class MissingSlideError extends Error {}

/**
 * Brings what somebody draws and rates in documents to the server, also when the document has been left. What does not
 * arrive is kept, also when the app is closed, and sent later.
 */
@Injectable({ providedIn: 'root' })
export class DocumentChangesService {
  private readonly annotationsService = inject(AnnotationsService);
  private readonly authStore = inject(AuthStore);
  private readonly keptDocumentChanges = inject(KeptDocumentChanges);
  private readonly loggerService = inject(LoggerService);
  private readonly slidesService = inject(SlidesService);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** What has yet to arrive, by the thing that it is about. */
  private changes = new Map<string, KeptDocumentChange>();
  private readonly sending = new Set<string>();
  /** Wait for their next change, or for another attempt. */
  private readonly resting = new Set<string>();
  /** Annotations that the server may have although it has not said so. */
  private doubtful = new Set<string>();
  /** By the ids that viewers give them. */
  private stored = new Map<string, Annotation>();
  /** By document. */
  private slides = new Map<number, readonly Slide[]>();
  private readonly timers = new Map<string, ReturnType<typeof setTimeout>>();
  private readonly failures$ = new Subject<void>();
  /** Nothing gets through. */
  private isPaused = false;
  private hasLoginExpired = false;
  private whenLoaded = this.load();

  constructor() {
    const isConnected$ = inject(AppStoreFacade).connectionInfo$.pipe(map(({ isConnected }) => isConnected));
    // A browser counts as always connected, but says when it is so again
    merge(
      isConnected$.pipe(distinctUntilChanged(), filter(Boolean)),
      fromEvent(window, 'online'),
      this.failures$.pipe(auditTime(PAUSE)),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.sendAgain());
    this.authStore.refusals$.pipe(takeUntilDestroyed()).subscribe(() => (this.hasLoginExpired = true));
    this.authStore.authData$
      .pipe(
        map((data) => data?.id),
        distinctUntilChanged(),
        skip(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.onUserChange());
  }

  /** With a delay, only the last of several quick changes is sent. */
  save(change: DocumentChange, { delay = 0 } = {}): void {
    const { userId } = this.authStore;
    if (userId === undefined) return;
    const key = keyOf(change);
    // Where somebody is has parts that change one by one
    const earlier = change.kind === 'reading' ? this.find<ReadingChange>(key) : undefined;
    const kept: KeptDocumentChange = { key, userId, changedAt: Date.now(), change: { ...earlier, ...change } };
    this.changes.set(key, kept);
    void this.keptDocumentChanges.put(kept);
    clearTimeout(this.timers.get(key));
    this.resting.add(key);
    const send = () => {
      this.timers.delete(key);
      this.sendAgain();
    };
    if (delay) this.timers.set(key, setTimeout(send, delay));
    else send();
  }

  /** What lies on the pages, with all that the server has not heard yet. Rejects when that is all there is. */
  async getAnnotations(address: DocumentAddress): Promise<readonly Annotation[]> {
    await this.whenLoaded;
    return this.withChanges(address, await this.fetchAnnotations(address));
  }
  /** What only this device knows. */
  async getUnsavedAnnotations(address: DocumentAddress): Promise<readonly Annotation[]> {
    await this.whenLoaded;
    return this.withChanges(address, []);
  }

  /** With ratings that the server has not heard yet. */
  async getSlides(address: DocumentAddress): Promise<readonly Slide[]> {
    await this.whenLoaded;
    const slides = await this.fetchSlides(address);
    this.sendAgain();
    return slides.map((slide) => {
      const rating = this.find<RatingChange>(`rating ${slide.id}`);
      return rating ? { ...slide, state: rating.state } : slide;
    });
  }

  /** Undefined when the server knows it. */
  getUnsavedPage(slidesetId: number): number | undefined {
    return this.find<ReadingChange>(`reading ${slidesetId}`)?.currentSlide;
  }

  private find<Change extends DocumentChange>(key: string): Change | undefined {
    return this.changes.get(key)?.change as Change | undefined;
  }

  private withChanges({ slidesetId }: DocumentAddress, annotations: readonly Annotation[]): readonly Annotation[] {
    const all = new Map(annotations.map((annotation) => [annotation.tronID, annotation]));
    for (const { change } of this.changes.values()) {
      if (change.kind !== 'annotation' || change.slidesetId !== slidesetId) continue;
      const { tronID, xfdfString } = change;
      if (xfdfString === undefined) all.delete(tronID);
      else all.set(tronID, { id: 0, slideId: 0, ...all.get(tronID), tronID, xfdfString });
    }
    return [...all.values()];
  }

  private async fetchAnnotations({ studysetId, slidesetId }: DocumentAddress): Promise<readonly Annotation[]> {
    const annotations = await firstValueFrom(this.annotationsService.getAnnotations(studysetId, slidesetId));
    for (const annotation of annotations) this.stored.set(annotation.tronID, annotation);
    return annotations;
  }
  private async fetchSlides({ studysetId, slidesetId }: DocumentAddress): Promise<readonly Slide[]> {
    const slides = await firstValueFrom(this.slidesService.getSlides(studysetId, slidesetId));
    this.slides.set(slidesetId, slides);
    return slides;
  }

  private sendAgain(): void {
    this.isPaused = false;
    this.resting.clear();
    for (const key of this.timers.keys()) this.resting.add(key);
    this.sendNext();
  }

  private sendNext(): void {
    for (const [key, kept] of this.changes) {
      if (this.isPaused || this.sending.size >= MAX_REQUESTS) return;
      if (!this.sending.has(key) && !this.resting.has(key)) void this.send(kept);
    }
  }

  private async send(kept: KeptDocumentChange): Promise<void> {
    const { key, change } = kept;
    const { changes } = this;
    this.sending.add(key);
    try {
      await this.request(change);
      this.forget(kept);
    } catch (error) {
      // Somebody else has logged in
      if (changes === this.changes) this.onFailure(kept, error);
    }
    this.sending.delete(key);
    this.sendNext();
  }

  private onFailure(kept: KeptDocumentChange, error: unknown): void {
    this.loggerService.warn('A change of a document has not arrived:', error);
    if (isRefusal(error)) {
      this.forget(kept);
      // Gone meanwhile: there is nothing left to change
      if (error.status !== 404 && kept.change.kind === 'annotation') this.tellOfLoss();
      return;
    }
    this.resting.add(kept.key);
    if (error instanceof MissingSlideError) return;
    this.doubtful.add(kept.key);
    if (!(error instanceof HttpErrorResponse) || isUnanswered(error)) this.isPaused = true;
    this.failures$.next();
  }

  private tellOfLoss(): void {
    void this.utilsService.showToastMessage(
      this.translationService.get('DOCUMENT_VIEWER.CHANGE_REFUSED'),
      ToastType.ERROR,
    );
  }

  /** Unless there is something newer to say about the thing. */
  private forget(kept: KeptDocumentChange): void {
    if (this.changes.get(kept.key) !== kept) return;
    this.changes.delete(kept.key);
    void (this.changes.size ? this.keptDocumentChanges.delete(kept.key) : this.keptDocumentChanges.clear());
  }

  private request(change: DocumentChange): Promise<unknown> {
    switch (change.kind) {
      case 'annotation':
        return this.sendAnnotation(change);
      case 'rating':
        return this.sendRating(change);
      case 'reading':
        return this.sendReading(change);
    }
  }

  private async sendAnnotation(change: AnnotationChange): Promise<void> {
    const { studysetId, slidesetId, tronID, xfdfString } = change;
    if (this.doubtful.has(keyOf(change))) await this.resolveDoubts(change);
    const stored = this.stored.get(tronID);
    if (xfdfString === undefined) {
      if (stored)
        await firstValueFrom(
          this.annotationsService.deleteAnnotation(studysetId, slidesetId, stored.slideId, stored.id),
        );
      this.stored.delete(tronID);
      return;
    }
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
    this.stored.set(tronID, await firstValueFrom(saved$));
  }

  /** One question for all that was drawn on a document. */
  private async resolveDoubts(address: DocumentAddress): Promise<void> {
    const asked = [...this.doubtful];
    await this.fetchAnnotations(address);
    for (const key of asked) {
      const change = this.changes.get(key)?.change;
      if (!change || change.slidesetId === address.slidesetId) this.doubtful.delete(key);
    }
  }

  private async getSlideId(change: AnnotationChange): Promise<number> {
    const slides = this.slides.get(change.slidesetId) ?? (await this.fetchSlides(change));
    const slide = slides[change.pageNumber - 1];
    if (!slide) throw new MissingSlideError(`Page ${change.pageNumber} is not known yet`);
    return slide.id;
  }

  private sendRating({ studysetId, slidesetId, slideId, state }: RatingChange): Promise<unknown> {
    const slide: Slide = { id: slideId, slidesetId, state, slideNumber: 0 };
    return firstValueFrom(
      this.slidesService.updateSlideState(studysetId, slidesetId, new SlideUpdateBuilder(slide).state(state)),
    );
  }

  private sendReading({ studysetId, slidesetId, lastUsed, currentSlide }: ReadingChange): Promise<unknown> {
    const builder = new SlidesetUpdateBuilder({ id: slidesetId, name: '', studysetIds: [] });
    if (lastUsed) builder.lastUsed(lastUsed);
    if (currentSlide) builder.currentSlide(currentSlide);
    return firstValueFrom(this.slidesetsService.updateSlideset(studysetId, builder));
  }

  /** What an earlier run of the app has left. */
  private async load(): Promise<void> {
    const { userId } = this.authStore;
    if (userId === undefined) return;
    const all = await this.keptDocumentChanges.getAll();
    if (this.authStore.userId !== userId) return;
    for (const kept of all) {
      const isTooOld = kept.change.kind !== 'annotation' && Date.now() - kept.changedAt > MAX_AGE;
      if (kept.userId !== userId || isTooOld) void this.keptDocumentChanges.delete(kept.key);
      // Something newer may have come by now
      else if (!this.changes.has(kept.key)) this.changes.set(kept.key, kept);
      this.doubtful.add(kept.key);
    }
    this.sendNext();
  }

  /** After an expired login what is there waits for the same user. */
  private onUserChange(): void {
    for (const timer of this.timers.values()) clearTimeout(timer);
    this.timers.clear();
    [this.changes, this.stored, this.slides, this.doubtful] = [new Map(), new Map(), new Map(), new Set()];
    if (this.authStore.userId !== undefined) this.hasLoginExpired = false;
    else if (!this.hasLoginExpired) void this.keptDocumentChanges.clear();
    this.whenLoaded = this.load();
  }
}

function isRefusal(error: unknown): error is HttpErrorResponse {
  // An expired login, and a server that wants a rest, change nothing about what was drawn
  const isTemporary = error instanceof HttpErrorResponse && [401, 408, 429].includes(error.status);
  return error instanceof HttpErrorResponse && error.status >= 400 && error.status < 500 && !isTemporary;
}
