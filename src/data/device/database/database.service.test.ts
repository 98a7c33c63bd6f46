/*
 * Starts the database service on SQLite in memory and checks what it stores and announces. A
 * second start that is handed the opener of the first finds the same data, as a restarted app
 * would, but has a new injector and new spies. The service opens its database when it is created,
 * and a read or batch waits for that, so on a device the events are checked after one of these.
 */
import { TestBed } from '@angular/core/testing';
import { AppUpdate, MessageService } from '@/core/bus/message.service';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { PlatformService } from '@/core/platform/platform.service';
import { DeviceStorageBaseService } from '../device-storage-base.service';
import { DatabaseService } from './database.service';
import { nodeSqlite } from './node-sqlite.testing';
import { sql } from './sql';
import { SqlOpenerToken } from './sql-opener.token';

/** Starts the app once on what an earlier start has left. */
async function start({ version, isDevice = true }: { version: string; isDevice?: boolean }, opener = nodeSqlite()) {
  // Has to give a promise: the service calls `catch` on the result without waiting for it.
  const wipeAllDeviceStorageData = vi.fn().mockResolvedValue(undefined);
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: SqlOpenerToken, useValue: opener },
      { provide: EnvironmentBase, useValue: { ...environment, version } },
      { provide: PlatformService, useValue: { isDevice } },
      { provide: DeviceStorageBaseService, useValue: { wipeAllDeviceStorageData } },
    ],
  });
  // The listeners come before the service is created, because in a browser it sends its event
  // while its fields are being set up.
  const updates: AppUpdate[] = [];
  const messageService = TestBed.inject(MessageService);
  messageService.onAppHasUpdated().subscribe((update) => updates.push(update));
  const onPurged = vi.fn();
  messageService.onOfflineDataPurged().subscribe(onPurged);
  const databaseService = TestBed.inject(DatabaseService);
  const read = async (table: string) => databaseService.executeSql([`SELECT * FROM ${table}`, []]);
  return { databaseService, updates, onPurged, wipeAllDeviceStorageData, read, opener };
}

const keepStudyset = [
  sql`INSERT INTO subject VALUES (4, '{}', NULL, NULL, 2, 0)`,
  sql`INSERT INTO offline_subject VALUES (4)`,
  sql`INSERT INTO last_subject_sync VALUES (4, 1000)`,
];

// From 2.3.0 to 2.10.0 the groups count as numbers, so 10 is newer than 3. 2.2 and 2.2.1 differ in
// their number of groups, which cannot be compared and counts as no update. Sync times go only
// when 2.2.4 is left for a newer version.
it.each([
  ['2.2.4', '2.2.4', false, 1],
  ['2.2.4', '2.3.0', true, 0],
  ['2.3.0', '2.2.4', false, 1],
  ['2.3.0', '2.10.0', true, 1],
  ['2.2', '2.2.1', false, 1],
])('after %s, version %s is an update: %s', async (fromVersion, toVersion, hasAppUpdated, syncTimeCount) => {
  const first = await start({ version: fromVersion });
  await first.databaseService.sqlBatch(keepStudyset);
  expect(first.updates).toEqual([{ hasAppUpdated: false, fromVersion: '', toVersion: fromVersion }]);

  const second = await start({ version: toVersion }, first.opener);
  expect(await second.read('offline_subject')).toHaveLength(1);
  expect(await second.read('last_subject_sync')).toHaveLength(syncTimeCount);
  expect(second.updates).toEqual([{ hasAppUpdated, fromVersion, toVersion }]);
});

it('empties a database that is too old, and tells the user only when studysets were lost', async () => {
  for (const [statements, purgedCount] of [
    [keepStudyset, 1],
    [[], 0],
  ] as const) {
    const first = await start({ version: '1.0.0' });
    // 6 is below the target of 7, so the next start deletes the whole database. It reads the app
    // version 1.0.0 before that, which is why the event can still name it.
    await first.databaseService.sqlBatch([...statements, sql`UPDATE schema_version SET current_schema_version = 6`]);

    const second = await start({ version: '2.0.0' }, first.opener);
    expect(await second.read('subject')).toEqual([]);
    expect(await second.read('schema_version')).toEqual([{ current_schema_version: 7 }]);
    expect(second.updates).toEqual([{ hasAppUpdated: true, fromVersion: '1.0.0', toVersion: '2.0.0' }]);
    expect(second.onPurged).toHaveBeenCalledTimes(purgedCount);
    expect(second.wipeAllDeviceStorageData).toHaveBeenCalledOnce();
  }
});

it('keeps what a newer version of the app has stored', async () => {
  const first = await start({ version: '3.0.0' });
  // 8 is not below 7, so nothing is wiped, though the app's own version goes down as well.
  await first.databaseService.sqlBatch([...keepStudyset, sql`UPDATE schema_version SET current_schema_version = 8`]);
  const second = await start({ version: '2.0.0' }, first.opener);
  expect(await second.read('subject')).toHaveLength(1);
});

it('opens nothing in a browser, and says at once that there was no update', async () => {
  const { updates, databaseService } = await start({ version: '1.0.0', isDevice: false });
  expect(updates).toEqual([{ hasAppUpdated: false, fromVersion: '', toVersion: '' }]);
  // Even an empty batch waits for the opening, which has failed.
  await expect(databaseService.sqlBatch([])).rejects.toThrow();
});
