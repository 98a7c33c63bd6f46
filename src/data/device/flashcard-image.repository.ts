import { Injectable, inject } from '@angular/core';
import { MessageService } from '@/core/bus/message.service';
import { ImagesDownloadProgressEvent } from '@/core/bus/sync-event';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { Flashcard } from '@/models/flashcard';
import { FlashcardImage, FlashcardImageFileInfo } from '@/models/flashcard-image';
import { DatabaseService } from './database/database.service';
import { JsonRow, parseRow } from './database/rows';
import { Statement, sql } from './database/sql';
import { FlashcardImageDeviceStorageService } from './flashcard-image-device-storage.service';
import { replaceSourcesWithLocalFileSources } from './flashcard-image-extraction';

/** The images that the device keeps as files. */
@Injectable({ providedIn: 'root' })
export class FlashcardImageRepository {
  private readonly databaseService = inject(DatabaseService);
  private readonly storageService = inject(FlashcardImageDeviceStorageService);
  private readonly messageService = inject(MessageService);
  private readonly sentryService = inject(SentryService);
  private readonly loggerService = inject(LoggerService);

  async setFlashcardImageFileInfosForSingleFlashcard(flashcard: Flashcard): Promise<Flashcard> {
    return (await this.setFlashcardImageFileInfosForFlashcards([flashcard]))[0] as Flashcard;
  }
  /** Points the texts of cards to the files; a card without any comes back as it is. */
  async setFlashcardImageFileInfosForFlashcards(flashcards: readonly Flashcard[]): Promise<readonly Flashcard[]> {
    const imageIds = flashcards.flatMap(({ flashcardImages }) => flashcardImages.map(({ id }) => id));
    if (!imageIds.length) return flashcards;
    const infos = await this.read(
      sql`SELECT json FROM flashcard_image_file_info
        WHERE flashcard_image_id IN (SELECT value FROM json_each(${imageIds}))`,
    );
    const images = await Promise.all(
      infos.map(async (info) => ({
        ...info,
        source: await this.storageService.getSourcePathForFlashcardImageFile(info),
      })),
    );
    const imagesById = new Map(images.map((image) => [image.flashcardImageId, image]));
    return flashcards.map((flashcard) => {
      const stored = flashcard.flashcardImages.map(({ id }) => imagesById.get(id)).filter((image) => !!image);
      return stored.length
        ? replaceSourcesWithLocalFileSources({ ...flashcard, flashcardImageFileInfos: stored })
        : flashcard;
    });
  }

  async saveToDatabase(fileInfo: FlashcardImageFileInfo): Promise<void> {
    const { flashcardImageId, flashcardId } = fileInfo;
    await this.databaseService.executeSql(
      sql`INSERT OR REPLACE INTO flashcard_image_file_info
        VALUES (${flashcardImageId}, ${flashcardId}, ${FlashcardImageFileInfo.toJson(fileInfo)})`,
    );
  }

  /** For one that was uploaded from here, and need not be downloaded again. Fails when the device lacks its card. */
  async storeUploadedImage(image: FlashcardImage, content: Blob): Promise<void> {
    await this.record(await this.storageService.storeFlashcardImageBlob(content, image));
  }

  /** The file goes, too. */
  async deleteFlashcardImageWithId(id: number): Promise<void> {
    const infos = await this.read(sql`SELECT json FROM flashcard_image_file_info WHERE flashcard_image_id = ${id}`);
    await this.databaseService.executeSql(sql`DELETE FROM flashcard_image_file_info WHERE flashcard_image_id = ${id}`);
    await this.deleteFiles(infos);
  }

  /** For images whose rows have gone. Never fails: a file that stays takes some room, and nothing else. */
  async deleteFiles(fileInfos: readonly FlashcardImageFileInfo[]): Promise<void> {
    for (const fileInfo of fileInfos)
      await this.storageService.deleteImageFile(fileInfo).catch((error) => this.loggerService.error(error));
  }

  /**
   * Downloads the images that the device lacks, one after the other, and tells the screens of the root studyset how far
   * it has come. False when one got no answer: the server has to name the images again. Fails only with the database.
   */
  async synchronizeToDB(
    images: readonly FlashcardImage[],
    rootId: number,
    shouldGoOn: () => boolean = () => true,
  ): Promise<boolean> {
    const missing = await this.getMissing(images);
    const sendProgress = (imagesDownloadedCount: number) =>
      this.messageService.sendSyncEvent(
        new ImagesDownloadProgressEvent({
          studysetId: rootId,
          imagesDownloadedCount,
          totalImagesCount: missing.length,
        }),
      );
    if (missing.length) sendProgress(0);
    let isComplete = true;
    for (const [index, { image, hasCard }] of missing.entries()) {
      if (!shouldGoOn()) return false;
      try {
        if (hasCard) await this.record(await this.storageService.downloadFlashcardImage(image));
        sendProgress(index + 1);
      } catch (error) {
        this.loggerService.error(error);
        // The browser's word for a request without an answer
        if (error instanceof TypeError) isComplete = false;
      }
    }
    await this.validate(rootId).catch((error) => this.loggerService.error(error));
    return isComplete;
  }

  /** Tells the makers when a file has gone, which should not happen. */
  private async validate(rootId: number): Promise<void> {
    const infos = await this.read(
      sql`SELECT DISTINCT image.json FROM flashcard_image_file_info AS image
        JOIN flashcard_mapping USING (flashcard_id) JOIN subject ON subject.id = subject_id
        WHERE ${rootId} IN (subject.id, parent_id)`,
    );
    for (const info of infos)
      if (!(await this.storageService.doesImageFileExist(info)))
        return this.sentryService.reportToSentry('Flashcard Image Validation Error:', `${info.fileName} NOT FOUND`);
  }

  private async record(fileInfo: FlashcardImageFileInfo): Promise<void> {
    try {
      await this.saveToDatabase(fileInfo);
    } catch (error) {
      // The card has left the device meanwhile
      await this.deleteFiles([fileInfo]);
      throw error;
    }
  }

  private async getMissing(images: readonly FlashcardImage[]) {
    const rows = await this.databaseService.executeSql<{ index: number; hasCard: number }>(
      sql`SELECT key AS "index", value ->> 'flashcardId' IN (SELECT id FROM flashcard) AS hasCard
        FROM json_each(${images.map(({ id, flashcardId }) => ({ id, flashcardId }))})
        WHERE value ->> 'id' NOT IN (SELECT flashcard_image_id FROM flashcard_image_file_info)`,
    );
    return rows.map(({ index, hasCard }) => ({ image: images[index] as FlashcardImage, hasCard }));
  }

  private async read(statement: Statement): Promise<FlashcardImageFileInfo[]> {
    const rows = await this.databaseService.executeSql<JsonRow>(statement);
    return rows.map((row) => FlashcardImageFileInfo.fromJson(parseRow(row)));
  }
}
