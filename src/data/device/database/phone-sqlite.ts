import { sql } from './sql';
import { Row, SqlDriver, SqlOpener } from './sql-database';

interface Success {
  readonly type: 'success';
  readonly result: { readonly rows?: readonly Row[] };
}
interface Failure {
  readonly type: 'error';
  readonly result: { readonly message: string };
}

declare const cordova: {
  exec(
    onSuccess: (answer: unknown) => void,
    onError: (error: unknown) => void,
    plugin: string,
    action: string,
    options: readonly object[],
  ): void;
};

/** Where the phone makes no backup of it: restored on another phone, unsent work would be sent a second time. */
const dblocation = 'nosync';

/** The plug-in's native side without its JavaScript, which would add a second queue of transactions. */
export const phoneSqlite: SqlOpener = {
  async open(name) {
    // A reloaded web view leaves it open
    await close(name);
    await callPhone('open', { name, dblocation });
    const driver: SqlDriver = {
      async run(statements) {
        const executes = statements.map(([text, parameters]) => ({ sql: text, params: parameters }));
        const answers = await callPhone('backgroundExecuteSqlBatch', { dbargs: { dbname: name }, executes });
        return (answers as readonly (Success | Failure)[]).map((answer) =>
          answer.type === 'success' ? (answer.result.rows ?? []) : new Error(answer.result.message),
        );
      },
      close: () => close(name),
    };
    // After an error the phone still runs the rest of a list. A full disk ends a transaction by itself, and that rest
    // would stay in the database. With these two only COMMIT writes to the disk, and that is a call of its own.
    await driver.run([sql`PRAGMA journal_mode = WAL`, sql`PRAGMA cache_spill = OFF`]);
    return driver;
  },

  async delete(name) {
    await close(name);
    await callPhone('delete', { path: name, dblocation });
  },
};

async function close(path: string): Promise<void> {
  // An iPhone calls it an error when nothing is open
  await callPhone('close', { path }).catch(() => undefined);
}

function callPhone(action: string, options: object): Promise<unknown> {
  return new Promise((resolve, reject) =>
    cordova.exec(resolve, (error) => reject(new Error(`SQLite ${action}: ${error}`)), 'SQLitePlugin', action, [
      options,
    ]),
  );
}
