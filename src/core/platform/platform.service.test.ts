/*
 * Checks how PlatformService tells devices apart by the user agent and by whether the pointer is
 * coarse. Both are replaced before the service is injected, and what Ionic keeps on window is
 * removed around each test, or the first answer would hold for all.
 */
import { TestBed } from '@angular/core/testing';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from './platform.service';

/**
 * Ends before the part that differs: a phone adds 'Mobile', a tablet does not.
 */
const ANDROID = 'Mozilla/5.0 (Linux; Android 15; Pixel 9) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0';
/**
 * Shared by the iPad and the Mac, which only touch can tell apart.
 */
const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko)';

/** Ionic keeps what it found out, also for and from the tests of other files. */
const forgetPlatform = () => delete (window as { Ionic?: unknown }).Ionic;

beforeEach(forgetPlatform);
afterEach(() => {
  vi.unstubAllGlobals();
  forgetPlatform();
});

// Chrome's user agent names Safari too, yet must not count as Safari.
it.each([
  ['a phone', `${ANDROID} Mobile Safari/537.36`, true, 'mobile', 'android', false],
  ['an Android tablet', `${ANDROID} Safari/537.36`, true, 'tablet', 'android', false],
  ['an iPad', `${MAC} Version/18.0 Safari/605.1.15`, true, 'tablet', 'ios', true],
  ['a Mac', `${MAC} Version/18.0 Safari/605.1.15`, false, 'desktop', undefined, true],
])('recognises %s', (_, userAgent, hasTouch, kind, platform, isSafari) => {
  vi.stubGlobal('navigator', { userAgent });
  vi.stubGlobal('matchMedia', (query: string) => ({ matches: hasTouch && query.includes('coarse') }));
  TestBed.configureTestingModule({ providers: [{ provide: LoggerService, useValue: { info: vi.fn() } }] });
  const service = TestBed.inject(PlatformService);
  expect([service.getCurrentPlatform(), service.platform, service.isSafari]).toEqual([kind, platform, isSafari]);
});
