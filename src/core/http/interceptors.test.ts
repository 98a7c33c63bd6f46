/*
 * Sends addresses through both interceptors, first in normal operation and then during
 * maintenance, and compares how each request ends. The maintenance interceptor comes first in the
 * chain, so what it holds back never reaches the check for invalid addresses.
 */
import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { provideZoneChangeDetection } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { appStateFeature } from '@/core/app-state/app-state.slice';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { SentryService } from '@/core/errors/sentry.service';
import { invalidBackendRequestInterceptor } from './invalid-backend-request.interceptor';
import { systemMaintenanceInterceptor } from './system-maintenance.interceptor';

const reportToSentry = vi.fn();
/**
 * The query belongs to the message, because the interceptor reports the address with its
 * parameters.
 */
const refused = (address: string) => `Error: Invalid backend request: GET ${address}`;

beforeEach(() => {
  // The mock is shared by all cases, so calls from an earlier one would spoil the counts.
  reportToSentry.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideZoneChangeDetection(),
      provideStore({ appState: appStateFeature.reducer }),
      provideHttpClient(withInterceptors([systemMaintenanceInterceptor, invalidBackendRequestInterceptor])),
      provideHttpClientTesting(),
      { provide: SentryService, useValue: { reportToSentry } },
    ],
  });
});

/** "sent", or how the request ended without having been sent. */
function request(address: string): string {
  // Stays as it is while the request waits in the test backend, which nobody answers here.
  let outcome = 'sent';
  TestBed.inject(HttpClient)
    .get(address, { params: { page: 1 } })
    .subscribe({ error: (error) => (outcome = String(error)), complete: () => (outcome = 'ended') });
  // `match` also takes the requests off the list of open ones, so a second call in the same test
  // sees just its own.
  const isSent = TestBed.inject(HttpTestingController).match(() => true).length > 0;
  expect(isSent).toBe(outcome === 'sent');
  return outcome;
}

// A missing id is recognised as a whole segment between slashes, which is why "nullable" passes.
// Addresses with "assets" or "maintenance" in them are sent during maintenance too.
it.each([
  ['/api/studysets/12/', 'sent', 'ended'],
  ['/api/studysets/undefined/', refused('/api/studysets/undefined/?page=1'), 'ended'],
  ['/api/NaN/cards/', refused('/api/NaN/cards/?page=1'), 'ended'],
  ['/api/nullable/', 'sent', 'ended'],
  ['assets/i18n/de.json', 'sent', 'sent'],
  ['/maintenance-status.json', 'sent', 'sent'],
])('%s is %s, and during maintenance %s', (address, usually, duringMaintenance) => {
  expect(request(address)).toBe(usually);
  expect(reportToSentry).toHaveBeenCalledTimes(usually.startsWith('Error') ? 1 : 0);
  TestBed.inject(AppStoreFacade).setSystemMaintenanceInfo({ isMaintenanceOngoing: true });
  expect(request(address)).toBe(duringMaintenance);
  // The count has not grown: during maintenance an invalid address ends quietly, without a second
  // report.
  expect(reportToSentry).toHaveBeenCalledTimes(usually.startsWith('Error') ? 1 : 0);
});
