/*
 * Checks which requests SearchService sends for given filters and how it reads a sparse answer,
 * and how changed filters are counted. The HTTP backend is Angular's testing one, so a request
 * waits there until the test looks at it or answers it. Since a request leaves only after its
 * captcha token, the tests subscribe first and then wait for it.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { AuthStore } from '@/core/auth/auth.store';
import { StudysetLanguage } from '@/data/api/studysets/studyset-languages.service';
import { Maintopic } from '@/models/maintopic';
import { ALL_SUBJECTS_MAINTOPIC, MY_SUBJECTS_MAINTOPIC } from '@/models/pseudo-maintopics';
import {
  BooleanSearchFilter,
  DefaultSearchFilters,
  SearchFilters,
  SearchParams,
  countChangedFilters,
} from './search-filters';
import { SearchService } from './search.service';

const languages = ['de', 'en'].map((value): StudysetLanguage => ({
  value,
  nameLocalized: {},
  isDefaultLanguage: true,
}));
/**
 * The id 5 is what the expected queries show as a subject; nothing else of it matters here.
 */
const biology = Maintopic.fromJson({ id: 5 });
const { BY_STATE, BY_UNIVERSITY } = BooleanSearchFilter;

describe('SearchService', () => {
  let http: HttpTestingController;
  let service: SearchService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideStore()] });
    // The user id 7 comes back in the path of the flashcard search. It has to be set before that
    // search sends its request.
    TestBed.inject(AuthStore).setAuthData({ id: 7, token: 'token' });
    http = TestBed.inject(HttpTestingController);
    service = TestBed.inject(SearchService);
  });
  // What a test leaves in the browser's storage would otherwise be there for the next one.
  afterEach(() => localStorage.clear());

  /** Leaves once its captcha token is there. */
  const sentRequest = () => vi.waitUntil(() => http.match(() => true)[0]);

  // Each row has a title, search params, changed filters and the expected path without its captcha
  // part. A blank text of one space still counts as a text and goes to the search, and the boolean
  // filters appear in the service's own order, not in the order given.
  it.each<[string, Partial<SearchParams>, Partial<SearchFilters>, string]>([
    [
      'the recommendations',
      { page: 1, quantity: 10 },
      { languages },
      'studysets/recommendations/?&languages=de,en&order_by=relevance&page=1&quantity=10',
    ],
    [
      'a text with signs of its own, and without a page',
      { searchText: 'a&b #1+1=2' },
      {},
      'studysets/search/?search=a%26b%20%231%2B1%3D2&order_by=relevance',
    ],
    [
      'what is from where the user studies',
      { searchText: ' ', sorting: 'newest' },
      { booleanFilters: [BY_STATE, BY_UNIVERSITY], maintopics: [MY_SUBJECTS_MAINTOPIC] },
      'studysets/search/?search=%20&filter_by_university=true&filter_by_state=true&filter_by_subjects=true&order_by=newest',
    ],
    [
      'subjects',
      {},
      { maintopics: [ALL_SUBJECTS_MAINTOPIC, biology] },
      'studysets/recommendations/?&subjects=-2,5&order_by=relevance',
    ],
  ])('asks for studysets: %s', async (_, params, filters, expected) => {
    // The row's filters replace whole lists of the defaults; params come last in the call, so that
    // a row's text wins over the empty one.
    const searchFilters = { ...DefaultSearchFilters, ...filters };
    service.searchForStudysets({ searchText: '', searchFilters, ...params }).subscribe();
    const { request } = await sentRequest();
    expect(request.urlWithParams).toBe(`/api/${expected}&recaptcha_action=m_subject_search&recaptcha=`);
  });

  it('asks for flashcards of subjects and of the own ones at once, and reads an answer without numbers', async () => {
    const searchFilters = { ...DefaultSearchFilters, languages, maintopics: [MY_SUBJECTS_MAINTOPIC, biology] };
    const answers: unknown[] = [];
    service
      .searchForFlashcards({ searchText: 'cell', searchFilters }, '2.2', { onlyFilterCount: true })
      .subscribe(({ flashcards, next, totalCount }) => answers.push({ flashcards, next, totalCount }));
    // Taking the request also removes it from the controller's open ones, so a second call would
    // wait for another request.
    const sent = await sentRequest();
    expect(sent.request.urlWithParams).toBe(
      '/api/users/7/search-flashcards/?search=cell&filter_by_course=false&filter_by_university=false&' +
        'filter_by_studyfield=false&filter_by_state=false&filter_by_subjects=true&quantity=10&page=1&subjects=5&' +
        'languages=de,en&only_filter_count=true&recaptcha=&recaptcha_action=m_flashcard_search',
    );
    expect(sent.request.headers.get('Accept')).toContain('version=2.2');
    // There is no count here, and next is a link instead of a number. The flush delivers the
    // answer synchronously, so the list is filled by the next line.
    sent.flush({ results: [], next: 'https://example.org/?page=2' });
    expect(answers).toEqual([{ flashcards: [], next: -1, totalCount: 0 }]);
  });
});

it('counts all languages as one filter, and all subjects as another', () => {
  const changed = { booleanFilters: [BY_STATE], languages, maintopics: [biology, ALL_SUBJECTS_MAINTOPIC] };
  // Three changes: one boolean filter, the two languages together, and the two subjects together.
  expect(countChangedFilters(DefaultSearchFilters, changed)).toBe(3);
  // The same languages in another order are no change.
  expect(countChangedFilters(changed, { ...changed, languages: languages.toReversed() })).toBe(0);
});
