import { Injectable, inject } from '@angular/core';
import { uniqueElements } from '@/core/util/lists';
import { Flashcard } from '@/models/flashcard';
import { FlashcardImageFileInfo } from '@/models/flashcard-image';
import { FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { DatabaseService } from './database/database.service';
import { JsonRow, SqlReader, inPortions, parseRow } from './database/rows';
import { Statement, sql } from './database/sql';
import { Transaction } from './database/sql-database';

/** The cards of the studysets that are kept on the device. One card can belong to several of them. */
@Injectable({ providedIn: 'root' })
export class FlashcardsRepository {
  private readonly databaseService = inject(DatabaseService);

  /** In the order of the ids; those that the device lacks are left out. */
  async getFlashcardsByIds(
    ids: readonly number[],
    reader: SqlReader = this.databaseService,
  ): Promise<readonly Flashcard[]> {
    const rows = await reader.executeSql<JsonRow>(
      sql`SELECT flashcard.json FROM json_each(${uniqueElements(ids)}) AS wanted
        JOIN flashcard ON flashcard.id = wanted.value ORDER BY wanted.key`,
    );
    return rows.map(readFlashcard);
  }

  /** Of the cards in one studyset or subtopic, ascending. */
  async getExistingSortedPrimaryKeys(
    studysetId: number,
    reader: SqlReader = this.databaseService,
  ): Promise<readonly number[]> {
    const rows = await reader.executeSql<{ id: number }>(
      sql`SELECT flashcard_id AS id FROM flashcard_mapping WHERE subject_id = ${studysetId} ORDER BY flashcard_id`,
    );
    return rows.map(({ id }) => id);
  }

  /**
   * Cards as the server sent them. Those with changes that it does not know yet are taken from the device, and those that
   * were deleted here are left out.
   */
  async preferChanged(flashcards: readonly Flashcard[]): Promise<readonly Flashcard[]> {
    const rows = await this.databaseService.executeSql<{ id: number; json: string | null }>(
      sql`SELECT DISTINCT flashcard_id AS id, flashcard.json
        FROM flashcard_offline_action LEFT JOIN flashcard ON flashcard.id = flashcard_id
        WHERE flashcard_id IN (SELECT value FROM json_each(${flashcards.map(({ id }) => id)}))`,
    );
    const changed = new Map(rows.map(({ id, json }) => [id, json]));
    return flashcards.flatMap((flashcard) => {
      const json = changed.get(flashcard.id);
      if (json === undefined) return flashcard;
      return json === null ? [] : readFlashcard({ json });
    });
  }

  /**
   * Adds cards to a studyset or subtopic that is kept. Those with changes that wait stay as they are: the server sends
   * them again once it knows the changes.
   */
  insertItems(studysetId: number, flashcards: readonly Flashcard[]): Statement[] {
    return inPortions(flashcards, (portion) => [
      sql`INSERT INTO flashcard SELECT value ->> 'id', value FROM json_each(${portion.map(Flashcard.toJson)}) WHERE true
        ON CONFLICT (id) DO UPDATE SET json = excluded.json
        WHERE json <> excluded.json AND id NOT IN (SELECT flashcard_id FROM flashcard_offline_action)`,
      sql`INSERT OR IGNORE INTO flashcard_mapping
        SELECT ${studysetId}, value FROM json_each(${portion.map(({ id }) => id)})`,
    ]);
  }

  /** Changes nothing of cards that the device lacks. What is searched and filtered by follows. */
  updateItems(flashcards: readonly Flashcard[]): Statement[] {
    return inPortions(flashcards, (portion) => [
      sql`UPDATE flashcard SET json = item.value
        FROM json_each(${portion.map(Flashcard.toJson)}) AS item WHERE flashcard.id = item.value ->> 'id'`,
      sql`UPDATE flashcard_skeleton SET json = json_patch(flashcard_skeleton.json, item.value)
        FROM json_each(${portion.map(toSkeletonChanges)}) AS item WHERE flashcard_id = item.value ->> 'id'`,
    ]);
  }

  /**
   * Also in the cards themselves, and in what waits to be sent of them. A target that is not kept does not get them: then
   * they are left unmapped.
   */
  moveItems(sourceId: number, targetId: number, ids: readonly number[]): Statement[] {
    return [
      sql`INSERT OR IGNORE INTO flashcard_mapping SELECT ${targetId}, flashcard_id FROM flashcard_mapping
        WHERE subject_id = ${sourceId} AND flashcard_id IN (SELECT value FROM json_each(${ids}))
          AND ${targetId} IN (SELECT subject_id FROM offline_subject)`,
      this.deleteMappings({ studysetIds: [sourceId], ids }),
      sql`UPDATE flashcard SET json = json_set(flashcard.json, '$.studysets', (
          SELECT json_group_array(IIF(value = ${sourceId}, ${targetId}, value)) FROM json_each(flashcard.json, '$.studysets')))
        WHERE id IN (SELECT value FROM json_each(${ids}))`,
      sql`UPDATE flashcard_skeleton SET json = json_set(flashcard_skeleton.json, '$.studysets', (
          SELECT json_group_array(IIF(value = ${sourceId}, ${targetId}, value)) FROM json_each(flashcard_skeleton.json, '$.studysets')))
        WHERE flashcard_id IN (SELECT value FROM json_each(${ids}))`,
      sql`UPDATE flashcard_offline_action SET subject_id = ${targetId}
        WHERE subject_id = ${sourceId} AND flashcard_id IN (SELECT value FROM json_each(${ids}))`,
    ];
  }

  /** Takes cards out of their studysets: of those that are given, else out of all of them. */
  deleteMappings({
    studysetIds,
    ids,
  }: {
    readonly studysetIds?: readonly number[];
    readonly ids?: readonly number[];
  }): Statement {
    return sql`DELETE FROM flashcard_mapping
      WHERE (${studysetIds} IS NULL OR subject_id IN (SELECT value FROM json_each(${studysetIds})))
        AND (${ids} IS NULL OR flashcard_id IN (SELECT value FROM json_each(${ids})))`;
  }

  /**
   * Deletes the cards that no studyset holds any more. Gives their image files, which are to be deleted after the end of
   * the transaction.
   */
  async deleteUnmappedItems(transaction: Transaction): Promise<readonly FlashcardImageFileInfo[]> {
    const images = await transaction.executeSql<JsonRow>(
      sql`SELECT json FROM flashcard_image_file_info
        WHERE flashcard_id NOT IN (SELECT flashcard_id FROM flashcard_mapping)`,
    );
    transaction.write(
      sql`DELETE FROM flashcard_image_file_info
        WHERE flashcard_id NOT IN (SELECT flashcard_id FROM flashcard_mapping)`,
      sql`DELETE FROM flashcard WHERE id NOT IN (SELECT flashcard_id FROM flashcard_mapping)`,
    );
    return images.map((row) => FlashcardImageFileInfo.fromJson(parseRow(row)));
  }
}

/** Older rows hold the hints as one text. */
function readFlashcard(row: JsonRow): Flashcard {
  const flashcard = Flashcard.fromJson(parseRow(row));
  const hints = flashcard.hints as readonly string[] | string;
  return typeof hints === 'string' ? { ...flashcard, hints: hints ? hints.split('|||') : [] } : flashcard;
}

function toSkeletonChanges(flashcard: Flashcard): object {
  const { fullText } = FlashcardSkeletonFactory.fromFlashcard(flashcard);
  const { id, state, tagIds } = flashcard;
  return { id, state, tag_ids: tagIds, answer_question_text: fullText };
}
