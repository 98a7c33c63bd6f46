import { Injectable, inject } from '@angular/core';
import equal from 'fast-deep-equal';
import { Observable, ReplaySubject, catchError, combineLatest, distinctUntilChanged, map, of, switchMap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { Json, isList, mapperOf } from '@/core/util/key-mapping';
import { shareReplayWithRefCount } from '@/core/util/stream-operators';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';

/** A language that studysets are written in. */
export interface StudysetLanguage {
  /** Its code. */
  readonly value: string;
  /** In the user's language. */
  readonly nameLocalized: string;
  /** Whether the user writes in it. */
  readonly isDefaultLanguage: boolean;
}

type LoadedLanguage = Omit<StudysetLanguage, 'isDefaultLanguage'>;

const { fromJson } = mapperOf<LoadedLanguage>({ value: 'value', nameLocalized: 'name_localized' });

@Injectable({ providedIn: 'root' })
export class StudysetLanguagesService {
  private readonly baseService = inject(BaseService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly loggerService = inject(LoggerService);
  private readonly languages$ = new ReplaySubject<readonly StudysetLanguage[]>(1);

  readonly allStudysetLanguages$ = this.languages$.asObservable();
  readonly defaultStudysetLanguages$ = this.languages$.pipe(
    map((languages) => languages.filter(({ isDefaultLanguage }) => isDefaultLanguage)),
    distinctUntilChanged(equal, (languages) => languages.map(({ value }) => value)),
    shareReplayWithRefCount(1),
  );

  /** From then on for every user who logs in. */
  prefetchAllStudysetLanguages(): void {
    const defaultCodes$ = this.userStoreFacade.user$.pipe(
      map(({ defaultLanguageCodes = [] }) => defaultLanguageCodes),
      distinctUntilChanged(equal),
    );
    combineLatest([this.userStoreFacade.userAvailable$.pipe(switchMap(() => this.load())), defaultCodes$])
      .pipe(
        map(([languages, defaultCodes]) =>
          languages.map((language) => ({ ...language, isDefaultLanguage: defaultCodes.includes(language.value) })),
        ),
      )
      .subscribe(this.languages$);
  }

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
