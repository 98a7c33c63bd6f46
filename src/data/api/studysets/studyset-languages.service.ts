/*
 * Loads the languages that studysets can be written in and marks those that the user writes in.
 * The loaded list and the user's language codes are combined, so a change of codes marks the list
 * anew without another request. The result goes into one replaying subject, which feeds both
 * public streams. Until a list is there, the default languages are made from the codes alone. The
 * prefetch has to be called once, as nothing is loaded before it.
 */
import { Injectable, inject } from '@angular/core';
import equal from 'fast-deep-equal';
import {
  Observable,
  ReplaySubject,
  Subject,
  catchError,
  combineLatest,
  distinctUntilChanged,
  exhaustMap,
  filter,
  map,
  merge,
  of,
  startWith,
  switchMap,
  takeWhile,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { SupportedBaseLanguages } from '@/core/i18n/languages';
import { LocalizedTexts } from '@/core/i18n/localized-property';
import { Json, isList, mapperOf } from '@/core/util/key-mapping';
import { shareReplayWithRefCount } from '@/core/util/stream-operators';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';

/** A language that studysets are written in. */
export interface StudysetLanguage {
  /** Its code. */
  readonly value: string;
  readonly nameLocalized: LocalizedTexts;
  /** Whether the user writes in it. */
  readonly isDefaultLanguage: boolean;
}

/**
 * As the server sends it. The mark depends on the user and is added later.
 */
type LoadedLanguage = Omit<StudysetLanguage, 'isDefaultLanguage'>;

const { fromJson } = mapperOf<LoadedLanguage>({ value: 'value', nameLocalized: 'name_localized' });

@Injectable({ providedIn: 'root' })
export class StudysetLanguagesService {
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly baseService = inject(BaseService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly loggerService = inject(LoggerService);

  /**
   * Has no first value, so the list of all stays silent until a first load has ended. Later
   * subscribers get the latest list at once.
   */
  private readonly languages$ = new ReplaySubject<readonly StudysetLanguage[]>(1);
  private readonly retries$ = new Subject<void>();
  /**
   * Compared by content, so other changes to the user do not mark the languages again. The order
   * counts: 'de', 'en' and 'en', 'de' are different.
   */
  private readonly defaultCodes$ = this.userStoreFacade.user$.pipe(
    map(({ defaultLanguageCodes = [] }) => defaultLanguageCodes),
    distinctUntilChanged(equal),
  );

  /** Empty when they did not load. */
  readonly allStudysetLanguages$ = this.languages$.asObservable();
  /** Known with the user: a search does not wait for the list of all. */
  readonly defaultStudysetLanguages$: Observable<readonly StudysetLanguage[]> = combineLatest([
    this.languages$.pipe(startWith<readonly StudysetLanguage[]>([])),
    this.defaultCodes$,
  ]).pipe(
    map(([languages, codes]) =>
      languages.length ? languages.filter(({ isDefaultLanguage }) => isDefaultLanguage) : codes.map(toDefaultLanguage),
    ),
    distinctUntilChanged((a, b) => equal(valuesOf(a), valuesOf(b))),
    shareReplayWithRefCount(1),
  );

  /** From then on for every user who logs in. */
  prefetchAllStudysetLanguages(): void {
    // A new user ends the load of the one before and starts another.
    combineLatest([
      this.userStoreFacade.userAvailable$.pipe(switchMap(() => this.loadUntilKnown())),
      this.defaultCodes$,
    ])
      .pipe(
        map(([languages, defaultCodes]) =>
          languages.map((language) => ({ ...language, isDefaultLanguage: defaultCodes.includes(language.value) })),
        ),
      )
      .subscribe(this.languages$);
  }

  /** Does nothing once the list is there, or while it is on its way. */
  fetchIfMissing(): void {
    // Only reaches a load that still waits for its list. Before the prefetch has met a user it has
    // no effect.
    this.retries$.next();
  }

  /**
   * Starts at once, and again with each retry or connection. exhaustMap ignores these while a
   * request is running. A failed try passes on an empty list and keeps listening; the first list
   * with entries is passed on too, because of the true, and ends the stream.
   */
  private loadUntilKnown(): Observable<readonly LoadedLanguage[]> {
    const reconnections$ = this.appStoreFacade.connectionInfo$.pipe(filter(({ isConnected }) => isConnected));
    return merge(this.retries$, reconnections$).pipe(
      startWith(undefined),
      exhaustMap(() => this.load()),
      takeWhile((languages) => !languages.length, true),
    );
  }

  /**
   * Never fails, since an error would reach languages$ and end it for good. An answer that is no
   * list counts as not loaded, just like a failure.
   */
  private load(): Observable<readonly LoadedLanguage[]> {
    return this.baseService.get('studysets/languages/').pipe(
      map((answer) => (isList(answer) ? answer.map((json) => fromJson(json as Json)) : [])),
      catchError((error: unknown) => {
        this.loggerService.error('Failed loading available languages:', error);
        return of([]);
      }),
    );
  }
}

/**
 * Codes are enough to compare: when the loaded list replaces languages made from the same codes,
 * subscribers are not told again.
 */
const valuesOf = (languages: readonly StudysetLanguage[]) => languages.map(({ value }) => value);

/**
 * Stands in for a loaded language by taking its names from the platform, one for each supported
 * language. For 'de' the English name is 'German'. A code without a known name is shown as it is.
 */
function toDefaultLanguage(value: string): StudysetLanguage {
  const names = SupportedBaseLanguages.map((language) => [
    language,
    new Intl.DisplayNames(language, { type: 'language' }).of(value) ?? value,
  ]);
  return { value, nameLocalized: Object.fromEntries(names) as LocalizedTexts, isDefaultLanguage: true };
}
