/*
 * Fetches the flashcards for an empty search ahead of time and keeps the latest answer for whoever
 * subscribes later. A change of the user's country or main topics, or of the search criteria,
 * starts a new request and abandons the one under way.
 */
import { Injectable, inject } from '@angular/core';
import { ReplaySubject, concat, distinctUntilChanged, of, switchMap } from 'rxjs';
import { haveSameElements } from '@/core/util/lists';
import { filterDefined } from '@/core/util/stream-operators';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FlashcardSearchService } from './flashcard-search.service';
import { injectPrefetchCriteria, toPrefetchParams } from './prefetch-criteria';
import { FlashcardSearchResponse } from './search-results';

/** Has flashcards ready when the user opens the search. */
@Injectable({ providedIn: 'root' })
export class FlashcardRecommendationsService {
  private readonly flashcardSearchService = inject(FlashcardSearchService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  /**
   * Created as a field because the function injects services, which works only while the class is
   * being constructed.
   */
  private readonly criteria$ = injectPrefetchCriteria();

  private readonly response$ = new ReplaySubject<FlashcardSearchResponse | undefined>(1);
  /** Silent while they are on their way. */
  readonly recommendedFlashcardsResponse$ = this.response$.pipe(filterDefined());

  init(): void {
    // Each call would add a further subscription with requests of its own, so one call is enough.
    // The undefined sent ahead of each request replaces the stored answer, so late subscribers do
    // not get cards for the old criteria.
    this.userStoreFacade.userAvailable$
      .pipe(
        distinctUntilChanged(
          (previous, user) =>
            previous.countryId === user.countryId && haveSameElements(previous.maintopicIds, user.maintopicIds),
        ),
        switchMap(() => this.criteria$),
        switchMap((criteria) =>
          concat(of(undefined), this.flashcardSearchService.searchFlashcards(toPrefetchParams(criteria))),
        ),
      )
      .subscribe(this.response$);
  }
}
