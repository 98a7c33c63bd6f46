import { HttpErrorResponse, HttpEventType, HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { endWith, filter, merge, share, switchMap, takeUntil, tap, throwError, timer } from 'rxjs';
import { PlatformService } from '@/core/platform/platform.service';
import { BaseService } from './base.service';
import { PATIENCE, ServerContactService } from './server-contact.service';

/**
 * On a phone nobody waits for the answer to a question once the server counts as lost: pages go on with what they have.
 * Changes take their time, since they may have arrived.
 */
export const lostServerInterceptor: HttpInterceptorFn = (request, next) => {
  const isQuestion = request.method === 'GET' && request.url.startsWith(inject(BaseService).baseUrl);
  if (!isQuestion || !inject(PlatformService).isDevice) return next(request);
  const contact = inject(ServerContactService);
  const events$ = next(request).pipe(share());
  const answer$ = events$.pipe(
    filter(({ type }) => type !== HttpEventType.Sent),
    endWith(undefined),
  );
  const loss$ = timer(PATIENCE).pipe(
    tap(() => contact.ask()),
    switchMap(() => contact.losses$),
    switchMap(() => throwError(() => new HttpErrorResponse({ url: request.url, statusText: 'Server lost' }))),
    takeUntil(answer$),
  );
  return merge(events$, loss$);
};
