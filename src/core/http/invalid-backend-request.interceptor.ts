import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { throwError } from 'rxjs';
import { SentryService } from '@/core/errors/sentry.service';

/** Refuses addresses that were built from a missing id, and tells the makers. */
export const invalidBackendRequestInterceptor: HttpInterceptorFn = (request, next) => {
  if (!/\/(undefined|null|NaN)\//.test(request.url)) return next(request);
  const message = `Invalid backend request: ${request.method} ${request.urlWithParams}`;
  inject(SentryService).reportToSentry(message);
  return throwError(() => new Error(message));
};
