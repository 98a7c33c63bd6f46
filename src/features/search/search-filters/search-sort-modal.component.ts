/*
 * Shows the possible orders of the results and answers with the one the user applies. A tap moves
 * a local selection, and the apply button tracks it and dismisses the modal with it.
 * SearchFiltersStore, which asked for the answer, then stores it; this component writes nothing
 * there.
 */
import { Component, ElementRef, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterOptionComponent } from '@/ui/widgets/filter-dialog/filter-option.component';
import { SEARCH_DEFAULT_SORTING, SearchSorting } from '../public/search-filters';

/**
 * Shown in this order. Each sorting may occur once, as the template tracks the rows by it.
 */
const OPTIONS = [
  { sorting: SearchSorting.RELEVANCE, textKey: 'SEARCH_FILTER.SORTING.RELEVANCE' },
  { sorting: SearchSorting.POPULARITY, textKey: 'SEARCH_FILTER.SORTING.POPULARITY' },
  { sorting: SearchSorting.NEWEST, textKey: 'SEARCH_FILTER.SORTING.NEWEST' },
];

/** Lets the user choose the order of the results. Open it with SearchFilterModalService. */
@Component({
  selector: 'app-search-sort-modal',
  imports: [ButtonComponent, FilterDialogPresentationComponent, FilterOptionComponent, TranslatePipe],
  template: `
    <app-filter-dialog-presentation headingKey="SEARCH_FILTER.SORTING.SORT_BY" showCustomFooter (close)="close()">
      @for (option of options; track option.sorting) {
        <button
          appFilterOption
          [isSelected]="option.sorting === selectedSorting()"
          (click)="selectedSorting.set(option.sorting)"
        >
          {{ option.textKey | translate }}
          @if (option.sorting === defaultSorting) {
            - {{ 'SEARCH_FILTER.DEFAULT_HINT' | translate }}
          }
        </button>
      }
      <button class="apply" type="button" uiButton custom-footer-content (click)="applySelectedSortOption()">
        {{ 'SEARCH_FILTER.SORTING.APPLY' | translate }}
      </button>
    </app-filter-dialog-presentation>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
    .apply {
      width: 100%;
    }
  `,
})
export class SearchSortModalComponent {
  readonly currentSortOption = input<SearchSorting>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly options = OPTIONS;
  protected readonly defaultSorting = SEARCH_DEFAULT_SORTING;
  /**
   * Starts with the order that holds now, or the default if none was handed in. Taps overwrite it,
   * and a new input value would reset it.
   */
  protected readonly selectedSorting = linkedSignal(() => this.currentSortOption() ?? SEARCH_DEFAULT_SORTING);

  /**
   * Tracks even when the selection is the same as before. The event comes first, then the modal is
   * dismissed with the selection.
   */
  protected applySelectedSortOption(): void {
    this.analyticsService.trackEvent({
      action: 'search_sort_change',
      properties: { previouslySelected: this.currentSortOption(), newlySelected: [this.selectedSorting()] },
    });
    this.close(this.selectedSorting());
  }
  /**
   * Also called without an argument when the frame around the options is closed. The answer is
   * then undefined, and the store keeps its order, whatever was tapped before.
   */
  protected close(sorting?: SearchSorting): void {
    // Looks upwards from the host element for the modal; outside of an ion-modal nothing happens.
    void this.host.nativeElement.closest('ion-modal')?.dismiss(sorting);
  }
}
