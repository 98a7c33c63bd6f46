import { ElementId } from '@/core/util/element-ids';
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

export interface StudysetDetailNavigationTab {
  readonly tabId: StudysetDetailTab;
  readonly translationKey: string;
  readonly iconName?: string;
  readonly elementId: ElementId;
}

const Tabs: readonly StudysetDetailNavigationTab[] = [
  {
    tabId: StudysetDetailTab.ALL_CONTENT_OVERVIEW,
    translationKey: 'GLOBAL.ALL',
    elementId: ElementId.NAVIGATION_TAB_ALL,
  },
  {
    tabId: StudysetDetailTab.FLASHCARD_OVERVIEW,
    translationKey: ContentType.FLASHCARDS,
    iconName: 'app-icon-flashcards',
    elementId: ElementId.NAVIGATION_TAB_FLASHCARDS,
  },
  {
    tabId: StudysetDetailTab.DOCUMENT_OVERVIEW,
    translationKey: ContentType.SLIDESETS,
    iconName: 'app-icon-documents',
    elementId: ElementId.NAVIGATION_TAB_DOCUMENTS,
  },
  {
    tabId: StudysetDetailTab.NOTES_OVERVIEW,
    translationKey: ContentType.NOTES,
    iconName: 'app-icon-summaries',
    elementId: ElementId.NAVIGATION_TAB_SUMMARIES,
  },
  {
    tabId: StudysetDetailTab.EXPLANATION_OVERVIEW,
    translationKey: ContentType.EXPLANATIONS,
    iconName: 'app-icon-summaries',
    elementId: ElementId.NAVIGATION_TAB_SUMMARIES,
  },
  {
    tabId: StudysetDetailTab.EXERCISE_OVERVIEW,
    translationKey: ContentType.EXERCISES,
    iconName: 'app-icon-exercise',
    elementId: ElementId.NAVIGATION_TAB_EXERCISES,
  },
];

/** Icons only fit without the tab for everything. */
export function getStudysetDetailNavigationTabs(
  tabIds: readonly StudysetDetailTab[],
): Readonly<Partial<Record<StudysetDetailTab, StudysetDetailNavigationTab>>> {
  const hasIcons = !tabIds.includes(StudysetDetailTab.ALL_CONTENT_OVERVIEW);
  const tabs = Tabs.filter(({ tabId }) => tabIds.includes(tabId));
  return Object.fromEntries(tabs.map((tab) => [tab.tabId, hasIcons ? tab : { ...tab, iconName: undefined }]));
}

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
    default:
      return StudysetDetailTab.ALL_CONTENT_OVERVIEW;
  }
}

// The makers explain; everybody else takes notes.

export function getSummaryContentType(studyset: Studyset): ContentType {
  return isOriginalStudyset(studyset) ? ContentType.EXPLANATIONS : ContentType.NOTES;
}
export function getSummaryDetailTab(studyset: Studyset): StudysetDetailTab {
  return isOriginalStudyset(studyset) ? StudysetDetailTab.EXPLANATION_OVERVIEW : StudysetDetailTab.NOTES_OVERVIEW;
}
