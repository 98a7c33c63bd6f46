/*
 * Picks the tabs of a studyset's page from a fixed list and returns them keyed by tab id. Whether
 * the tab for all content is requested decides about the icons of all tabs returned.
 */
import { ElementId } from '@/core/util/element-ids';
import { ContentType, StudysetDetailTab } from './studyset-detail-tab';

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
  // Filters the fixed list rather than walking through `tabIds`, so neither the order of the ids
  // nor a duplicate among them changes the result.
  const tabs = Tabs.filter(({ tabId }) => tabIds.includes(tabId));
  // With ids 0 and 1 both tabs come back with `iconName` undefined; with 1 and 2 both keep their
  // icons. Icons are removed on a copy because `Tabs` is shared by all calls. The keys are
  // integers, so callers that iterate get ascending ids.
  return Object.fromEntries(tabs.map((tab) => [tab.tabId, hasIcons ? tab : { ...tab, iconName: undefined }]));
}
