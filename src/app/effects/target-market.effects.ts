/*
 * Feeds one stream of known markets into two effects. One writes the market to an analytics
 * property; the other compares it with the market stored for the logged-in user and sends an
 * update when the two differ.
 */
import { Injectable, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { createEffect } from '@ngrx/effects';
import { EMPTY, catchError, combineLatest, distinctUntilChanged, filter, switchMap, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { AnalyticsService } from '@/session/analytics.service';
import { TargetMarketService } from '@/session/target-market.service';
import { filterDefined } from '@/core/util/stream-operators';
import { UserService } from '@/data/api/user/user.service';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';

/** Tells the backend and analytics under which brand the app runs. */
@Injectable()
export class TargetMarketEffects {
  private readonly authStore = inject(AuthStore);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly userService = inject(UserService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  /**
   * toObservable needs an injection context, which a field initializer has. Undefined values are
   * dropped, so neither effect acts before the market is known.
   */
  private readonly market$ = toObservable(inject(TargetMarketService).knownMarket).pipe(filterDefined());

  readonly reportMarket$ = createEffect(
    () => {
      return this.market$.pipe(
        tap((market) => this.analyticsService.setAmplitudeUserProperty('target_market_mobile', market)),
      );
    },
    { dispatch: false },
  );

  /**
   * A user with 'core' under the market 'us' causes an update; once the stored user has 'us' as
   * well, the filter lets nothing more through. The catchError sits inside switchMap because an
   * error reaching the outer stream would end it, while EMPTY merely completes the failed try.
   */
  readonly updateMarketOfUser$ = createEffect(
    () => {
      const user$ = this.userStoreFacade.user$.pipe(
        distinctUntilChanged((a, b) => a.id === b.id && a.targetMarket === b.targetMarket),
      );
      return combineLatest([user$, this.market$]).pipe(
        filter(([user, market]) => this.authStore.isUserLoggedIn && user.targetMarket !== market),
        switchMap(([, market]) =>
          // The next change of user or market tries again
          this.userService.updateUser(new UserUpdateBuilder().targetMarket(market)).pipe(catchError(() => EMPTY)),
        ),
      );
    },
    { dispatch: false },
  );
}
