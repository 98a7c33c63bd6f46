/*
 * Runs NetworkService with the real store and follows what reaches connectionInfo$ as the browser
 * fires online and offline events. start() sets up a phone or a browser, checks the state before
 * the platform is ready and then reports it ready. The array it returns goes on filling, so a test
 * compares the whole history at its end.
 */
import { provideZoneChangeDetection } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { ConnectionInfo, appStateFeature } from '@/core/app-state/app-state.slice';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { NetworkService } from './network.service';
import { PlatformService } from './platform.service';

/** What the app learns about the connection; `type` is what the phone's browser reports. */
function start(isDevice: boolean): { service: NetworkService; reported: ConnectionInfo[] } {
  // The runtime check makes the store throw when an action is dispatched outside Angular's zone,
  // so the zone has to be provided and the service has to dispatch from within it.
  TestBed.configureTestingModule({
    providers: [
      provideZoneChangeDetection(),
      provideStore({ appState: appStateFeature.reducer }, { runtimeChecks: { strictActionWithinNgZone: true } }),
      { provide: PlatformService, useValue: { isDevice } },
      { provide: LoggerService, useValue: { debug: vi.fn() } },
    ],
  });
  const reported: ConnectionInfo[] = [];
  const appStoreFacade = TestBed.inject(AppStoreFacade);
  appStoreFacade.connectionInfo$.subscribe((info) => reported.push(info));
  const service = TestBed.inject(NetworkService);
  // Until the platform is ready the service assumes a connection over wifi, and the store reports
  // nothing.
  expect([service.isConnected(), service.hasWifiConnection(), reported.length]).toEqual([true, true, 0]);
  appStoreFacade.setPlatformReady();
  return { service, reported };
}

const online = (connectionState: ConnectionInfo['connectionState']): ConnectionInfo => ({
  isConnected: true,
  connectionState,
});
const offline: ConnectionInfo = { isConnected: false, connectionState: 'OFFLINE' };

afterEach(() => vi.unstubAllGlobals());

it('follows the connection of a phone, once the platform is ready', async () => {
  const connection = { type: 'cellular' };
  // Puts the two properties in front of the real navigator, which stays reachable as the
  // prototype. They cannot be reassigned, but the connection object can be changed in place, as
  // happens below.
  vi.stubGlobal('navigator', Object.create(navigator, { onLine: { value: true }, connection: { value: connection } }));
  const { service, reported } = start(true);
  // The first report of a phone arrives asynchronously; the later ones are expected as soon as the
  // event has fired.
  await vi.waitFor(() => expect(reported).toEqual([online('CELLULAR')]));
  expect(service.hasWifiConnection()).toBe(false);
  // onLine remains true in the stub, so the event alone must count as the loss.
  window.dispatchEvent(new Event('offline'));
  expect(service.isConnected()).toBe(false);
  connection.type = 'wifi';
  window.dispatchEvent(new Event('online'));
  expect(reported).toEqual([online('CELLULAR'), offline, online('WIFI')]);
});

it('counts a browser as connected whatever happens', () => {
  const { reported } = start(false);
  window.dispatchEvent(new Event('offline'));
  expect(reported).toEqual([online('WIFI')]);
});
