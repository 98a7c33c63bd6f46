import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, Router } from '@angular/router';
import { Subject, firstValueFrom, takeUntil } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { UnavailableStudysetService } from '@/data/api/studysets/unavailable-studyset.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { NavigationService } from '@/session/navigation.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';

/** Whoever has waited so long may give up. */
const PATIENCE_MS = 3000;

/** Not a number for a damaged address, which matches no studyset. The way back can lead to an id that the server has replaced. */
export function studysetIdOf({ paramMap }: ActivatedRouteSnapshot): number {
  return inject(ServerIdsService).getStudysetId(Number(paramMap.get('studysetId') || NaN));
}

/** Opens the page of a studyset only with the studyset in the store; the library for one that cannot be had. */
export const studysetDetailGuard: CanActivateFn = async (route, { url }) => {
  const studysetsStoreFacade = inject(StudysetsStoreFacade);
  const studysetsService = inject(StudysetsService);
  const navigationService = inject(NavigationService);
  const unavailableStudysetService = inject(UnavailableStudysetService);
  const loadingService = inject(LoadingService);
  const loggerService = inject(LoggerService);
  const router = inject(Router);

  const id = studysetIdOf(route);
  const isInStore = async () => !!(await firstValueFrom(studysetsStoreFacade.studysetByIdUnfiltered(id)));
  if (await isInStore()) return true;

  if (Number.isNaN(id)) {
    void navigationService.navigateToLibrary();
    return false;
  }
  const givenUp$ = new Subject<void>();
  let hasGivenUp = false;
  const giveUp = () => {
    hasGivenUp = true;
    givenUp$.next();
  };
  loadingService.showLoading();
  const patience = setTimeout(() => loadingService.showLoading(undefined, giveUp), PATIENCE_MS);
  let failure: unknown;
  try {
    await firstValueOrNull(studysetsService.getStudyset(id).pipe(takeUntil(givenUp$)));
  } catch (error) {
    loggerService.warn('The studyset could not be fetched:', error);
    failure = error;
  } finally {
    clearTimeout(patience);
    loadingService.hideLoading();
  }
  if (await isInStore()) return true;
  if (hasGivenUp) {
    // Back to the page before, if there is one
    if (!router.navigated) void navigationService.navigateToLibrary();
    return false;
  }
  void unavailableStudysetService.leaveStudyset(id, failure, url);
  return false;
};
