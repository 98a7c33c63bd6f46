import { Json } from '@/core/util/key-mapping';
import { TableWithOfflineIds } from './schema';
import { Statement, sql } from './sql';
import { Transaction } from './sql-database';

/** The database itself, or the transaction in which something is read. */
export type SqlReader = Pick<Transaction, 'executeSql'>;

/** Most tables keep a record as the backend writes it. */
export interface JsonRow {
  readonly json: string;
}

export function parseRow({ json }: JsonRow): Json {
  return JSON.parse(json);
}

/** Long lists are written in several statements: one cannot be larger than what the phone takes in one call. */
export function inPortions<Item, Result>(
  items: readonly Item[],
  toResults: (portion: readonly Item[]) => readonly Result[],
): Result[] {
  const starts = Array.from({ length: Math.ceil(items.length / 250) }, (_, i) => i * 250);
  return starts.flatMap((start) => toResults(items.slice(start, start + 250)));
}

/**
 * For what the server does not know yet: -1, or one below the lowest id that the table holds. Not one that
 * was reserved.
 */
export async function getNextOfflineId(transaction: Transaction, table: TableWithOfflineIds): Promise<number> {
  const [row] = await transaction.executeSql<{ id: number }>([
    `SELECT MIN(0, IFNULL(MIN(id), 0)) - 1 AS id
      FROM (SELECT id FROM ${table} UNION ALL SELECT id FROM replaced_id WHERE table_name = ?)`,
    [table],
  ]);
  return Number(row?.id);
}

/**
 * For ids of what is gone from the device, but may still be on its way to the server or stand on a page: nothing else takes
 * them until the app starts again.
 */
export function reserveIds(ids: Readonly<Partial<Record<TableWithOfflineIds, readonly number[]>>>): Statement[] {
  return Object.entries(ids).map(
    ([table, gone]) => sql`INSERT INTO replaced_id SELECT ${table}, value FROM json_each(${gone}) WHERE value < 0`,
  );
}
