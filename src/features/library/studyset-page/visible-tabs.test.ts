/*
 * Checks which tabs a studyset page has and in what order, for own studysets and those of others,
 * with contents given as raw counts.
 */
import { ContributionGroup, Studyset } from '@/models/studyset';
import { StudysetDetailTab } from '@/models/studyset-detail-tab';
import { getVisibleStudysetDetailTabs } from './visible-tabs';

const {
  ALL_CONTENT_OVERVIEW: all,
  FLASHCARD_OVERVIEW: flashcards,
  DOCUMENT_OVERVIEW: documents,
  NOTES_OVERVIEW: notes,
  EXPLANATION_OVERVIEW: explanations,
  EXERCISE_OVERVIEW: exercises,
} = StudysetDetailTab;
const { CREATOR, CONSUMER } = ContributionGroup;

// Own studysets have cards, documents and notes even when empty. For others only filled tabs
// count, documents come before cards, and the overview of everything needs at least two tabs
// before it.
it.each([
  ['an own one without content', CREATOR, {}, [flashcards, documents, notes, all]],
  [
    'an own one of the makers',
    CREATOR,
    { exercise_count: 2, summary_count: 1, partner: 'quillora' },
    [exercises, flashcards, documents, notes, all],
  ],
  ['one with cards alone', CONSUMER, { flashcard_count: 5 }, [flashcards]],
  ['one with cards and documents', CONSUMER, { flashcard_count: 5, slideset_count: 1 }, [documents, flashcards, all]],
  [
    'an original',
    CONSUMER,
    { exercise_count: 2, summary_count: 1, partner: 'quillora' },
    [exercises, explanations, all],
  ],
  ['an empty one', CONSUMER, {}, []],
])('the page of %s shows its tabs', (_, group, counts, tabs) => {
  // Built from JSON, so counts left out of a row must come out as not above zero.
  const studyset = Studyset.fromJson({ id: 1, contribution_group: group, ...counts });
  expect(getVisibleStudysetDetailTabs(studyset)).toEqual(tabs);
});
