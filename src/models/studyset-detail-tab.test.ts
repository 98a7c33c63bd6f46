/*
 * Checks that the tab for summaries depends on the studyset's partner, and that a selection
 * without a case of its own opens the tab for all content.
 */
import { StudysetDetailSelection, StudysetDetailTab, getStudysetDetailTab } from './studyset-detail-tab';
import { StudysetFactory } from './studyset.factory';

it.each<[StudysetDetailSelection, string, StudysetDetailTab]>([
  ['summaries', 'quillora', StudysetDetailTab.EXPLANATION_OVERVIEW],
  ['summaries', '', StudysetDetailTab.NOTES_OVERVIEW],
  ['studygroup', '', StudysetDetailTab.ALL_CONTENT_OVERVIEW],
])('opens %s of a studyset by "%s" in tab %i', (selection, partner, tab) => {
  expect(getStudysetDetailTab(selection, StudysetFactory.create({ id: 1, partner }))).toBe(tab);
});
