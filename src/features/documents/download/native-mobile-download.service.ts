import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';

export const DownloadFileType = { PDF: 'pdf' } as const;
export type DownloadFileType = (typeof DownloadFileType)[keyof typeof DownloadFileType];

const downloadFileTypeInfo = {
  [DownloadFileType.PDF]: { fileExtension: '.pdf', mimeType: 'application/pdf' },
};

/** Below the app's own folder. */
const FILE_DIRECTORY = 'quillora/';
/** At a time: the bridge to the phone takes no more than texts of a moderate size. */
const SAVE_CHUNK_BYTE_SIZE = 500_000;
/** In milliseconds. The only way to the file. */
const TOAST_DURATION = 5000;

/** Saves files on the phone. */
@Injectable({ providedIn: 'root' })
export class NativeMobileDownloadService {
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** In place of an older one with this name, which comes without its ending. Gives the file's address. */
  async saveFileFromArrayBuffer(buffer: ArrayBuffer, fileName: string, type: DownloadFileType): Promise<string> {
    const { Directory, Encoding, Filesystem } = await import('@capacitor/filesystem');
    const file = {
      path: FILE_DIRECTORY + fileName + downloadFileTypeInfo[type].fileExtension,
      directory: Directory.Data,
    };
    const { uri } = await Filesystem.writeFile({ ...file, data: '', encoding: Encoding.UTF8, recursive: true });
    for (const data of toBase64Chunks(buffer)) await Filesystem.appendFile({ ...file, data });
    this.showSuccess(uri, fileName, type);
    return uri;
  }

  private showSuccess(uri: string, filename: string, type: DownloadFileType): void {
    void this.utilsService.showToastMessage(
      this.translationService.get('SLIDESET_DOWNLOAD.FILE_SAVED', { filename }),
      ToastType.SUCCESS,
      ToastPosition.BOTTOM,
      TOAST_DURATION,
      {
        text: this.translationService.get('SLIDESET_DOWNLOAD.OPEN_FILE'),
        side: 'end',
        role: 'cancel',
        handler: () => void this.openFile(uri, type),
      },
    );
  }

  private async openFile(filePath: string, type: DownloadFileType): Promise<void> {
    try {
      const { FileOpener } = await import('@capacitor-community/file-opener');
      await FileOpener.open({ filePath, contentType: downloadFileTypeInfo[type].mimeType });
    } catch (error) {
      this.loggerService.error(error);
      this.utilsService.alertAboutError(error);
    }
  }
}

/** Each can be decoded on its own. */
export function* toBase64Chunks(buffer: ArrayBuffer): Generator<string> {
  for (let offset = 0; offset <= buffer.byteLength; offset += SAVE_CHUNK_BYTE_SIZE)
    yield uint8ArrayToBase64String(new Uint8Array(buffer.slice(offset, offset + SAVE_CHUNK_BYTE_SIZE)));
}

/** In slices: a function takes only so many arguments. */
function uint8ArrayToBase64String(bytes: Uint8Array): string {
  const SLICE = 0x8000;
  let text = '';
  for (let i = 0; i < bytes.length; i += SLICE) text += String.fromCharCode(...bytes.subarray(i, i + SLICE));
  return btoa(text);
}
