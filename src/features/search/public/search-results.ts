/*
 * Turns the backend's raw search answers into typed results and puts defaults where an answer
 * leaves something out. The durations are not part of an answer: SearchService measures them and
 * they are kept beside the results. Readers share the names of their types, so that one import
 * brings both.
 */
import { Json, isList, mapperOf } from '@/core/util/key-mapping';
import { Flashcard } from '@/models/flashcard';
import { Studyset } from '@/models/studyset';

export interface StudysetSearchResults {
  /** Of all pages. */
  readonly count: number;
  readonly results: readonly Studyset[];
}

export const EMPTY_STUDYSET_SEARCH_RESULTS: StudysetSearchResults = { count: 0, results: [] };

export const StudysetSearchResults = {
  fromJson: ({ count, results }: Json): StudysetSearchResults => ({
    count: (count as number | undefined) ?? 0,
    results: results ? Studyset.listFromJson(results) : [],
  }),
};

/** In seconds. */
export interface SearchDurations {
  readonly requestDuration: number;
  readonly recaptchaDuration: number;
}

export interface StudysetSearchResponse extends SearchDurations {
  readonly studysetDto: StudysetSearchResults;
}

export interface FlashcardSearchResponse extends SearchDurations {
  readonly flashcards: readonly Flashcard[];
  /** Of all pages. */
  readonly totalCount: number;
  /** The next page, or -1. */
  readonly next: number;
}

export const FlashcardSearchResponse = {
  fromJson: (answer: unknown, durations: SearchDurations): FlashcardSearchResponse => {
    // A bare list carries no numbers, so an empty object stands in for it: count and next are then
    // undefined and become 0 and -1.
    const { count, next }: Json = isList(answer) ? {} : (answer as Json);
    return {
      ...durations,
      flashcards: Flashcard.listFromJson(answer),
      totalCount: toNumber(count) ?? 0,
      next: toNumber(next) ?? -1,
    };
  },
};

export interface SearchSuggestions {
  readonly autocompletions: readonly string[];
  readonly searchHistory: readonly string[];
}

export const SearchSuggestions = mapperOf<SearchSuggestions>(
  { autocompletions: 'names', searchHistory: 'search_history' },
  { autocompletions: [], searchHistory: [] },
);

/**
 * Undefined lets the caller's default apply. Number would turn null and '' into 0, hence their own
 * check; '12' gives 12, while a link gives NaN and so undefined.
 */
function toNumber(value: unknown): number | undefined {
  return value === null || value === '' || Number.isNaN(Number(value)) ? undefined : Number(value);
}
