import { Injectable, inject } from '@angular/core';
import { Studygroup } from '@/models/studygroup';
import { DatabaseService } from './database/database.service';
import { JsonRow, SqlReader, parseRow } from './database/rows';
import { Statement, sql } from './database/sql';

/** The study groups of the studysets that are kept on the device. */
@Injectable({ providedIn: 'root' })
export class StudygroupsRepository {
  private readonly databaseService = inject(DatabaseService);

  /** Rejects when the device has no group with this id. */
  async getStudygroup(id: number): Promise<Studygroup> {
    const [row] = await this.databaseService.executeSql<JsonRow>(sql`SELECT json FROM studygroup WHERE id = ${id}`);
    if (!row) throw new Error(`No studygroup with id ${id} found in database`);
    return Studygroup.fromJson(parseRow(row));
  }

  /** Null for a studyset without a group. */
  async getStudygroupId(studysetId: number, reader: SqlReader = this.databaseService): Promise<number | null> {
    const rows = await reader.executeSql<{ id: number }>(
      sql`SELECT id FROM studygroup WHERE subject_id = ${studysetId}`,
    );
    return rows[0]?.id ?? null;
  }

  /** Changes nothing when the device has no group with this id. */
  async updateItem(studygroup: Studygroup): Promise<void> {
    await this.databaseService.executeSql(
      sql`UPDATE studygroup SET json = ${Studygroup.toJson(studygroup)} WHERE id = ${studygroup.id}`,
    );
  }

  /** Replaces the group that the studyset had. */
  insertItem(studysetId: number, studygroup: Studygroup): Statement {
    return sql`INSERT OR REPLACE INTO studygroup
      VALUES (${studygroup.id}, ${studysetId}, ${Studygroup.toJson(studygroup)})`;
  }
}
