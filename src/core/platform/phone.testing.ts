import { Provider } from '@angular/core';
import { Subject } from 'rxjs';
import { NetworkService } from './network.service';
import { PlatformService } from './platform.service';

/** The phone under a test, or the browser. A test can change it at any time: `phone.isConnected = false`. */
export class FakePhone {
  isConnected = true;
  isDevice = true;
  isAndroid = true;
  isIOS = false;
  isTablet = false;
  /** The app goes to the background and comes back. */
  readonly paused = new Subject<void>();
  readonly resumed = new Subject<void>();

  readonly providers: Provider[];

  constructor(phone: Partial<Pick<FakePhone, 'isConnected' | 'isDevice' | 'isAndroid' | 'isIOS' | 'isTablet'>> = {}) {
    Object.assign(this, phone);
    this.providers = [
      { provide: PlatformService, useValue: this },
      {
        provide: NetworkService,
        useValue: { isConnected: () => this.isConnected, hasWifiConnection: () => this.isConnected },
      },
    ];
  }

  get platform(): PlatformService['platform'] {
    if (this.isAndroid) return 'android';
    return this.isIOS ? 'ios' : undefined;
  }
  readonly getCurrentPlatform = () => (this.isTablet ? 'tablet' : this.isAndroid || this.isIOS ? 'mobile' : 'desktop');
  readonly isMobile = () => this.getCurrentPlatform() !== 'desktop';
  readonly paused$ = () => this.paused;
  readonly resumed$ = () => this.resumed;
}
