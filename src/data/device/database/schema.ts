import { sql } from './sql';

/** Databases of older versions are emptied; see `DatabaseService`. */
export const TARGET_SCHEMA_VERSION = 7;

/** Tables whose rows can be made offline, with ids of their own. */
export type TableWithOfflineIds = 'subject' | 'flashcard' | 'tag';

/**
 * Tables that others refer to come first. Their names are older than the app's words: a "subject" is a studyset or
 * subtopic. Columns called `json` hold a record as the backend writes it, the others what is selected by.
 */
export const createTables = [
  /** The version of the app that opened the database last. STRING makes a number of "2.10": write and read it as text. */
  sql`CREATE TABLE IF NOT EXISTS current_version (version STRING NOT NULL)`,
  sql`CREATE TABLE IF NOT EXISTS user (user_id INTEGER NOT NULL PRIMARY KEY, json TEXT NOT NULL)`,
  sql`CREATE TABLE IF NOT EXISTS maintopic (id INTEGER NOT NULL PRIMARY KEY, json TEXT NOT NULL)`,

  /** The user's list, and all that is kept whole. */
  sql`CREATE TABLE IF NOT EXISTS subject (
    id INTEGER NOT NULL PRIMARY KEY,
    json TEXT NOT NULL,
    maintopic_id INTEGER,
    parent_id INTEGER,
    contribution_group INTEGER NOT NULL,
    is_favorite INTEGER NOT NULL CHECK (is_favorite IN (0, 1))
  )`,
  /** What is kept on the device whole, with its cards. */
  sql`CREATE TABLE IF NOT EXISTS offline_subject (
    subject_id INTEGER NOT NULL PRIMARY KEY REFERENCES subject (id) ON DELETE CASCADE
  )`,
  sql`CREATE TABLE IF NOT EXISTS tag (
    id INTEGER NOT NULL PRIMARY KEY,
    subject_id INTEGER NOT NULL REFERENCES offline_subject (subject_id) ON DELETE CASCADE,
    json TEXT NOT NULL
  )`,
  sql`CREATE TABLE IF NOT EXISTS studygroup (
    id INTEGER NOT NULL PRIMARY KEY,
    subject_id INTEGER NOT NULL UNIQUE ON CONFLICT REPLACE
      REFERENCES offline_subject (subject_id) ON DELETE CASCADE,
    json TEXT NOT NULL
  )`,
  sql`CREATE TABLE IF NOT EXISTS last_global_sync (timestamp INTEGER NOT NULL)`,
  sql`CREATE TABLE IF NOT EXISTS last_subject_sync (
    subject_id INTEGER NOT NULL PRIMARY KEY REFERENCES offline_subject (subject_id) ON DELETE CASCADE,
    timestamp INTEGER NOT NULL
  )`,

  sql`CREATE TABLE IF NOT EXISTS flashcard (id INTEGER NOT NULL PRIMARY KEY, json TEXT NOT NULL)`,
  /** Which studysets and subtopics hold a card. Keeps both of them from being deleted. */
  sql`CREATE TABLE IF NOT EXISTS flashcard_mapping (
    subject_id INTEGER NOT NULL REFERENCES offline_subject (subject_id),
    flashcard_id INTEGER NOT NULL REFERENCES flashcard (id),
    PRIMARY KEY (subject_id, flashcard_id)
  )`,
  sql`CREATE TABLE IF NOT EXISTS flashcard_skeleton (
    flashcard_id INTEGER NOT NULL PRIMARY KEY REFERENCES flashcard (id) ON DELETE CASCADE,
    json TEXT NOT NULL
  )`,
  sql`CREATE TABLE IF NOT EXISTS flashcard_image_file_info (
    flashcard_image_id INTEGER NOT NULL PRIMARY KEY,
    flashcard_id INTEGER NOT NULL REFERENCES flashcard (id),
    json TEXT NOT NULL
  )`,

  // What waits to be sent. It outlives the studysets and cards that it is about.
  sql`CREATE TABLE IF NOT EXISTS flashcard_offline_action (
    subject_id INTEGER NOT NULL,
    flashcard_id INTEGER NOT NULL,
    type INTEGER NOT NULL,
    json TEXT NOT NULL,
    timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP
  )`,
  sql`CREATE TABLE IF NOT EXISTS global_offline_action (
    type INTEGER NOT NULL,
    json TEXT NOT NULL,
    timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP
  )`,
  sql`CREATE TABLE IF NOT EXISTS subject_offline_action (
    subject_id INTEGER NOT NULL,
    parent_subject_id INTEGER,
    type INTEGER NOT NULL,
    json TEXT NOT NULL,
    timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP
  )`,
  /** The newest of those that were sent. */
  sql`CREATE TABLE IF NOT EXISTS last_sent_action (id INTEGER NOT NULL)`,
  /** Gone when the app ends, like all that is called TEMP. */
  sql`CREATE TEMP TABLE IF NOT EXISTS replaced_id (table_name TEXT NOT NULL, id INTEGER NOT NULL)`,
  sql`INSERT INTO replaced_id SELECT 'flashcard', flashcard_id FROM flashcard_offline_action WHERE flashcard_id < 0`,
  sql`INSERT INTO replaced_id SELECT 'subject', subject_id FROM subject_offline_action WHERE subject_id < 0`,

  /**
   * All of them together. Ids rise with the time, whichever table it is, also after rows have gone: what was recorded
   * after a request was put together can be told from what the request carries.
   */
  sql`CREATE TEMP VIEW IF NOT EXISTS waiting_action AS
    SELECT rowid AS id, type, json, subject_id AS studysetId, NULL AS parentId, flashcard_id AS flashcardId
      FROM flashcard_offline_action
    UNION ALL SELECT rowid, type, json, subject_id, parent_subject_id, NULL FROM subject_offline_action
    UNION ALL SELECT rowid, type, json, NULL, NULL, NULL FROM global_offline_action`,
  /** Also when the phone's clock has been set back: the server goes by these times. */
  sql`CREATE TEMP VIEW IF NOT EXISTS next_action AS
    SELECT IFNULL(MAX(id), 0) + 1 AS id FROM (SELECT id FROM waiting_action UNION ALL SELECT id FROM last_sent_action)`,
  /** Studysets and subtopics that are ahead of what the server knows, by their cards, too. Learning time does not count. */
  sql`CREATE TEMP VIEW IF NOT EXISTS changed_studyset AS
    WITH change AS (SELECT studysetId, parentId FROM waiting_action WHERE studysetId IS NOT NULL AND type <> 50)
    SELECT studysetId AS id FROM change
    UNION SELECT parentId FROM change WHERE parentId IS NOT NULL
    UNION SELECT parent_id FROM subject JOIN change ON id = studysetId WHERE parent_id IS NOT NULL`,
];

/** For a logout: all that belongs to the user. Their order is that of the references between them. */
export const clearTablesOfUser = [
  sql`DELETE FROM flashcard_mapping`,
  sql`DELETE FROM flashcard_image_file_info`,
  sql`DELETE FROM flashcard`,
  sql`DELETE FROM subject`,
  sql`DELETE FROM last_global_sync`,
  sql`DELETE FROM flashcard_offline_action`,
  sql`DELETE FROM subject_offline_action`,
  sql`DELETE FROM global_offline_action`,
  sql`DELETE FROM user`,
];
