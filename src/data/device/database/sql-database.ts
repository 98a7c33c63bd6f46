import { SqlValue, Statement, sql } from './sql';

export type Row = Readonly<Record<string, unknown>>;

/** An open database, as the phone, phone mode and the tests each have their own. */
export interface SqlDriver {
  /** Runs the list in one call and answers with the rows of each statement, up to the first that fails. */
  run(statements: readonly Statement[]): Promise<readonly (readonly Row[] | Error)[]>;
  close(): Promise<void>;
}

export interface SqlOpener {
  /** Makes the database when there is none. */
  open(name: string): Promise<SqlDriver>;
  delete(name: string): Promise<void>;
}

/** What a transaction can do while it is open. */
export interface Transaction {
  /** Sees what the transaction itself has written before. */
  executeSql<Result extends object = Row>(statement: Statement): Promise<readonly Result[]>;
  /** For statements without rows: they are sent together, with the next one that has rows or at the end. */
  write(...statements: readonly Statement[]): void;
}

/** Characters that go over the bridge in one call: cards of half a megabyte, or some hundred small rows. */
const MAX_CALL_SIZE = 500_000;

/** One caller at a time: a transaction keeps all others waiting until it has ended. */
export class SqlDatabase {
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly driver: SqlDriver) {}

  executeSql<Result extends object = Row>(statement: Statement): Promise<readonly Result[]> {
    return this.inTurn(async () => (await this.run([statement])).at(-1) as unknown as readonly Result[]);
  }

  /**
   * All that `work` writes, or nothing. It may wait for its own statements only: whatever else it waited for could itself
   * wait for the end of this transaction, so it then fails.
   */
  transaction<Result>(work: (transaction: Transaction) => Result | Promise<Result>): Promise<Result> {
    return this.inTurn(async () => {
      const transaction = new OpenTransaction((statements) => this.run(statements));
      await this.run([sql`BEGIN`]);
      try {
        const result = await transaction.complete(work);
        // A call of its own: the phone runs what follows a failed statement
        await this.run([sql`COMMIT`]);
        return result;
      } catch (error) {
        // On a full disk the transaction has ended by itself
        await this.run([sql`ROLLBACK`]).catch(() => undefined);
        throw error;
      }
    });
  }

  close(): Promise<void> {
    return this.inTurn(() => this.driver.close());
  }

  private async run(statements: readonly Statement[]): Promise<(readonly Row[])[]> {
    const results = await this.driver.run(statements);
    return results.map((result, i) => {
      if (result instanceof Error) throw new SqlError(result, statements[i] as Statement);
      return result;
    });
  }

  private inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    const turn = this.last.then(work);
    this.last = turn.catch(() => undefined);
    return turn;
  }
}

class OpenTransaction implements Transaction {
  private waiting: Statement[] = [];
  private runningCount = 0;
  private isOver = false;
  private fail: (error: Error) => void = () => undefined;

  constructor(private readonly run: (statements: readonly Statement[]) => Promise<(readonly Row[])[]>) {}

  async complete<Result>(work: (transaction: Transaction) => Result | Promise<Result>): Promise<Result> {
    const leftAlone = new Promise<never>((_, reject) => (this.fail = reject));
    this.watch();
    try {
      const result = await Promise.race([work(this), leftAlone]);
      this.isOver = true;
      await this.send();
      return result;
    } finally {
      this.isOver = true;
    }
  }

  async executeSql<Result extends object = Row>(statement: Statement): Promise<readonly Result[]> {
    this.write(statement);
    this.runningCount++;
    try {
      return (await this.send()) as unknown as readonly Result[];
    } finally {
      this.runningCount--;
      this.watch();
    }
  }

  write(...statements: readonly Statement[]): void {
    if (this.isOver) throw new Error('The transaction is over.');
    this.waiting.push(...statements);
  }

  /** Gives the rows of the last statement. */
  private async send(): Promise<readonly Row[]> {
    const statements = this.waiting;
    this.waiting = [];
    let rows: readonly Row[] = [];
    while (statements.length) {
      const results = await this.run(statements.splice(0, countForOneCall(statements)));
      rows = results.at(-1) ?? [];
    }
    return rows;
  }

  /** Whoever waits for a statement goes on before the next timer: by then another one runs, or the work is done. */
  private watch(): void {
    setTimeout(() => {
      if (!this.runningCount && !this.isOver)
        this.fail(new Error('A transaction may wait for nothing but its own statements.'));
    });
  }
}

function countForOneCall(statements: readonly Statement[]): number {
  let size = 0;
  const firstTooMany = statements.findIndex(([text, parameters], i) => {
    size += parameters.reduce<number>((sum, parameter) => sum + sizeOf(parameter), text.length);
    return i > 0 && size > MAX_CALL_SIZE;
  });
  return firstTooMany < 0 ? statements.length : firstTooMany;
}

function sizeOf(parameter: SqlValue): number {
  return typeof parameter === 'string' ? parameter.length : 0;
}

/** Names the statement. Long parameters are whole records, with addresses and tokens: of those only the length. */
export class SqlError extends Error {
  constructor(cause: Error, [text, parameters]: Statement) {
    const shortened = parameters.map((parameter) =>
      sizeOf(parameter) > 100 ? `${sizeOf(parameter)} characters` : parameter,
    );
    super(`${cause.message} ### statement: ${text} ### params: ${JSON.stringify(shortened)}`, { cause });
  }
}
