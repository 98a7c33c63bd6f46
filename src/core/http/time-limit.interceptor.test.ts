/*
 * Moves a fake clock while a request waits, to see when the interceptor gives it up and what keeps
 * it alive. The requests go through `BaseService`, so the limits it hands over are tested along
 * with the interceptor.
 */
import { HttpEventType, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { BaseService } from './base.service';
import { timeLimitInterceptor } from './time-limit.interceptor';

const MINUTE = 60_000;
const progress = (loaded: number) => ({ type: HttpEventType.UploadProgress, loaded, total: 100 }) as const;

beforeEach(() => {
  // Must precede the request, whose time limit would otherwise run on the real clock.
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(withInterceptors([timeLimitInterceptor])), provideHttpClientTesting()],
  });
});
afterEach(() => vi.useRealTimers());

/** Starts it, and tells how it has gone so far. */
function start(request: (baseService: BaseService) => Observable<unknown>) {
  const result = { status: 'waiting' };
  request(TestBed.inject(BaseService)).subscribe({
    // An error response made without a status has status 0, as when there is no connection.
    error: ({ status }: { status: number }) => (result.status = `failed with ${status}`),
    complete: () => (result.status = 'answered'),
  });
  return { result, sent: TestBed.inject(HttpTestingController).expectOne(() => true) };
}

// The first case names no time and gets the default of 30,000 milliseconds, half a minute; the
// second waits 180,000.
it.each<[string, number, (baseService: BaseService) => Observable<unknown>]>([
  ['like one without a connection', MINUTE / 2, (baseService) => baseService.patch('users/1/', {})],
  ['later when it names its own time', 3 * MINUTE, (baseService) => baseService.get('a/', { timeLimit: 3 * MINUTE })],
])('gives up a request to a silent server, %s', (_, limit, request) => {
  const { result, sent } = start(request);
  // One millisecond before the limit the request must still be open; the next one ends it, which
  // pins the limit exactly.
  vi.advanceTimersByTime(limit - 1);
  expect(result.status).toBe('waiting');
  vi.advanceTimersByTime(1);
  // Giving up also unsubscribes from the request, which cancels it.
  expect([result.status, sent.cancelled]).toEqual(['failed with 0', true]);
});

it('lets an upload take as long as it needs while parts of it get through', () => {
  const { result, sent } = start((baseService) => baseService.postFileWithProgress('files/', new FormData()));
  // Five minutes pass in all, but no more than one between two signs of life, as each progress
  // event starts the time anew. The pauses are twice the default limit, so the upload has to run
  // with a limit above one minute.
  for (const percent of [20, 40, 60, 80, 100]) {
    vi.advanceTimersByTime(MINUTE);
    sent.event(progress(percent));
  }
  sent.flush({});
  expect(result.status).toBe('answered');
});
