/*
 * Runs the market effects against a real user store and a user service that refuses each request.
 * The fake updateUser records the request body before it fails, so the length of the recorded list
 * tells how often the effect tried, and a second entry proves that the first failure did not end
 * the stream.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { throwError } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { TargetMarket } from '@/core/config/markets';
import { AnalyticsService } from '@/session/analytics.service';
import { TargetMarketService } from '@/session/target-market.service';
import { UserService } from '@/data/api/user/user.service';
import { User } from '@/models/user';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { TargetMarketEffects } from './target-market.effects';

describe('TargetMarketEffects', () => {
  const knownMarket = signal<TargetMarket | undefined>(undefined);
  const requests: unknown[] = [];

  beforeEach(() => {
    knownMarket.set(undefined);
    // Emptied in place, because updateUser pushes to this same constant array.
    requests.length = 0;
    const updateUser = (builder: UserUpdateBuilder) => {
      requests.push(builder.getBackendBody());
      return throwError(() => new Error('refused'));
    };
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [userFeature.name]: userFeature.reducer }),
        provideEffects(TargetMarketEffects),
        { provide: TargetMarketService, useValue: { knownMarket } },
        { provide: UserService, useValue: { updateUser } },
        { provide: AnalyticsService, useValue: { setAmplitudeUserProperty: vi.fn() } },
      ],
    });
    // The effect checks isUserLoggedIn for each pair of user and market, so the login must be in
    // place before a user is set.
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'a' });
  });

  function setUser(id: number, targetMarket: TargetMarket): void {
    const user = User.fromJson({ id, user: {}, settings: {}, testgroups: [], target_market: targetMarket });
    TestBed.inject(UserStoreFacade).setUser(user);
    TestBed.tick();
  }

  // User 1 with 'core' sends nothing while the market is undefined; 'us' then gives the first
  // request. Setting the same id and market again counts as no change, even though that request
  // failed. User 2 with 'core' gives the second request, and user 3 already has 'us', so the count
  // stays at 2.
  it('changes what is stored with a user only once the market is known, and again for the next user', () => {
    setUser(1, 'core');
    expect(requests).toEqual([]);
    knownMarket.set('us');
    // toObservable passes signal values on through an Angular effect, so the new market reaches
    // the stream with this tick and not with set().
    TestBed.tick();
    setUser(1, 'core');
    expect(requests).toEqual([{ target_market: 'us' }]);
    setUser(2, 'core');
    setUser(3, 'us');
    expect(requests).toHaveLength(2);
  });
});
