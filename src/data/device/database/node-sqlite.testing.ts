import { DatabaseSync, SQLInputValue } from 'node:sqlite';
import { Row, SqlOpener } from './sql-database';
import { Statement } from './sql';

/** Databases in memory that outlive the app, so that a test can start it again. */
export interface NodeSqlite extends SqlOpener {
  /** As when the phone closes the app: whoever uses a database gets no answer any more, and what is not committed is lost. */
  kill(): void;
  /** The same in place of a later call. Resolves when it has come to that. */
  killAfter(callCount: number): Promise<void>;
}

export function nodeSqlite(): NodeSqlite {
  const databases = new Map<string, DatabaseSync>();
  let starts = 0;
  let callsLeft = Infinity;
  let onKilled: () => void = () => undefined;
  const nodeSqlite: NodeSqlite = {
    async open(name) {
      const database = databases.get(name) ?? new DatabaseSync(':memory:', { enableForeignKeyConstraints: false });
      databases.set(name, database);
      const start = starts;
      return {
        run(statements) {
          if (start === starts && callsLeft-- <= 0) nodeSqlite.kill();
          return start === starts ? run(database, statements) : new Promise(() => undefined);
        },
        // What is in memory would be gone
        close: async () => undefined,
      };
    },
    async delete(name) {
      databases.delete(name);
    },
    kill() {
      starts++;
      callsLeft = Infinity;
      for (const database of databases.values()) if (database.isTransaction) database.exec('ROLLBACK');
      onKilled();
    },
    killAfter(callCount) {
      callsLeft = callCount;
      return new Promise((resolve) => (onKilled = resolve));
    },
  };
  return nodeSqlite;
}

async function run(database: DatabaseSync, statements: readonly Statement[]): Promise<(Row[] | Error)[]> {
  const results: (Row[] | Error)[] = [];
  for (const [text, parameters] of statements) {
    try {
      results.push(database.prepare(text).all(...(parameters as SQLInputValue[])));
    } catch (error) {
      // An error of the app's own realm, as a phone's are
      return [...results, new Error((error as Error).message)];
    }
  }
  return results;
}
