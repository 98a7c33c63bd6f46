/*
 * Tests which suggestions are offered, in which order, and how they change while answers are
 * outstanding. The store is real, while its surroundings are fakes: typing feeds the text in, and
 * each request gets a Subject that the test answers when it likes. The language is German
 * throughout, so subjects are sorted and matched by their German names, though the options carry
 * the English ones.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Subject, of } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { provideTexts } from '@/core/i18n/texts.testing';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { Maintopic } from '@/models/maintopic';
import { AnalyticsService } from '@/session/analytics.service';
import { SearchBarOptionType } from '../public/search-bar-option';
import { SearchPageStore } from '../public/search-page.store';
import { SearchTrackingService } from '../public/search-tracking.service';
import { SearchService } from '../public/search.service';
import { splitByMatches } from './highlighted-text.component';
import { SearchSuggestionsStore } from './search-suggestions.store';

const subject = (id: number, en: string, de: string) => Maintopic.fromJson({ id, name_localized: { en, de } });
const subjects = [
  subject(1, 'German', 'Deutsch'),
  subject(2, 'Geography', 'Geografie'),
  subject(3, 'Biology', 'Biologie'),
  subject(4, 'Sociology', 'Soziologie'),
  subject(5, 'Geology', 'Geologie'),
];
const germanNameOf = (maintopic: unknown) => (maintopic as Maintopic).nameLocalized!['de']!;

describe('SearchSuggestionsStore', () => {
  // The text exists as a signal and as a stream, as the store reads both. They outlive a single
  // test, so beforeEach empties them.
  const text = signal('');
  const text$ = new BehaviorSubject('');
  let answers: Subject<unknown>[];
  let deletions: string[];
  let store: SearchSuggestionsStore;

  beforeEach(() => {
    [answers, deletions] = [[], []];
    type('');
    // Keeps one Subject for each request, so that a test can also answer an older one late.
    const getSearchSuggestions = () => {
      answers.push(new Subject());
      return answers.at(-1);
    };
    TestBed.configureTestingModule({
      providers: [
        SearchSuggestionsStore,
        provideTexts({
          getLocalizedProperty: germanNameOf,
          sortListByLocalizedProperty: (list) =>
            [...list].sort((a, b) => germanNameOf(a).localeCompare(germanNameOf(b))),
        }),
        { provide: AnalyticsService, useValue: new FakeAnalytics() },
        { provide: MaintopicsStoreFacade, useValue: { allMaintopics$: of(subjects) } },
        {
          provide: SearchPageStore,
          useValue: {
            suggestionSearchText: text,
            suggestionSearchText$: text$,
            isPupil$: of(true),
            isSearchbarFocused$: of(false),
            maintopicsForStudysetSuggestions$: of(undefined),
          },
        },
        { provide: SearchTrackingService, useValue: {} },
        {
          provide: SearchService,
          useValue: {
            getSearchSuggestions,
            getRecommendedOriginals: () => of(['Genes', 'Maps'].map((name, id) => ({ id, name, maintopicId: 3 }))),
            deleteUserSearchHistoryItem: (value: string) => of(deletions.push(value)),
          },
        },
      ],
    });
    // Creating the store already sends a request for the empty text, which is why a test can
    // answer before anything is typed.
    store = TestBed.inject(SearchSuggestionsStore);
  });

  // The signal is set first, since the stream starts the request at once and both should hold the
  // same text by then.
  const type = (value: string) => {
    text.set(value);
    text$.next(value);
  };
  // Answers the latest request only.
  const answer = (searchHistory: string[], autocompletions: string[]) =>
    answers.at(-1)?.next({ searchHistory, autocompletions });
  const values = () => store.searchBarOptions().map(({ value }) => value);

  it('offers three subjects, three earlier searches, the own studysets and completions, ten in all', () => {
    // Geografie and Geologie begin with "ge" in German; Deutsch is found only through "German".
    // With three earlier searches and "Genes" that makes seven, so three of the four completions
    // fit.
    type('ge');
    answer(['ge 1', 'ge 2', 'ge 3', 'ge 4'], ['a', 'b', 'c', 'd']);
    // Subjects that begin with it in the user's language come first
    expect(values()).toEqual(['Geography', 'Geology', 'German', 'ge 1', 'ge 2', 'ge 3', 'Genes', 'a', 'b', 'c']);
    store.removeHistoryItem({ type: SearchBarOptionType.HISTORY, value: 'ge 2' });
    // "ge 4" moves up, because the store keeps all four and cuts to three only when the list is
    // built.
    expect(values().slice(3, 6)).toEqual(['ge 1', 'ge 3', 'ge 4']);
    expect(deletions).toEqual(['ge 2']);
  });

  it('shows of the last answer only what still fits, until the next one is there', () => {
    answer(['memory', 'maps'], []);
    type('me');
    expect(values()).toEqual(['memory']);
    // The request for "me", which the store gives up as soon as "mex" is typed.
    const outdated = answers.at(-1);
    type('mex');
    expect(values()).toEqual([]);
    outdated?.next({ searchHistory: [], autocompletions: ['metal'] });
    expect(values()).toEqual([]);
    answer([], ['New Mexico']);
    expect(values()).toEqual(['New Mexico']);
  });
});

// The second row begins and ends with a match: the empty pieces at both ends keep the matches at
// odd indexes.
it.each([
  ['What is C++?', 'c++', ['What is ', 'C++', '?']],
  ['a<b and A<B', 'a<b', ['', 'a<b', ' and ', 'A<B', '']],
  ['memory', '', ['memory']],
])('highlights in "%s" the text "%s"', (text, search, pieces) => {
  expect(splitByMatches(text, search)).toEqual(pieces);
});
