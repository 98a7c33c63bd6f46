/*
 * Runs the real clients behind the plug-in against a stubbed fetch and writes down each request as
 * text. The page's address holds a token from the start, and the test ends by searching all
 * recorded text for it.
 */
import { LoggerService } from '@/core/errors/logger.service';

/** The clients are large, and wait a second before they send. */
const TIMEOUT_MS = 60_000;

afterEach(() => {
  // Takes back the stubbed fetch and the address with the token, which would otherwise reach later
  // tests.
  vi.unstubAllGlobals();
  history.replaceState(undefined, '', '/');
});

it(
  'tells the outside service only what the app reports, and no secrets of the address',
  async () => {
    const requests: string[] = [];
    const variants = { renaming: { key: 'treatment', value: 'treatment' } };
    vi.stubGlobal(
      'fetch',
      async (url: string, { headers, body }: { headers: Record<string, string>; body?: string }) => {
        // The user travels encoded in this header. Without decoding it, a token inside would go
        // unnoticed by the last expectation.
        const user = headers?.['X-Amp-Exp-User'];
        requests.push(`${url} ${body ?? ''} ${user ? Buffer.from(user, 'base64url') : ''}`);
        // Requests for variants get the prepared answer, all others a plain success.
        return new Response(JSON.stringify(url.includes('vardata') ? variants : { code: 200 }));
      },
    );
    vi.spyOn(console, 'debug').mockReturnValue();
    history.replaceState(undefined, '', '/change-password?token=one-time-secret');

    // Its clients take what the page offers for requests when they load
    const { AmplitudeWebPlugin } = await import('./amplitude-web.plugin');
    const plugin = new AmplitudeWebPlugin({ debug: vi.fn() } as Partial<LoggerService> as LoggerService);
    const keys = { analyticsApiKey: 'analytics', experimentDeploymentKey: 'experiments' };
    await plugin.initialize({ ...keys, userId: '7', appVersion: '1.2.3' });
    await plugin.logEvent({ eventName: 'm_test', params: { count: 1 } });
    await plugin.setUserProperties({ properties: { theme: 'dark' } });
    await plugin.fetchExperiments();
    // Reading the variant also causes the $exposure event expected below, as the plug-in turns
    // automatic exposure tracking on.
    expect(await plugin.getVariant({ flag: 'renaming' })).toMatchObject({ value: 'treatment' });

    // They leave together or, on a busy machine, one after the other
    const events = () => requests.join().match(/"event_type":"[^"]*"/g) ?? [];
    await vi.waitUntil(() => events().length >= 3, { timeout: TIMEOUT_MS });
    expect(events()).toEqual(['"event_type":"m_test"', '"event_type":"$identify"', '"event_type":"$exposure"']);
    expect(requests.join()).not.toContain('one-time-secret');
  },
  TIMEOUT_MS,
);
