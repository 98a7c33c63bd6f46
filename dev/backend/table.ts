import type { Account } from './accounts.ts';
import { ApiError } from './api.ts';

interface Row {
  readonly id: number;
}

/** What the server knows of one resource. Each account has rows of its own, which begin as sample data. */
export class Table<R extends Row> {
  private readonly rows = new WeakMap<Account, R[]>();
  private readonly sample: (account: Account) => R[];

  constructor(sample: (account: Account) => R[]) {
    this.sample = sample;
  }

  of(account: Account): R[] {
    const rows = this.rows.get(account) ?? this.sample(account);
    this.rows.set(account, rows);
    return rows;
  }

  /** Takes the id as it stands in a path. */
  find(account: Account, id: string | number | undefined): R {
    const row = this.of(account).find((candidate) => candidate.id === Number(id));
    if (!row) throw new ApiError(404, { detail: 'Not found.' });
    return row;
  }

  /** Keeps the row under a new id, whatever id it has. */
  add(account: Account, values: R): R {
    const rows = this.of(account);
    const row = { ...values, id: Math.max(0, ...rows.map(({ id }) => id)) + 1 };
    rows.push(row);
    return row;
  }

  remove(account: Account, ids: readonly number[]): void {
    this.rows.set(
      account,
      this.of(account).filter(({ id }) => !ids.includes(id)),
    );
  }
}
