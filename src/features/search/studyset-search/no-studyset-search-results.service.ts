import { Injectable, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Observable, map, of, startWith, switchMap, withLatestFrom } from 'rxjs';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { getMaintopicEventName } from '@/models/maintopic';
import { isAllSubjectsSelection, isPseudoMaintopic } from '@/models/pseudo-maintopics';
import { Studyset } from '@/models/studyset';
import { PrefetchRecommendationsService } from '../public/prefetch-recommendations.service';
import { SearchParams } from '../public/search-filters';
import { StudysetSearchStore, hasOwnFilters } from './studyset-search.store';

interface Alternatives {
  /** Whether there are results without filters; otherwise these are recommendations. */
  readonly hasResultsWithoutFilters: boolean;
  readonly studysets: readonly Studyset[];
}

/** Finds what can be offered to somebody whose search has found nothing. */
@Injectable()
export class NoStudysetSearchResultsService {
  private readonly prefetchRecommendationsService = inject(PrefetchRecommendationsService);
  private readonly studysetSearchStore = inject(StudysetSearchStore);

  /** Undefined while nobody knows. None of them is a favourite: those the user has. */
  readonly alternatives = toSignal(
    toObservable(this.studysetSearchStore.params).pipe(
      switchMap((params) => this.find(params).pipe(startWith(undefined))),
      withLatestFrom(inject(StudysetsStoreFacade).favoriteStudysets$),
      map(([found, favorites]) => {
        const favoriteIds = new Set(favorites.map(({ id }) => id));
        const isNew = ({ id, isFavorite }: Studyset) => !isFavorite && !favoriteIds.has(id);
        return found && { ...found, studysets: found.studysets.filter(isNew) };
      }),
    ),
  );

  private find(params: SearchParams): Observable<Alternatives> {
    if (!hasOwnFilters(params.searchFilters)) return this.getRecommendations();
    return this.studysetSearchStore
      .searchWithoutFilters(toTextWithoutFilters(params))
      .pipe(
        switchMap(({ count, results }) =>
          count ? of({ hasResultsWithoutFilters: true, studysets: results }) : this.getRecommendations(),
        ),
      );
  }

  /** Nobody waits for them. */
  private getRecommendations(): Observable<Alternatives> {
    return this.prefetchRecommendationsService.recommendedSetsDto$.pipe(
      map(({ studysetDto }) => studysetDto.results),
      startWith([]),
      map((studysets) => ({ hasResultsWithoutFilters: false, studysets })),
    );
  }
}

/** Without a text, the name of the subject is the best one: "Physics" for "Physics (advanced)". */
function toTextWithoutFilters({ searchFilters: { maintopics }, searchText }: SearchParams): string {
  const [maintopic] = maintopics;
  if (searchText || isAllSubjectsSelection(maintopics) || isPseudoMaintopic(maintopic)) return searchText;
  return getMaintopicEventName(maintopic).replace(/\s*\([^)]*\)\s*/g, '');
}
