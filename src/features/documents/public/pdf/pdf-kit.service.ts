import { Injectable } from '@angular/core';
import { PdfDocument, PdfPasswordRequest, PdfViewer } from './pdf-viewer';

/** Opens documents. What draws them is heavy and comes with the first one. */
@Injectable({ providedIn: 'root' })
export class PdfKitService {
  /** Gives nothing when no password was given for a locked document, and rejects what is no readable document. */
  readonly open: (data: Blob, requestPassword: PdfPasswordRequest) => Promise<PdfDocument | undefined> = () =>
    Promise.reject(new Error('Documents cannot be opened yet'));

  /** The same inside an element of the page, which it fills. */
  readonly show: (
    host: HTMLElement,
    data: Blob,
    requestPassword: PdfPasswordRequest,
  ) => Promise<PdfViewer | undefined> = () => Promise.reject(new Error('Documents cannot be shown yet'));
}
