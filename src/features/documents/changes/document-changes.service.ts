import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, auditTime, distinctUntilChanged, filter, fromEvent, map, merge, skip } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { isUnanswered } from '@/core/http/server-contact.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { Annotation } from '@/models/annotation';
import { Slide } from '@/models/slide';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import {
  DocumentAddress,
  DocumentChange,
  KeptDocumentChange,
  RatingChange,
  ReadingChange,
  keyOf,
} from './document-change';
import { DocumentChangeSender, MissingSlideError } from './document-change-sender';
import { KeptDocumentChanges } from './kept-document-changes';

/** At a time. */
const MAX_REQUESTS = 4;
// In milliseconds.
const PAUSE = 60_000;
/** Older ratings would undo what was done elsewhere meanwhile. What was drawn is nowhere else. */
const MAX_AGE = 24 * 60 * 60 * 1000;

/**
 * Brings what somebody draws and rates in documents to the server, also when the document has been left. What does not
 * arrive is kept, also when the app is closed, and sent later.
 */
@Injectable({ providedIn: 'root' })
export class DocumentChangesService {
  private readonly authStore = inject(AuthStore);
  private readonly documentChangeSender = inject(DocumentChangeSender);
  private readonly keptDocumentChanges = inject(KeptDocumentChanges);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** What has yet to arrive, by the thing that it is about. */
  private changes = new Map<string, KeptDocumentChange>();
  private readonly sending = new Set<string>();
  /** Wait for their next change, or for another attempt. */
  private readonly resting = new Set<string>();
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
    return this.withChanges(address, await this.documentChangeSender.fetchAnnotations(address));
  }
  /** What only this device knows. */
  async getUnsavedAnnotations(address: DocumentAddress): Promise<readonly Annotation[]> {
    await this.whenLoaded;
    return this.withChanges(address, []);
  }

  /** With ratings that the server has not heard yet. */
  async getSlides(address: DocumentAddress): Promise<readonly Slide[]> {
    await this.whenLoaded;
    const slides = await this.documentChangeSender.fetchSlides(address);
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
      await this.documentChangeSender.send(change);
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
    this.documentChangeSender.doubt(kept.change);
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
    void this.keptDocumentChanges.delete(kept.key);
  }

  /** What an earlier run of the app has left. */
  private async load(): Promise<void> {
    const { userId } = this.authStore;
    if (userId === undefined) return;
    const all = await this.keptDocumentChanges.getAll();
    if (this.authStore.userId !== userId) return;
    // The next start need not look
    if (!all.length && !this.changes.size) void this.keptDocumentChanges.clear();
    for (const kept of all) {
      const isTooOld = kept.change.kind !== 'annotation' && Date.now() - kept.changedAt > MAX_AGE;
      if (kept.userId !== userId || isTooOld) void this.keptDocumentChanges.delete(kept.key);
      // Something newer may have come by now
      else if (!this.changes.has(kept.key)) this.changes.set(kept.key, kept);
      this.documentChangeSender.doubt(kept.change);
    }
    this.sendNext();
  }

  /** After an expired login what is there waits for the same user. */
  private onUserChange(): void {
    for (const timer of this.timers.values()) clearTimeout(timer);
    this.timers.clear();
    this.changes = new Map();
    this.documentChangeSender.forgetAll();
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
