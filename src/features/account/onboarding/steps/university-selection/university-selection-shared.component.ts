/*
 * Loads the universities of the selected country once, then filters them by the text of a search
 * control that the parent binds to its own search bar. Each search replaces the list, appends an
 * entry for "other" and starts again with one page. Scrolling only reveals more of what is already
 * in memory. A choice is tracked and then stored, which continues the onboarding.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { Observable, map, of, startWith, switchMap, take } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { UniversityService } from '@/data/api/universities/university.service';
import { UNIVERSITY_OTHER_ID, University } from '@/models/university';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { InfiniteScrollComponent } from '@/ui/kit/infinite-scroll/infinite-scroll.component';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { ListRetryComponent } from '../../list-retry/list-retry.component';
import { OfferedListsService } from '../../list-retry/offered-lists.service';
import { OnboardingTrackingService } from '../../onboarding-tracking.service';
import { OnboardingStore } from '../../../public/onboarding.store';

/** A country may have thousands. */
const PAGE_SIZE = 50;

/** The universities of the user's country, to choose one from. */
@Component({
  selector: 'app-university-selection-shared',
  imports: [
    ColoredIconLabelComponent,
    InfiniteScrollComponent,
    ListOptionComponent,
    ListRetryComponent,
    SelectionListComponent,
    ListStateComponent,
    TranslatePipe,
  ],
  providers: [OfferedListsService],
  templateUrl: './university-selection-shared.component.html',
})
export class UniversitySelectionSharedComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly offeredListsService = inject(OfferedListsService);
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly onboardingTrackingService = inject(OnboardingTrackingService);
  private readonly translationService = inject(TranslationService);
  private readonly universityService = inject(UniversityService);

  /** Enabled once there is something to search. */
  readonly searchControl = new FormControl({ value: '', disabled: true }, { nonNullable: true });

  /**
   * Added after filtering and sorting, so it comes last and can be chosen even when nothing
   * matches. Having no courses, it leads students in Germany to the default steps.
   */
  private readonly otherUniversity: University = {
    id: UNIVERSITY_OTHER_ID,
    name: this.translationService.get('ONBOARDING.UNIVERSITY.OTHER'),
    alternativeNames: [],
    hasCourses: false,
  };
  /**
   * Undefined until the first result arrives, which is different from a list without matches: that
   * one still holds the "other" entry.
   */
  protected readonly universities = signal<readonly University[] | undefined>(undefined);
  private readonly displayedItemsCount = signal(PAGE_SIZE);
  protected readonly displayedUniversities = computed(() => this.universities()?.slice(0, this.displayedItemsCount()));
  /**
   * With 120 matches and the "other" entry there are 121 items. The limit goes 50, 100, 150, and
   * scrolling for more ends at 150 because that is no longer below 121.
   */
  protected readonly isInfiniteScrollEnabled = computed(
    () => this.displayedItemsCount() < (this.universities()?.length ?? 0),
  );
  private readonly infiniteScroll = viewChild(InfiniteScrollComponent);

  constructor() {
    this.loadUniversities()
      .pipe(
        switchMap((universities) => {
          // The control stays disabled while the list is missing. Enabling a control normally
          // emits a value change, which is suppressed here because startWith below already
          // triggers the first search.
          if (!this.offeredListsService.areMissing()) this.searchControl.enable({ emitEvent: false });
          return this.searchControl.valueChanges.pipe(
            startWith(''),
            map((text) => this.search(universities, text)),
          );
        }),
        takeUntilDestroyed(),
      )
      .subscribe((found) => {
        this.universities.set([...found, this.otherUniversity]);
        // A longer limit left from earlier scrolling would otherwise carry over to the new
        // results.
        this.displayedItemsCount.set(PAGE_SIZE);
        // The scroll area may not be rendered yet when the first list arrives, hence the optional
        // call.
        this.infiniteScroll()?.scrollToTop();
      });
  }

  /**
   * Nothing is fetched, so the scroll component can be told at once that loading is complete.
   */
  protected showMore(infiniteScroll: InfiniteScrollComponent): void {
    this.displayedItemsCount.update((count) => count + PAGE_SIZE);
    infiniteScroll.complete();
  }

  protected continue(university: University): void {
    this.onboardingTrackingService.trackUniversitySelection(university);
    this.onboardingStore.patchUserSelectionAndContinue({ university });
  }

  /**
   * Takes the selection as it is now; later changes to it do not reload the list. Without a
   * country the list is empty, which leaves only the "other" entry.
   */
  private loadUniversities(): Observable<readonly University[]> {
    return this.onboardingStore.userSelection$.pipe(
      take(1),
      switchMap(({ countryId }) => (countryId ? this.universityService.getUniversitiesByCountry(countryId) : of([]))),
      this.offeredListsService.orRetry<readonly University[]>([]),
    );
  }

  /**
   * An empty term is contained in every name, so it finds all. The term " Tech " becomes "tech"
   * and also matches alternative names.
   */
  private search(universities: readonly University[], text: string): University[] {
    const searchTerm = text.trim().toLowerCase();
    const found = universities.filter(({ name, alternativeNames = [] }) =>
      [name, ...alternativeNames].some((candidate) => candidate.toLowerCase().includes(searchTerm)),
    );
    this.analyticsService.trackEvent({
      action: 'onboarding_filter_universities',
      properties: { searchTerm: text, results: found.length },
    });
    // Sorting in place is fine here because filter has made a new array; the loaded list keeps its
    // order.
    return found.sort((a, b) => this.translationService.localeCompare(a.name, b.name));
  }
}
