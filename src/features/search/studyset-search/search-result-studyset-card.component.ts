/*
 * Shows one studyset from the search results as a clickable card and handles what a user can do on
 * it: open it or change its favourite mark. The result passed in is a snapshot, so the card
 * follows the store's copy of the same studyset and lays the fields that may have changed over it.
 * Both actions are reported to search tracking first, from one shared description of the hit.
 */
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { StudysetCardFavoriteSectionComponent } from '@/features/library/public/studyset-card/studyset-card-favorite-section.component';
import { StudysetCardPresentationComponent } from '@/features/library/public/studyset-card/studyset-card-presentation.component';
import { StudysetFavoriteLocation } from '@/features/library/public/studyset-card/studyset-favorite-location';
import { Studyset } from '@/models/studyset';
import { NavigationService } from '@/session/navigation.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SearchEventLocation, SearchTrackingService } from '../public/search-tracking.service';

/** A studyset that was found. */
@Component({
  selector: 'app-search-result-studyset-card',
  imports: [StudysetCardFavoriteSectionComponent, StudysetCardPresentationComponent],
  template: `
    <app-studyset-card-presentation
      data-cy="search-result-studyset"
      [isClickable]="true"
      [showMaintopic]="showMaintopic()"
      [studyset]="current()"
      (cardClick)="open($event)"
    >
      <app-studyset-card-favorite-section
        header-details
        [studyset]="current()"
        (isFavoriteChange)="changeFavorite($event)"
      />
    </app-studyset-card-presentation>
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
})
export class SearchResultStudysetCardComponent {
  readonly studyset = input.required<Studyset>();
  readonly showMaintopic = input(false, { transform: booleanAttribute });
  readonly listIndex = input<number>();
  readonly searchText = input('');
  /**
   * Goes into the favourite event; opening a card is reported without it.
   */
  readonly location = input<SearchEventLocation>(SearchEventLocation.STUDYSETS);

  private readonly navigationService = inject(NavigationService);
  private readonly searchTrackingService = inject(SearchTrackingService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly utilsService = inject(UtilsService);

  /**
   * Going through the id means that a new object for the same studyset does not start the lookup
   * again, and switchMap drops the lookup for the previous id. Undefined until the store has
   * answered.
   */
  private readonly stored = toSignal(
    toObservable(computed(() => this.studyset().id)).pipe(
      switchMap((id) => this.studysetsStoreFacade.studysetByIdUnfiltered(id)),
    ),
  );
  /** Results are kept for long: meanwhile the user may have made it a favourite, here or elsewhere. */
  protected readonly current = computed((): Studyset => {
    // Both fields come from the same source, so that mark and count fit together.
    const { isFavorite, consumerCount } = this.stored() ?? this.studyset();
    // A copy, so the input object stays untouched. If the search said false and the store says
    // true, the card gets true, with all other fields still from the search.
    return { ...this.studyset(), isFavorite, consumerCount };
  });

  protected open(event: Event): void {
    // Keeps the click from reaching handlers on elements around the card.
    event.stopPropagation();
    this.searchTrackingService.trackSearchResultClick(this.describe());
    // With it the page has something to show at once
    if (!this.stored()) this.studysetsStoreFacade.setStudyset(this.studyset());
    void this.navigationService.navigateForwardToStudyset(this.studyset().id, 'search');
  }

  protected changeFavorite(isFavorite: boolean): void {
    this.searchTrackingService.trackSearchResultFavorizeClick({ ...this.describe(), location: this.location() });
    // Nothing is written to the card here: current changes when the store's copy or the input
    // does.
    this.studysetsService
      .markStudysetAsFavorite(this.current(), { isFavorite, location: StudysetFavoriteLocation.SEARCH })
      .subscribe({ error: (error: unknown) => this.utilsService.alertAboutError(error) });
  }

  /**
   * Takes the studyset as the search returned it, not as merged with the store.
   */
  private describe() {
    return {
      studyset: this.studyset(),
      listIndex: this.listIndex(),
      searchText: this.searchText(),
    };
  }
}
