/*
 * Starts the real reporter with a made-up address for reports and catches what it sends through a
 * replaced `fetch`. The page's address holds a one-time key, which also stands in the error's
 * message, so both ways out are covered.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { SentryClientToken } from './sentry-client';

/** The client is large. */
const TIMEOUT_MS = 60_000;

afterEach(() => {
  vi.unstubAllGlobals();
  history.replaceState(undefined, '', '/');
});

it(
  'reports an error without the secrets of the address on which it happened',
  async () => {
    const sent: string[] = [];
    vi.stubGlobal('fetch', async (_: string, { body }: { body: string | Uint8Array }) => {
      // A body may come as text or as bytes; decoding makes both searchable.
      sent.push(typeof body === 'string' ? body : new TextDecoder().decode(body));
      return new Response('{}');
    });
    history.replaceState(undefined, '', '/change-password?token=one-time-secret');
    const settings = { ...environment, SENTRY_DSN: 'https://key@reports.example/1' };
    TestBed.configureTestingModule({ providers: [{ provide: EnvironmentBase, useValue: settings }] });

    const client = await TestBed.inject(SentryClientToken);
    client?.handleError(new Error(`Broken: ${location.href}`));
    // Sending goes on after `handleError` has returned, and other bodies may go out too, so the
    // report is found by its message.
    const report = await vi.waitUntil(() => sent.find((body) => body.includes('Broken')), { timeout: TIMEOUT_MS });
    expect(report).toContain('"url":"http://localhost:3000/change-password?token=…"');
    expect(sent.join()).not.toContain('one-time-secret');
  },
  TIMEOUT_MS,
);
