/*
 * Runs the scanner plugin, reads the pictures it has stored and passes their bytes to jpegsToPdf.
 * The plugin is imported only when scan() is called.
 */
import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { jpegsToPdf } from './jpegs-to-pdf';

export interface ScannedDocument {
  readonly file: Blob;
  readonly pageCount: number;
}

/** Takes pictures of pages with the phone's own scanner, and makes one PDF of them. */
@Injectable({ providedIn: 'root' })
export class DocumentScannerService {
  /** Gives nothing when the user has cancelled. */
  async scan(): Promise<ScannedDocument | undefined> {
    const { DocumentScanner, ResponseType, ScanDocumentResponseStatus } =
      await import('@capgo/capacitor-document-scanner');
    const { status, scannedImages = [] } = await DocumentScanner.scanDocument({
      responseType: ResponseType.ImageFilePath,
      croppedImageQuality: 85,
    });
    // No pictures count as a cancel, so the PDF has at least one page.
    if (status === ScanDocumentResponseStatus.Cancel || !scannedImages.length) return undefined;
    // Promise.all keeps the order of the pages, whichever file is read first; one failed read
    // rejects the whole scan.
    const pictures = await Promise.all(scannedImages.map(readPicture));
    return { file: jpegsToPdf(pictures), pageCount: pictures.length };
  }
}

async function readPicture(path: string): Promise<Uint8Array> {
  // The web view cannot fetch a device path as it is, so it is converted to an address that can be
  // loaded.
  const response = await fetch(Capacitor.convertFileSrc(path));
  return new Uint8Array(await response.arrayBuffer());
}
