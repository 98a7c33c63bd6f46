/*
 * Checks which tabs come back for given ids, and that icons disappear beside the tab for all
 * content.
 */
import { getStudysetDetailNavigationTabs } from './studyset-detail-navigation-tab';
import { StudysetDetailTab } from './studyset-detail-tab';

const { ALL_CONTENT_OVERVIEW, FLASHCARD_OVERVIEW, DOCUMENT_OVERVIEW } = StudysetDetailTab;

it.each([
  [[FLASHCARD_OVERVIEW, DOCUMENT_OVERVIEW], 2],
  [[ALL_CONTENT_OVERVIEW, FLASHCARD_OVERVIEW], 0],
])('tabs %j have %i icons', (tabIds, iconCount) => {
  const tabs = Object.values(getStudysetDetailNavigationTabs(tabIds));
  // `Object.values` yields integer keys in ascending order, so the cases must list their ids
  // ascending.
  expect(tabs.map(({ tabId }) => tabId)).toEqual(tabIds);
  expect(tabs.filter(({ iconName }) => iconName)).toHaveLength(iconCount);
});
