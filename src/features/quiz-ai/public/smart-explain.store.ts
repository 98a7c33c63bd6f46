import { Injectable, computed, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { EMPTY, Observable, Subject, defer, filter, finalize, map, switchMap, takeUntil, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { SearchBreadcrumbsStore } from '@/features/search/public/search-breadcrumbs.store';
import { SearchPageStore } from '@/features/search/public/search-page.store';
import { Maintopic } from '@/models/maintopic';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { SmartExplainCustomizationType, findCustomization } from './smart-explain-customization';
import { SmartExplainPrefetchService } from './smart-explain-prefetch.service';
import { SmartExplainRequest, SmartExplainService, SmartTopics, SmartTopicsRequest } from './smart-explain.service';

/** One page: what the AI has answered to one request. */
export interface SmartExplanation {
  /** What is explained. */
  readonly title: string;
  /** Plain text; after a failure what to tell the user. */
  readonly response: string;
  readonly hasError: boolean;
  /** The style that the user has asked for, with the label and the colour of its button. */
  readonly customizeType?: string;
  readonly customizeTranslationKey?: string;
  readonly customizeColorId?: string;
}

interface SmartExplainState {
  readonly explanations: readonly SmartExplanation[];
  /** -1 while there are none. */
  readonly currentExplanationIndex: number;
  /** How many are being written. */
  readonly awaitedExplanations: number;
  /** Each keyword once. */
  readonly topics: readonly SmartTopics[];
  /** Of the topics that are being asked for. */
  readonly awaitedKeyword: string | undefined;
  /** Chosen on the search page, until the next text is searched for. */
  readonly subject: Maintopic | undefined;
}

const initialState: SmartExplainState = {
  explanations: [],
  currentExplanationIndex: -1,
  awaitedExplanations: 0,
  topics: [],
  awaitedKeyword: undefined,
  subject: undefined,
};

/** What the AI explains of the current search. Lives as long as the app, like the search itself. */
@Injectable({ providedIn: 'root' })
export class SmartExplainStore extends ComponentStore<SmartExplainState> {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly searchBreadcrumbsStore = inject(SearchBreadcrumbsStore);
  private readonly searchPageStore = inject(SearchPageStore);
  private readonly smartExplainService = inject(SmartExplainService);
  private readonly translationService = inject(TranslationService);

  /** What is still being written is no longer wanted. */
  private readonly explanationsDropped$ = new Subject<void>();

  readonly explanations = this.selectSignal((state) => state.explanations);
  readonly currentExplanationIndex = this.selectSignal((state) => state.currentExplanationIndex);
  readonly currentExplanation = computed(() => this.explanations()[this.currentExplanationIndex()]);
  readonly isLoadingExplanation = this.selectSignal((state) => state.awaitedExplanations > 0);
  readonly hasErrorLoadingExplanation = computed(() => !!this.currentExplanation()?.hasError);
  /** A failure stands alone, so there is something to read then. */
  readonly hasExplanations = computed(() => !!this.currentExplanation() && !this.hasErrorLoadingExplanation());
  readonly subject = this.selectSignal((state) => state.subject);

  /** What the topics on the screen belong to: the name of the subject, or the text that is searched for. */
  readonly topicsKeyword = computed(() => this.nameOf(this.subject()) || this.searchPageStore.searchText());
  private readonly topics = this.selectSignal((state) => state.topics);
  private readonly awaitedKeyword = this.selectSignal((state) => state.awaitedKeyword);
  readonly currentTopics = computed(() => this.topics().find(({ keyword }) => keyword === this.topicsKeyword()));
  readonly isLoadingTopics = computed(() => !this.currentTopics() || this.awaitedKeyword() === this.topicsKeyword());
  readonly hasErrorLoadingTopics = computed(() => !!this.currentTopics()?.error);

  /** The current explanation in another style, on a page of its own. */
  readonly loadCustomizedType = this.effect<SmartExplainCustomizationType>((types$) =>
    types$.pipe(switchMap((template) => this.explain({ searchText: this.explainedText(), template, feature: '2' }))),
  );

  /** The same again, in place of the page in view or on one of its own. */
  readonly loadNewExplanationForCurrentSearchText = this.effect<{ shouldReplaceCurrentExplanation?: boolean } | void>(
    (options$) =>
      options$.pipe(
        switchMap((options) => {
          const template = this.currentExplanation()?.customizeType;
          const request = { searchText: this.explainedText(), template, feature: template ? '2' : '1' } as const;
          const index = options?.shouldReplaceCurrentExplanation ? this.currentExplanationIndex() : undefined;
          return this.explain(request, index);
        }),
      ),
  );

  private readonly loadTopicsOfSubject = this.effect<string>((names$) =>
    names$.pipe(switchMap((searchText) => this.loadSmartTopics({ searchText, shouldSkipCache: true }))),
  );

  constructor() {
    super(initialState);
    inject(AuthStore)
      .isUserLoggedIn$.pipe(filter((isLoggedIn) => !isLoggedIn))
      .subscribe(() => {
        this.dropExplanations();
        this.setState(initialState);
      });
    inject(SmartExplainPrefetchService).prefetchedSmartTopics$.subscribe((topics) => this.addTopicsByKeyword(topics));
    this.followSearchText();
    this.followLanguage();
  }

  setCurrentExplanationIndex(currentExplanationIndex: number): void {
    this.patchState({ currentExplanationIndex });
  }

  /** Gives up what is still being written; what is there stays. */
  dropExplanations(): void {
    this.explanationsDropped$.next();
  }

  /** Choosing the same one again puts its breadcrumb back. */
  setSubject(subject: Maintopic): void {
    this.patchState({ subject });
    const text = this.nameOf(subject);
    this.searchBreadcrumbsStore.addBreadcrumb({ text, subject });
    if (text) this.loadTopicsOfSubject(text);
  }
  clearSubject(): void {
    this.patchState({ subject: undefined });
  }

  /** Emits once they are there, or have failed. */
  loadSmartTopics(request: SmartTopicsRequest): Observable<void> {
    const { searchText } = request;
    return defer(() => {
      this.patchState({ awaitedKeyword: searchText });
      return this.smartExplainService.getSmartTopics(request);
    }).pipe(
      tap((topics) => this.addTopicsByKeyword(topics)),
      finalize(() =>
        this.patchState(({ awaitedKeyword }) => ({
          awaitedKeyword: awaitedKeyword === searchText ? undefined : awaitedKeyword,
        })),
      ),
      map(() => undefined),
    );
  }

  addTopicsByKeyword(added: SmartTopics): void {
    this.patchState(({ topics }) => {
      const isKnown = topics.some(({ keyword }) => keyword === added.keyword);
      return {
        topics: isKnown ? topics.map((entry) => (entry.keyword === added.keyword ? added : entry)) : [...topics, added],
      };
    });
  }

  private followSearchText(): void {
    const { searchText$ } = this.searchPageStore;
    searchText$.subscribe(() => this.clearSubject());
    searchText$
      .pipe(
        // Without a text nobody sees them, and the page that shows them may still be open
        filter((searchText) => !!searchText),
        switchMap((searchText) => {
          this.clearExplanations();
          return this.explain({ searchText });
        }),
      )
      .subscribe();
    searchText$
      .pipe(
        switchMap((searchText) => {
          const isKnown = this.get().topics.some(({ keyword, error }) => keyword === searchText && !error);
          // Recommended ones come by themselves
          return isKnown || !searchText ? EMPTY : this.loadSmartTopics({ searchText });
        }),
      )
      .subscribe();
  }

  private followLanguage(): void {
    const { languageChange$ } = this.smartExplainService;
    languageChange$
      .pipe(
        switchMap(() => {
          // The recommended ones stay until the new ones replace them
          this.patchState(({ topics }) => ({ topics: topics.filter(({ keyword }) => !keyword) }));
          const searchText = this.topicsKeyword();
          return searchText ? this.loadSmartTopics({ searchText, shouldSkipCache: true }) : EMPTY;
        }),
      )
      .subscribe();
    languageChange$
      .pipe(
        switchMap(() => {
          this.clearExplanations();
          const searchText = this.searchPageStore.searchText();
          return searchText ? this.explain({ searchText, feature: '1' }) : EMPTY;
        }),
      )
      .subscribe();
  }

  private clearExplanations(): void {
    this.dropExplanations();
    this.patchState({ explanations: [], currentExplanationIndex: -1 });
  }

  /** Adds a page, or replaces the one at the index, and goes there. Only the first request of a text has no feature. */
  private explain(request: Omit<SmartExplainRequest, 'shouldSkipCache'>, index = -1): Observable<unknown> {
    const { searchText: title, template, feature } = request;
    const awaitMore = (difference: number) =>
      this.patchState(({ awaitedExplanations }) => ({ awaitedExplanations: awaitedExplanations + difference }));
    return defer(() => {
      awaitMore(1);
      return this.smartExplainService.getSmartExplainResponse({ ...request, shouldSkipCache: !!feature });
    }).pipe(
      tap(({ response, error }) => {
        // An answer without a word explains nothing
        const hasError = !!error || !response;
        if (hasError && this.hasExplanations()) return this.tellFailure();
        const customization = findCustomization(template);
        const explanation: SmartExplanation = {
          title,
          response,
          hasError,
          customizeType: template,
          customizeTranslationKey: customization?.labelKey,
          customizeColorId: customization?.color,
        };
        this.patchState(({ explanations }) =>
          explanations[index]
            ? { explanations: explanations.with(index, explanation), currentExplanationIndex: index }
            : { explanations: [...explanations, explanation], currentExplanationIndex: explanations.length },
        );
      }),
      takeUntil(this.explanationsDropped$),
      finalize(() => awaitMore(-1)),
    );
  }

  /** What is there stays, and no error stands among the explanations, where it could be saved as one. */
  private tellFailure(): void {
    void this.customDialogService.showAlertMessage('SMART_EXPLAIN.ERRORS.GENERATING_EXPLANATION_FAILED');
  }

  /** The text of the page in view: an empty search leaves it there. */
  private explainedText(): string {
    return this.currentExplanation()?.title ?? this.searchPageStore.searchText();
  }

  private nameOf(subject: Maintopic | undefined): string {
    return subject ? this.translationService.getLocalizedProperty(subject, LocalizedPropertyName.NAME) : '';
  }
}
