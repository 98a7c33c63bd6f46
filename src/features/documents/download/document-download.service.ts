/*
 * Turns a document into a PDF that contains its annotations and hands it to the phone's storage or
 * the browser's download. The file and the annotations are fetched side by side, joined by the PDF
 * kit and then saved under a cleaned name. One abort signal accompanies the whole download:
 * leaving ends it silently, while any other failure is logged and shown in a dialog.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { Slideset } from '@/models/slideset';
import { AnalyticsService } from '@/session/analytics.service';
import { DialogSimpleService } from '@/ui/kit/dialog/dialog-simple.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { DocumentChangesService } from '../changes/document-changes.service';
import { DocumentFileService } from '../document-file.service';
import { PdfKitService } from '../public/pdf/pdf-kit.service';
import { DownloadFileType, NativeMobileDownloadService } from './native-mobile-download.service';

/** Makes files of documents, with all that was drawn on them. */
@Injectable({ providedIn: 'root' })
export class DocumentDownloadService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly dialogSimpleService = inject(DialogSimpleService);
  private readonly documentChangesService = inject(DocumentChangesService);
  private readonly documentFileService = inject(DocumentFileService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly nativeMobileDownloadService = inject(NativeMobileDownloadService);
  private readonly pdfKitService = inject(PdfKitService);
  private readonly platformService = inject(PlatformService);
  private readonly translationService = inject(TranslationService);

  /** Ends when the file is there, or the user has been told that it did not work. */
  async downloadSlideset(studysetId: number, slideset: Slideset): Promise<void> {
    this.analyticsService.trackEvent({ action: 'document_download', properties: { documentId: slideset.id } });
    const leaving = new AbortController();
    // The callback belongs to the loading display and aborts the download.
    this.loadingService.showLoading(this.translationService.get('SLIDESET.PREPARING_DOWNLOAD_WITH_ANNOTATIONS'), () =>
      leaving.abort(),
    );
    try {
      const buffer = await this.createFile(studysetId, slideset, leaving.signal);
      // The signal reaches only the loading of the file. Somebody may leave while the PDF is being
      // put together, so it is asked again before anything is saved.
      if (!leaving.signal.aborted) await this.save(buffer, sanitizeFileName(slideset.name));
    } catch (error) {
      // Aborting makes the loading reject as well, which is no error to tell of. The loading
      // display is still hidden by the block below.
      if (leaving.signal.aborted) return;
      this.loggerService.error(error);
      this.dialogSimpleService.open({
        mainText: this.translationService.get('SLIDESET.DOWNLOAD_ERROR'),
        buttonText: this.translationService.get('GLOBAL.OK'),
      });
    } finally {
      this.loadingService.hideLoading();
    }
  }

  private async createFile(studysetId: number, slideset: Slideset, signal: AbortSignal): Promise<ArrayBuffer> {
    // If either fails, so does the download: no file is made that silently lacks the annotations.
    // Changes that the server has not heard yet are already worked into the list.
    const [file, annotations] = await Promise.all([
      this.documentFileService.load(studysetId, slideset, { signal }),
      this.documentChangesService.getAnnotations({ studysetId, slidesetId: slideset.id }),
    ]);
    // The stored password is offered once. When asked again the answer is undefined, since the
    // same password would fail again. The name `document` hides the browser's own within this
    // method.
    const document = await this.pdfKitService.open(file, async (isRetry) => (isRetry ? undefined : slideset.password));
    if (!document) throw new Error('The password of the document is not known');
    try {
      await document.importAnnotations(annotations.map(({ xfdfString }) => xfdfString));
      // The await matters: without it the document would be closed before saving has ended.
      return await document.save();
    } finally {
      document.close();
    }
  }

  private async save(buffer: ArrayBuffer, fileName: string): Promise<void> {
    // The service for phones adds the ending itself, so the name is passed without one; the
    // browser's way below adds it here.
    if (this.platformService.isDevice) {
      await this.nativeMobileDownloadService.saveFileFromArrayBuffer(buffer, fileName, DownloadFileType.PDF);
      return;
    }
    const link = document.createElement('a');
    // The address keeps the data in memory until it is revoked.
    link.href = URL.createObjectURL(new Blob([buffer], { type: 'application/pdf' }));
    link.download = `${fileName}.pdf`;
    link.click();
    // The browser reads it a little later
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  }
}

/** Without what some system does not allow in names. */
export function sanitizeFileName(name: string): string {
  // A run of such characters becomes a single underscore: "1:?2" turns into "1_2". A slash left in
  // the name would act as a folder in the path on the phone.
  return name.replace(/[~"#%&*:<>?/\\{|}]+/g, '_');
}
