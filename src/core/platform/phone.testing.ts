import { Provider } from '@angular/core';
import { NEVER, Subject, identity, of } from 'rxjs';
import { ServerContactService } from '@/core/http/server-contact.service';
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
      // Where there is a connection, the server answers
      {
        provide: ServerContactService,
        useValue: {
          isLost: false,
          losses$: NEVER,
          returns$: NEVER,
          isReachable: () => of(true),
          ask: () => undefined,
          awaitAnswer: () => undefined,
          untilLongLoss: () => identity,
        } satisfies Partial<ServerContactService>,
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
