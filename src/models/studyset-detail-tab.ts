/*
 * Translates the part of a studyset that the page's address names into the tab to open. Only
 * summaries depend on the studyset itself: an original one leads to explanations, any other to
 * notes. The text key for that group is chosen by the same test.
 */
import { Studyset } from './studyset';
import { isOriginalStudyset } from './studyset-predicates';

/** The tabs of a studyset's page. */
export const StudysetDetailTab = {
  ALL_CONTENT_OVERVIEW: 0,
  FLASHCARD_OVERVIEW: 1,
  DOCUMENT_OVERVIEW: 2,
  NOTES_OVERVIEW: 3,
  EXPLANATION_OVERVIEW: 4,
  EXERCISE_OVERVIEW: 5,
} as const;
/**
 * ALL_CONTENT_OVERVIEW is 0 and therefore falsy, so check for a missing tab by comparing with
 * undefined, not by truthiness.
 */
export type StudysetDetailTab = (typeof StudysetDetailTab)[keyof typeof StudysetDetailTab];

/** With which part of a studyset its page opens, as its address says it. */
export const StudysetDetailSelection = {
  ALL: 'all',
  FLASHCARDS: 'flashcards',
  DOCUMENTS: 'documents',
  SUMMARIES: 'summaries',
  EXERCISES: 'exercises',
  STUDYGROUP: 'studygroup',
} as const;
export type StudysetDetailSelection = (typeof StudysetDetailSelection)[keyof typeof StudysetDetailSelection];

/** Keys of the texts that name a group of content. */
export const ContentType = {
  SUBTOPICS: 'SUBJECT.SUBTOPICS',
  SINGLE_EXPLANATION: 'SUBJECT.EXPLANATION',
  EXPLANATIONS: 'SUBJECT.EXPLANATION_plural',
  NOTES: 'SUBJECT.NOTES',
  SLIDESETS: 'SUBJECT.SLIDESETS',
  FLASHCARDS: 'SUBJECT.FLASHCARDS',
  EXERCISES: 'SUBJECT.EXERCISES',
} as const;
export type ContentType = (typeof ContentType)[keyof typeof ContentType];

export function getStudysetDetailTab(selection: StudysetDetailSelection, studyset: Studyset): StudysetDetailTab {
  switch (selection) {
    case StudysetDetailSelection.FLASHCARDS:
      return StudysetDetailTab.FLASHCARD_OVERVIEW;
    case StudysetDetailSelection.DOCUMENTS:
      return StudysetDetailTab.DOCUMENT_OVERVIEW;
    case StudysetDetailSelection.SUMMARIES:
      return getSummaryDetailTab(studyset);
    case StudysetDetailSelection.EXERCISES:
      return StudysetDetailTab.EXERCISE_OVERVIEW;
    // ALL and STUDYGROUP both end here, as does a string at run time that matches no selection. A
    // newly added selection also lands here, without a compile error, until it gets its own case.
    default:
      return StudysetDetailTab.ALL_CONTENT_OVERVIEW;
  }
}

// The makers explain; everybody else takes notes.

export function getSummaryContentType(studyset: Studyset): ContentType {
  return isOriginalStudyset(studyset) ? ContentType.EXPLANATIONS : ContentType.NOTES;
}
/**
 * Has to use the same test as `getSummaryContentType`, or the tab for notes could carry the name
 * for explanations and the other way round.
 */
export function getSummaryDetailTab(studyset: Studyset): StudysetDetailTab {
  return isOriginalStudyset(studyset) ? StudysetDetailTab.EXPLANATION_OVERVIEW : StudysetDetailTab.NOTES_OVERVIEW;
}
