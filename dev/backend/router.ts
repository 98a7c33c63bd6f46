/*
 * Finds the route for a request and runs it. loadRoutes gathers the routes of all resource modules
 * once; answer then picks one by path, method and version, checks token, header and user, and only
 * after that reads the body and calls the route. ApiError and ClientMistake are thrown through to
 * the caller, which also receives the route's plain result.
 */
import { readdir } from 'node:fs/promises';
import type { IncomingMessage } from 'node:http';
import { findAccount, type Account } from './accounts.ts';
import { ApiError, ClientMistake, type Json, type Route } from './api.ts';
import type { Sockets } from './sockets.ts';

export async function loadRoutes(): Promise<Route[]> {
  const folder = new URL('resources/', import.meta.url);
  // A new module in the folder is picked up without being registered, but it must export routes.
  const files = (await readdir(folder)).filter((name) => name.endsWith('.ts') && !name.endsWith('.test.ts'));
  const modules = await Promise.all(
    files.map((name) => import(new URL(name, folder).href) as Promise<{ routes: Route[] }>),
  );
  // Fixed names come before parameters
  return modules
    .flatMap((module) => module.routes)
    .toSorted((a, b) => a.path.split(':').length - b.path.split(':').length);
}

/** The parameters of a path that fits a pattern such as "studysets/:studysetId/". */
export function matchPath(pattern: string, path: string): Record<string, string> | undefined {
  // A final slash yields an empty last part, so "studysets/5/" has three parts and "studysets/5"
  // only two, which do not fit each other. Values stay text; routes convert them.
  const wanted = pattern.split('/');
  const given = path.split('/');
  if (wanted.length !== given.length) return undefined;
  const params: Record<string, string> = {};
  for (const [i, part] of wanted.entries()) {
    if (part.startsWith(':')) params[part.slice(1)] = given[i] ?? '';
    else if (part !== given[i]) return undefined;
  }
  return params;
}

export function readToken(request: IncomingMessage): string | undefined {
  return /^Token (.+)$/.exec(request.headers.authorization ?? '')?.[1];
}

function findRoute(routes: readonly Route[], request: IncomingMessage, path: string) {
  const fitting = routes.flatMap((route) => {
    const params = matchPath(route.path, path);
    return params ? [{ route, params }] : [];
  });
  // "studysets/languages/" is no studyset
  const exact = fitting.filter(({ route }) => route.path === path);
  // An exact path shuts out patterns even when only the pattern has the method, so such a request
  // ends in 404 instead of taking "languages" for an id.
  const sameMethod = (exact.length ? exact : fitting).filter(({ route }) => route.method === request.method);
  if (!sameMethod.length) {
    const hint = routes.some((route) => matchPath(route.path, `${path}/`)) ? ' Its path must end with "/".' : '';
    throw new ClientMistake(404, `There is no ${request.method} ${path}.${hint}`);
  }
  const version = /version=(.+)$/.exec(request.headers.accept ?? '')?.[1];
  // Without a version in the Accept header both sides are undefined, which selects the route that
  // declares none. "application/json; version=3.0" finds only a route with version 3.0.
  const found = sameMethod.find(({ route }) => route.version === version);
  if (!found) {
    const spoken = sameMethod.map(({ route }) => route.version ?? 'none');
    throw new ClientMistake(406, `Version ${version ?? 'none'} was asked for, ${path} speaks ${spoken.join(' or ')}`);
  }
  return found;
}

async function readJson(request: IncomingMessage, body: Buffer): Promise<Json> {
  const type = request.headers['content-type'] ?? '';
  if (type.startsWith('multipart/form-data')) {
    const form = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData();
    return Object.fromEntries(form);
  }
  if (!body.length) return {};
  if (!type.startsWith('application/json')) throw new ClientMistake(415, `A body came as "${type}"`);
  // Calls without a body send an empty text
  return (JSON.parse(body.toString()) || {}) as Json;
}

interface Question {
  readonly path: string;
  readonly query: URLSearchParams;
  readonly baseUrl: string;
  readonly body: Buffer;
  readonly sockets: Sockets;
}

export async function answer(
  routes: readonly Route[],
  request: IncomingMessage,
  { path, query, baseUrl, body, sockets }: Question,
): Promise<unknown> {
  const { route, params } = findRoute(routes, request, path);
  const token = readToken(request);
  const account = findAccount(token);
  const refuse = (): never => {
    throw new ApiError(401, { detail: token ? 'Invalid token.' : 'Authentication credentials were not provided.' });
  };
  if (route.token !== 'file' && !request.headers['version'])
    throw new ClientMistake(400, `${path} was called without the header "Version"`);
  if (route.token === 'file' && token)
    throw new ClientMistake(400, `${path} is a file, and whoever keeps it must not see the token`);
  if (route.token === 'never' && token) throw new ClientMistake(400, `${path} was called with a token`);
  // A token that fits no account is refused even where none is needed. Without a token, only
  // routes that set the token field go on.
  if (!account && (token || !route.token)) refuse();
  // A path with a userId must name the account that asks.
  if (account && params['userId'] && Number(params['userId']) !== account.id)
    throw new ClientMistake(403, `Account ${account.id} asked for ${path}`);
  return route.answer({
    params,
    query,
    baseUrl,
    body: await readJson(request, body),
    notify: (type, data) => account && sockets.send(account, JSON.stringify({ type, data })),
    // A getter, so that a route open to everybody fails with 401 only if it reads the account.
    // Destructuring account in a route's parameters already counts as reading it.
    get account(): Account {
      return account ?? refuse();
    },
  });
}
