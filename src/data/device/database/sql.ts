export type SqlValue = string | number | null;
export type Statement = readonly [sql: string, parameters: readonly SqlValue[]];

/**
 * A statement. What stands in it as `${value}` is bound, never written into its text. Lists and records are bound as
 * JSON, so that one statement takes any number of rows: `WHERE id IN (SELECT value FROM json_each(${ids}))`.
 */
export function sql(texts: TemplateStringsArray, ...values: readonly unknown[]): Statement {
  return [texts.join('?'), values.map(toSqlValue)];
}

/** The phone takes nothing but texts, numbers and null. */
function toSqlValue(value: unknown): SqlValue {
  if (typeof value === 'string' || typeof value === 'number') return value;
  if (typeof value === 'boolean') return Number(value);
  return value === undefined || value === null ? null : JSON.stringify(value);
}
