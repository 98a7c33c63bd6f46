/*
 * Lets the user edit a draft of the search filters, which lives in SearchFiltersStore and not in
 * this component. Each edit goes through one method that writes the draft back; the store then
 * counts anew, and the count returns as a signal that decides the label of the confirm button. The
 * filters that hold outside stay untouched until the dialog is dismissed with new ones. The
 * options supply the two sets to compare with: the old filters and the defaults.
 */
import { Component, ElementRef, TemplateRef, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { MaintopicSelectionClosingAction } from '@/features/studyset-creation/public/maintopic-selection';
import { MaintopicSelectionModalService } from '@/features/studyset-creation/public/maintopic-selection-modal.service';
import { MaintopicSelectionLocation } from '@/features/studyset-creation/public/studyset-creation.types';
import { MaintopicSelectionMode } from '@/models/pseudo-maintopics';
import { User } from '@/models/user';
import { isPupil } from '@/models/user-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterSelectComponent } from '@/ui/widgets/filter-dialog/filter-select.component';
import {
  BooleanSearchFilter,
  SearchFilters,
  areLanguageFiltersEqual,
  areMaintopicFiltersEqual,
  areSearchFiltersEqual,
} from '../public/search-filters';
import { SearchService } from '../public/search.service';
import { LanguageSelectionComponent } from './language-selection.component';
import { SearchFilterModalOptions } from './search-filter-modal.service';
import { SearchFiltersStore } from './search-filters.store';

/**
 * Describes one switch: which filter it sets, what it is called, how it is tracked, and to which
 * of the two groups of users it is offered.
 */
interface BooleanField {
  readonly filter: BooleanSearchFilter;
  readonly textKey: string;
  readonly event: string;
  readonly isForPupils: boolean;
  /** From the profile; without it there is nothing to filter by. */
  readonly value: (user: User) => string | undefined;
}

const { BY_COURSE_OF_STUDIES, BY_STATE, BY_STUDYFIELD, BY_UNIVERSITY } = BooleanSearchFilter;
/**
 * The order here is the order in which the switches are offered. The first three are for users who
 * are not pupils, the last one is for pupils.
 */
const FIELDS: readonly BooleanField[] = [
  {
    filter: BY_UNIVERSITY,
    textKey: 'SUBJECT_SEARCH.UNIVERSITY_FILTER_TEXT',
    event: 'change_filter_uni',
    isForPupils: false,
    value: ({ universityName }) => universityName,
  },
  {
    filter: BY_COURSE_OF_STUDIES,
    textKey: 'SUBJECT_SEARCH.COURSE_OF_STUDIES_FILTER_TEXT',
    event: 'change_filter_course',
    isForPupils: false,
    value: ({ courseOfStudiesName }) => courseOfStudiesName,
  },
  {
    filter: BY_STUDYFIELD,
    textKey: 'SUBJECT_SEARCH.STUDYFIELD_FILTER_TEXT',
    event: 'change_filter_studyfield',
    isForPupils: false,
    value: ({ studyFieldName }) => studyFieldName,
  },
  {
    filter: BY_STATE,
    textKey: 'SUBJECT_SEARCH.STATE_FILTER_TEXT',
    event: 'change_filter_state',
    isForPupils: true,
    value: ({ stateName }) => stateName,
  },
];

/**
 * The highest number that still gets the plain label: 999 does, 1000 gets the one for more.
 */
const MAX_SHOWN_COUNT = 999;

/** Lets the user choose what is searched in. Open it with `SearchFiltersStore.openFilterModal`, which counts along. */
@Component({
  selector: 'app-search-filter-modal',
  imports: [
    FilterDialogPresentationComponent,
    FilterSelectComponent,
    LanguageSelectionComponent,
    SlideToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './search-filter-modal.component.html',
  styleUrl: './search-filter-modal.component.css',
})
export class SearchFilterModalComponent {
  readonly options = input.required<SearchFilterModalOptions>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly maintopicSelectionModalService = inject(MaintopicSelectionModalService);
  private readonly searchFiltersStore = inject(SearchFiltersStore);
  private readonly searchService = inject(SearchService);
  private readonly translationService = inject(TranslationService);

  protected readonly BooleanSearchFilter = BooleanSearchFilter;
  protected readonly isLoadingFilterCount$ = this.searchFiltersStore.isLoadingFilterCount$;
  /**
   * The store's draft itself, not a copy: what is written to it shows here and starts the
   * counting.
   */
  protected readonly filters = this.searchFiltersStore.temporaryFilters;
  /**
   * The page laid over the filters; null stands for none.
   */
  protected readonly subPage = signal<TemplateRef<unknown> | null>(null);
  protected readonly user = toSignal(inject(UserStoreFacade).user$);
  /**
   * False as well while the user is not known yet.
   */
  protected readonly isPupil = computed(() => !!this.user() && isPupil(this.user()!));

  /** A filter stays on offer that is on, whatever the profile says by now. */
  protected readonly fields = computed(() => {
    const user = this.user();
    if (!user) return [];
    // A switch needs the right group and a non-empty profile value, or a filter that was on at
    // opening. A user who is no pupil and has just a university gets that one switch, plus
    // BY_STATE if it was among the old filters. The old filters are asked and not the draft, so a
    // switch does not vanish under the finger when it is turned off.
    return FIELDS.map((field) => ({ ...field, name: field.value(user) })).filter(
      ({ filter, isForPupils, name }) =>
        (isForPupils === this.isPupil() && name) || this.options().oldFilters.booleanFilters.includes(filter),
    );
  });

  /**
   * Compares with the defaults of the user, not with the filters at opening: a choice made long
   * ago still counts as a deviation.
   */
  protected readonly hasDefaultLanguages = computed(() =>
    areLanguageFiltersEqual(this.filters().languages, this.options().defaultFilters.languages),
  );
  protected readonly hasDefaultMaintopics = computed(() =>
    areMaintopicFiltersEqual(this.filters().maintopics, this.options().defaultFilters.maintopics),
  );
  protected readonly isDefaultFilter = computed(() =>
    areSearchFiltersEqual(this.filters(), this.options().defaultFilters),
  );
  protected readonly languageNames = computed(() => this.namesOf(this.filters().languages));
  protected readonly maintopicNames = computed(() => this.namesOf(this.filters().maintopics));

  protected readonly count = this.searchFiltersStore.numberOfResultsForTempFilters;
  protected readonly confirmKey = computed(() => {
    // An unknown count must be told apart from 0, so undefined is checked first. Undefined gives
    // the neutral label, 0 the one for no exact matches, 1 to 999 the number and 1000 or more the
    // last one.
    const count = this.count();
    if (count === undefined) return 'FILTER.APPLY';
    if (!count) return 'SEARCH_FILTER.SHOW_NO_EXACT_MATCHES';
    return count > MAX_SHOWN_COUNT
      ? 'SEARCH_FILTER.SHOW_NUMBER_OF_RESULTS_MORE_THAN_1K'
      : 'SEARCH_FILTER.SHOW_NUMBER_OF_RESULTS';
  });

  protected isOn(filter: BooleanSearchFilter): boolean {
    return this.filters().booleanFilters.includes(filter);
  }

  /**
   * Tracks the new state of a switch and writes it to the draft. Turning off the university also
   * takes the course of studies away, except for pupils.
   */
  protected onFilterChange({ filter, event }: BooleanField, isOn: boolean): void {
    this.analyticsService.trackEvent({ action: event, properties: { filter: isOn, page: 'studyset_search' } });
    // The filter is taken out first in either case, so turning on one that is already on does not
    // list it twice.
    const others = this.filters().booleanFilters.filter((other) => other !== filter);
    const booleanFilters = isOn ? [...others, filter] : others;
    // A course of studies is one of a university
    const loses = filter === BY_UNIVERSITY && !isOn && !this.isPupil();
    // From [BY_UNIVERSITY, BY_COURSE_OF_STUDIES, BY_STATE], turning off the university first
    // leaves the last two, and then BY_STATE alone. Turning the university on again does not bring
    // the course back.
    this.edit({ booleanFilters: loses ? others.filter((other) => other !== BY_COURSE_OF_STUDIES) : booleanFilters });
  }

  /** Pages that were left without confirming hand over nothing. */
  protected closeLanguages(languages: SearchFilters['languages'] | undefined): void {
    // The page closes in both cases; the draft changes if a list came back.
    this.subPage.set(null);
    if (languages) this.edit({ languages });
  }

  /**
   * The topics are chosen in a dialog of another feature, which starts from those in the draft.
   */
  protected showMaintopicSelection(): void {
    const { maintopics } = this.filters();
    this.analyticsService.trackEvent({
      action: 'subject_search_maintopic_filter_open',
      properties: this.searchService.getEventPropertiesForMaintopicsFilter(maintopics),
    });
    this.maintopicSelectionModalService
      .show({
        initialSelection: maintopics,
        showHeader: true,
        requiresConfirmation: true,
        canEdit: true,
        maintopicSelectionMode: MaintopicSelectionMode.ALL_AND_MINE_SELECTABLE,
        location: MaintopicSelectionLocation.STUDYSET_SEARCH,
      })
      .subscribe((result) => {
        // Both conditions are needed: a selection that comes with another closing action is
        // dropped, and the draft keeps its topics.
        if (result?.closingAction === MaintopicSelectionClosingAction.CONFIRM && result.selectedMaintopics)
          this.edit({ maintopics: result.selectedMaintopics });
      });
  }

  /**
   * Resets the draft alone. The dialog stays open, and the user still has to confirm.
   */
  protected onClearFilters(): void {
    this.edit(this.options().defaultFilters);
  }
  /**
   * Dismisses the ion-modal around this component. The argument becomes the answer that
   * openFilterModal waits for; without one it is undefined and the old filters stay.
   */
  protected close(filters?: SearchFilters): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss(filters);
  }

  /**
   * The one way from here into the draft. It builds a new object from the current draft, so the
   * parts not named in the changes are kept and the store sees a new value.
   */
  private edit(changes: Partial<SearchFilters>): void {
    this.searchFiltersStore.setTemporaryFilters({ ...this.filters(), ...changes });
  }

  /**
   * Sorting is done on the array that map has just made, so the order of the records in the draft
   * stays as it is. An empty list gives an empty string.
   */
  private namesOf(records: readonly unknown[]): string {
    return records
      .map((record) => this.translationService.getLocalizedProperty(record, LocalizedPropertyName.NAME))
      .sort((a, b) => this.translationService.localeCompare(a, b))
      .join(', ');
  }
}
