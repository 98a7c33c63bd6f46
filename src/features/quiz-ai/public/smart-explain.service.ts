import { Injectable, inject } from '@angular/core';
import {
  Observable,
  catchError,
  debounceTime,
  defer,
  distinctUntilChanged,
  map,
  of,
  retry,
  skip,
  throwIfEmpty,
} from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { AI_TIME_LIMIT, BaseService } from '@/core/http/base.service';
import { retriesUnlessSilent } from '@/core/http/retries';
import { TranslationService } from '@/core/i18n/translation.service';

const TOPICS_RETRIES = retriesUnlessSilent(3, 2000);
/** In milliseconds. The server writes in the language of the user's record, which changes a moment later. */
const LANGUAGE_DELAY = 1000;

export const SmartTopicsTemplate = {
  RELATED_TOPICS: 'related_topics',
  RELATED_TOPICS_WITH_EMPTY_SEARCH: 'related_topics_with_empty_search',
} as const;

export interface SmartTopicsRequest {
  /** Without one, topics are recommended. */
  readonly searchText: string;
  /** Asks for something new, not for what the server has at hand. */
  readonly shouldSkipCache?: boolean;
}
export interface SmartExplainRequest extends SmartTopicsRequest {
  /** In which style to explain. */
  readonly template?: string;
  /** For the server's own counts: "1" asks again, "2" asks for a style. */
  readonly feature?: '1' | '2';
}

export interface SmartExplainResponse {
  /** Plain text; after a failure what to tell the user. */
  readonly response: string;
  readonly error?: unknown;
}
export interface SmartTopics {
  /** What they belong to; empty for recommended ones. */
  readonly keyword: string;
  readonly results: readonly string[];
  readonly error?: unknown;
}

/** Has the AI explain something, and name what belongs to it. A failure is an answer, too; only a logout leaves none. */
@Injectable({ providedIn: 'root' })
export class SmartExplainService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);

  /** Tells that what the AI has written is in the wrong language. */
  readonly languageChange$: Observable<unknown> = defer(() => this.translationService.language$).pipe(
    map(({ value }) => value),
    distinctUntilChanged(),
    skip(1),
    debounceTime(LANGUAGE_DELAY),
  );

  getSmartExplainResponse({
    searchText,
    shouldSkipCache,
    template,
    feature,
  }: SmartExplainRequest): Observable<SmartExplainResponse> {
    const params = { search: searchText, regenerate: shouldSkipCache || undefined, template, feature };
    return this.ask<{ ai_response?: string | null; error?: unknown }>('ai/chat/search-term-explanation/', params).pipe(
      map(({ ai_response, error }) => ({ response: (ai_response ?? '').trim(), error })),
      catchError((error: unknown) => of({ response: this.report(error), error })),
      this.authStore.untilLogout(),
    );
  }

  getSmartTopics({ searchText, shouldSkipCache }: SmartTopicsRequest): Observable<SmartTopics> {
    const { RELATED_TOPICS, RELATED_TOPICS_WITH_EMPTY_SEARCH } = SmartTopicsTemplate;
    const params = {
      template: searchText ? RELATED_TOPICS : RELATED_TOPICS_WITH_EMPTY_SEARCH,
      search: searchText || undefined,
      regenerate: shouldSkipCache || undefined,
    };
    return this.ask<{ results?: readonly string[] | null; error?: unknown }>('ai/chat/related-topics/', params).pipe(
      map(({ results, error }) => ({ keyword: searchText, results: results ?? [], error })),
      retry(TOPICS_RETRIES),
      catchError((error: unknown) => of({ keyword: searchText, results: [], error: this.report(error) })),
      // Or it would try again without a login
      this.authStore.untilLogout(),
    );
  }

  private ask<Answer>(path: string, params: Readonly<Record<string, unknown>>): Observable<Answer> {
    return this.baseService
      .get<Answer>(path, { params, timeLimit: AI_TIME_LIMIT })
      .pipe(throwIfEmpty(() => new Error('No answer')));
  }

  private report(error: unknown): string {
    const reason = (error as { error?: { error?: unknown } | null }).error?.error;
    const message =
      typeof reason === 'string' && reason
        ? reason
        : this.translationService.get('SMART_EXPLAIN.ERRORS.GENERATING_EXPLANATION_FAILED');
    this.loggerService.error('Error while getting smart explain response', message);
    return message;
  }
}
