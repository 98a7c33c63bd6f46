/*
 * Drives the studysets tab of the search: it offers the store's results to the list and reports
 * result count and loading state outward, labelled with the tab. The input for visibility is
 * handed to the store, which does the fetching and keeps the results. The list is given as ids,
 * which a map leads back to studyset and position, while one reserved id stands for the creation
 * prompt. Sightings of cards pass through one handler that drops those that do not count.
 */
import {
  Component,
  DestroyRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { IsVisibleDirective, VisibilityChange } from '@/ui/widgets/is-visible.directive';
import { ListEndComponent } from '@/ui/widgets/list-end/list-end.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { LongListItemDirective } from '@/ui/widgets/long-list/long-list-item.directive';
import { LongListComponent } from '@/ui/widgets/long-list/long-list.component';
import { SearchTab } from '../public/search-tab';
import { QloAdvertModalService } from '../qlo-advert/qlo-advert-modal.service';
import { SearchFiltersComponent } from '../search-filters/search-filters.component';
import { AllSearchResultsButtonComponent } from './all-search-results-button.component';
import { CreateStudysetPromptComponent } from './create-studyset-prompt.component';
import { NoStudysetsSearchResultsComponent } from './no-studysets-search-results.component';
import { SearchResultStudysetCardComponent } from './search-result-studyset-card.component';
import { StudysetFromSearchService } from './studyset-from-search.service';
import { StudysetSearchStore } from './studyset-search.store';
import { UniSelectionPromptComponent } from './uni-selection-prompt.component';

const tab = SearchTab.STUDYSETS;
/** So many results come before the offer to create what was not among them. */
const RESULTS_BEFORE_PROMPT = 8;
/**
 * Stands among the studyset ids to mark the place of the prompt, so no real studyset may have it.
 */
const CREATION_PROMPT_ID = 0;
/** In milliseconds: what the page shows while it builds itself up, nobody has seen yet. */
const BUILDING_TIME = 50;

@Component({
  selector: 'app-studyset-search',
  imports: [
    AllSearchResultsButtonComponent,
    CreateStudysetPromptComponent,
    IonContent,
    IsVisibleDirective,
    ListEndComponent,
    ListStateComponent,
    LongListComponent,
    LongListItemDirective,
    NoStudysetsSearchResultsComponent,
    SearchFiltersComponent,
    SearchResultStudysetCardComponent,
    SpinnerComponent,
    TranslatePipe,
    UniSelectionPromptComponent,
  ],
  templateUrl: './studyset-search.component.html',
  styleUrl: './studyset-search.component.css',
})
export class StudysetSearchComponent {
  protected readonly store = inject(StudysetSearchStore);
  protected readonly qloAdvertModalService = inject(QloAdvertModalService);
  private readonly studysetFromSearchService = inject(StudysetFromSearchService);
  private readonly content = viewChild.required(IonContent);
  /**
   * performance.now() is monotonic, so a change of the system clock cannot distort the time since
   * construction.
   */
  private readonly builtAt = performance.now();

  /** Whether the user sees the tab. */
  readonly studysetSearchActive = input(false, { transform: booleanAttribute });
  readonly resultCountChange = outputFromObservable(
    toObservable(this.store.resultCount).pipe(map((count) => ({ tab, count }))),
  );
  readonly isLoading = outputFromObservable(
    toObservable(this.store.isSearching).pipe(map((isLoading) => ({ tab, isLoading }))),
  );
  /** The user wants to see all results. */
  readonly resetFilterClick = output();

  protected readonly SearchTab = SearchTab;
  protected readonly CREATION_PROMPT_ID = CREATION_PROMPT_ID;
  protected readonly searchText = computed(() => this.store.params().searchText);
  /**
   * The index is the place among the results, without the prompt: the studyset right after the
   * prompt has index 8, though it is the tenth entry of ids. A Map keeps the order of insertion,
   * on which ids relies.
   */
  protected readonly resultsById = computed(
    () => new Map(this.store.studysets().map((studyset, index) => [studyset.id, { studyset, index }])),
  );
  protected readonly ids = computed(() => {
    const ids = [...this.resultsById().keys()];
    // With 7 results there is no prompt in the list, with 8 it comes last, with 20 it is the ninth
    // entry.
    if (ids.length >= RESULTS_BEFORE_PROMPT && this.store.showCreateStudysetButton())
      ids.splice(RESULTS_BEFORE_PROMPT, 0, CREATION_PROMPT_ID);
    return ids;
  });
  protected readonly otherIds = computed(() => this.store.studysetsWithoutFilters().studysets.map(({ id }) => id));

  constructor() {
    inject(AnalyticsService).trackPageView('SubjectSearch');
    // The store is provided in root and outlives this component, so it has to be told when the tab
    // is hidden as well as when it is shown.
    effect(() => this.store.setIsActive(this.studysetSearchActive()));
    // When the connection is back, the view is built anew and searches again
    inject(DestroyRef).onDestroy(() => this.store.setIsActive(false));
    // Runs when a search ends, so that a new list is seen from its start; the 0 makes it a jump
    // without animation.
    effect(() => {
      if (!this.store.isSearching()) void this.content().scrollToTop(0);
    });
  }

  protected onStudysetEnteredViewport({ element, isVisible }: VisibilityChange, id: number): void {
    const result = this.resultsById().get(id);
    // Drops what is no real sighting: an id without a result, such as that of the prompt, a card
    // leaving the view, old results during a new search, and the first moments. At 30 ms nothing
    // is tracked, at 50 ms it is.
    if (!result || !isVisible || this.store.isSearching() || performance.now() - this.builtAt < BUILDING_TIME) return;
    this.store.trackStudysetImpression(result);
    // Stands behind the checks above, so the modal is tied to a card in view, and to the first
    // original studyset of the list alone.
    if (id === this.store.firstQloId()) void this.qloAdvertModalService.showOnFirstSight(this.content(), element);
  }

  protected createStudyset(): void {
    this.studysetFromSearchService.create(this.store.params());
  }
}
