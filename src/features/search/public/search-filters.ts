import { haveSameElements } from '@/core/util/lists';
import { StudysetLanguage } from '@/data/api/studysets/studyset-languages.service';
import { Maintopic } from '@/models/maintopic';
import { ALL_SUBJECTS_MAINTOPIC } from '@/models/pseudo-maintopics';

export const SEARCH_PAGE_SIZE = 10;
export const SEARCH_FIRST_PAGE = 1;

export const SearchSorting = { RELEVANCE: 'relevance', POPULARITY: 'popularity', NEWEST: 'newest' } as const;
export type SearchSorting = (typeof SearchSorting)[keyof typeof SearchSorting];
export const SEARCH_DEFAULT_SORTING = SearchSorting.RELEVANCE;

/** Each leaves only what is from where the user studies. */
export const BooleanSearchFilter = {
  BY_UNIVERSITY: 'filterByUniversity',
  BY_STUDYFIELD: 'filterByStudyField',
  BY_COURSE_OF_STUDIES: 'filterByCourseOfStudies',
  BY_STATE: 'filterByState',
} as const;
export type BooleanSearchFilter = (typeof BooleanSearchFilter)[keyof typeof BooleanSearchFilter];

export interface SearchFilters {
  readonly languages: readonly StudysetLanguage[];
  readonly booleanFilters: readonly BooleanSearchFilter[];
  /** May hold the entries for all subjects and for the user's own. */
  readonly maintopics: readonly Maintopic[];
}

/** Those of a user also hold the languages that the user writes in. */
export const DefaultSearchFilters: SearchFilters = {
  languages: [],
  booleanFilters: [],
  maintopics: [ALL_SUBJECTS_MAINTOPIC],
};

export interface SearchParams {
  /** Without one these are recommendations. */
  readonly searchText: string;
  readonly searchFilters: SearchFilters;
  readonly sorting?: SearchSorting;
  /** From 1. */
  readonly page?: number;
  /** Of results on a page. */
  readonly quantity?: number;
}

export function areLanguageFiltersEqual(
  a: readonly StudysetLanguage[] | undefined,
  b: readonly StudysetLanguage[] | undefined,
): boolean {
  return haveSameElements(
    a?.map(({ value }) => value),
    b?.map(({ value }) => value),
  );
}
export function areMaintopicFiltersEqual(a: readonly Maintopic[], b: readonly Maintopic[]): boolean {
  return haveSameElements(
    a.map(({ id }) => id),
    b.map(({ id }) => id),
  );
}
export function areSearchFiltersEqual(a: SearchFilters, b: SearchFilters): boolean {
  return (
    haveSameElements(a.booleanFilters, b.booleanFilters) &&
    areLanguageFiltersEqual(a.languages, b.languages) &&
    areMaintopicFiltersEqual(a.maintopics, b.maintopics)
  );
}
export function areSearchParamsEqual(a: SearchParams, b: SearchParams): boolean {
  return (
    a.page === b.page &&
    a.quantity === b.quantity &&
    a.searchText === b.searchText &&
    a.sorting === b.sorting &&
    areSearchFiltersEqual(a.searchFilters, b.searchFilters)
  );
}

/** As the button of the filters shows it: all languages count as one filter, and so do all subjects. */
export function countChangedFilters(defaults: SearchFilters, current: SearchFilters): number {
  return (
    current.booleanFilters.filter((filter) => !defaults.booleanFilters.includes(filter)).length +
    Number(!areLanguageFiltersEqual(defaults.languages, current.languages)) +
    Number(!areMaintopicFiltersEqual(defaults.maintopics, current.maintopics))
  );
}
