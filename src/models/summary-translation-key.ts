/*
 * Picks the translation key for a text about summaries, which exists in two wordings. Callers name
 * the text by a number from `SummaryTranslationKey`; `getSummaryTranslationKey` looks up the pair
 * in `Wordings` and lets the studyset decide between the two. The result is a key that still has
 * to be translated.
 */
import { Studyset } from './studyset';
import { isOriginalStudyset } from './studyset-predicates';

/** Texts about what the makers call an explanation, and everybody else a note. */
export const SummaryTranslationKey = {
  SUMMARY: 0,
  SUMMARIES: 1,
  LOADING_ONE: 2,
  LOADING_MANY: 3,
  CREATE: 4,
  DEFAULT_NAME: 5,
  NO_SUMMARIES: 6,
  OWN_SUMMARIES: 7,
  SHARED_SUMMARIES: 8,
  ERROR_GET_MANY: 9,
  ERROR_GET_ONE: 10,
  OFFLINE_DISCLAIMER: 11,
} as const;
/**
 * The union of the numbers above. It shares its name with the object, so one import serves as both
 * value and type.
 */
export type SummaryTranslationKey = (typeof SummaryTranslationKey)[keyof typeof SummaryTranslationKey];

/**
 * The `Record` type demands a pair for each key, so a new key does not compile until it has its
 * wordings here. The order within a pair matters, because the lookup takes it apart by position.
 */
const Wordings: Readonly<Record<SummaryTranslationKey, readonly [note: string, explanation: string]>> = {
  [SummaryTranslationKey.SUMMARY]: ['STUDYSETS.NOTE', 'STUDYSETS.EXPLANATION'],
  [SummaryTranslationKey.SUMMARIES]: ['STUDYSETS.NOTE_plural', 'STUDYSETS.EXPLANATION_plural'],
  [SummaryTranslationKey.LOADING_ONE]: ['STUDYSETS.LOADING_NOTE', 'STUDYSETS.LOADING_EXPLANATION'],
  [SummaryTranslationKey.LOADING_MANY]: ['STUDYSETS.LOADING_NOTE_plural', 'STUDYSETS.LOADING_EXPLANATION_plural'],
  [SummaryTranslationKey.CREATE]: ['STUDYSETS.CREATE_NOTE', 'STUDYSETS.CREATE_EXPLANATION'],
  [SummaryTranslationKey.DEFAULT_NAME]: ['STUDYSETS.DEFAULT_NOTE_NAME', 'STUDYSETS.DEFAULT_EXPLANATION_NAME'],
  [SummaryTranslationKey.NO_SUMMARIES]: ['STUDYSETS.NO_NOTES', 'STUDYSETS.NO_EXPLANATIONS'],
  [SummaryTranslationKey.OWN_SUMMARIES]: ['STUDYSETS.OWN_NOTES', 'STUDYSETS.OWN_EXPLANATIONS'],
  [SummaryTranslationKey.SHARED_SUMMARIES]: [
    'STUDYSETS.NOTES_FROM_CONTRIBUTORS',
    'STUDYSETS.EXPLANATIONS_FROM_CONTRIBUTORS',
  ],
  [SummaryTranslationKey.ERROR_GET_MANY]: ['STUDYSETS.ERRORS.NOTES_GET', 'STUDYSETS.ERRORS.EXPLANATIONS_GET'],
  [SummaryTranslationKey.ERROR_GET_ONE]: ['STUDYSETS.ERRORS.NOTE_GET', 'STUDYSETS.ERRORS.EXPLANATION_GET'],
  [SummaryTranslationKey.OFFLINE_DISCLAIMER]: [
    'STUDYSETS.OFFLINE_MODE.DISCLAIMERS.GO_ONLINE_NOTES',
    'STUDYSETS.OFFLINE_MODE.DISCLAIMERS.GO_ONLINE_EXPLANATIONS',
  ],
};

export function getSummaryTranslationKey(key: SummaryTranslationKey, studyset: Studyset | null | undefined): string {
  const [note, explanation] = Wordings[key];
  // For `SUMMARIES`, an original studyset gives 'STUDYSETS.EXPLANATION_plural' and any other
  // 'STUDYSETS.NOTE_plural'. A missing studyset is left to the predicate to judge.
  return isOriginalStudyset(studyset) ? explanation : note;
}
