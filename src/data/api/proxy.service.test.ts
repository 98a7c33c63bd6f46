/*
 * Checks when ProxyService turns to the phone: after failed answers, after silence, and for
 * creations that may have reached the server. CardsProxy is a small subclass whose rate uses
 * onlineOrOffline and whose create uses inOrder. Timers are faked, so time passes only where a
 * test advances it, and returnCount counts how often the server was reported to be back.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { Injectable, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, defer, of } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { ServerContactService } from '@/core/http/server-contact.service';
import { timeLimitInterceptor } from '@/core/http/time-limit.interceptor';
import { FakePhone } from '@/core/platform/phone.testing';
import { ProxyService } from './proxy.service';

@Injectable({ providedIn: 'root' })
class CardsProxy extends ProxyService {
  private readonly baseService = inject(BaseService);
  /**
   * Set to false, it makes the phone's half fail, as for something the phone does not hold.
   */
  isKept = true;

  rate(): Observable<unknown> {
    return this.onlineOrOffline(
      () => this.baseService.patch('cards/1/'),
      () => this.onPhone(),
    );
  }
  /**
   * The name also identifies the creation, so a second 'Cell' is the same one again and 'Gene' is
   * another.
   */
  create(name: string): Observable<unknown> {
    return this.inOrder({
      online: () => this.baseService.post('cards/', { name }),
      offline: () => this.onPhone(),
      isAheadOfServer: () => false,
      creation: name,
    });
  }

  /**
   * defer reads isKept on subscription and turns the throw into an error of the stream.
   */
  private onPhone(): Observable<unknown> {
    return defer(() => {
      if (this.isKept) return of('phone');
      throw new Error('not kept');
    });
  }
}

let phone: FakePhone;
let proxy: CardsProxy;
let returnCount: number;

beforeEach(() => {
  // Comes before the services are created, so that timers they start are fake ones.
  vi.useFakeTimers();
  phone = new FakePhone();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptors([timeLimitInterceptor])),
      provideHttpClientTesting(),
      phone.providers,
      ServerContactService,
    ],
  });
  proxy = TestBed.inject(CardsProxy);
  returnCount = 0;
  TestBed.inject(ServerContactService).returns$.subscribe(() => returnCount++);
});
afterEach(() => vi.useRealTimers());

/** One that is still waiting. */
function expectRequest(path: string): TestRequest {
  // match also takes the requests off the controller's list, so each can be fetched here only
  // once. Cancelled ones are sorted out, and exactly one has to remain.
  const requests = TestBed.inject(HttpTestingController).match(`/api/${path}`);
  const [request, ...others] = requests.filter(({ cancelled }) => !cancelled);
  expect([!!request, others]).toEqual([true, []]);
  return request!;
}
const failure = (status: number) => [null, { status, statusText: 'failed' }] as const;

/** What has come of it so far. */
function run(operation$: Observable<unknown>): { result: unknown } {
  // Stays at 'waiting' until a value or an error arrives. HTTP errors are recorded by status,
  // others by message; the ?? keeps a status of 0, which || would replace.
  const outcome = { result: 'waiting' as unknown };
  operation$.subscribe({
    next: (value) => (outcome.result = value),
    error: ({ status, message }) => (outcome.result = status ?? message),
  });
  return outcome;
}

it.each([
  [0, true, 'phone'],
  [504, true, 'phone'],
  [500, true, 500],
  [404, true, 404],
  // A browser has no other half
  [0, false, 0],
])('takes what the phone has after an answer with the status %i (phone: %s): %s', (status, isDevice, expected) => {
  // Only 0 and 504 lead to the phone, and only on a device; 500 and 404 are answers of the server
  // and reach the caller.
  phone.isDevice = isDevice;
  const rating = run(proxy.rate());
  expectRequest('cards/1/').flush(...failure(status));
  expect(rating.result).toBe(expected);
  // What was recorded meanwhile has to be sent, and no new connection tells when
  if (expected === 'phone') expectRequest('status/').flush({});
  expect(returnCount).toBe(expected === 'phone' ? 1 : 0);
});

it('does not wait for a silent server, asks it until it answers, and lets one go on that is merely slow', () => {
  // After 4 seconds of silence the status is asked for. Its answer shows that the server is there,
  // so the rating is still waiting at 8 seconds and gets the server's value.
  const slow = run(proxy.rate());
  vi.advanceTimersByTime(4000);
  expectRequest('status/').flush({});
  vi.advanceTimersByTime(4000);
  expect([slow.result, returnCount]).toEqual(['waiting', 0]);
  expectRequest('cards/1/').flush('server');
  expect(slow.result).toBe('server');

  // This time the status request gets no answer either: after 9 seconds the first rating has the
  // phone's value, and the next one gets it without any wait.
  const first = run(proxy.rate());
  vi.advanceTimersByTime(4000);
  vi.advanceTimersByTime(5000);
  expect([first.result, run(proxy.rate()).result]).toEqual(['phone', 'phone']);
  // With nothing on the phone to fall back on, the request stays open and can still deliver once
  // the server answers again.
  proxy.isKept = false;
  const notKept = run(proxy.rate());
  vi.advanceTimersByTime(10_000);
  expectRequest('status/').flush({});
  expect(returnCount).toBe(1);
  expectRequest('cards/1/').flush('server');
  expect(notKept.result).toBe('server');
});

it('makes nothing on the phone that the server may have made already', () => {
  // The server answers the status request, but the creation itself ends with status 0. Whether the
  // card was made is unknown, so the caller gets the failure and no copy from the phone.
  const first = run(proxy.create('Cell'));
  expectRequest('status/').flush({});
  expectRequest('cards/').flush(...failure(0));
  expect(first.result).toBe(0);
  // On a train: no request gets an answer
  const next = run(proxy.create('Gene'));
  // 'Gene' was never tried before, so the phone may make it after 5 seconds without an answer.
  // 'Cell' may exist on the server already, so it goes there again and waits.
  vi.advanceTimersByTime(5000);
  expect(next.result).toBe('phone');
  expect(run(proxy.create('Cell')).result).toBe('waiting');
  expectRequest('cards/');
});
