import { Injectable, inject } from '@angular/core';
import { DatabaseService } from './database/database.service';
import { SqlReader } from './database/rows';
import { Statement, sql } from './database/sql';

/**
 * By how much the phone's clock may be ahead, in milliseconds. The server compares with its own, and would take what was
 * changed elsewhere meanwhile for known.
 */
const CLOCK_MARGIN = 60 * 60 * 1000;

/** When the device and the server were last brought together, in milliseconds since 1970; 0 for never. */
@Injectable({ providedIn: 'root' })
export class LastSyncRepository {
  private readonly databaseService = inject(DatabaseService);

  getLastStudysetSync(studysetId: number, reader: SqlReader = this.databaseService): Promise<number> {
    return readTime(reader, sql`SELECT timestamp FROM last_subject_sync WHERE subject_id = ${studysetId}`);
  }
  /** Changes nothing for a studyset that has left the device meanwhile. */
  insertOrUpdateLastStudysetSync(studysetId: number, time: number): Statement {
    return sql`INSERT OR REPLACE INTO last_subject_sync
      SELECT subject_id, ${time - CLOCK_MARGIN} FROM offline_subject WHERE subject_id = ${studysetId}`;
  }

  /** Of what belongs to no studyset. */
  getLastGlobalSync(reader: SqlReader = this.databaseService): Promise<number> {
    return readTime(reader, sql`SELECT timestamp FROM last_global_sync`);
  }
  insertOrUpdateLastGlobalSync(time: number): Statement[] {
    return [sql`DELETE FROM last_global_sync`, sql`INSERT INTO last_global_sync VALUES (${time - CLOCK_MARGIN})`];
  }
}

async function readTime(reader: SqlReader, statement: Statement): Promise<number> {
  const time = (await reader.executeSql<{ timestamp: number }>(statement))[0]?.timestamp ?? 0;
  // The clock has been put right since
  return time > Date.now() ? 0 : time;
}
