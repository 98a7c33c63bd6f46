/*
 * Loads a document's file, opens it, draws its pages one after another and shows them together
 * once the last one is done. Clicks then toggle page numbers in a set, from which the sorted
 * selection is derived for the parent. Leaving the component aborts a running load and releases
 * the pictures, so the load checks for that after its waits and then emits nothing more.
 */
import { Component, DestroyRef, OnInit, computed, inject, input, output, signal } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Slideset } from '@/models/slideset';
import { CardSelectionIndicatorComponent } from '@/ui/kit/card-selection-indicator/card-selection-indicator.component';
import { DocumentFileService } from '../../document-file.service';
import { DocumentPasswordService } from '../../viewer/document-password.service';
import { PdfKitService } from '../pdf/pdf-kit.service';
import { PdfDocument } from '../pdf/pdf-viewer';

/** In milliseconds. A page that takes longer is shown without a picture, so that it does not hold up the others. */
const MAX_LOAD_TIME_PER_PAGE = 5000;
/** In pixels, for both sides of the box that a picture fits into. */
const PREVIEW_SIZE = 500;

/**
 * An entry without an address still stands for its page, but it cannot be selected.
 */
export interface PreviewImage {
  /** Address of the picture; absent when there is none. */
  readonly src?: string;
  /** From 1. */
  readonly pageNumber: number;
}

/** All pages of a document as small pictures, of which some can be selected. */
@Component({
  selector: 'app-document-preview',
  imports: [CardSelectionIndicatorComponent, TranslatePipe],
  templateUrl: './document-preview.component.html',
  styleUrl: './document-preview.component.css',
})
export class DocumentPreviewComponent implements OnInit {
  readonly studysetId = input.required<number>();
  readonly slideset = input.required<Slideset>();
  /** Whether more pages can be selected. */
  readonly canSelect = input(true);
  /**
   * Emitted for a click on an unselected page while selecting is off. Deselecting stays possible.
   */
  readonly cannotSelectPreview = output();
  readonly previewLoadComplete = output();
  /** The document cannot be read, or the user has no password for it. */
  readonly previewLoadingFailed = output<{ readonly wasCancelled: boolean }>();

  private readonly documentFileService = inject(DocumentFileService);
  private readonly documentPasswordService = inject(DocumentPasswordService);
  private readonly loggerService = inject(LoggerService);
  private readonly pdfKitService = inject(PdfKitService);

  protected readonly previewImages = signal<readonly PreviewImage[]>([]);
  /**
   * Replaced with a new set on each change, since a signal compares by reference and would not
   * notice a set changed in place.
   */
  private readonly activePages = signal<ReadonlySet<number>>(new Set());
  /** In ascending order. */
  readonly selectedPages = computed(() => [...this.activePages()].sort((a, b) => a - b));

  private readonly leaving = new AbortController();
  /**
   * Object URLs keep their pictures in memory until they are revoked, so each one made is recorded
   * here.
   */
  private readonly addresses: string[] = [];

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      // Aborts before revoking: a page that finishes afterwards sees the abort and makes no
      // address that nobody would release.
      this.leaving.abort();
      this.addresses.forEach((address) => URL.revokeObjectURL(address));
    });
  }

  ngOnInit(): void {
    // Not started in the constructor, where the required inputs are not set yet.
    void this.load();
  }

  deselectAll(): void {
    this.activePages.set(new Set());
  }

  protected isActive({ pageNumber }: PreviewImage): boolean {
    return this.activePages().has(pageNumber);
  }

  protected onPreviewImageClick(preview: PreviewImage): void {
    const isActive = this.isActive(preview);
    if (!isActive && !this.canSelect()) return this.cannotSelectPreview.emit();
    // Checked after the limit, so a page without a picture still reports that no more can be
    // selected.
    if (!preview.src) return;
    const pages = new Set(this.activePages());
    if (isActive) pages.delete(preview.pageNumber);
    else pages.add(preview.pageNumber);
    this.activePages.set(pages);
  }

  private async load(): Promise<void> {
    const { signal } = this.leaving;
    let document: PdfDocument | undefined;
    try {
      const file = await this.documentFileService.load(this.studysetId(), this.slideset(), { signal });
      document = await this.pdfKitService.open(file, this.createPasswordRequest());
      // Comes before the check for a missing document, so that leaving is not reported as a
      // cancelled password. The document is still closed in the finally block.
      if (signal.aborted) return;
      if (!document) return this.previewLoadingFailed.emit({ wasCancelled: true });
      // Thrown inside the try block to end like an unreadable file, with wasCancelled false.
      if (!document.pageCount) throw new Error('The document has no pages');
      const previews: PreviewImage[] = [];
      // One page at a time, which keeps the list in page order. Since each page may use up its
      // full time, 20 stuck pages would delay the previews by 100 seconds.
      for (let pageNumber = 1; pageNumber <= document.pageCount && !signal.aborted; pageNumber++)
        previews.push({ pageNumber, src: await this.draw(document, pageNumber) });
      if (signal.aborted) return;
      this.previewImages.set(previews);
      this.previewLoadComplete.emit();
    } catch (error) {
      // An aborted load may well end in an error, which is no failure to report.
      if (signal.aborted) return;
      this.loggerService.warn('There are no previews:', error);
      this.previewLoadingFailed.emit({ wasCancelled: false });
    } finally {
      document?.close();
    }
  }

  /**
   * A rejected or slow rendering gives undefined instead of an error, so one bad page does not end
   * the loop in load.
   */
  private async draw(document: PdfDocument, pageNumber: number): Promise<string | undefined> {
    const limit = Promise.withResolvers<undefined>();
    // Ends the waiting, not the rendering. A picture that arrives later is ignored and gets no
    // address.
    const timer = setTimeout(() => limit.resolve(undefined), MAX_LOAD_TIME_PER_PAGE);
    const box = { width: PREVIEW_SIZE, height: PREVIEW_SIZE };
    const picture = await Promise.race([
      document.renderPage(pageNumber, box).catch((error: unknown) => {
        this.loggerService.warn('A page was not drawn:', pageNumber, error);
        return undefined;
      }),
      limit.promise,
    ]);
    clearTimeout(timer);
    if (!picture || this.leaving.signal.aborted) return undefined;
    const address = URL.createObjectURL(picture);
    this.addresses.push(address);
    return address;
  }

  /** Asks only when the server knows none that fits. */
  private createPasswordRequest() {
    // The returned function remembers its calls. With a password in the slideset, the first call
    // returns it, the second asks the user with wasWrong false, and the third asks with wasWrong
    // true. So the user is not blamed for a stored password that did not fit.
    let { password } = this.slideset();
    let wasAsked = false;
    return async (): Promise<string | undefined> => {
      const known = password;
      password = undefined;
      if (known) return known;
      const answer = this.documentPasswordService.retrievePassword({ wasWrong: wasAsked });
      wasAsked = true;
      return answer;
    };
  }
}
