/*
 * Lets a first try fail, asks for the same thing again and looks at what the second try yields.
 * The status of the failure decides whether the service calls `find` before it sends anything.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable, of, throwError } from 'rxjs';
import { CreateOnceService } from './create-once.service';

// After 0 or 504 the thing may exist, so it is looked for first. A 409 is an answer: although
// `find` would yield "made before", the second try posts at once.
it.each<[string, number, Observable<string | undefined>, string]>([
  ['takes what an earlier try without an answer has made', 0, of('made before'), 'made before'],
  ['sends it again when nothing was made', 504, of(undefined), 'POST'],
  ['sends it again without a look after a refusal', 409, of('made before'), 'POST'],
  ['fails while nobody knows', 0, throwError(() => 'no connection'), 'no connection'],
])('%s (%i)', (_, status, find$, expected) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const http = TestBed.inject(HttpTestingController);
  const results: unknown[] = [];
  const create = () =>
    TestBed.inject(CreateOnceService)
      .create({ path: 'tags/', body: { name: 'a' }, serialize: ({ made }) => String(made), find: () => find$ })
      .subscribe({ next: (thing) => results.push(thing), error: (error) => results.push(error) });
  create();
  http.expectOne('/api/tags/').flush(null, { status, statusText: 'failed' });
  create();
  // `match` gives an empty list when nothing was sent, where `expectOne` would throw. The answer
  // carries the method, so "POST" in the results proves a second request.
  for (const sent of http.match('/api/tags/')) sent.flush({ made: sent.request.method });
  expect(results).toEqual([expect.objectContaining({ status }), expected]);
});
