import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { filter, switchMap, take } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';

/** During maintenance only texts and the maintenance status are fetched; everything else ends without an answer. */
export const systemMaintenanceInterceptor: HttpInterceptorFn = (request, next) => {
  if (/assets|maintenance/.test(request.url)) return next(request);
  return inject(AppStoreFacade).isSystemMaintenanceOngoing$.pipe(
    take(1),
    filter((isOngoing) => !isOngoing),
    switchMap(() => next(request)),
  );
};
