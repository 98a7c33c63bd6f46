import { HttpContextToken, HttpErrorResponse, HttpInterceptorFn } from '@angular/common/http';
import { throwError, timeout } from 'rxjs';

/** How long nothing may be heard of a request, in milliseconds. */
export const TimeLimit = new HttpContextToken(() => 30_000);

/**
 * A request whose server stays silent fails like one without a connection. It may have arrived all the same. What is
 * merely slow goes on: each part that gets through starts the time anew.
 */
export const timeLimitInterceptor: HttpInterceptorFn = (request, next) =>
  next(request.clone({ reportDownloadProgress: true })).pipe(
    timeout({
      each: request.context.get(TimeLimit),
      with: () => throwError(() => new HttpErrorResponse({ url: request.url, statusText: 'Timeout' })),
    }),
  );
