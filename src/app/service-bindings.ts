import { Provider, injectAsync } from '@angular/core';
import { defer, switchMap } from 'rxjs';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { TargetMarketProvider } from '@/core/config/markets';
import { NavigationBaseService } from '@/core/navigation/navigation-base.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { TargetMarketService } from '@/session/target-market.service';
import { SynchronizationBaseService } from '@/data/device/synchronization-base.service';
import { SyncInfoBaseService } from '@/ui/widgets/offline-disclaimer/sync-info-base.service';

/**
 * Which service answers where a lower layer asks for an abstract base of its own. Only what the start needs anyway is
 * imported here; `useClass` would make a second instance beside the one that is injected by its class.
 */
export const serviceBindings: Provider[] = [
  { provide: AnalyticsBaseService, useExisting: AnalyticsService },
  { provide: NavigationBaseService, useExisting: NavigationService },
  { provide: TargetMarketProvider, useExisting: TargetMarketService },
  { provide: SyncInfoBaseService, useFactory: injectSyncInfoLazily },
  {
    provide: SynchronizationBaseService,
    useFactory: () =>
      injectLazily<SynchronizationBaseService>(() =>
        import('@/session/sync/synchronization.service').then((m) => m.SynchronizationService),
      ),
  },
];

function injectSyncInfoLazily(): SyncInfoBaseService {
  const getService = injectAsync(() => import('@/data/device/sync-info.service').then((m) => m.SyncInfoService));
  return {
    hasSynchronizedStudysets$: defer(getService).pipe(switchMap((service) => service.hasSynchronizedStudysets$)),
    isSynchronized: async (studysetId) => (await getService()).isSynchronized(studysetId),
  };
}
