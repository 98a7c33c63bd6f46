import { Injectable, inject } from '@angular/core';
import { runAllSequentially } from '@/core/util/sequential-steps';
import { FlashcardImageRepository } from '@/data/device/flashcard-image.repository';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { UploadedFlashcardImageInfo } from '../public/editor.types';

/**
 * Keeps the device's copies of images in step with what the editor has saved, in studysets that are kept whole on the
 * device. A copy that fails is logged and never keeps a card from being saved: the next synchronisation brings it.
 */
@Injectable({ providedIn: 'root' })
export class FlashcardImageService {
  private readonly flashcardImageRepository = inject(FlashcardImageRepository);
  private readonly syncInfoService = inject(SyncInfoService);

  /** After the card has been saved. */
  saveUploadedFlashcardImages(
    studysetId: number,
    flashcardId: number,
    infos: readonly UploadedFlashcardImageInfo[],
  ): Promise<void> {
    return this.forEachWhileSynchronized(studysetId, infos, ({ flashcardImage, blob }) =>
      this.flashcardImageRepository.storeUploadedImage({ ...flashcardImage, flashcardId }, blob),
    );
  }

  deleteFlashcardImagesFromDevice(studysetId: number, imageIds: readonly number[]): Promise<void> {
    return this.forEachWhileSynchronized(studysetId, imageIds, (id) =>
      this.flashcardImageRepository.deleteFlashcardImageWithId(id),
    );
  }

  /** Asked before each one: the user may switch the studyset off meanwhile. */
  private forEachWhileSynchronized<Item>(
    studysetId: number,
    items: readonly Item[],
    work: (item: Item) => Promise<void>,
  ): Promise<void> {
    return runAllSequentially(
      items.map((item) => async () => {
        if (await this.syncInfoService.isSynchronized(studysetId)) await work(item);
      }),
    );
  }
}
