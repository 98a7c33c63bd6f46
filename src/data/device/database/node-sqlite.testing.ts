import { DatabaseSync, SQLInputValue } from 'node:sqlite';
import { Row, SqlDriver, SqlOpener } from './sql-database';

export function nodeSqlite(): SqlOpener {
  const files = new Map<string, DatabaseSync>();
  return {
    async open(name) {
      const database = files.get(name) ?? new DatabaseSync(':memory:', { enableForeignKeyConstraints: false });
      files.set(name, database);
      return driverOf(database);
    },
    async delete(name) {
      files.delete(name);
    },
  };
}

function driverOf(database: DatabaseSync): SqlDriver {
  return {
    async run(statements) {
      const results: (Row[] | Error)[] = [];
      for (const [text, parameters] of statements) {
        try {
          results.push(database.prepare(text).all(...(parameters as SQLInputValue[])));
        } catch (error) {
          return [...results, error as Error];
        }
      }
      return results;
    },
    // What is in memory would be gone
    close: async () => undefined,
  };
}
