import { DestroyRef, Injectable, NgZone, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ScreenOrientation, ScreenOrientationResult } from '@capacitor/screen-orientation';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from './platform.service';
import { pluginEvents } from './plugin-events';

/** How the screen is turned, and whether it may be. In a browser only the first. */
@Injectable({ providedIn: 'root' })
export class ScreenOrientationService {
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly destroyRef = inject(DestroyRef);
  private readonly loggerService = inject(LoggerService);
  private readonly platformService = inject(PlatformService);
  private readonly zone = inject(NgZone);

  /** Keeps the app state up to date from now on. */
  async init(): Promise<void> {
    pluginEvents<ScreenOrientationResult>(this.zone, (listener) =>
      ScreenOrientation.addListener('screenOrientationChange', listener),
    )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ type }) => this.appStoreFacade.setScreenOrientation(type));
    await this.attempt(async () => this.appStoreFacade.setScreenOrientation(await this.getCurrentScreenOrientation()));
  }

  async getCurrentScreenOrientation(): Promise<OrientationType> {
    return (await ScreenOrientation.orientation()).type;
  }

  /** Keeps the screen as it is turned now. */
  async lock(): Promise<void> {
    await this.attemptOnDevice(async () =>
      ScreenOrientation.lock({ orientation: await this.getCurrentScreenOrientation() }),
    );
  }
  async unlock(): Promise<void> {
    await this.attemptOnDevice(() => ScreenOrientation.unlock());
  }
  async lockToPortrait(): Promise<void> {
    await this.attemptOnDevice(() => ScreenOrientation.lock({ orientation: 'portrait' }));
  }
  /** Phones stay upright, tablets turn freely, also after a page that held them. */
  async setToDefaultBehaviour(): Promise<void> {
    await (this.platformService.isTablet ? this.unlock() : this.lockToPortrait());
  }

  private async attemptOnDevice(change: () => Promise<void>): Promise<void> {
    if (this.platformService.isDevice) await this.attempt(change);
  }

  /** A screen that cannot be asked or turned is no reason to stop what the user does. */
  private async attempt(change: () => Promise<void>): Promise<void> {
    try {
      await change();
    } catch (error) {
      this.loggerService.warn('Screen orientation:', error);
    }
  }
}
