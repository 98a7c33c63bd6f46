import { Injectable, inject } from '@angular/core';
import { DatabaseService } from './database/database.service';
import { SqlReader } from './database/rows';
import { Statement, sql } from './database/sql';

/** Which studysets and subtopics are kept on the device whole, with their cards. */
@Injectable({ providedIn: 'root' })
export class OfflineStudysetsRepository {
  private readonly databaseService = inject(DatabaseService);

  async getOfflineStudysetIds(): Promise<number[]> {
    const rows = await this.databaseService.executeSql<{ id: number }>(
      sql`SELECT subject_id AS id FROM offline_subject`,
    );
    return rows.map(({ id }) => id);
  }

  async isOfflineStudyset(studysetId: number, reader: SqlReader): Promise<boolean> {
    const rows = await reader.executeSql(sql`SELECT 1 FROM offline_subject WHERE subject_id = ${studysetId}`);
    return rows.length > 0;
  }

  /** Whoever runs it tells `StudysetMessageService` afterwards that the list has changed. */
  createIfNotExists(studysetId: number): Statement {
    return sql`INSERT OR IGNORE INTO offline_subject VALUES (${studysetId})`;
  }
  /** With their tags, study groups and times. Their cards have to be taken out before. */
  deleteOfflineStudysets(ids: readonly number[]): Statement {
    return sql`DELETE FROM offline_subject WHERE subject_id IN (SELECT value FROM json_each(${ids}))`;
  }
}
