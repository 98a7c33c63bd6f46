import { LoggerService } from '@/core/errors/logger.service';

afterEach(() => {
  vi.unstubAllGlobals();
  history.replaceState(undefined, '', '/');
});

it('tells the outside service only what the app reports, and no secrets of the address', async () => {
  const requests: string[] = [];
  const variants = { renaming: { key: 'treatment', value: 'treatment' } };
  vi.stubGlobal('fetch', async (url: string, { headers, body }: { headers: Record<string, string>; body?: string }) => {
    const user = headers?.['X-Amp-Exp-User'];
    requests.push(`${url} ${body ?? ''} ${user ? Buffer.from(user, 'base64url') : ''}`);
    return new Response(JSON.stringify(url.includes('vardata') ? variants : { code: 200 }));
  });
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
  expect(await plugin.getVariant({ flag: 'renaming' })).toMatchObject({ value: 'treatment' });

  const events = await vi.waitUntil(() => requests.find((request) => request.includes('m_test')), { timeout: 5000 });
  expect(events.match(/"event_type":"[^"]*"/g)).toEqual([
    '"event_type":"m_test"',
    '"event_type":"$identify"',
    '"event_type":"$exposure"',
  ]);
  expect(requests.join()).not.toContain('one-time-secret');
});
