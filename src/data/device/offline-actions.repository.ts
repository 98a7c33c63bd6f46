import { Injectable, inject } from '@angular/core';
import { Json } from '@/core/util/key-mapping';
import { Studyset } from '@/models/studyset';
import { DatabaseService } from './database/database.service';
import { JsonRow, SqlReader, inPortions, parseRow } from './database/rows';
import { Statement, sql } from './database/sql';
import { OfflineAction, OfflineActionType } from './offline-action';

const CREATION_TYPES: readonly OfflineActionType[] = [
  OfflineActionType.STUDYSET_CREATED,
  OfflineActionType.SUBTOPIC_CREATED,
  OfflineActionType.FLASHCARD_CREATED,
];

/** What tells where a change belongs. */
export type StudysetPlace = Pick<Studyset, 'id' | 'parentId'>;

/** A change that waits to be sent. */
export interface WaitingAction {
  /** The higher, the newer, whatever the change is about. */
  readonly id: number;
  readonly type: OfflineActionType;
  readonly json: Json;
  /** The studyset or subtopic in which it was made. */
  readonly studysetId: number | null;
  /** The root studyset, for changes of studysets, subtopics and tags. */
  readonly parentId: number | null;
  readonly flashcardId: number | null;
}

/**
 * What was changed without a connection, until the server knows it. Reads give the oldest first. Whoever has sent changes
 * deletes just those: what was recorded since then is still to be sent.
 */
@Injectable({ providedIn: 'root' })
export class OfflineActionsRepository {
  private readonly databaseService = inject(DatabaseService);

  /** With the changes of cards in them, but without those of subtopics. */
  getForStudysets(ids: readonly number[], reader: SqlReader = this.databaseService): Promise<WaitingAction[]> {
    return readActions(
      reader,
      sql`SELECT * FROM waiting_action WHERE studysetId IN (SELECT value FROM json_each(${ids})) ORDER BY id`,
    );
  }
  /** What belongs to no studyset. */
  getGlobal(reader: SqlReader = this.databaseService): Promise<WaitingAction[]> {
    return readActions(reader, sql`SELECT * FROM waiting_action WHERE studysetId IS NULL ORDER BY id`);
  }

  hasForFlashcard(id: number, reader: SqlReader = this.databaseService): Promise<boolean> {
    return hasRows(reader, sql`SELECT 1 FROM flashcard_offline_action WHERE flashcard_id = ${id} LIMIT 1`);
  }
  /** Of the studyset or subtopic itself, not of what it holds. */
  hasForStudyset(id: number): Promise<boolean> {
    return hasRows(
      this.databaseService,
      sql`SELECT 1 FROM subject_offline_action WHERE subject_id = ${id} AND type BETWEEN 100 AND 119 LIMIT 1`,
    );
  }

  // The id of a record is the time at which the change was made.

  insertForFlashcards(studysetId: number, actions: readonly OfflineAction[]): Statement[] {
    return inPortions(actions, (portion) => [
      sql`INSERT INTO flashcard_offline_action (rowid, subject_id, flashcard_id, type, json)
        SELECT time + key, ${studysetId}, value -> 'json' ->> 'flashcard_id', value ->> 'type',
          json_replace(value -> 'json', '$.timestamp', time + key)
        FROM json_each(${portion}), (SELECT MAX(${Date.now()}, id) AS time FROM next_action)`,
    ]);
  }
  insertForStudyset({ id, parentId }: StudysetPlace, action: OfflineAction): Statement {
    return sql`INSERT INTO subject_offline_action (rowid, subject_id, parent_subject_id, type, json)
      SELECT time, ${id}, ${parentId || id}, ${action.type}, json_replace(${action.json}, '$.timestamp', time)
      FROM (SELECT MAX(${Date.now()}, id) AS time FROM next_action)`;
  }
  insertGlobal(action: OfflineAction): Statement {
    return sql`INSERT INTO global_offline_action (rowid, type, json)
      SELECT time, ${action.type}, json_replace(${action.json}, '$.timestamp', time)
      FROM (SELECT MAX(${Date.now()}, id) AS time FROM next_action)`;
  }

  /** The server may make what is new in them now, also when its answer is lost. */
  markAsSent(actions: readonly WaitingAction[]): Statement[] {
    const ids = actions.filter(({ type }) => CREATION_TYPES.includes(type)).map(({ id }) => id);
    return [
      sql`UPDATE flashcard_offline_action SET json = json_set(json, '$.is_sent', 1)
        WHERE rowid IN (SELECT value FROM json_each(${ids}))`,
      sql`UPDATE subject_offline_action SET json = json_set(json, '$.is_sent', 1)
        WHERE rowid IN (SELECT value FROM json_each(${ids}))`,
    ];
  }
  /** Cards that were made here and that the server may have, though it has not said so. */
  async getSentFlashcardIds(ids: readonly number[], reader: SqlReader): Promise<readonly number[]> {
    const rows = await reader.executeSql<{ id: number }>(
      sql`SELECT flashcard_id AS id FROM flashcard_offline_action
        WHERE json ->> 'is_sent' AND flashcard_id IN (SELECT value FROM json_each(${ids}))`,
    );
    return rows.map(({ id }) => id);
  }
  /** But for the creation of cards that the server may have: only with it can the server be told what else was done. */
  deleteForFlashcards(ids: readonly number[]): Statement {
    return sql`DELETE FROM flashcard_offline_action
      WHERE json ->> 'is_sent' IS NULL AND flashcard_id IN (SELECT value FROM json_each(${ids}))`;
  }
  /** With the changes of their cards and of their subtopics. */
  deleteForStudysets(ids: readonly number[]): Statement[] {
    return [
      ...this.deleteForUnsentStudysets(ids),
      sql`DELETE FROM subject_offline_action WHERE subject_id IN (SELECT value FROM json_each(${ids}))`,
    ];
  }
  /** But for the creation of those that the server may have, as with cards. */
  deleteForUnsentStudysets(ids: readonly number[]): Statement[] {
    return [
      sql`DELETE FROM flashcard_offline_action WHERE subject_id IN (
        SELECT value FROM json_each(${ids})
        UNION SELECT id FROM subject WHERE parent_id IN (SELECT value FROM json_each(${ids})))`,
      sql`DELETE FROM subject_offline_action
        WHERE (subject_id IN (SELECT value FROM json_each(${ids})) AND json ->> 'is_sent' IS NULL)
          OR (subject_id <> parent_subject_id AND parent_subject_id IN (SELECT value FROM json_each(${ids})))`,
    ];
  }
  /** What the server knows now. */
  deleteItems(actions: readonly WaitingAction[]): Statement[] {
    const ids = actions.map(({ id }) => id);
    return [
      sql`INSERT INTO last_sent_action SELECT id - 1 FROM next_action`,
      sql`DELETE FROM last_sent_action WHERE id < (SELECT MAX(id) FROM last_sent_action)`,
      sql`DELETE FROM flashcard_offline_action WHERE rowid IN (SELECT value FROM json_each(${ids}))`,
      sql`DELETE FROM subject_offline_action WHERE rowid IN (SELECT value FROM json_each(${ids}))`,
      sql`DELETE FROM global_offline_action WHERE rowid IN (SELECT value FROM json_each(${ids}))`,
    ];
  }
  /** For changes of what was made here, and goes by ids of the server now. */
  updateItems(actions: readonly WaitingAction[]): Statement[] {
    return inPortions(actions, (portion) => [
      sql`UPDATE flashcard_offline_action
        SET subject_id = item.value ->> 'studysetId', flashcard_id = item.value ->> 'flashcardId', json = item.value -> 'json'
        FROM json_each(${portion}) AS item WHERE flashcard_offline_action.rowid = item.value ->> 'id'`,
      sql`UPDATE subject_offline_action
        SET subject_id = item.value ->> 'studysetId', parent_subject_id = item.value ->> 'parentId', json = item.value -> 'json'
        FROM json_each(${portion}) AS item WHERE subject_offline_action.rowid = item.value ->> 'id'`,
    ]);
  }
}

async function hasRows(reader: SqlReader, statement: Statement): Promise<boolean> {
  return (await reader.executeSql(statement)).length > 0;
}

async function readActions(reader: SqlReader, statement: Statement): Promise<WaitingAction[]> {
  const rows = await reader.executeSql<Omit<WaitingAction, 'json'> & JsonRow>(statement);
  return rows.map((row) => ({ ...row, json: parseRow(row) }));
}
