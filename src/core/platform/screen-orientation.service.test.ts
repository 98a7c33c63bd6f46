/*
 * Checks ScreenOrientationService against a fake screen.orientation that records how it is locked
 * and freed. The fake and the mocks are shared by the tests, so create() puts them in place before
 * injecting the service, and the cleanup takes them away again.
 */
import { TestBed } from '@angular/core/testing';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from './platform.service';
import { ScreenOrientationService } from './screen-orientation.service';

const lock = vi.fn();
const unlock = vi.fn();
const warn = vi.fn();
const setScreenOrientation = vi.fn();
/**
 * A real EventTarget, so that a test can change the type and then fire 'change' as a browser
 * would.
 */
const orientation = Object.assign(new EventTarget(), { type: 'landscape-primary', lock, unlock });

function create(platform: Partial<PlatformService>): ScreenOrientationService {
  vi.stubGlobal('screen', { orientation });
  TestBed.configureTestingModule({
    providers: [
      { provide: PlatformService, useValue: platform },
      { provide: AppStoreFacade, useValue: { setScreenOrientation } },
      { provide: LoggerService, useValue: { warn } },
    ],
  });
  return TestBed.inject(ScreenOrientationService);
}

afterEach(() => {
  vi.unstubAllGlobals();
  // Resets implementations as well as calls, so that a lock that records or rejects does not carry
  // over into the next test.
  vi.resetAllMocks();
});

// The three entries follow the three calls below: portrait, then the position the screen has at
// that moment, then the default. The default is portrait again on a phone and an unlocked screen
// on a tablet; in a browser neither lock nor unlock may be called.
it.each([
  ['a phone stays upright', { isDevice: true, isTablet: false }, ['portrait', 'landscape-primary', 'portrait']],
  ['a tablet turns freely', { isDevice: true, isTablet: true }, ['portrait', 'landscape-primary', 'free']],
  ['a browser is left alone', { isDevice: false, isTablet: true }, []],
])('after pages that held the screen %s', async (_, platform, expected) => {
  const changes: string[] = [];
  lock.mockImplementation((position: string) => changes.push(position));
  unlock.mockImplementation(() => changes.push('free'));
  const service = create(platform);
  await service.lockToPortrait();
  await service.lock();
  await service.setToDefaultBehaviour();
  expect(changes).toEqual(expected);
});

it('reports how the screen is turned, and only logs that it cannot be locked', async () => {
  const service = create({ isDevice: true });
  await service.init();
  orientation.type = 'portrait-primary';
  orientation.dispatchEvent(new Event('change'));
  // init() reports the position at the start, before any event; the second entry comes from the
  // change.
  expect(setScreenOrientation.mock.calls).toEqual([['landscape-primary'], ['portrait-primary']]);

  lock.mockRejectedValue(new Error('not supported'));
  // A rejection that got through would fail the test here, so the service has to catch it.
  await service.lockToPortrait();
  expect(warn).toHaveBeenCalledOnce();
});
