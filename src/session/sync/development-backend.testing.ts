/*
 * Runs a backend as a child Node process and drives it from tests over HTTP. `start` resolves once
 * the child has printed its port; from then on requests go to `/api/` as an account and to
 * `/control/` to steer the server. The token from `createAccount` ties the later calls to that
 * account. The child is ended by `stop`.
 */
import { ChildProcess, spawn } from 'node:child_process';
import { Json } from '@/core/util/key-mapping';

export interface TestAccount {
  readonly id: number;
  readonly token: string;
}

/** How the next answers go; as the journeys' rules. */
interface Rule {
  readonly path: string;
  readonly method?: string;
  readonly token?: string;
  readonly times?: number;
  readonly delayMs?: number;
  readonly status?: number;
  readonly takesEffect?: boolean;
  readonly changes?: Json;
}

/** The development backend in a process of its own, for tests that need a server with a memory. */
export class DevelopmentBackend {
  private constructor(
    private readonly process: ChildProcess,
    private readonly origin: string,
  ) {}

  static start(): Promise<DevelopmentBackend> {
    // Port 0 lets the system choose a free one, and the printed line is how the parent learns it.
    // The relative import is resolved against the working directory.
    const script = `import { startBackend } from './dev/backend/server.ts'; console.log((await startBackend(0)).port);`;
    const child = spawn(process.execPath, ['--input-type=module', '-e', script], {
      stdio: ['ignore', 'pipe', 'inherit'],
    });
    return new Promise((resolve, reject) => {
      // Once the port has arrived the promise is settled, so the exit that `stop` causes rejects
      // nothing.
      child.once('exit', () => reject(new Error('The development backend did not start')));
      child.stdout.once('data', (port: Buffer) =>
        resolve(new DevelopmentBackend(child, `http://127.0.0.1:${port.toString().trim()}`)),
      );
    });
  }

  stop(): void {
    this.process.kill();
  }

  get apiAddress(): string {
    return `${this.origin}/api/`;
  }

  createAccount(like = 'nora'): Promise<TestAccount> {
    return this.control('accounts', { like });
  }
  /** Gives its id. */
  addStudyset({ token }: TestAccount, studyset: Json): Promise<number> {
    return this.control(`studysets?token=${token}`, studyset);
  }
  async addRule(rule: Rule): Promise<void> {
    await this.control('rules', rule);
  }
  async getCalls({ token }: TestAccount): Promise<readonly { method: string; path: string; body: string }[]> {
    return (await fetch(`${this.origin}/control/log?token=${token}`)).json();
  }

  async ask<Answer = Json>(
    { token }: TestAccount,
    path: string,
    { method = 'GET', body, version }: { method?: string; body?: Json; version?: string } = {},
  ): Promise<Answer> {
    const response = await fetch(this.apiAddress + path, {
      method,
      body: body && JSON.stringify(body),
      headers: {
        Version: '0.1.0',
        'Content-Type': 'application/json',
        Authorization: `Token ${token}`,
        ...(version && { Accept: `application/json; version=${version}` }),
      },
    });
    // `fetch` does not reject on an error status, so it is turned into an error that shows the
    // server's answer.
    if (!response.ok) throw new Error(`${path}: ${response.status} ${await response.text()}`);
    return response.json();
  }

  /**
   * The answer has to be JSON even where the caller drops it, as `addRule` does.
   */
  private async control<Answer>(action: string, body: object): Promise<Answer> {
    return (await fetch(`${this.origin}/control/${action}`, { method: 'POST', body: JSON.stringify(body) })).json();
  }
}
