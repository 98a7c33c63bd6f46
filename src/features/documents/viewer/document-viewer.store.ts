/*
 * Loads the document named in the route, shows it in a PDF viewer and passes on what the reader
 * changes. Opening goes from the studyset and slides to the file, then a password if needed, the
 * page to start on, and finally annotations and page count. Signals tell the page about progress,
 * failure and the finished viewer. The page may be gone after an await, so an abort controller
 * records its end and is consulted along the way. Reading position and annotations are saved
 * through the changes service, a password or page count through the slidesets service.
 */
import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { EMPTY } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { isRefused } from '@/core/http/is-refused';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { Slide } from '@/models/slide';
import { Slideset, SlidesetUpdateBuilder } from '@/models/slideset';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { DocumentAddress } from '../changes/document-change';
import { DocumentChangesService } from '../changes/document-changes.service';
import { DocumentFileService } from '../document-file.service';
import { PdfKitService } from '../public/pdf/pdf-kit.service';
import { PdfAnnotationChange, PdfViewer } from '../public/pdf/pdf-viewer';
import { DocumentPasswordService } from './document-password.service';

/** In milliseconds, from the last move of an annotation until it is saved. */
const MODIFY_DELAY = 500;

/** The document that the address of the page names, and what becomes of changes in it. */
@Injectable()
export class DocumentViewerStore {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly documentChangesService = inject(DocumentChangesService);
  private readonly documentFileService = inject(DocumentFileService);
  private readonly documentPasswordService = inject(DocumentPasswordService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly pdfKitService = inject(PdfKitService);
  private readonly sentryService = inject(SentryService);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);
  private readonly studysetsService = inject(StudysetsService);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;

  /**
   * Read from a snapshot, so it stays fixed for the life of the store. A missing parameter becomes
   * 0 and a word becomes NaN; neither passes the check for greater than 0 below.
   */
  readonly address: DocumentAddress = {
    studysetId: Number(this.params.get('studysetId')),
    slidesetId: Number(this.params.get('slidesetId')),
  };
  private readonly hasAddress = this.address.studysetId > 0 && this.address.slidesetId > 0;
  /**
   * Aborted on destroy. It is also handed to the file download, which can stop with it.
   */
  private readonly leaving = new AbortController();
  /**
   * The latest move of an annotation, needed only to count events.
   */
  private lastModified?: { readonly id: string; readonly time: number };

  /**
   * Without a valid address the signal stays undefined and the store is not asked.
   */
  readonly studyset = toSignal(
    this.hasAddress ? inject(StudysetsStoreFacade).studysetById(this.address.studysetId) : EMPTY,
  );
  readonly slideset = toSignal(
    this.hasAddress ? this.slidesetsStoreFacade.slidesetById(this.address.slidesetId) : EMPTY,
  );
  /** Until the studyset is known it may be the user's own. */
  readonly isMyDocument = computed(() => {
    const studyset = this.studyset();
    return !studyset || studyset.creatorId === this.authStore.userId;
  });
  /** In the order of the pages. */
  readonly slides = signal<readonly Slide[]>([]);
  /** Once the document is on screen. */
  readonly viewer = signal<PdfViewer | undefined>(undefined);
  readonly spinnerText = signal('0%');
  readonly hasFailed = signal(false);

  constructor() {
    if (!this.hasAddress) void this.navigationService.navigateToLibrary();
    // Closes a viewer that is already in the signal. One that is still being made is closed by
    // show, which sees the abort.
    inject(DestroyRef).onDestroy(() => {
      this.leaving.abort();
      this.viewer()?.close();
    });
  }

  /** Shows the document inside the element. */
  async open(host: HTMLElement): Promise<void> {
    if (!this.hasAddress) return;
    // Reset so that open can be called again after a failure.
    this.hasFailed.set(false);
    this.spinnerText.set('0%');
    // Without it the library opens, and tells why
    const hasStudyset = firstValueOrNull(this.studysetsService.fetchStudysetIfNecessary(this.address.studysetId)).then(
      () => true,
      () => false,
    );
    try {
      const slideset = await this.load();
      // The studyset was requested alongside the slides, and its promise gives true or false
      // instead of rejecting. It can therefore be awaited here or in the catch without a second
      // error.
      if (!slideset || !(await hasStudyset) || this.hasLeft) return;
      const viewer = await this.show(host, slideset);
      // Without a viewer, show has already led the user back to the documents, or the page has
      // gone.
      if (!viewer) return;
      // Listens before the stored annotations are requested, so that what is drawn during that
      // wait is saved.
      viewer.annotations.change$.subscribe((change) => this.saveAnnotation(change));
      this.viewer.set(viewer);
      // Not awaited, so the document can be read while its annotations are on their way.
      void this.importAnnotations(viewer);
      await this.correctPageCount(viewer, slideset);
    } catch (error) {
      // With no studyset there is nothing to add here, and after leaving nobody is there to tell.
      if (!(await hasStudyset) || this.hasLeft) return;
      this.loggerService.error('Document creation failed:', error);
      // A refusal will not go away by trying again, so the document is dropped. Other errors only
      // set the flag and leave the page open.
      if (isRefused(error)) this.leaveForGood();
      else this.hasFailed.set(true);
    }
  }

  /** Where the user is, for the next time. */
  savePage(): void {
    const viewer = this.viewer();
    // Without a viewer the page is unknown, and the place saved earlier is left alone.
    if (!viewer) return;
    const currentSlide = viewer.currentPage();
    this.documentChangesService.save({ ...this.address, kind: 'reading', currentSlide });
  }

  saveAll(): void {
    this.savePage();
    // A text that is still being written counts from now on
    this.viewer()?.annotations.deselect();
  }

  private get hasLeft(): boolean {
    return this.leaving.signal.aborted;
  }

  private async load(): Promise<Slideset | undefined> {
    const { studysetId, slidesetId } = this.address;
    // Both requests run at the same time. The fetched slideset is not taken from the answer; it is
    // read from the store's signal afterwards.
    const [, slides] = await Promise.all([
      firstValueOrNull(this.slidesetsService.fetchSlideset(studysetId, slidesetId)),
      this.documentChangesService.getSlides(this.address),
    ]);
    this.slides.set(slides);
    return this.slideset();
  }

  private async show(host: HTMLElement, slideset: Slideset): Promise<PdfViewer | undefined> {
    const { studysetId } = this.address;
    const file = await this.documentFileService.load(studysetId, slideset, {
      signal: this.leaving.signal,
      // A part of 0.374 shows as 37%. At 1 the file is complete and only the drawing remains.
      onProgress: (part) => this.spinnerText.set(part < 1 ? `${Math.round(100 * part)}%` : 'Rendering...'),
    });
    // The last password tried, undefined until the first request.
    let password: string | undefined;
    const requestPassword = async (): Promise<string | undefined> => {
      const isFirst = password === undefined;
      // A saved password is tried first without a dialog. If it fails, the next request asks
      // neutrally, because the user has not typed anything yet. Only after a typed password that
      // differs from the saved one does the dialog say it was wrong.
      const wasWrong = !isFirst && password !== slideset.password;
      password =
        isFirst && slideset.password
          ? slideset.password
          : await this.documentPasswordService.retrievePassword({ wasWrong });
      return password;
    };
    // Reported and thrown again, because open decides what the user gets to see.
    const viewer = await this.pdfKitService.show(host, file, requestPassword).catch((error: unknown) => {
      this.sentryService.reportToSentry('Document creation failed:', error);
      throw error;
    });
    if (!viewer && !this.hasLeft) this.goToDocuments();
    // The page went while the document was being drawn. The destroy handler found no viewer in the
    // signal then, so it has to be closed here.
    if (this.hasLeft) return void viewer?.close();
    // The server may have heard of it only while the file was on its way
    const { currentSlide = 1 } = this.slideset() ?? slideset;
    // A page that has not reached the server yet goes before the one the server knows, and page 1
    // is the last resort.
    viewer?.showPage(this.documentChangesService.getUnsavedPage(slideset.id) ?? currentSlide);
    const lastUsed = new Date().toISOString();
    this.documentChangesService.save({ ...this.address, kind: 'reading', lastUsed });
    // Stores a newly typed password for the next opening. The fallback to an empty string is there
    // for the type checker, which does not carry the check into the callback.
    if (password && password !== slideset.password) this.update((builder) => builder.password(password ?? ''));
    return viewer;
  }

  /** It was deleted on another device, or is not shared any more. */
  private leaveForGood(): void {
    const slideset = this.slideset();
    // Taken out of the store as well, so that lists fed by it stop offering the document.
    if (slideset) this.slidesetsStoreFacade.removeSlideset(this.address.studysetId, slideset);
    this.goToDocuments();
    void this.customDialogService.showAlertMessage('DOCUMENT_VIEWER.UNAVAILABLE');
  }
  private goToDocuments(): void {
    const { studysetId } = this.address;
    void this.navigationService.navigateBackToStudyset(studysetId, undefined, StudysetDetailSelection.DOCUMENTS);
  }

  private async importAnnotations(viewer: PdfViewer): Promise<void> {
    // If the request fails, the user is told and still gets the changes that were not sent yet.
    const annotations = await this.documentChangesService.getAnnotations(this.address).catch((error: unknown) => {
      this.loggerService.warn(error);
      if (!this.hasLeft) void this.customDialogService.showAlertMessage('ERROR.ERROR_ANNOTATIONS_GET');
      return this.documentChangesService.getUnsavedAnnotations(this.address);
    });
    if (this.hasLeft) return;
    // Drawn while they were on their way
    const present = new Set(viewer.annotations.getAll().map(({ id }) => id));
    // With a on the page and a and b fetched, only b is imported, so the fetched a does not come
    // on top of the one already there.
    const missing = annotations.filter(({ tronID }) => !present.has(tronID));
    await viewer.importAnnotations(missing.map(({ xfdfString }) => xfdfString));
  }

  /** The app finds no pages in some files when it uploads them, and the server has no place for ratings on them then. */
  private async correctPageCount({ pageCount }: PdfViewer, slideset: Slideset): Promise<void> {
    // A file of 12 pages for which no slides are known gets its count of 12 sent; equal numbers
    // need nothing.
    if (pageCount === this.slides().length) return;
    const builder = new SlidesetUpdateBuilder(slideset).slidesCount(pageCount);
    try {
      await firstValueOrNull(this.slidesetsService.updateSlideset(this.address.studysetId, builder));
    } catch (error) {
      this.loggerService.warn(error);
    }
    // Asked again even if the update failed. When this fails too, the slides from the first load
    // stay.
    const slides = await this.documentChangesService.getSlides(this.address).catch(() => undefined);
    if (slides) this.slides.set(slides);
  }

  private update(change: (builder: SlidesetUpdateBuilder) => SlidesetUpdateBuilder): void {
    // Builds on the slideset as the store has it now, not on the one read when opening began. A
    // failure is only logged, since the user did not ask for this update.
    const slideset = this.slideset();
    if (!slideset) return;
    this.slidesetsService
      .updateSlideset(this.address.studysetId, change(new SlidesetUpdateBuilder(slideset)))
      .subscribe({ error: (error: unknown) => this.loggerService.warn(error) });
  }

  private saveAnnotation({ action, annotation }: PdfAnnotationChange): void {
    const { id: tronID, pageNumber, subject } = annotation;
    // An annotation without XFDF stands for a deletion.
    const xfdfString = action === 'delete' ? undefined : annotation.xfdfString;
    // Moves wait half a second, while an annotation that was added or deleted is saved without
    // delay.
    const delay = action === 'modify' ? MODIFY_DELAY : 0;
    this.documentChangesService.save(
      { ...this.address, kind: 'annotation', tronID, pageNumber, xfdfString },
      { delay },
    );

    // Many moves make one change
    const isSameMove =
      action === 'modify' && this.lastModified?.id === tronID && Date.now() - this.lastModified.time < MODIFY_DELAY;
    // Set after the comparison above, which needs the previous move. Each move renews the time:
    // moves at 0, 300 and 700 ms count as one, and another at 1300 ms starts a new one, being 600
    // ms later.
    this.lastModified = action === 'modify' ? { id: tronID, time: Date.now() } : undefined;
    // Leaves out only the events; the change itself has been handed over for saving by now.
    if (isSameMove) return;
    // Two events, one for the action alone and one that also names the kind of annotation.
    for (const event of [`slides_annotation_${action}`, `slides_annotation_${action}_${subject}`])
      this.analyticsService.trackEvent({ action: event, priority: EventPriority.LOW });
  }
}
