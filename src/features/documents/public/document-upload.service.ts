/*
 * Offers the two ways to a new document and carries out the scan. For a file it only opens the
 * given input, whose owner does the upload; for a scan it goes through permission, scanning,
 * naming and upload itself. The service is shared by the whole app, so the running number for scan
 * names persists between callers until it is reset.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { SlidesetUploadService } from '@/data/api/slidesets/slideset-upload.service';
import { CameraService } from '@/features/account/public/camera.service';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { DocumentScannerService } from '../scan/document-scanner.service';

/** What an input takes from which documents are chosen. */
export const ALLOWED_INPUT_FILE_TYPES =
  'application/pdf, .pdf, .pptx, .ppt, .docx, .doc, application/msword, application/vnd.openxmlformats-officedocument.wordprocessingml.document';

/**
 * The keys are what openUploadDialog compares the choice with; as const keeps them as literal
 * types, so a mistyped key fails to compile.
 */
const UploadOptions = [
  { key: 'upload', translationKey: 'DOCUMENT_OVERVIEW.UPLOAD', iconClass: 'app-icon-upload' },
  { key: 'scan', translationKey: 'DOCUMENT_OVERVIEW.SCAN', iconClass: 'app-icon-camera' },
] as const;

/** New documents: chosen among the device's files, or scanned with its camera. */
@Injectable({ providedIn: 'root' })
export class DocumentUploadService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly cameraService = inject(CameraService);
  private readonly contextMenuService = inject(ContextMenuService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly documentScannerService = inject(DocumentScannerService);
  private readonly loggerService = inject(LoggerService);
  private readonly slidesetUploadService = inject(SlidesetUploadService);
  private readonly utilsService = inject(UtilsService);

  /**
   * Rises only after a successful upload, so a scan that was given up leaves its number to the
   * next one.
   */
  private nextScanNumber = 1;

  /** Whoever asks uploads what the input then gets. Ends when a scan has been uploaded, or given up. */
  async openUploadDialog(studyset: Studyset, fileInput?: HTMLInputElement): Promise<void> {
    this.analyticsService.trackEvent({ action: 'document_overview_click_upload_or_scan' });
    // Any result other than the two keys ends the method without doing anything.
    const choice = await this.contextMenuService.showContextMenu(UploadOptions);
    if (choice === 'upload') {
      // Only opens the file chooser. The file arrives later through the input's change event, so
      // this method can end before one has been chosen.
      fileInput?.click();
      this.analyticsService.trackEvent({ action: 'document_overview_upload_open' });
    } else if (choice === 'scan') {
      await this.scanFile(studyset);
      this.analyticsService.trackEvent({ action: 'document_overview_scan_open' });
    }
  }

  async scanFile({ id: studysetId }: Studyset): Promise<void> {
    const textTranslationKey = 'DOCUMENT_OVERVIEW.CAMERA_PERMISSION_DIALOG_TEXT';
    // Without permission it ends here, before the scanner is opened.
    if (!(await this.cameraService.requestPermissions({ goToSystemSettingsDialog: { textTranslationKey } }))) return;
    this.analyticsService.trackEvent({ action: 'document_scan_open' });
    try {
      const scan = await this.documentScannerService.scan();
      // No scan and no error ends quietly, without an alert.
      if (!scan) return;
      this.analyticsService.trackEvent({
        action: 'document_scan_success',
        properties: { pageAmount: scan.pageCount },
      });
      if (await this.uploadScan(studysetId, scan.file)) this.nextScanNumber++;
    } catch (error) {
      this.loggerService.info('### SCAN ERROR:', error);
      // The general alert appears only if the error was not already handled as an offline one.
      // Failed uploads do not get here, because uploadScan catches them.
      if (!this.utilsService.handlePotentialOfflineError(error))
        void this.customDialogService.showAlertMessage('ERROR.ERROR_DOCUMENT_SCAN');
    }
  }

  resetScannedDocumentsCount(): void {
    this.nextScanNumber = 1;
  }

  /** The pages are nowhere else: after a failure, of which the user has been told, it asks again. */
  private async uploadScan(studysetId: number, scan: Blob): Promise<boolean> {
    // Padded to two digits: 1 gives "Scan 01", 12 gives "Scan 12", and 100 stays "Scan 100".
    let name: string | undefined = `Scan ${String(this.nextScanNumber).padStart(2, '0')}`;
    // The answer replaces the suggestion, so after a failed upload the dialog opens with the name
    // entered last. Cancelling or an empty name ends the loop, and the scan is dropped.
    while ((name = await this.askForName(name))) {
      // Without the type it would be sent for conversion
      const file = new File([scan], name, { type: 'application/pdf' });
      try {
        // Also rejects if the upload completes without a value, which then counts as a failure and
        // asks again.
        await firstValueFrom(
          this.slidesetUploadService.uploadSlideset({ studysetId, file, fileName: name, isScan: true }),
        );
        return true;
      } catch (error) {
        // Not thrown further, since that would leave the loop and lose the scan.
        this.loggerService.info(error);
      }
    }
    return false;
  }

  private async askForName(value: string): Promise<string | undefined> {
    // Turns the dialog's two handlers into one result. It does not matter whether a handler runs
    // before or after showSimpleDialog returns, as the promise keeps its value.
    const { promise, resolve } = Promise.withResolvers<string | undefined>();
    await this.customDialogService.showSimpleDialog({
      textTranslationKey: 'DOCUMENT_OVERVIEW.UPLOAD_SCAN_TITLE',
      confirmButtonTranslationKey: 'DOCUMENT_OVERVIEW.UPLOAD_BUTTON',
      input: { value, placeholderTranslationKey: 'DOCUMENT_OVERVIEW.SCAN_NAME_PLACEHOLDER' },
      confirmHandler: (name) => {
        this.analyticsService.trackEvent({ action: 'document_scan_add_name', properties: { name } });
        resolve(name);
      },
      // Without this the promise would stay open after a cancel, and uploadScan would wait
      // forever.
      cancelHandler: () => resolve(undefined),
    });
    return promise;
  }
}
