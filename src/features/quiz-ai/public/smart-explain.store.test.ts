/*
 * Tests the store together with the real service that asks the AI, with the HTTP layer replaced by
 * a single `get` mock. The tests drive it through the search text, the language and the login, and
 * then compare its state and the requests it sent. Time is faked, because language changes and
 * retries wait for a second or more.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Observable, Subject, defer, of, throwError } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService, RequestOptions } from '@/core/http/base.service';
import { provideTexts } from '@/core/i18n/texts.testing';
import { LanguageRequest } from '@/core/i18n/translation.service';
import { SearchPageStore } from '@/features/search/public/search-page.store';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { SmartExplainPrefetchService } from './smart-explain-prefetch.service';
import { SmartExplainStore } from './smart-explain.store';

describe('SmartExplainStore', () => {
  let searchText$: BehaviorSubject<string>;
  let language$: BehaviorSubject<LanguageRequest>;
  const get = vi.fn<(path: string, options: RequestOptions) => Observable<unknown>>();
  const showAlertMessage = vi.fn();
  let store: SmartExplainStore;

  // The server's answer for an explanation. Requests for topics get it too unless told otherwise;
  // having no `results`, it counts as an empty list.
  const explain = (ai_response: string) => of({ ai_response, error: null });
  // Writes each request as one line: the third part of the path, then the parameters that are set,
  // in the order in which the service lists them. A reload in a style reads
  // 'search-term-explanation osmosis true simplify 2', so reordering the parameters in the service
  // breaks these expectations.
  const queries = () =>
    get.mock.calls.map(([path, { params }]) =>
      [path.split('/')[2], ...Object.values(params ?? {}).filter((value) => value !== undefined)].join(' '),
    );

  beforeEach(() => {
    vi.useFakeTimers();
    // Has to be in place before the store is injected below, as the tests start with a login.
    localStorage.setItem('currentUser', JSON.stringify({ id: 1, token: 'x' }));
    searchText$ = new BehaviorSubject('');
    language$ = new BehaviorSubject<LanguageRequest>({ value: 'de', isPupil: false });
    // The reset also drops the implementations left by the previous test, so the default answer is
    // set anew.
    get.mockReset().mockImplementation(() => explain('Water moves.'));
    TestBed.configureTestingModule({
      providers: [
        provideTexts({ language$ }),
        { provide: BaseService, useValue: { get } },
        { provide: CustomDialogService, useValue: { showAlertMessage } },
        { provide: SearchPageStore, useValue: { searchText$, searchText: () => searchText$.value } },
        { provide: SmartExplainPrefetchService, useValue: { prefetchedSmartTopics$: of() } },
      ],
    });
    store = TestBed.inject(SmartExplainStore);
  });
  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
  });

  // The reload repeats the latest style, 'simplify', and replaces that entry, so two remain. An
  // empty search sends nothing, and on the return to 'osmosis' only the explanation is requested
  // again, not its topics.
  it('asks for each explanation as the server counts it, and each topic once', () => {
    searchText$.next('osmosis');
    store.loadCustomizedType('simplify');
    store.loadNewExplanationForCurrentSearchText({ shouldReplaceCurrentExplanation: true });
    expect(store.explanations().map(({ customizeType }) => customizeType)).toEqual([undefined, 'simplify']);
    searchText$.next('');
    searchText$.next('osmosis');
    expect(queries()).toEqual([
      'search-term-explanation osmosis',
      'related-topics related_topics osmosis',
      'search-term-explanation osmosis true simplify 2',
      'search-term-explanation osmosis true simplify 2',
      'search-term-explanation osmosis',
    ]);
  });

  it('leaves an explanation alone when the next one fails or says nothing', () => {
    searchText$.next('osmosis');
    // Three kinds of failure: an error thrown, an answer that is blank once trimmed, and an error
    // reported without any text. Each one brings up an alert and leaves the old explanation
    // standing.
    for (const answer of [throwError(() => new Error('503')), explain(' '), of({ error: 'Too many' })]) {
      get.mockReturnValueOnce(answer);
      store.loadNewExplanationForCurrentSearchText({ shouldReplaceCurrentExplanation: true });
    }
    expect(store.explanations()).toEqual([expect.objectContaining({ response: 'Water moves.', hasError: false })]);
    expect(showAlertMessage).toHaveBeenCalledTimes(3);
  });

  it('explains anew in another language, and forgets what it waited for', () => {
    searchText$.next('osmosis');
    // Stays open across the language change, to answer only when nobody should be listening any
    // more.
    const late$ = new Subject<unknown>();
    get.mockReturnValueOnce(late$);
    store.loadCustomizedType('simplify');
    language$.next({ value: 'fr', isPupil: false });
    get.mockClear().mockImplementation(() => explain('L’eau bouge.'));
    // The language change takes effect after 1000 milliseconds: nothing may be requested at 999,
    // and the next millisecond sets it off.
    vi.advanceTimersByTime(999);
    expect(get).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    late$.next({ ai_response: 'Wasser' });
    expect(store.explanations().map(({ response }) => response)).toEqual(['L’eau bouge.']);
    expect(store.isLoadingExplanation()).toBe(false);
    // Both requests skip the cache. The style asked for before is gone, so the plain explanation
    // is the only one fetched.
    expect(queries()).toEqual(['related-topics related_topics osmosis true', 'search-term-explanation osmosis true 1']);
  });

  it('shows the next account nothing of the last one, and asks nothing without a login', () => {
    searchText$.next('osmosis');
    // A retry subscribes again without calling `get` again, so the attempts are counted inside
    // `defer` and not on the mock.
    const attempt = vi.fn(() => throwError(() => new Error('503')));
    get.mockReturnValue(defer(attempt));
    store.setSubject({ id: 1, colorId: 2, iconName: '', default: false });
    vi.advanceTimersByTime(2000);
    // The first attempt and one retry after 2000 milliseconds.
    expect(attempt).toHaveBeenCalledTimes(2);
    TestBed.inject(AuthStore).setAuthData(undefined);
    // Far longer than the wait between retries, so one that had survived the logout would have
    // shown up in the count.
    vi.advanceTimersByTime(10_000);
    expect(attempt).toHaveBeenCalledTimes(2);
    expect([store.explanations(), store.subject()]).toEqual([[], undefined]);
  });
});
