import { copyAccount, findAccount, findAccountByEmail, resetAccounts, type Account } from './accounts.ts';
import { ApiError, type Json } from './api.ts';
import { addStudyset } from './library.ts';
import { matchPath } from './router.ts';
import type { Sockets } from './sockets.ts';

/** How the next calls of a path go, in place of its usual answer. */
interface Rule {
  readonly path: string;
  readonly method?: string;
  /** Only for this account's calls. */
  readonly token?: string;
  /** For so many calls; without it for all. */
  times?: number;
  readonly delayMs?: number;
  /** 0 breaks the connection; without a status the usual answer follows the delay. */
  readonly status?: number;
  readonly body?: unknown;
  /** The call does what it should, and only its answer goes wrong. */
  readonly takesEffect?: boolean;
  /** What the usual answer says otherwise. */
  readonly changes?: Json;
}

interface Entry {
  /** "SOCKET" for a frame that the app sent. */
  readonly method: string;
  readonly path: string;
  readonly headers: Json;
  readonly body: string;
  readonly token: string | undefined;
}

/** A record with other values, at any depth. */
export function merge(value: unknown, changes: unknown): unknown {
  const isRecord = (given: unknown): given is Json => !!given && typeof given === 'object' && !Array.isArray(given);
  if (!isRecord(value) || !isRecord(changes)) return changes;
  const merged = Object.entries(changes).map(([key, change]) => [key, merge(value[key], change)]);
  return { ...value, ...Object.fromEntries(merged) };
}

/** What tests and people at a terminal tell the backend, below "/control/". */
export class Control {
  private log: Entry[] = [];
  private rules: Rule[] = [];

  record(entry: Entry): void {
    this.log.push(entry);
  }

  takeRule(method: string, path: string, token: string | undefined): Rule | undefined {
    const rule = this.rules.find(
      (candidate) =>
        candidate.times !== 0 &&
        matchPath(candidate.path, path) &&
        (candidate.method ?? method) === method &&
        (candidate.token ?? token) === token,
    );
    if (rule?.times) rule.times--;
    return rule;
  }

  answer(path: string, query: URLSearchParams, body: string, sockets: Sockets): unknown {
    const [action, name = ''] = path.split('/');
    const token = query.get('token') ?? undefined;
    const account = (): Account => found(findAccount(token));
    switch (action) {
      case 'login':
        return logInPage(found(findAccountByEmail(`${name}@example.org`)));
      case 'accounts': {
        const { like, user, seesAds } = JSON.parse(body) as { like: string; user?: Json; seesAds?: boolean };
        const { id, token, email, password } = copyAccount(like, user, seesAds);
        return { id, token, email, password };
      }
      case 'studysets':
        return addStudyset(account(), JSON.parse(body) as Json);
      case 'log':
        return token ? this.log.filter((entry) => entry.token === token) : this.log;
      case 'rules':
        return void this.rules.unshift(JSON.parse(body) as Rule);
      case 'frames':
        return sockets.send(account(), body);
      case 'close':
        return sockets.close(account(), Number(query.get('code')));
      case 'reset':
        [this.log, this.rules] = [[], []];
        return resetAccounts();
      default:
        throw new ApiError(404, { detail: `There is no control "${action}"` });
    }
  }
}

function found(account: Account | undefined): Account {
  if (!account) throw new ApiError(404, { detail: 'There is no such account.' });
  return account;
}

function logInPage({ id, token }: Account): Response {
  const currentUser = JSON.stringify(JSON.stringify({ id, token }));
  return new Response(`<script>localStorage.setItem('currentUser', ${currentUser}); location.replace('/')</script>`, {
    headers: { 'content-type': 'text/html' },
  });
}
