/*
 * Presents what NoStudysetSearchResultsService finds for the search that came up empty. The
 * service is provided here, so its lookup lives only as long as this component, while
 * StudysetSearchStore has to come from an injector above. The component changes no search itself
 * and passes the user's wishes on as outputs.
 */
import { Component, computed, inject, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { LongListItemDirective } from '@/ui/widgets/long-list/long-list-item.directive';
import { LongListComponent } from '@/ui/widgets/long-list/long-list.component';
import { SearchEventLocation } from '../public/search-tracking.service';
import { AllSearchResultsButtonComponent } from './all-search-results-button.component';
import { NoStudysetSearchResultsService } from './no-studyset-search-results.service';
import { SearchResultStudysetCardComponent } from './search-result-studyset-card.component';
import { StudysetSearchStore } from './studyset-search.store';

/** Stands in place of the results when there are none, and offers other studysets. */
@Component({
  selector: 'app-no-studysets-search-results',
  imports: [
    AllSearchResultsButtonComponent,
    ButtonComponent,
    ListStateComponent,
    LongListComponent,
    LongListItemDirective,
    SearchResultStudysetCardComponent,
    TranslatePipe,
  ],
  templateUrl: './no-studysets-search-results.component.html',
  styleUrl: './no-studysets-search-results.component.css',
  providers: [NoStudysetSearchResultsService],
})
export class NoStudysetsSearchResultsComponent {
  /** The user wants to make what was not found. */
  readonly triggerCreate = output();
  readonly showAllStudysets = output();

  /**
   * Undefined means not known yet, which differs from an empty list of studysets.
   */
  protected readonly alternatives = inject(NoStudysetSearchResultsService).alternatives;
  protected readonly SearchEventLocation = SearchEventLocation;
  private readonly params = inject(StudysetSearchStore).params;
  /**
   * In the same order as the studysets. It is empty both while they are unknown and when there are
   * none, so alternatives must tell these cases apart.
   */
  protected readonly ids = computed(() => this.alternatives()?.studysets.map(({ id }) => id) ?? []);
  protected readonly searchText = computed(() => this.params().searchText);
}
