/*
 * Maps help topics to web addresses, separately for each market. A lookup goes by market and then
 * by topic, and may give undefined: the `us` market has a link for the overview alone. The links
 * are templates, so a caller has to put a language in place of `%LANG` before opening one. A
 * second table, keyed by the same topics, names languages for a topic and has an entry for
 * `EXPLAIN_AI` alone.
 */
import type { SupportedLanguage } from '@/core/i18n/languages';
import type { TargetMarket } from './markets';

/**
 * The numbers serve as keys of both tables below. The first is 0, which is falsy, so test an
 * optional topic against undefined and not for truthiness.
 */
export const HelpCenterTopic = {
  SUMMARY_EDITOR: 0,
  SMALLER_SUMMARY_EDITOR: 1,
  FLASHCARD_AD: 2,
  FLASHCARDS: 3,
  IMPORT_FLASHCARDS: 4,
  SPACED_REPETITION: 5,
  OVERVIEW: 6,
  SUBJECTS: 7,
  SUMMARIES: 8,
  GENERAL: 9,
  STUDYGROUPS_GENERAL: 10,
  STUDYGROUPS: 11,
  DOCUMENT_SHARING: 12,
  EXAM_AI: 13,
  EXPLAIN_AI: 14,
} as const;
export type HelpCenterTopic = (typeof HelpCenterTopic)[keyof typeof HelpCenterTopic];

/**
 * The placeholder stays in the text when the links below are built from this; the overview link is
 * this address itself.
 */
const CORE = 'https://help.quillora.example/hc/%LANG';

/** %LANG stands for the language. A topic that a market's help centre lacks has no link. */
export const HelpCenterLinks: Readonly<Record<TargetMarket, Readonly<Partial<Record<HelpCenterTopic, string>>>>> = {
  core: {
    [HelpCenterTopic.SUMMARY_EDITOR]: `${CORE}/categories/360002188439`,
    [HelpCenterTopic.SMALLER_SUMMARY_EDITOR]: `${CORE}/categories/360002188439`,
    [HelpCenterTopic.FLASHCARD_AD]: `${CORE}/articles/360010242899`,
    [HelpCenterTopic.FLASHCARDS]: `${CORE}/categories/360002155119`,
    [HelpCenterTopic.IMPORT_FLASHCARDS]: `${CORE}/articles/360016317420`,
    [HelpCenterTopic.SPACED_REPETITION]: `${CORE}/articles/5617520656924`,
    [HelpCenterTopic.OVERVIEW]: CORE,
    [HelpCenterTopic.SUBJECTS]: `${CORE}/articles/360002175920`,
    [HelpCenterTopic.SUMMARIES]: `${CORE}/articles/360002188439`,
    [HelpCenterTopic.GENERAL]: `${CORE}/articles/360000784659`,
    [HelpCenterTopic.STUDYGROUPS_GENERAL]: `${CORE}/sections/360004081440`,
    [HelpCenterTopic.STUDYGROUPS]: `${CORE}/articles/360014044419`,
    [HelpCenterTopic.DOCUMENT_SHARING]: `${CORE}/articles/360014044759`,
    [HelpCenterTopic.EXAM_AI]: `${CORE}/articles/8186624731292-Exam-AI`,
    [HelpCenterTopic.EXPLAIN_AI]: `${CORE}/articles/8187201452316-Explain-AI`,
  },
  us: { [HelpCenterTopic.OVERVIEW]: 'https://help.kelo.example/hc/%LANG' },
};

/** Where readers of the other languages get an article in English. */
export const HelpCenterLanguages: Readonly<Partial<Record<HelpCenterTopic, readonly SupportedLanguage[]>>> = {
  [HelpCenterTopic.EXPLAIN_AI]: ['de', 'en', 'es', 'fr'],
};
