/*
 * Runs one backend for the test file that imports this, and offers the requests its tests need.
 * The address is known only once the before hook has run, so the helpers work inside tests and
 * hooks, not while a module loads. call hands back the raw response, whatever its status, whereas
 * ask returns the parsed answer and throws on a refusal.
 */
import { after, before } from 'node:test';
import type { Json } from './api.ts';
import { startBackend, type Backend } from './server.ts';

export interface Call {
  readonly method?: string;
  readonly version?: string;
  readonly token?: string;
  readonly body?: unknown;
  readonly headers?: Record<string, string>;
}

let backend: Backend;
before(async () => (backend = await startBackend(0)));
after(() => backend.close());

export const address = (path: string) => `http://127.0.0.1:${backend.port}/${path}`;

/**
 * The caller's headers are spread last, so they replace the defaults: { Version: '' } sends an
 * empty version.
 */
export function call(path: string, { method = 'GET', version, token, body, headers }: Call = {}): Promise<Response> {
  return fetch(address(`api/${path}`), {
    method,
    body: body === undefined ? undefined : JSON.stringify(body),
    headers: {
      Version: '0.1.0',
      'Content-Type': 'application/json',
      ...(token && { Authorization: `Token ${token}` }),
      ...(version && { Accept: `application/json; version=${version}` }),
      ...headers,
    },
  });
}

export const control = (action: string, body: unknown) =>
  fetch(address(`control/${action}`), { method: 'POST', body: JSON.stringify(body) });

export async function createAccount(like = 'mia'): Promise<{ id: number; token: string }> {
  return (await control('accounts', { like })).json() as Promise<{ id: number; token: string }>;
}

/** What the backend answers an account, which it must not refuse. */
export async function ask<Answer = Json>(token: string, path: string, options: Call = {}): Promise<Answer> {
  const response = await call(path, { token, ...options });
  const answer = (await response.json()) as Answer;
  if (!response.ok) throw new Error(`${path}: ${response.status} ${JSON.stringify(answer)}`);
  return answer;
}
