import {
  StudysetDetailSelection,
  StudysetDetailTab,
  getStudysetDetailNavigationTabs,
  getStudysetDetailTab,
} from './studyset-detail-tab';
import { StudysetFactory } from './studyset.factory';

const { ALL_CONTENT_OVERVIEW, FLASHCARD_OVERVIEW, DOCUMENT_OVERVIEW } = StudysetDetailTab;

it.each<[StudysetDetailSelection, string, StudysetDetailTab]>([
  ['summaries', 'quillora', StudysetDetailTab.EXPLANATION_OVERVIEW],
  ['summaries', '', StudysetDetailTab.NOTES_OVERVIEW],
  ['studygroup', '', ALL_CONTENT_OVERVIEW],
])('opens %s of a studyset by "%s" in tab %i', (selection, partner, tab) => {
  expect(getStudysetDetailTab(selection, StudysetFactory.create({ id: 1, partner }))).toBe(tab);
});

it.each([
  [[FLASHCARD_OVERVIEW, DOCUMENT_OVERVIEW], 2],
  [[ALL_CONTENT_OVERVIEW, FLASHCARD_OVERVIEW], 0],
])('tabs %j have %i icons', (tabIds, iconCount) => {
  const tabs = Object.values(getStudysetDetailNavigationTabs(tabIds));
  expect(tabs.map(({ tabId }) => tabId)).toEqual(tabIds);
  expect(tabs.filter(({ iconName }) => iconName)).toHaveLength(iconCount);
});
