/*
 * Builds one list of options for the search field out of four sources: subjects, earlier searches,
 * recommended studysets and completions. Each new text starts a request whose answer is stored
 * together with that text, and searchBarOptions is computed anew from this state, the subjects and
 * the current text. Because the text changes before its answer arrives, the list compares the two
 * and filters what is outdated. The tracking counts the same computed list, so it reports what was
 * on offer and not all that was received.
 */
import { Injectable, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ComponentStore } from '@ngrx/component-store';
import { Observable, catchError, filter, map, of, skip, switchMap, take, tap } from 'rxjs';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { shuffle } from '@/core/util/lists';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { Maintopic, getMaintopicEventName } from '@/models/maintopic';
import { AnalyticsService } from '@/session/analytics.service';
import { SearchBarOption, SearchBarOptionType } from '../public/search-bar-option';
import { SearchPageStore } from '../public/search-page.store';
import { SearchTrackingService } from '../public/search-tracking.service';
import { SearchService } from '../public/search.service';

interface SearchSuggestionsState {
  /** Of the makers' own, in an order that changes with each visit. */
  readonly suggestions: readonly SearchBarOption[];
  /**
   * Held in full and cut to MAX_HISTORY only for display, so that a removed item makes room for
   * the next one.
   */
  readonly history: readonly SearchBarOption[];
  readonly autocompletion: readonly SearchBarOption[];
  /** The text to which history and completions belong. */
  readonly answeredText: string | undefined;
  /**
   * True from the arrival of a text until its answer; trackFocus waits for it to become false.
   */
  readonly isLoadingSuggestions: boolean;
}

const MAX_MAINTOPICS = 3;
const MAX_HISTORY = 3;
const MAX_OPTIONS = 10;

const { AUTOCOMPLETE, HISTORY, MAINTOPIC, SUGGESTION } = SearchBarOptionType;

/** What the list below the search field offers for the text in it. */
@Injectable()
export class SearchSuggestionsStore extends ComponentStore<SearchSuggestionsState> {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly searchPageStore = inject(SearchPageStore);
  private readonly searchService = inject(SearchService);
  private readonly searchTrackingService = inject(SearchTrackingService);
  private readonly translationService = inject(TranslationService);

  private readonly isPupil = toSignal(this.searchPageStore.isPupil$);
  /**
   * Empty until the subjects are loaded. As a signal it makes searchBarOptions run again when they
   * arrive.
   */
  private readonly maintopics = toSignal(this.maintopicsStoreFacade.allMaintopics$, { initialValue: [] });
  private readonly lowerCaseText = computed(() => this.searchPageStore.suggestionSearchText().toLocaleLowerCase());

  /**
   * The order here decides what survives the limit. Subjects and earlier searches take up to three
   * places each, then come studysets, and completions get the rest: after 3, 3 and 1, three are
   * left. An empty text is the beginning of every name, so it lets all studysets through but no
   * subjects.
   */
  readonly searchBarOptions = computed(
    () => {
      const { autocompletion, history, suggestions } = this.state();
      const text = this.lowerCaseText();
      return [
        ...this.findMaintopics(text),
        ...this.withoutOutdated(history).slice(0, MAX_HISTORY),
        ...suggestions.filter(({ value }) => value.toLocaleLowerCase().startsWith(text)),
        ...this.withoutOutdated(autocompletion),
      ].slice(0, MAX_OPTIONS);
    },
    { equal: haveSameValues },
  );

  private readonly fetchSuggestions = this.effect<string>((searchText$) =>
    searchText$.pipe(
      tap(() => this.patchState({ isLoadingSuggestions: true })),
      // The answer to an older text must not come after that to a newer one
      switchMap((answeredText) =>
        this.searchService.getSearchSuggestions(answeredText).pipe(
          tap(({ autocompletions, searchHistory }) =>
            this.patchState({
              answeredText,
              autocompletion: autocompletions.map((value) => ({ type: AUTOCOMPLETE, value })),
              history: searchHistory.map((value) => ({ type: HISTORY, value })),
              isLoadingSuggestions: false,
            }),
          ),
        ),
      ),
    ),
  );

  /**
   * Each emission fetches and shuffles anew, and an unfinished fetch is dropped. The emitted value
   * itself is not used.
   */
  private readonly fetchOriginals = this.effect<void>((signals$) =>
    signals$.pipe(
      switchMap(() => this.getOriginals()),
      tap((suggestions) => this.patchState({ suggestions })),
    ),
  );

  /**
   * Waits until no answer is outstanding, so that the counts do not describe a half-filled list. A
   * further focus in the meantime replaces the waiting one, and take(1) keeps later answers from
   * being tracked as another focus.
   */
  private readonly trackFocus = this.effect<boolean>((focuses$) =>
    focuses$.pipe(
      switchMap(() =>
        this.select((state) => state.isLoadingSuggestions).pipe(
          filter((isLoading) => !isLoading),
          take(1),
        ),
      ),
      tap(() =>
        this.searchTrackingService.trackSearchInputFocused({
          search: this.searchPageStore.suggestionSearchText(),
          ...this.countOptions(),
        }),
      ),
    ),
  );

  constructor() {
    super({
      suggestions: [],
      history: [],
      autocompletion: [],
      answeredText: undefined,
      isLoadingSuggestions: false,
    });
    // The effects are fields, which are set up after super and before this line. Each of them
    // stays subscribed until the store is destroyed.
    this.fetchSuggestions(this.searchPageStore.suggestionSearchText$);
    this.fetchOriginals(this.searchPageStore.maintopicsForStudysetSuggestions$);
    // The first value is passed over and only true goes on, so losing the focus tracks nothing.
    this.trackFocus(this.searchPageStore.isSearchbarFocused$.pipe(skip(1), filter(Boolean)));
  }

  /** At once, whatever the server says. */
  removeHistoryItem({ value }: SearchBarOption): void {
    // Compares the value alone, so the type of the given option does not matter.
    this.patchState(({ history }) => ({ history: history.filter((option) => option.value !== value) }));
    this.searchService.deleteUserSearchHistoryItem(value).subscribe();
  }

  /**
   * The lists and counts are taken from searchBarOptions at the time of the call, so call it
   * before the choice changes the text. The studysetId is left out of the event when the option
   * has none.
   */
  trackSelectItem({ maintopic, studysetId, type, value }: SearchBarOption, searchTab: string, index: number): void {
    const valuesOf = (wanted: SearchBarOptionType) =>
      this.searchBarOptions()
        .filter((option) => option.type === wanted)
        .map((option) => option.value);
    this.analyticsService.trackEvent({
      // Known under this name, with the blank
      action: 'search_suggestion_item_click ',
      properties: {
        value,
        type,
        maintopicName: getMaintopicEventName(maintopic),
        index,
        searchTab,
        ...this.countOptions(),
        historyItems: valuesOf(HISTORY),
        autocompleteItems: valuesOf(AUTOCOMPLETE),
        suggestionItems: valuesOf(SUGGESTION),
        subjects: valuesOf(MAINTOPIC),
        ...(studysetId && { studysetId }),
      },
    });
  }

  /**
   * Counts after the limits: of four earlier searches received, at most three are counted.
   */
  private countOptions() {
    const count = (type: SearchBarOptionType) =>
      this.searchBarOptions().filter((option) => option.type === type).length;
    return {
      historyCount: count(HISTORY),
      autocompleteCount: count(AUTOCOMPLETE),
      suggestionCount: count(SUGGESTION),
      subjectCount: count(MAINTOPIC),
    };
  }

  /** Until the answer to the text in the field is there, what still fits of the one before stands in for it. */
  private withoutOutdated(options: readonly SearchBarOption[]): readonly SearchBarOption[] {
    const text = this.lowerCaseText();
    // An answer to this very text passes unfiltered, as completions need not contain what was
    // typed. Before the first answer answeredText is undefined, which equals no text.
    if (this.state().answeredText?.toLocaleLowerCase() === text) return options;
    // After the answer to "me", typing "mem" keeps "memory" and drops "metal".
    return options.filter(({ value }) => value.toLocaleLowerCase().includes(text));
  }

  /** Those that begin with the text come before those that only hold it. English names count in every language. */
  private findMaintopics(text: string): SearchBarOption[] {
    // Every name would begin with an empty text. Until isPupil$ has emitted, the user does not
    // count as a pupil.
    if (!text || !this.isPupil()) return [];
    const nameOf = (maintopic: Maintopic) =>
      this.translationService.getLocalizedProperty(maintopic, LocalizedPropertyName.NAME);
    // Sorted before the filtering, which keeps the order, so that each group below is sorted by
    // the names the user sees.
    const sorted = this.translationService.sortListByLocalizedProperty(this.maintopics(), LocalizedPropertyName.NAME);
    const find = (getName: (maintopic: Maintopic) => string, fits: (name: string) => boolean) =>
      sorted.filter((maintopic) => fits(getName(maintopic).toLocaleLowerCase()));
    const found = [nameOf, getMaintopicEventName].map((getName) => ({
      beginning: find(getName, (name) => name.startsWith(text)),
      holding: find(getName, (name) => name.includes(text)),
    }));
    // A name that begins with the text also holds it, so subjects turn up several times. The Set
    // keeps the first place of each, which is its best one, and only then is the list cut to
    // three.
    return [...new Set([...found.flatMap(({ beginning }) => beginning), ...found.flatMap(({ holding }) => holding)])]
      .slice(0, MAX_MAINTOPICS)
      .map((maintopic) => ({ type: MAINTOPIC, value: getMaintopicEventName(maintopic), maintopic }));
  }

  /**
   * The subject is looked up when the answer arrives and stays undefined if its id is not among
   * those loaded.
   */
  private getOriginals(): Observable<SearchBarOption[]> {
    return this.searchService.getRecommendedOriginals().pipe(
      map((originals) =>
        shuffle(originals).map(({ id, maintopicId, name }) => ({
          type: SUGGESTION,
          value: name,
          studysetId: id,
          maintopic: this.maintopics().find((maintopic) => maintopic.id === maintopicId),
        })),
      ),
      catchError((error: Partial<Error>) => {
        console.error('Error when getting the search suggestions', error.message);
        // Caught inside the inner stream, so a failure costs only this one fetch and
        // fetchOriginals keeps listening.
        return of([]);
      }),
    );
  }
}

/**
 * Lets the computed list keep its old array when type and value agree at each position, so its
 * readers are not run again for an answer that changes nothing. Other properties are not compared.
 */
function haveSameValues(a: readonly SearchBarOption[], b: readonly SearchBarOption[]): boolean {
  return a.length === b.length && a.every(({ type, value }, i) => type === b[i]?.type && value === b[i].value);
}
