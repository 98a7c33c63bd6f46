/*
 * Turns a flashcard image into a file on the device and into the record that finds this file
 * again. A download and an image already at hand take the same path: the content is written first,
 * and the record is built from the name it got. Saving that record is left to the caller; the
 * other methods need only its relative path.
 */
import { Injectable, inject } from '@angular/core';
import { FlashcardImage, FlashcardImageFileInfo } from '@/models/flashcard-image';
import { DeviceStorageBaseService, DeviceStorageDirectory } from './device-storage-base.service';

/** The image files of flashcards: one for each image, however many studysets show it. */
@Injectable({ providedIn: 'root' })
export class FlashcardImageDeviceStorageService {
  private readonly deviceStorageService = inject(DeviceStorageBaseService);

  /** Fails with a `TypeError` when nobody answers. */
  async downloadFlashcardImage(image: FlashcardImage): Promise<FlashcardImageFileInfo> {
    // Without the request layer: the storage must not see the user's token
    const response = await fetch(image.source);
    // `fetch` also resolves for a 404, so this is thrown by hand, as a plain `Error` that callers
    // can tell from a missing answer.
    if (!response.ok) throw new Error(`Flashcard Image Download for id ${image.id} FAILED`);
    return this.storeFlashcardImageBlob(await response.blob(), image);
  }

  async storeFlashcardImageBlob(content: Blob, image: FlashcardImage): Promise<FlashcardImageFileInfo> {
    // Image 7 becomes `7.svg` or just `7`; the same id overwrites its earlier file.
    const fileName = image.source.includes('.svg') ? `${image.id}.svg` : String(image.id);
    // The leading slash is needed, as the path is appended to a directory without one at its end.
    const relativePath = `/${DeviceStorageDirectory.FLASHCARD_IMAGES}/${fileName}`;
    await this.deviceStorageService.writeFile(relativePath, content);
    return {
      flashcardImageId: image.id,
      localID: image.localId,
      flashcardId: image.flashcardId as number,
      fileName,
      relativePath,
      xfdfString: image.xfdfString,
    };
  }

  getSourcePathForFlashcardImageFile({ relativePath }: FlashcardImageFileInfo): Promise<string> {
    return this.deviceStorageService.getSourcePathForRelativePath(relativePath);
  }

  doesImageFileExist({ relativePath }: FlashcardImageFileInfo): Promise<boolean> {
    return this.deviceStorageService.checkFileWithRelativePathExists(relativePath);
  }

  deleteImageFile({ relativePath }: FlashcardImageFileInfo): Promise<void> {
    return this.deviceStorageService.deleteFile(relativePath);
  }
}
