import { Injectable, NgZone, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { PdfDocument, PdfPasswordRequest, PdfViewer } from './pdf-viewer';

/** Opens documents. What reads and draws them is heavy and comes with the first one. */
@Injectable({ providedIn: 'root' })
export class PdfKitService {
  private readonly platformService = inject(PlatformService);
  private readonly translationService = inject(TranslationService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly ngZone = inject(NgZone);

  /** Gives nothing when no password was given for a locked document, and rejects what is no readable document. */
  open(data: Blob, requestPassword: PdfPasswordRequest): Promise<PdfDocument | undefined> {
    return this.ngZone.runOutsideAngular(async () => {
      const { PdfFile } = await import('../../pdf/pdf-file');
      const file = await this.openFile(data, requestPassword);
      return file && new PdfFile(file);
    });
  }

  /** The same inside an element of the page, which it fills. Gives nothing, too, when the element has gone meanwhile. */
  show(host: HTMLElement, data: Blob, requestPassword: PdfPasswordRequest): Promise<PdfViewer | undefined> {
    const options = {
      ngZone: this.ngZone,
      // Documents come from other people
      openLink: (address: string) => this.inAppBrowserService.openLinkExternal(address, true),
      // Safari can crash on large pictures in documents when it draws them in full detail
      pixelRatio: this.platformService.isIOS ? 1.5 : devicePixelRatio,
      texts: {
        style: this.translationService.get('DOCUMENT_VIEWER.TOOLS.FORMAT'),
        delete: this.translationService.get('GLOBAL.DELETE'),
      },
    };
    return this.ngZone.runOutsideAngular(async () => {
      const { PdfScreen } = await import('../../pdf/pdf-screen');
      const requestIfThere: PdfPasswordRequest = async (isRetry) =>
        host.isConnected ? requestPassword(isRetry) : undefined;
      const file = await this.openFile(data, requestIfThere);
      const screen = file && (await PdfScreen.show(host, file, options));
      if (host.isConnected) return screen;
      screen?.close();
      return undefined;
    });
  }

  private async openFile(data: Blob, requestPassword: PdfPasswordRequest) {
    const { openFile } = await import('../../pdf/open-file');
    return openFile(data, (isRetry) => this.ngZone.run(() => requestPassword(isRetry)));
  }
}
