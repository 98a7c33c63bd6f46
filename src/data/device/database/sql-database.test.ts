/*
 * Holds `SqlDatabase` to the same behaviour over two drivers: the one for tests, and the phone's,
 * whose `cordova` bridge is played by a stub with SQLite behind it. The stub has to be in place
 * before the phone's opener is used, since opening already goes through it. Two tests after the
 * shared ones look at the number of bridge calls and the text of an error.
 */
import { DatabaseSync, SQLInputValue } from 'node:sqlite';
import { nodeSqlite } from './node-sqlite.testing';
import { phoneSqlite } from './phone-sqlite';
import { sql } from './sql';
import { SqlDatabase, SqlOpener } from './sql-database';

interface Execute {
  readonly sql: string;
  readonly params: SQLInputValue[];
}

/**
 * Counts opening and closing, too, so a test sets it to 0 just before what it measures.
 */
let callCount = 0;

/** The plug-in's native side: it goes on after a failed statement. */
function playPhone(): void {
  const file = new DatabaseSync(':memory:', { enableForeignKeyConstraints: false });
  const run = ({ sql: text, params }: Execute) => {
    // An error becomes an answer in the list instead of being thrown, so the statements after it
    // still run.
    try {
      return { type: 'success', result: { rows: file.prepare(text).all(...params) } };
    } catch (error) {
      return { type: 'error', result: { message: (error as Error).message } };
    }
  };
  vi.stubGlobal('cordova', {
    exec(ok: (answer: unknown) => void, _fail: unknown, _plugin: string, action: string, [options]: [object]) {
      callCount++;
      const { executes = [] } = options as { executes?: Execute[] };
      setTimeout(() => ok(action === 'backgroundExecuteSqlBatch' ? executes.map(run) : 'OK'));
    },
  });
}

// The opener is made anew for each test, and with it an empty database.
describe.each<[string, () => SqlOpener]>([
  ['tests', nodeSqlite],
  ['the phone', () => (playPhone(), phoneSqlite)],
])('the database of %s', (_, getOpener) => {
  let database: SqlDatabase;

  beforeEach(async () => {
    database = new SqlDatabase(await getOpener().open('test.db'));
    await database.executeSql(sql`PRAGMA foreign_keys = 1`);
    await database.executeSql(sql`CREATE TABLE card (id INTEGER PRIMARY KEY, json TEXT)`);
    await database.executeSql(sql`CREATE TABLE skeleton (card_id INTEGER REFERENCES card (id) ON DELETE CASCADE)`);
  });
  afterEach(() => vi.unstubAllGlobals());

  it('keeps, changes and deletes rows that were made offline, with what belongs to them', async () => {
    // Quotes, a line break, an emoji and `true` have to come back character for character: `->`
    // gives JSON text, while `->>` gives the plain number -1 for the id.
    const json = '{"text":"a\\"b\\n😀","isCorrect":true,"tags":[-1]}';
    await database.transaction((transaction) =>
      transaction.write(
        sql`INSERT INTO card SELECT value ->> 'id', value -> 'card' FROM json_each(${[{ id: -1, card: JSON.parse(json) }]})`,
        sql`INSERT INTO skeleton VALUES (${-1})`,
      ),
    );
    expect(await database.executeSql(sql`SELECT * FROM card`)).toEqual([{ id: -1, json }]);
    await database.executeSql(sql`DELETE FROM card WHERE id IN (SELECT value FROM json_each(${[-1, 7]}))`);
    expect(await database.executeSql(sql`SELECT * FROM skeleton`)).toEqual([]);
  });

  it('leaves nothing of a transaction in which a statement or the work itself fails', async () => {
    // Both are started before either has ended. In the first, card 2 does not exist, so the second
    // statement breaks the reference; the third is valid by itself and must not stay either.
    const failing = [
      database.transaction((transaction) =>
        transaction.write(
          sql`INSERT INTO card VALUES (1, 'a')`,
          sql`INSERT INTO skeleton VALUES (2)`,
          sql`INSERT INTO card VALUES (3, ${'mail@example.com'.repeat(10)})`,
        ),
      ),
      database.transaction(async (transaction) => {
        await transaction.executeSql(sql`INSERT INTO card VALUES (1, 'a') RETURNING id`);
        throw new Error('no');
      }),
    ];
    expect((await Promise.allSettled(failing)).map(({ status }) => status)).toEqual(['rejected', 'rejected']);
    expect(await database.executeSql(sql`SELECT * FROM card`)).toEqual([]);
  });

  it('gives two rows that are made at the same time ids of their own', async () => {
    // On an empty table the first gets 0 - 1 = -1, and the next finds -1 and gets -2. If the
    // transactions overlapped, two could read the same lowest id.
    const make = () =>
      database.transaction(async (transaction) => {
        const [row] = await transaction.executeSql<{ id: number }>(
          sql`SELECT COALESCE(MIN(id), 0) - 1 AS id FROM card`,
        );
        transaction.write(sql`INSERT INTO card VALUES (${row?.id}, 'new')`);
        return row?.id;
      });
    expect(await Promise.all([make(), make(), make()])).toEqual([-1, -2, -3]);
  });

  it('ends a transaction that waits for something else, rather than keep everybody waiting', async () => {
    const stuck = database.transaction(async (transaction) => {
      transaction.write(sql`INSERT INTO card VALUES (1, 'a')`);
      // Not a statement of the transaction: it would wait for the transaction to end, which in
      // turn waits for it.
      await database.executeSql(sql`SELECT * FROM card`);
    });
    await expect(stuck).rejects.toThrow('may wait for nothing but its own statements');
    expect(await database.executeSql(sql`SELECT * FROM card`)).toEqual([]);
  });
});

it('writes 10,000 cards in a few calls over the bridge', async () => {
  playPhone();
  const database = new SqlDatabase(await phoneSqlite.open('test.db'));
  await database.executeSql(sql`CREATE TABLE card (id INTEGER PRIMARY KEY, json TEXT)`);
  const json = 'x'.repeat(1000);
  callCount = 0;
  await database.transaction((transaction) => {
    for (let id = 1; id <= 10_000; id++) transaction.write(sql`INSERT INTO card VALUES (${id}, ${json})`);
  });
  // At most 24 calls for 10,000 statements means more than 400 in a call on average.
  expect(callCount).toBeLessThan(25);
  expect(await database.executeSql(sql`SELECT COUNT(*) AS count FROM card`)).toEqual([{ count: 10_000 }]);
  vi.unstubAllGlobals();
});

it('does not tell error reports what a failed statement was about to write', async () => {
  const database = new SqlDatabase(await nodeSqlite().open('test.db'));
  const secret = 'mail@example.com'.repeat(10);
  // Fails because there is no such table. The 7 is part of the statement's text and may show; the
  // bound value, 16 characters ten times, appears only as its length.
  const error = await database.executeSql(sql`INSERT INTO card VALUES (7, ${secret})`).catch(String);
  expect(error).toContain('VALUES (7, ?) ### params: ["160 characters"]');
});
