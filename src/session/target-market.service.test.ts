/*
 * Checks which source decides the market: the build first, then the stored override in a journey,
 * then the phone's answer, with 'us' shown until that answer comes. In the browser the plugin
 * gives no app name, so the answer comes from the mocked navigator.language. The last test reads
 * the logo and the host that follow from the market.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TranslationService } from '@/core/i18n/translation.service';
import { TargetMarketService } from './target-market.service';

describe('TargetMarketService', () => {
  const languageTag = vi.spyOn(navigator, 'language', 'get');

  beforeEach(() => {
    localStorage.clear();
    languageTag.mockReturnValue('de-AT');
  });

  function create(settings: Partial<EnvironmentBase> = {}): TargetMarketService {
    TestBed.configureTestingModule({
      providers: [
        { provide: EnvironmentBase, useValue: { ...environment, ...settings } },
        { provide: TranslationService, useValue: { setTargetMarketProvider: vi.fn() } },
      ],
    });
    return TestBed.inject(TargetMarketService);
  }

  // The build's 'us' beats the override. In E2E only the exact 'us' counts, so 'US' gives 'core'.
  // In the last row the override is ignored and de-AT decides.
  it.each([
    { settings: { TARGET_MARKET: 'us' }, override: 'core', market: 'us' },
    { settings: { name: 'E2E' }, override: 'us', market: 'us' },
    { settings: { name: 'E2E' }, override: 'US', market: 'core' },
    { settings: {}, override: 'us', market: 'core' },
  ] as const)('runs as $market with $settings and the override $override', async ({ settings, override, market }) => {
    // Stored before the service exists: the computed market keeps its value and would not notice a
    // later change in localStorage.
    localStorage.setItem('target_market_override', override);
    const service = create(settings);
    service.init();
    await vi.waitFor(() => expect(service.targetMarket()).toBe(market));
  });

  it('keeps its first guess to itself while the phone does not answer, and asks again with a new language', async () => {
    languageTag.mockImplementationOnce(() => {
      throw new Error('no bridge');
    });
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const service = create();
    service.init();
    // Waits for the failure itself; before it, the market would be unknown merely because no
    // answer had come yet.
    await vi.waitFor(() => expect(warn).toHaveBeenCalled());
    expect([service.targetMarket(), service.knownMarket()]).toEqual(['us', undefined]);
    window.dispatchEvent(new Event('languagechange'));
    await vi.waitFor(() => expect(service.knownMarket()).toBe('core'));
  });

  it('names the logo and the web app of the brand', () => {
    const service = create({ BASE_URL: 'https://test.quillora.example/' });
    const logo = service.resolveLogo('white');
    expect([logo(), service.resolveWebAppUrl()]).toEqual(['assets/logos/kelo_white.svg', 'app.dev.kelo.example']);
    // The signal from resolveLogo is kept across the toggle and must follow it, while the host is
    // resolved anew with each call. 'test' in BASE_URL selects the DEV host.
    service.toggle();
    expect([logo(), service.resolveWebAppUrl()]).toEqual([
      'assets/logos/quillora_white.svg',
      'app.dev.quillora.example',
    ]);
  });
});
