/*
 * Checks that the device's copies of images follow uploads and removals, using a test database.
 * Each test starts with one kept studyset and one card, calls the service, and then compares the
 * rows with the stored files through copies().
 */
import { TestBed } from '@angular/core/testing';
import { DatabaseService } from '@/data/device/database/database.service';
import { sql } from '@/data/device/database/sql';
import { keepOnDevice, provideDeviceDatabase } from '@/data/device/device-database.testing';
import { DeviceStorageBaseService } from '@/data/device/device-storage-base.service';
import { FlashcardsRepository } from '@/data/device/flashcards.repository';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { FlashcardImageService } from './flashcard-image.service';

/**
 * Stored on the device before each test. NOT_KEPT is never stored, which is all that sets the two
 * apart.
 */
const KEPT = 4;
const NOT_KEPT = 5;
const uploaded = [1, 2, 3].map((id) => ({
  flashcardImage: { id, localId: id + 10, source: `/server/${id}.svg?signature` },
  blob: new Blob(['image']),
}));

beforeEach(async () => {
  TestBed.configureTestingModule({ providers: [provideDeviceDatabase()] });
  await keepOnDevice(StudysetFactory.create({ id: KEPT }));
  const card = FlashcardFactory.create({ id: 9 });
  await TestBed.inject(DatabaseService).sqlBatch(TestBed.inject(FlashcardsRepository).insertItems(KEPT, [card]));
});

/** The images that the device has both as a row and as a file. */
async function copies(): Promise<unknown[]> {
  const rows = await TestBed.inject(DatabaseService).executeSql<{ id: number; path: string }>(
    sql`SELECT flashcard_image_id AS id, json ->> 'relative_path' AS path FROM flashcard_image_file_info
      WHERE flashcard_id = 9`,
  );
  const storage = TestBed.inject(DeviceStorageBaseService);
  // A row whose file is missing fails the test here, so the returned ids stand for complete
  // copies.
  for (const { path } of rows) expect(await storage.checkFileWithRelativePathExists(path)).toBe(true);
  return rows.map(({ id }) => id);
}

test('the device has what was uploaded until it is removed, but for what it could not write', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const service = TestBed.inject(FlashcardImageService);
  // Rejects a single call. Images are stored one after another, so it hits image 1, while 2 and 3
  // are written normally.
  vi.spyOn(TestBed.inject(DeviceStorageBaseService), 'writeFile').mockRejectedValueOnce(new Error('The phone is full'));
  await service.saveUploadedFlashcardImages(KEPT, 9, uploaded);
  expect(await copies()).toEqual([2, 3]);

  // Image 1 has no copy, so this also shows that removing an absent image does not keep 3 from
  // being removed.
  await service.deleteFlashcardImagesFromDevice(KEPT, [1, 3]);
  expect(await copies()).toEqual([2]);
});

test('a studyset that is not kept on the device leaves nothing there', async () => {
  await TestBed.inject(FlashcardImageService).saveUploadedFlashcardImages(NOT_KEPT, 9, uploaded);
  expect(await copies()).toEqual([]);
});
