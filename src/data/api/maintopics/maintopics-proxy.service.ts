/*
 * Brings the list of subjects into the store, from the server or, without a connection, from the
 * device. fetchMaintopicsIfNecessary asks the store whether a list for the parameters is loaded
 * and calls fetchMaintopics only if not. Each online fetch for a country also synchronizes the
 * device, which is what the offline half reads later.
 */
import { Injectable, InjectionToken, inject } from '@angular/core';
import { Observable, from, map, of, switchMap, take, tap } from 'rxjs';
import { injectLazily } from '@/core/util/inject-lazily';
import { switchToVoidOnce, voidOnce$ } from '@/core/util/stream-operators';
import { ProxyService } from '@/data/api/proxy.service';
import { Maintopic } from '@/models/maintopic';
import { MaintopicRequestParams, getMaintopicRequestParams } from '@/models/maintopic-request-params';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { MaintopicsOnlineService } from './maintopics-online.service';

@Injectable({ providedIn: 'root' })
export class MaintopicsProxyService extends ProxyService {
  private readonly maintopicsOnlineService = inject(MaintopicsOnlineService);
  private readonly maintopicsRepository = injectLazily(() =>
    import('@/data/device/maintopics.repository').then((m) => m.MaintopicsRepository),
  );
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Emits once the list is in the store. */
  fetchMaintopics(params: MaintopicRequestParams): Observable<void> {
    return this.onlineOrOffline(
      () => this.fetchOnline(params).pipe(tap((list) => this.maintopicsStoreFacade.setMaintopics(list, params))),
      () =>
        from(this.maintopicsRepository.getMaintopics()).pipe(
          tap((list) => {
            // An empty list would count as loaded, and stay when the connection comes back
            if (list.length) this.maintopicsStoreFacade.setMaintopics(list, params);
          }),
        ),
    ).pipe(switchToVoidOnce());
  }

  /** Without `useParams` the list for the current user. */
  fetchMaintopicsIfNecessary({ useParams }: { readonly useParams?: MaintopicRequestParams } = {}): Observable<void> {
    // take(1) settles on the user of this moment: a later change of class level or exams starts no
    // fetch by itself, so the method has to be called again.
    const params$ = useParams
      ? of(useParams)
      : this.userStoreFacade.user$.pipe(take(1), map(getMaintopicRequestParams));
    // The inner take(1) protects the running fetch: storing the list changes the answer of
    // maintopicsLoaded, and a second emission would make switchMap drop the fetch that caused it.
    return params$.pipe(
      switchMap((params) =>
        this.maintopicsStoreFacade.maintopicsLoaded(params).pipe(
          take(1),
          switchMap((isLoaded) => (isLoaded ? voidOnce$ : this.fetchMaintopics(params))),
        ),
      ),
    );
  }

  /** Leaves store and device alone. */
  getMaintopics(params: MaintopicRequestParams): Observable<readonly Maintopic[]> {
    return this.maintopicsOnlineService.getMaintopics(params);
  }

  /**
   * Without a country this returns before onDevice, so the list on the device is not overwritten
   * with an empty one. The empty list still goes into the store and counts as loaded there.
   */
  private fetchOnline(params: MaintopicRequestParams): Observable<readonly Maintopic[]> {
    // Who has not said yet where they live has no subjects
    if (!params.countryId) return of([]);
    return this.maintopicsOnlineService
      .getMaintopics(params)
      .pipe(this.onDevice((list) => this.maintopicsRepository.synchronize(list)));
  }
}

export const MaintopicsServiceToken = new InjectionToken<MaintopicsProxyService>('Maintopics Service', {
  providedIn: 'root',
  // Yields the same root instance as injecting the class itself.
  factory: () => inject(MaintopicsProxyService),
});
