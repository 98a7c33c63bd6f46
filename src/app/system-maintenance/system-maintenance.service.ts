/*
 * Asks a status address about maintenance, puts the answer into the store and steers the user by
 * what the store then holds. `init` sets off a fetch at the start, on each return to the app and,
 * once a maintenance is known, every five minutes. The answer is not handed on directly: `info$`
 * brings it back from the store, both to the polling and to the check of the current address. Call
 * `init` only once, since each call adds subscriptions that nothing here ends.
 */
import { HttpClient, HttpContext } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { App } from '@capacitor/app';
import { NavController } from '@ionic/angular/nav-controller';
import {
  Observable,
  catchError,
  combineLatest,
  defer,
  exhaustMap,
  filter,
  finalize,
  firstValueFrom,
  interval,
  merge,
  of,
  switchMap,
  tap,
} from 'rxjs';
import { SystemMaintenanceInfo } from '@/core/app-state/app-state.slice';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { TimeLimit } from '@/core/http/time-limit.interceptor';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { minutesToMs } from '@/core/util/dates';
import { Json, mapperOf } from '@/core/util/key-mapping';
import { switchToVoidOnce, voidOnce$ } from '@/core/util/stream-operators';
import { allowOnly } from '@/ui/overlays/allow-only';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

const ROUTE = 'system-maintenance';
const POLL_INTERVAL = minutesToMs(5);
const TIME_LIMIT_MS = 10_000;

const { fromJson } = mapperOf<Required<SystemMaintenanceInfo>>({
  plannedMaintenanceStart: 'planned_maintenance_start',
  plannedMaintenanceEnd: 'planned_maintenance_end',
  isMaintenanceOngoing: 'maintenance_ongoing',
});

/** Learns when the servers are worked on, and keeps the user on the maintenance page meanwhile. */
@Injectable({ providedIn: 'root' })
export class SystemMaintenanceService {
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly environment = inject(EnvironmentBase);
  private readonly http = inject(HttpClient);
  private readonly loggerService = inject(LoggerService);
  private readonly navController = inject(NavController);
  private readonly platformService = inject(PlatformService);
  private readonly routerStoreFacade = inject(RouterStoreFacade);
  private readonly translationService = inject(TranslationService);

  private readonly info$ = this.appStoreFacade.systemMaintenanceInfo$;
  /**
   * Lives in memory only, so a reload of the app allows the offer again.
   */
  private isRestartOffered = false;

  init(): void {
    // Each new record of a maintenance starts the interval anew; others leave it running
    const polls$ = this.info$.pipe(
      filter(
        ({ plannedMaintenanceStart, isMaintenanceOngoing }) => !!plannedMaintenanceStart || !!isMaintenanceOngoing,
      ),
      switchMap(() => interval(POLL_INTERVAL)),
    );
    // A new trigger cancels a request that is still open. `exhaustMap` subscribes to the store and
    // the address after the first fetch and ignores the later ones while that subscription lasts,
    // as their results arrive through `info$` anyway.
    merge(of('start'), this.platformService.resumed$(), polls$)
      .pipe(
        switchMap(() => this.fetch()),
        // Not before the first answer: who reloads the maintenance page must not be told that all is over
        exhaustMap(() => combineLatest([this.info$, this.routerStoreFacade.url$])),
      )
      .subscribe(([{ isMaintenanceOngoing }, url]) => {
        // Looks for a part of the address, so `/system-maintenance?again` counts as the page, too.
        const isOnPage = url.includes(ROUTE);
        if (isMaintenanceOngoing) allowOnly();
        // Runs on each change of the address as well, so leaving the page leads straight back.
        // Without the check of `isOnPage` the arrival there would set off another navigation.
        if (isMaintenanceOngoing && !isOnPage) void this.navController.navigateRoot(`/${ROUTE}`);
        if (!isMaintenanceOngoing && isOnPage) void this.offerRestart();
      });
  }

  /** Never fails: without an answer the last one holds. */
  private fetch(): Observable<void> {
    // `defer` sets the pending flag and reads the clock when the fetch is subscribed to. The
    // timestamp makes each address different, so that no cache answers with an old status.
    // `finalize` clears the flag after success, failure and cancellation alike; when one fetch
    // replaces another, the old one clears it before the new one sets it.
    return defer(() => {
      this.appStoreFacade.setIsMaintenanceStatusPending(true);
      return this.http.get<Json>(this.environment.STATUS_URL, {
        params: { timestamp: Date.now() },
        // Other questions wait for this answer
        context: new HttpContext().set(TimeLimit, TIME_LIMIT_MS),
      });
    }).pipe(
      tap((status) => this.appStoreFacade.setSystemMaintenanceInfo(fromJson(status))),
      switchToVoidOnce(),
      catchError((error: unknown) => {
        // Caught within the single fetch: an error that got as far as `init` would end its
        // subscription, and with it the polling and the way to the maintenance page.
        this.loggerService.warn('Error while fetching system maintenance info', error);
        return voidOnce$;
      }),
      finalize(() => this.appStoreFacade.setIsMaintenanceStatusPending(false)),
    );
  }

  private async offerRestart(): Promise<void> {
    // Its one button ends this run of the app, so it is never offered again
    if (this.isRestartOffered) return;
    // Set before the first `await`, since further changes of the store or the address may call
    // this again while the translations load.
    this.isRestartOffered = true;
    // `get` below returns its text at once, so the translations have to be there already.
    await firstValueFrom(this.translationService.translationsReady$);
    await this.customDialogService.showAlert({
      heading: this.translationService.get('SYSTEM_MAINTENANCE.EXIT_APP_AND_RESTART'),
      text: '',
      buttonTextTranslationKey: this.platformService.isAndroid ? 'SYSTEM_MAINTENANCE.EXIT_APP' : 'GLOBAL.OK',
      buttonType: CustomDialogButtonType.PRIMARY,
      backdropDismiss: false,
      isLast: true,
      handler: () => this.restart(),
    });
  }

  private async restart(): Promise<void> {
    try {
      await App.exitApp();
    } catch {
      // Neither a browser nor an iPhone lets an app end itself
      await this.navController.navigateRoot('/');
      // A reload keeps the current address. Without the navigation before it, the app would start
      // on the maintenance page again and offer the same restart.
      location.reload();
    }
  }
}
