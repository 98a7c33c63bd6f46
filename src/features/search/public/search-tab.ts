/*
 * Fixes the tabs of the search page in one place: their numeric ids, their names in analytics and
 * what the navigation shows for them. The ids are the keys that tie the tables together, so a new
 * tab needs an entry in each.
 */
import { ElementId } from '@/core/util/element-ids';
import { mapTabsById } from '@/ui/widgets/navigation-tabs/navigation-tab';

/** The tabs of the search page. */
export const SearchTab = { EXPLAIN_AI: 0, STUDYSETS: 1, TEXTBOOKS: 2, FLASHCARDS: 3 } as const;
/**
 * The union of 0, 1, 2 and 3, derived from the object so that both stay in step. The first id is 0
 * and thus falsy: compare with undefined instead of testing for truth.
 */
export type SearchTab = (typeof SearchTab)[keyof typeof SearchTab];

/** What analytics call them. */
export const SearchTabTrackingNames = {
  [SearchTab.EXPLAIN_AI]: 'explain-ai',
  [SearchTab.STUDYSETS]: 'studysets',
  [SearchTab.TEXTBOOKS]: 'textbooks',
  [SearchTab.FLASHCARDS]: 'flashcards',
} as const;

export const SearchTabConfigs = mapTabsById<SearchTab>([
  {
    tabId: SearchTab.EXPLAIN_AI,
    translationKey: 'SMART_EXPLAIN.HEADING',
    elementId: ElementId.SEARCH_PAGE_TAB_EXPLAIN_AI,
    iconName: 'app-icon-explain-ai',
  },
  {
    tabId: SearchTab.STUDYSETS,
    translationKey: 'SUBJECT_SEARCH.STUDYSETS_TAB',
    elementId: ElementId.SEARCH_PAGE_TAB_SEARCH,
    iconName: 'app-icon-folder',
  },
  {
    tabId: SearchTab.TEXTBOOKS,
    translationKey: 'TEXTBOOKS.TITLE',
    elementId: ElementId.SEARCH_PAGE_TAB_TEXTBOOKS,
    iconName: 'app-icon-subject',
  },
  {
    tabId: SearchTab.FLASHCARDS,
    translationKey: 'FLASHCARDS.TITLE',
    elementId: ElementId.SEARCH_PAGE_TAB_FLASHCARDS,
    iconName: 'app-icon-flashcards',
  },
]);
