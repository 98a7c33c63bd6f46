import { TestBed } from '@angular/core/testing';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from './platform.service';
import { ScreenOrientationService } from './screen-orientation.service';

const lock = vi.fn();
const warn = vi.fn();
const setScreenOrientation = vi.fn();
const orientation = Object.assign(new EventTarget(), { type: 'landscape-primary', lock });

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
  vi.resetAllMocks();
});

it.each([
  ['a phone', { isDevice: true, isTablet: false }, [['portrait'], ['portrait'], ['landscape-primary']]],
  ['a tablet', { isDevice: true, isTablet: true }, [['portrait'], ['landscape-primary']]],
  ['a browser', { isDevice: false, isTablet: false }, []],
])('the default, portrait and the current position lock %s as they should', async (_, platform, locks) => {
  const service = create(platform);
  await service.setToDefaultBehaviour();
  await service.lockToPortrait();
  await service.lock();
  expect(lock.mock.calls).toEqual(locks);
});

it('reports how the screen is turned, and only logs that it cannot be locked', async () => {
  const service = create({ isDevice: true });
  await service.init();
  orientation.type = 'portrait-primary';
  orientation.dispatchEvent(new Event('change'));
  expect(setScreenOrientation.mock.calls).toEqual([['landscape-primary'], ['portrait-primary']]);

  lock.mockRejectedValue(new Error('not supported'));
  await service.lockToPortrait();
  expect(warn).toHaveBeenCalledOnce();
});
