import { Injectable, inject } from '@angular/core';
import { DatabaseService } from './database/database.service';
import { SqlReader } from './database/rows';
import { Statement, sql } from './database/sql';

/** Questions about studyset ids that no single table answers. The ids come in no order, each once. */
@Injectable({ providedIn: 'root' })
export class CrossTableQueryService {
  private readonly databaseService = inject(DatabaseService);

  /**
   * Root studysets that are kept on the device, or in which something waits to be sent: also in a subtopic, and also when
   * they were deleted here.
   */
  getAllStudysetIdsToSync(): Promise<number[]> {
    return this.readIds(
      sql`WITH candidate AS (
          SELECT IFNULL(parentId, studysetId) AS id FROM waiting_action WHERE studysetId IS NOT NULL
          UNION SELECT subject_id FROM offline_subject)
        SELECT DISTINCT IFNULL(parent_id, candidate.id) AS id
        FROM candidate LEFT JOIN subject ON subject.id = candidate.id`,
    );
  }

  /** Subtopics and their root studysets among them; learning time alone is no change. */
  getStudysetIdsWithOfflineChanges(): Promise<number[]> {
    return this.readIds(sql`SELECT id FROM changed_studyset`);
  }

  /** By its cards or subtopics, too; learning time alone is no change. */
  async hasOfflineChanges(studysetId: number): Promise<boolean> {
    return (await this.readIds(sql`SELECT id FROM changed_studyset WHERE id = ${studysetId}`)).length > 0;
  }

  /** Root studysets; those of subtopics are in `OfflineStudysetsRepository`. */
  getSynchronizedStudysetIds(): Promise<number[]> {
    return this.readIds(sql`SELECT id FROM subject JOIN offline_subject ON subject_id = id WHERE parent_id IS NULL`);
  }

  /** Those that were deleted on the device are among them. */
  getAllSubtopicIdsWithOfflineChanges(rootId: number, reader: SqlReader = this.databaseService): Promise<number[]> {
    return this.readIds(
      sql`SELECT DISTINCT studysetId AS id FROM waiting_action LEFT JOIN subject ON subject.id = studysetId
        WHERE studysetId <> ${rootId} AND (parent_id = ${rootId} OR parentId = ${rootId})`,
      reader,
    );
  }

  /** Subtopics among them, and what was made here and sent before it was deleted. */
  getIdsOfOfflineDeletedStudysets(reader: SqlReader = this.databaseService): Promise<number[]> {
    return this.readIds(
      sql`SELECT DISTINCT subject_id AS id FROM subject_offline_action
        WHERE type = 101 OR (json ->> 'is_sent' IS NOT NULL AND subject_id NOT IN (SELECT id FROM subject))`,
      reader,
    );
  }

  private async readIds(statement: Statement, reader: SqlReader = this.databaseService): Promise<number[]> {
    return (await reader.executeSql<{ id: number }>(statement)).map(({ id }) => id);
  }
}
