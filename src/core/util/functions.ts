export function identity<Value>(value: Value): Value {
  return value;
}

/** `Object.keys` with the names that the record's type has. */
export function objectKeys<Item extends object>(record: Item): (keyof Item & string)[] {
  return Object.keys(record) as (keyof Item & string)[];
}

/** The record itself when it lacks the key. */
export function withoutKey<Key extends PropertyKey, Value>(
  record: Readonly<Record<Key, Value>>,
  key: Key,
): Readonly<Record<Key, Value>> {
  if (!(key in record)) return record;
  const copy = { ...record };
  delete copy[key];
  return copy;
}

/** For mapping: `cards.map(pluck('id'))`. */
export function pluck<Field extends PropertyKey>(field: Field) {
  return <Value>(record: Readonly<Record<Field, Value>>): Value => record[field];
}

/** A whole number from 0 to `count` - 1. */
export function randomInt(count: number): number {
  return Math.floor(Math.random() * Math.floor(count));
}

export function sleep(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds));
}

/** The language of the browser with its region, such as "de-DE". */
export function getBrowserLocale(): string {
  try {
    return Intl.getCanonicalLocales(navigator.language)[0] ?? 'en';
  } catch {
    // Some systems name a language that is none, such as "en-US@posix"
    return 'en';
  }
}
