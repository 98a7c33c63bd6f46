/*
 * Gives tests a device to run the repositories on, without a phone. The providers replace the
 * platform check, the database opener and the file storage, while the services above them stay
 * real. A test configures these providers first, then seeds studysets through the injected
 * services, and can read back the queue of actions that the code under test has left in the
 * database.
 */
import { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PlatformService } from '@/core/platform/platform.service';
import { Studyset } from '@/models/studyset';
import { DatabaseService } from './database/database.service';
import { nodeSqlite } from './database/node-sqlite.testing';
import { sql } from './database/sql';
import { SqlOpener } from './database/sql-database';
import { SqlOpenerToken } from './database/sql-opener.token';
import { DeviceStorageBaseService } from './device-storage-base.service';
import { WaitingAction } from './offline-actions.repository';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { StudysetsRepository } from './studysets.repository';

/** A phone with an empty database, and files that are only names. */
export function provideDeviceDatabase(opener: SqlOpener = nodeSqlite()): Provider[] {
  // Made anew with each call, so files do not carry over from one set of providers to the next.
  const files = new Set<string>();
  // `keyof` leaves out private members, so a plain object is enough here, yet a new public method
  // has to be added before this compiles.
  const storage: Pick<DeviceStorageBaseService, keyof DeviceStorageBaseService> = {
    getSourcePathForRelativePath: async (path) => `device:/${path}`,
    checkFileWithRelativePathExists: async (path) => files.has(path),
    writeFile: async (path) => void files.add(path),
    deleteFile: async (path) => void files.delete(path),
    deleteDirectory: async () => files.clear(),
    wipeAllDeviceStorageData: async () => files.clear(),
  };
  return [
    { provide: PlatformService, useValue: { isDevice: true } },
    { provide: SqlOpenerToken, useValue: opener },
    { provide: DeviceStorageBaseService, useValue: storage },
  ];
}

/** As a synchronisation does it, without cards. */
export async function keepOnDevice(...studysets: readonly Studyset[]): Promise<void> {
  const offlineStudysetsRepository = TestBed.inject(OfflineStudysetsRepository);
  // The studysets come before their offline entries, both in one batch.
  await TestBed.inject(DatabaseService).sqlBatch([
    ...TestBed.inject(StudysetsRepository).insertItems(studysets),
    ...studysets.map(({ id }) => offlineStudysetsRepository.createIfNotExists(id)),
  ]);
}

/** What waits to be sent, oldest first: type, and the card, or the studyset with its root. */
export async function waitingActions(): Promise<(number | null)[][]> {
  const actions = await TestBed.inject(DatabaseService).executeSql<WaitingAction>(
    sql`SELECT * FROM waiting_action ORDER BY id`,
  );
  // Rows without a card have null there and take the longer form: `[type, 7]` for card 7,
  // otherwise `[type, 4, null]` for a studyset 4 without a root.
  return actions.map(({ type, flashcardId, studysetId, parentId }) =>
    flashcardId ? [type, flashcardId] : [type, studysetId, parentId],
  );
}
