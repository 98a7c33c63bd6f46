import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideStore } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import { appStateFeature } from '@/core/app-state/app-state.slice';
import { environment } from '@/core/config/environment';
import { LoggerService } from '@/core/errors/logger.service';
import { provideTexts } from '@/core/i18n/texts.testing';
import { FakePhone } from '@/core/platform/phone.testing';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { minutesToMs } from '@/core/util/dates';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { SystemMaintenanceService } from './system-maintenance.service';

describe('SystemMaintenanceService', () => {
  const navigateRoot = vi.fn();
  const showAlert = vi.fn().mockResolvedValue(undefined);
  const phone = new FakePhone();
  let url$: BehaviorSubject<string>;

  beforeEach(() => {
    // Has to come before `init`, so that the polling and the dates run on the fake clock.
    vi.useFakeTimers();
    navigateRoot.mockClear();
    showAlert.mockClear();
    url$ = new BehaviorSubject('/tabs/feed');
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ [appStateFeature.name]: appStateFeature.reducer }),
        { provide: LoggerService, useValue: { warn: vi.fn() } },
        { provide: NavController, useValue: { navigateRoot } },
        phone.providers,
        { provide: RouterStoreFacade, useValue: { url$ } },
        provideTexts(),
        { provide: CustomDialogService, useValue: { showAlert } },
      ],
    });
    TestBed.inject(SystemMaintenanceService).init();
  });
  afterEach(() => vi.useRealTimers());

  // Also counts: `expectOne` fails unless exactly one matching request is open, and a request
  // taken once is not found again.
  const takeRequest = () =>
    TestBed.inject(HttpTestingController).expectOne(({ url }) => url === environment.STATUS_URL);
  const expectNoRequest = () => TestBed.inject(HttpTestingController).verify();

  it('asks again every five minutes once a maintenance has been announced, also after a failure', () => {
    takeRequest().flush({});
    // The empty answer announced nothing, so even an hour brings no request. Only the return to
    // the app does.
    vi.advanceTimersByTime(minutesToMs(60));
    expectNoRequest();
    phone.resumed.next();
    takeRequest().flush({ planned_maintenance_start: new Date(Date.now() + minutesToMs(7)).toISOString() });
    // One millisecond short of the interval; the next step completes it and so pins the period to
    // five minutes.
    vi.advanceTimersByTime(minutesToMs(5) - 1);
    expectNoRequest();
    vi.advanceTimersByTime(1);
    takeRequest().flush('', { status: 503, statusText: 'Busy' });
    vi.advanceTimersByTime(minutesToMs(5));
    // An answer without a maintenance does not stop the interval that already runs, as the last
    // request shows.
    takeRequest().flush({});
    vi.advanceTimersByTime(minutesToMs(5));
    takeRequest();
  });

  it('learns also of a maintenance that nobody had announced when it is over', async () => {
    takeRequest().flush({ maintenance_ongoing: true });
    url$.next('/system-maintenance');
    vi.advanceTimersByTime(minutesToMs(5));
    takeRequest().flush({});
    // The alert waits for a promise first, so the microtasks need a chance to run, though no time
    // has to pass.
    await vi.advanceTimersByTimeAsync(0);
    expect(showAlert).toHaveBeenCalledOnce();
  });

  it('tells on the maintenance page that it is over, but not before the servers have said so', async () => {
    url$.next('/system-maintenance');
    // The first request is still unanswered here, so being on the page must not yet lead to the
    // alert.
    await vi.runOnlyPendingTimersAsync();
    expect(showAlert).not.toHaveBeenCalled();
    takeRequest().flush({});
    // A changed address on the same page triggers the check again, and the alert must still come
    // only once.
    url$.next('/system-maintenance?again');
    await vi.runOnlyPendingTimersAsync();
    expect(showAlert).toHaveBeenCalledOnce();
  });

  it('leads every way back to the maintenance page while the servers are worked on', () => {
    takeRequest().flush({ maintenance_ongoing: true });
    url$.next('/system-maintenance');
    url$.next('/studyset/7');
    // The first call comes from the answer at `/tabs/feed`, the second from the move to
    // `/studyset/7`. Arriving on the maintenance page causes none.
    expect(navigateRoot.mock.calls).toEqual([['/system-maintenance'], ['/system-maintenance']]);
    expect(showAlert).not.toHaveBeenCalled();
  });
});
