/*
 * Shows a preview of one document, lets the user pick pages against a limit of ten and has
 * flashcards made from them. The selection lives in the preview component; this one only reads it
 * and derives the limit and the estimated number of cards. If the preview cannot be loaded, the
 * sheet closes with BACK. A submit takes the pages as they are at that moment, starts the request
 * and closes the sheet when the answer is there; after an error the sheet is left open with its
 * selection.
 */
import { Component, ElementRef, computed, inject, input, signal, viewChild } from '@angular/core';
import { finalize } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { DocumentPreviewComponent } from '@/features/documents/public/document-preview/document-preview.component';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { Slideset } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { BulkGenerateFlashcardsService } from '../public/tasks/bulk-generate-flashcards.service';
import { AiTrackingEventsService } from './ai-tracking-events.service';
import { CreationModeState, closeSheet } from './creation-sheet-answer';

/**
 * Given out as maximumSelectedPagesCount and used again for hasReachedPageSelectionLimit, so one
 * change here covers both.
 */
const MAX_SELECTED_PAGES = 10;
/**
 * Only an estimate: three pages count as 3 * 5 = 15 cards. The request does not carry it, and the
 * real number comes back with the answer.
 */
const FLASHCARDS_PER_PAGE_APPROXIMATION_COUNT = 5;
/** In milliseconds. */
const PAGE_LIMIT_EXCEEDED_MESSAGE_TIMEOUT = 3000;

/** Has the AI write flashcards about some pages of a document. */
@Component({
  selector: 'app-document-page-selection-modal',
  imports: [
    BottomSheetTemplateComponent,
    ButtonComponent,
    DocumentPreviewComponent,
    LinkButtonComponent,
    SpinnerComponent,
    TranslatePipe,
  ],
  templateUrl: './document-page-selection-modal.component.html',
  styleUrl: './document-page-selection-modal.component.css',
})
export class DocumentPageSelectionModalComponent {
  readonly studyset = input.required<Studyset>();
  readonly slideset = input.required<Slideset>();

  private readonly aiTrackingEventsService = inject(AiTrackingEventsService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly bulkGenerateFlashcardsService = inject(BulkGenerateFlashcardsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  /**
   * Undefined until the preview is part of the rendered view, which is why its readers use ?. and
   * the selection falls back to an empty list.
   */
  private readonly preview = viewChild(DocumentPreviewComponent);

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  protected readonly closeSheet = closeSheet;
  protected readonly CreationModeState = CreationModeState;
  protected readonly maximumSelectedPagesCount = MAX_SELECTED_PAGES;

  /**
   * True from the start, since the preview has to load first; only a completed load clears it.
   */
  protected readonly isLoadingPreview = signal(true);
  protected readonly isGeneratingFlashcards = signal(false);
  protected readonly showLimitNote = signal(false);
  /**
   * Follows the signal inside the preview, so the limit and the estimate stay current without an
   * event for each tapped page.
   */
  protected readonly selectedPages = computed(() => this.preview()?.selectedPages() ?? []);
  /**
   * With 9 pages this is false, with 10 it is true.
   */
  protected readonly hasReachedPageSelectionLimit = computed(() => this.selectedPages().length >= MAX_SELECTED_PAGES);
  protected readonly flashcardApproximationCount = computed(
    () => this.selectedPages().length * FLASHCARDS_PER_PAGE_APPROXIMATION_COUNT,
  );

  constructor() {
    // Sent as the sheet is created, before anything has loaded. The 'view' interaction follows
    // only when the preview is there.
    this.analyticsService.trackEvent({ action: 'ai_create_flashcards_studyset_flow_select_document_pages_open' });
  }

  protected onPreviewLoadComplete(): void {
    this.isLoadingPreview.set(false);
    this.trackInteraction('view');
  }
  protected async onPreviewLoadingFailed({ wasCancelled }: { readonly wasCancelled: boolean }): Promise<void> {
    // The list of documents would open above the message, which nobody could close any more
    if (!wasCancelled) await this.customDialogService.showAlertMessage('AI_GENERATION.ERROR_READING_DOCUMENT');
    // Both cases end here, a cancelled load at once and a failed one after its message. BACK sets
    // this apart from a plain close, which gives no answer.
    closeSheet(this.host, { creationState: CreationModeState.BACK });
  }

  protected deselectAll(): void {
    this.preview()?.deselectAll();
    this.trackInteraction('deselect_all_pages');
  }
  protected onCannotSelectPreview(): void {
    this.showLimitNote.set(true);
    setTimeout(() => this.showLimitNote.set(false), PAGE_LIMIT_EXCEEDED_MESSAGE_TIMEOUT);
  }

  /** Goes on when the sheet is closed. */
  protected generateFlashcards(): void {
    // A second tap can come before the button is disabled
    if (this.isGeneratingFlashcards()) return;
    // Read once, before the request, so that the events and the request speak of the same
    // studyset, document and pages, even if the selection changes meanwhile.
    const [studyset, { id, slidesCount }, pages] = [this.studyset(), this.slideset(), this.selectedPages()];
    const feature = AiGeneratedSource.GENERATE_FROM_DOCUMENT;
    // This clock only runs forward, so setting the time of the device does not distort the
    // duration.
    const start = performance.now();
    // Sent before the request, so attempts that fail later are counted too. For 3 pages out of 20
    // it carries an estimate of 15, a pageAmount of 20 and a pageSelected of 3.
    this.analyticsService.trackEvent({
      action: 'ai_create_flashcards_studyset_flow_document_pages_submit',
      properties: {
        generatedFlashcardCount: this.flashcardApproximationCount(),
        pageAmount: slidesCount,
        pageSelected: pages.length,
      },
    });
    // Has to come before subscribing. finalize clears it on success and on error alike, and a
    // request that ended at once would otherwise leave it set for good.
    this.isGeneratingFlashcards.set(true);
    // The pages travel as one string: 2 and 5 become "2,5".
    this.bulkGenerateFlashcardsService
      .generateFromDocument(studyset.id, id, { feature, pages: pages.join(',') })
      .pipe(finalize(() => this.isGeneratingFlashcards.set(false)))
      .subscribe({
        next: ({ generatedFlashcardCount: count }) => {
          this.aiTrackingEventsService.trackFlashcardCreationEvent(studyset, feature, count, performance.now() - start);
          closeSheet(this.host);
        },
        // Nothing is closed here, so the selected pages are still there for another try.
        error: (error: unknown) => {
          this.loggerService.warn('Flashcards were not generated:', error);
          void this.customDialogService.showAlertMessage('ERROR.ERROR_FLASHCARD_GENERATION');
        },
      });
  }

  private trackInteraction(action: string): void {
    this.analyticsService.trackEvent({
      action: 'studyset_create_flashcards_context_menu_interact',
      properties: { action, step: 'select_file_pages' },
    });
  }
}
