import { Injectable, NgZone, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { MessageService } from '@/core/bus/message.service';
import { SyncDataRemovedEvent } from '@/core/bus/sync-event';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { PlatformService } from '@/core/platform/platform.service';
import { AuthStore } from '@/core/auth/auth.store';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { extractVersionNumber, isVersionOlder } from '@/core/util/versions';
import { DeviceStorageBaseService, DeviceStorageDirectory } from '../device-storage-base.service';
import { TARGET_SCHEMA_VERSION, clearTablesOfUser, createTables } from './schema';
import { Statement, sql } from './sql';
import { Row, SqlDatabase, Transaction } from './sql-database';
import { SqlOpenerToken } from './sql-opener.token';

const DATABASE_NAME = 'quillora.db';

/** What these versions of the app had stored is incomplete: everything is asked for again. */
const VERSIONS_THAT_NEED_RESYNC = ['2.2.4'];

/**
 * The phone's database. It opens with the first call, and every call waits for that; once the opening has failed all of
 * them fail until the next start of the app. A browser has none.
 */
@Injectable({ providedIn: 'root' })
export class DatabaseService {
  private readonly opener = inject(SqlOpenerToken);
  private readonly platform = inject(Platform);
  private readonly platformService = inject(PlatformService);
  private readonly environment = inject(EnvironmentBase);
  private readonly deviceStorageService = inject(DeviceStorageBaseService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly authStore = inject(AuthStore);
  private readonly messageService = inject(MessageService);
  private readonly sentryService = inject(SentryService);
  private readonly loggerService = inject(LoggerService);
  private readonly zone = inject(NgZone);

  private readonly database = this.runOutsideAngular(() => this.open());
  private clearing?: Promise<void>;

  constructor() {
    // Whoever calls hears of it
    this.database.catch(() => undefined);
  }

  executeSql<Result extends object = Row>(statement: Statement): Promise<readonly Result[]> {
    return this.withDatabase((database) => database.executeSql(statement));
  }

  /** All of them or none. */
  sqlBatch(statements: readonly Statement[]): Promise<void> {
    return this.transaction((transaction) => transaction.write(...statements));
  }

  /**
   * For what belongs together: reads, and writes what follows from it, all or nothing, with nobody in between. The work
   * may wait for the transaction's own statements only.
   */
  transaction<Result>(work: (transaction: Transaction) => Result | Promise<Result>): Promise<Result> {
    return this.withDatabase((database) => database.transaction(work));
  }

  /** Does what every call does first, after a logout and also after a restart of the app. */
  clearDataOfFormerUser(): Promise<void> {
    return this.withDatabase(async () => undefined);
  }

  private withDatabase<Result>(work: (database: SqlDatabase) => Promise<Result>): Promise<Result> {
    return this.runOutsideAngular(async () => {
      try {
        const database = await this.database;
        if (this.hasDataOfFormerUser())
          await (this.clearing ??= this.clear(database).finally(() => (this.clearing = undefined)));
        return await work(database);
      } catch (error) {
        if (this.platformService.isDevice) {
          this.loggerService.error('SQL Error:', error);
          this.sentryService.reportToSentry('SQL Error:', error);
        }
        throw error;
      }
    });
  }

  private hasDataOfFormerUser(): boolean {
    const owner = this.browserStorageService.getItemLocalStorage<true | number>(AppStorageKey.HAS_DATA_OF_FORMER_USER);
    if (!owner || owner === true) return !!owner;
    // After an expired login nobody else has come yet, or it is the same user again
    const { userId } = this.authStore;
    if (userId === owner) this.browserStorageService.removeItemLocalStorage(AppStorageKey.HAS_DATA_OF_FORMER_USER);
    return userId !== undefined && userId !== owner;
  }

  /** Its many small steps are of no interest to the screens. */
  private runOutsideAngular<Result>(work: () => Promise<Result>): Promise<Result> {
    return this.zone.runOutsideAngular(work);
  }

  private async open(): Promise<SqlDatabase> {
    if (!this.platformService.isDevice) {
      this.messageService.sendOnAppHasUpdated({ hasAppUpdated: false, fromVersion: '', toVersion: '' });
      throw new Error('Only a phone has a database.');
    }
    await this.platform.ready();
    let database = new SqlDatabase(await this.opener.open(DATABASE_NAME));
    let previousVersion = '';
    if ((await this.readSchemaVersion(database)) < TARGET_SCHEMA_VERSION) {
      previousVersion = await this.wipe(database);
      database = new SqlDatabase(await this.opener.open(DATABASE_NAME));
      await this.readSchemaVersion(database);
    }
    // Every connection starts without, and takes it only outside a transaction
    await database.executeSql(sql`PRAGMA foreign_keys = 1`);
    await database.transaction((transaction) =>
      transaction.write(
        ...createTables,
        sql`UPDATE schema_version SET current_schema_version = ${TARGET_SCHEMA_VERSION}
          WHERE current_schema_version <> ${TARGET_SCHEMA_VERSION}`,
      ),
    );
    await this.followAppVersion(database, previousVersion);
    return database;
  }

  /** A new database has the newest one. */
  private async readSchemaVersion(database: SqlDatabase): Promise<number> {
    return database.transaction(async (transaction) => {
      transaction.write(
        sql`CREATE TABLE IF NOT EXISTS schema_version (current_schema_version INTEGER NOT NULL)`,
        sql`INSERT INTO schema_version SELECT ${TARGET_SCHEMA_VERSION} WHERE NOT EXISTS (SELECT * FROM schema_version)`,
      );
      const rows = await transaction.executeSql<{ version: number }>(
        sql`SELECT current_schema_version AS version FROM schema_version`,
      );
      return Number(rows[0]?.version);
    });
  }

  /** Gives the version of the app that had written it. */
  private async wipe(database: SqlDatabase): Promise<string> {
    this.loggerService.warn('The database is too old and has to be emptied.');
    // Neither table is in every old database
    const keptStudysets = await database.executeSql(sql`SELECT * FROM offline_subject LIMIT 1`).catch(() => []);
    if (keptStudysets.length) this.messageService.sendOnOfflineDataPurged();
    this.deviceStorageService.wipeAllDeviceStorageData().catch((error) => this.loggerService.error(error));
    const version = await this.readAppVersion(database).catch(() => '');
    await database.close();
    await this.opener.delete(DATABASE_NAME);
    return version;
  }

  private async clear(database: SqlDatabase): Promise<void> {
    const keptStudysets = await database.executeSql<{ id: number }>(sql`SELECT subject_id AS id FROM offline_subject`);
    await database.transaction((transaction) => transaction.write(...clearTablesOfUser));
    await this.deviceStorageService.deleteDirectory(DeviceStorageDirectory.FLASHCARD_IMAGES);
    this.browserStorageService.removeItemLocalStorage(AppStorageKey.HAS_DATA_OF_FORMER_USER);
    for (const { id } of keptStudysets) this.messageService.sendSyncEvent(new SyncDataRemovedEvent({ studysetId: id }));
  }

  private async followAppVersion(database: SqlDatabase, previousVersion: string): Promise<void> {
    const storedVersion = await this.readAppVersion(database);
    const fromVersion = storedVersion || previousVersion;
    const toVersion = extractVersionNumber(this.environment.version);
    const hasAppUpdated = !!fromVersion && isUpdate(fromVersion, toVersion);
    this.messageService.sendOnAppHasUpdated({ hasAppUpdated, fromVersion, toVersion });
    if (storedVersion === toVersion) return;
    await database.transaction((transaction) => {
      transaction.write(sql`DELETE FROM current_version`, sql`INSERT INTO current_version VALUES (${toVersion})`);
      if (hasAppUpdated && VERSIONS_THAT_NEED_RESYNC.includes(fromVersion))
        transaction.write(sql`DELETE FROM last_subject_sync`);
    });
  }

  private async readAppVersion(database: SqlDatabase): Promise<string> {
    const [row] = await database.executeSql<{ version: string | number }>(sql`SELECT version FROM current_version`);
    // The column makes a number of a version with two groups
    return String(row?.version ?? '');
  }
}

function isUpdate(fromVersion: string, toVersion: string): boolean {
  try {
    return isVersionOlder(fromVersion, toVersion);
  } catch {
    // Versions with a different number of groups cannot be compared
    return false;
  }
}
