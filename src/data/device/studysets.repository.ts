import { Injectable, inject } from '@angular/core';
import { Studyset } from '@/models/studyset';
import { DatabaseService } from './database/database.service';
import { JsonRow, SqlReader, inPortions, parseRow } from './database/rows';
import { Statement, sql } from './database/sql';

/** The user's studyset list, and the studysets and subtopics that are kept on the device whole. */
@Injectable({ providedIn: 'root' })
export class StudysetsRepository {
  private readonly databaseService = inject(DatabaseService);

  /** The user's own root studysets and favourites. */
  getStudysets(reader: SqlReader = this.databaseService): Promise<Studyset[]> {
    return readStudysets(
      reader,
      sql`SELECT json FROM subject
        WHERE (contribution_group > 0 AND parent_id IS NULL) OR (contribution_group = 0 AND is_favorite = 1)`,
    );
  }
  async getStudyset(id: number, reader: SqlReader = this.databaseService): Promise<Studyset | undefined> {
    return (await this.getItemsWithPrimaryKeys([id], reader))[0];
  }
  getSubtopicsForStudyset(id: number, reader: SqlReader = this.databaseService): Promise<Studyset[]> {
    return readStudysets(reader, sql`SELECT json FROM subject WHERE parent_id = ${id}`);
  }
  /** In no order; those that the device lacks are left out. */
  getItemsWithPrimaryKeys(ids: readonly number[], reader: SqlReader = this.databaseService): Promise<Studyset[]> {
    return readStudysets(reader, sql`SELECT json FROM subject WHERE id IN (SELECT value FROM json_each(${ids}))`);
  }
  /** Those among them that are ahead of what the server knows. */
  getChangedStudysets(ids: readonly number[]): Promise<Studyset[]> {
    return readStudysets(
      this.databaseService,
      sql`SELECT json FROM subject JOIN changed_studyset USING (id)
        WHERE id IN (SELECT value FROM json_each(${ids}))`,
    );
  }
  getChangedSubtopics(parentId: number): Promise<Studyset[]> {
    return readStudysets(
      this.databaseService,
      sql`SELECT json FROM subject JOIN changed_studyset USING (id) WHERE parent_id = ${parentId}`,
    );
  }
  async getSubtopicIds(id: number, reader: SqlReader = this.databaseService): Promise<number[]> {
    const rows = await reader.executeSql<{ id: number }>(sql`SELECT id FROM subject WHERE parent_id = ${id}`);
    return rows.map((row) => row.id);
  }

  /**
   * As the server has them. Those with changes that it does not know yet stay as they are, and those that were deleted here
   * stay away.
   */
  insertItems(studysets: readonly Studyset[]): Statement[] {
    return inPortions(studysets, (portion) => [
      sql`INSERT INTO subject (id, json, maintopic_id, parent_id, contribution_group, is_favorite)
        SELECT value ->> 'id', value, value ->> 'subject', NULLIF(value ->> 'parent_studyset_id', 0),
          IFNULL(value ->> 'contribution_group', 0), IFNULL(value ->> 'is_favorite', 0)
        FROM json_each(${portion.map(Studyset.toJson)})
        WHERE value ->> 'id' NOT IN (SELECT subject_id FROM subject_offline_action WHERE type = 101)
        ON CONFLICT (id) DO UPDATE SET json = excluded.json, maintopic_id = excluded.maintopic_id,
          contribution_group = excluded.contribution_group, is_favorite = excluded.is_favorite
        WHERE json <> excluded.json AND id NOT IN (SELECT id FROM changed_studyset)`,
    ]);
  }

  /** As they are on the screens. Changes nothing of studysets that the device lacks. */
  updateItems(studysets: readonly Studyset[]): Statement[] {
    return inPortions(studysets, (portion) => [
      sql`UPDATE subject SET json = item.value, maintopic_id = item.value ->> 'subject',
          contribution_group = IFNULL(item.value ->> 'contribution_group', 0),
          is_favorite = IFNULL(item.value ->> 'is_favorite', 0)
        FROM json_each(${portion.map(Studyset.toJson)}) AS item WHERE subject.id = item.value ->> 'id'`,
    ]);
  }

  /** With their subtopics. What is kept of them has to be removed before. */
  deleteItems(ids: readonly number[]): Statement {
    return sql`DELETE FROM subject WHERE id IN (SELECT value FROM json_each(${ids}))
      OR parent_id IN (SELECT value FROM json_each(${ids}))`;
  }

  /**
   * Of the user's list, those that are not among these ids: others have deleted them, or they are no favourites any more.
   * What is kept or changed stays until a synchronisation says more of it.
   */
  deleteItemsExcept(ids: readonly number[]): Statement {
    return sql`DELETE FROM subject
      WHERE ((contribution_group > 0 AND parent_id IS NULL) OR (contribution_group = 0 AND is_favorite = 1))
        AND id NOT IN (SELECT value FROM json_each(${ids}))
        AND id NOT IN (SELECT subject_id FROM offline_subject)
        AND id NOT IN (SELECT id FROM changed_studyset)`;
  }
}

async function readStudysets(reader: SqlReader, statement: Statement): Promise<Studyset[]> {
  return (await reader.executeSql<JsonRow>(statement)).map((row) => Studyset.fromJson(parseRow(row)));
}
