/*
 * Opens the filter and sort dialogs as sheets and passes on what they are dismissed with. Both go
 * through one private method that loads the component on demand, creates the modal and waits for
 * its answer. SearchFiltersStore calls it and decides what to do with the answer; nothing is
 * stored here.
 */
import { Injectable, Type, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';
import { SearchFilters, SearchSorting } from '../public/search-filters';

export interface SearchFilterModalOptions {
  /** Those that hold until the user confirms others. */
  readonly oldFilters: SearchFilters;
  /** Those of the user who has chosen none. */
  readonly defaultFilters: SearchFilters;
}

/** Opens the dialogs of the bar above the results. Both answer with nothing when the user closes them. */
@Injectable({ providedIn: 'root' })
export class SearchFilterModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /**
   * The key in the props must match the input of the component, here options, which is required
   * there.
   */
  openSearchFilter(options: SearchFilterModalOptions): Promise<SearchFilters | undefined> {
    return this.open(
      () => import('./search-filter-modal.component').then((m) => m.SearchFilterModalComponent),
      { options },
      'SEARCH_FILTER.FILTERS',
    );
  }

  openSearchSort(currentSortOption: SearchSorting): Promise<SearchSorting | undefined> {
    return this.open(
      () => import('./search-sort-modal.component').then((m) => m.SearchSortModalComponent),
      { currentSortOption },
      'SEARCH_FILTER.SORTING.SORT_BY',
    );
  }

  /**
   * Answer is not checked at run time. It holds as long as the loaded component dismisses its
   * modal with a value of that type, so change both together.
   */
  private async open<Answer>(
    load: () => Promise<Type<unknown>>,
    componentProps: Readonly<Record<string, unknown>>,
    nameKey: string,
  ): Promise<Answer | undefined> {
    // Loading the component is part of the callback, so the whole way from the tap to the finished
    // modal runs under createForOneTap.
    const modal = await createForOneTap(async () =>
      this.modalController.create({
        ...AutoHeightSheetOptions,
        component: await load(),
        componentProps,
        htmlAttributes: { 'aria-label': this.translationService.get(nameKey) },
      }),
    );
    return presentForAnswer<Answer>(modal);
  }
}
