/*
 * Uploads a picture and puts it into the text of one editor. Chosen, drawn and pasted pictures
 * come in by different ways but meet in insert(), which remembers the selection, waits for the
 * upload, and then adds a block or updates the sketch that was redrawn. The ids of uploaded
 * pictures are kept here, so that isOwn() accepts them even if the saver's summary does not list
 * them. Errors end in a message to the user and do not reach the caller. An instance has to be
 * created in an injection context, because of inject() and takeUntilDestroyed().
 */
import { Signal, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CameraSource } from '@capacitor/camera';
import { Observable, concatMap, filter } from 'rxjs';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { LoggerService } from '@/core/errors/logger.service';
import { NetworkService } from '@/core/platform/network.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { SketchModalService } from '@/features/documents/public/sketch-modal.service';
import { isLocalizedError } from '@/features/editor/public/images/localized-error';
import {
  EditSketchRequest,
  RichtextEditor,
  RichtextEditorService,
} from '@/features/editor/public/richtext/richtext-editor.service';
import { SummaryImage } from '@/models/summary';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SummarySaver } from '../summary-saver';
import { insertImageBlock } from './editor-blocks';
import { SummaryImageUploadResult, UploadSummaryImageService } from './upload-summary-image.service';

/** Brings pictures into the text of one editor: chosen, drawn or pasted ones. For the component around the editor. */
export class SummaryPictures {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly networkService = inject(NetworkService);
  private readonly sketchModalService = inject(SketchModalService);
  private readonly summaryService = inject(SummaryService);
  private readonly uploadSummaryImageService = inject(UploadSummaryImageService);
  private readonly utilsService = inject(UtilsService);
  private readonly uploadedIds = new Set<string>();

  constructor(
    private readonly editor: Signal<RichtextEditor | undefined>,
    private readonly saver: Signal<SummarySaver>,
  ) {
    const { pastedImage$, editSketch$ } = inject(RichtextEditorService);
    // The focus is tested when a picture arrives, before it queues in concatMap. An upload that
    // takes the focus away therefore does not drop the pictures pasted together with it, and they
    // are sent one by one in their order.
    pastedImage$
      .pipe(
        // Every living editor hears of it, also those of pages below
        filter(() => !!this.editor()?.s.isFocused()),
        concatMap((image) => this.uploadPastedImage(image)),
        takeUntilDestroyed(),
      )
      .subscribe();
    // The image itself tells which editor is meant, so the focus does not matter here.
    editSketch$
      .pipe(
        filter(({ selectedImage }) => !!this.editor()?.editor.contains(selectedImage)),
        takeUntilDestroyed(),
      )
      .subscribe((request) => void this.sketch(request));
  }

  /** Saved texts name pictures by their ids alone. */
  isOwn(id: string): boolean {
    // Ids are compared as text, since the attribute in the HTML is text: the image 7 matches "7".
    // Before a summary is there, just the pictures uploaded here count.
    const images = this.saver().summary()?.summaryImages ?? [];
    return this.uploadedIds.has(id) || images.some((image) => String(image.id) === id);
  }

  async insertImage(): Promise<void> {
    const { studysetId, summaryId } = this.saver();
    // Passed as a function, because insert() takes the selection in a default parameter, and that
    // has to happen before the upload opens anything that moves the focus.
    await this.insert(() => this.uploadSummaryImageService.initSummaryImageUpload(studysetId, summaryId));
  }

  /** Lets the user draw, or go on with a sketch that is there. */
  async sketch(existing?: EditSketchRequest): Promise<void> {
    if (!this.networkService.isConnected())
      return this.utilsService.showOfflineErrorAlert(OfflineErrorType.SUMMARY_IMAGE_UPLOAD_UNSUPPORTED);
    // Taken before the first wait, so the sketch goes to the note in which it was begun.
    const { studysetId, summaryId } = this.saver();
    try {
      const image =
        existing &&
        (await firstValueOrNull(this.summaryService.getSummaryImage(studysetId, summaryId, existing.summaryImageId)));
      // Has to come before the sketch modal opens. The default in insert() would be evaluated
      // after it, when the caret may have left the text.
      const range = this.keepSelection();
      const drawn = await firstValueOrNull(
        this.sketchModalService.show({ type: 'summary', xfdfString: image?.xfdfString }),
      );
      // Closed without a drawing: the text stays as it is.
      if (!drawn) return;
      const { blob, xfdfString = '', error } = drawn;
      if (error || !blob) {
        this.loggerService.warn('The sketch could not be taken', error);
        return void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
      }
      const upload$ = this.uploadSummaryImageService.uploadSketchImage(studysetId, summaryId, blob, xfdfString);
      await this.insert(() => upload$, range, existing?.selectedImage);
    } catch (error) {
      this.tellOfFailure(error);
    }
  }

  /** The next pasted picture gets its turn whatever becomes of this one. */
  private async uploadPastedImage(image: HTMLImageElement): Promise<void> {
    // The pasted element leaves the text at once; insert() adds a new one that carries the id of
    // the upload.
    image.remove();
    this.analyticsService.trackEvent({ action: 'summary_editor_pasted_image' });
    const { studysetId, summaryId } = this.saver();
    const photo = { webPath: image.src };
    await this.insert(() =>
      this.uploadSummaryImageService.uploadImage(studysetId, summaryId, photo, CameraSource.Photos),
    );
    // Not before the upload is over, which reads the picture from this URL. It is also reached
    // after a failed upload, because insert() catches its errors.
    URL.revokeObjectURL(image.src);
  }

  /** Where the caret was: choosing and sending a picture takes the focus away. */
  private async insert(
    upload: () => Observable<SummaryImageUploadResult>,
    range = this.keepSelection(),
    replaced?: HTMLImageElement,
  ): Promise<void> {
    try {
      const result = await firstValueOrNull(upload());
      const editor = this.editor();
      // The page can be closed during the upload. The picture has then been sent, but there is no
      // text left to put it into.
      if (!editor || editor.isInDestruct) return;
      editor.s.focus();
      // Happens before the test for a result, so the caret returns to its place even when no
      // picture was chosen.
      if (range) editor.s.selectRange(range);
      if (!result) return;
      const image: SummaryImage = { ...result.summaryImage, xfdfString: result.xfdfString };
      this.uploadedIds.add(String(image.id));
      // A redrawn sketch keeps its place: if image 7 is uploaded again as 9, the same element gets
      // the new source and the id 9. If it was deleted from the text meanwhile, the new picture is
      // inserted as a block.
      if (replaced?.isConnected) {
        replaced.src = image.source;
        replaced.id = String(image.id);
      } else {
        insertImageBlock(editor, image);
      }
      // The source and id above are set directly on the element, so the editor has to take over
      // its value from the DOM afterwards.
      editor.setEditorValue();
    } catch (error) {
      this.tellOfFailure(error);
    }
  }

  private keepSelection(): Range | undefined {
    const editor = this.editor();
    // A clone, because the range of the selection itself can change once the caret moves.
    // Undefined when the caret is outside the text; insert() then keeps whatever selection
    // focusing gives.
    return editor?.s.isInsideArea ? editor.s.range.cloneRange() : undefined;
  }

  private tellOfFailure(error: unknown): void {
    // What is recognized as an offline error has been dealt with by this call, and a second
    // message would be one too many.
    if (this.utilsService.handlePotentialOfflineError(error)) return;
    const text = isLocalizedError(error) ? error.translationKey : 'ERROR.ERROR_UPLOADING_IMAGE';
    void this.customDialogService.showAlertMessage(text);
  }
}
