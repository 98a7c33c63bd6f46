import { inject } from '@angular/core';
import { Observable, first, switchMap, take } from 'rxjs';
import { orElse } from '@/core/util/stream-operators';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { DefaultSearchFilters, SEARCH_FIRST_PAGE, SEARCH_PAGE_SIZE, SearchParams } from './search-filters';
import { DefaultSearchCriteria, SearchService } from './search.service';

/** What to fetch recommendations for, once a newcomer has answered the first questions, and again when it changes. */
export function injectPrefetchCriteria(): Observable<DefaultSearchCriteria> {
  const maintopicsProxyService = inject(MaintopicsProxyService);
  const searchService = inject(SearchService);
  return inject(OnboardingStoreToken).isRunning$.pipe(
    first((isRunning) => !isRunning),
    switchMap(() => maintopicsProxyService.fetchMaintopicsIfNecessary().pipe(orElse<void>(undefined), take(1))),
    switchMap(() => searchService.defaultSearchCriteria$),
  );
}

/** The search with which the page opens. */
export const toPrefetchParams = ({ languages }: DefaultSearchCriteria): SearchParams => ({
  searchText: '',
  searchFilters: { ...DefaultSearchFilters, languages },
  page: SEARCH_FIRST_PAGE,
  quantity: SEARCH_PAGE_SIZE,
});
