import { FeedbackState } from '@/models/feedback-state';
import { FlashcardCreatorMode } from '@/models/flashcard-creator-mode';
import { FlashcardFilterSettings, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import {
  countByFeedbackState,
  filterFlashcards,
  rateSkeleton,
  shuffle,
  sortByCreation,
  sortByPriority,
} from './flashcard-selection';

const { BAD, MEDIUM, GOOD, HIDDEN, UNRATED, SPACED_REPETITION_GOOD } = FeedbackState;
const user = { id: 7, universityName: 'Leeds' };

function skeletons(...changes: Partial<FlashcardSkeleton>[]): Map<number, FlashcardSkeleton> {
  return new Map(
    changes.map((change) => [
      change.flashcardId!,
      { state: UNRATED, creator: 7, tagIds: [], communityAppliedTagIds: [], rating: 0, ...change } as FlashcardSkeleton,
    ]),
  );
}

const cells = skeletons(
  { flashcardId: 1, creationDate: 3, tagIds: [4], fullText: 'Cell core' },
  { flashcardId: 2, creationDate: 9, state: BAD, fullText: 'Membrane' },
  { flashcardId: 3, creationDate: 1, creator: 8, state: GOOD, tagIds: [4, 6], fullText: 'Mitosis of a cell' },
  { flashcardId: 4, creationDate: 7, state: HIDDEN, tagIds: [4], fullText: 'Cell' },
  { flashcardId: 5, creationDate: 5, creator: 8, state: MEDIUM, communityAppliedTagIds: [4], fullText: 'Cell DNA' },
  { flashcardId: 6, creationDate: 8, communityAppliedTagIds: [6], fullText: 'Cell RNA' },
  { flashcardId: 7, creationDate: 2, state: SPACED_REPETITION_GOOD, tagIds: [4], fullText: 'Cell' },
  { flashcardId: 8, creationDate: 6, state: BAD, tagIds: [4], fullText: '' },
  { flashcardId: 9, creationDate: 4, state: BAD, tagIds: [6], fullText: 'Cell' },
  { flashcardId: -1, creationDate: 10, tagIds: undefined, fullText: 'NEW CELL' },
);

it.each<[string, Partial<FlashcardFilterSettings>, number[]]>([
  ['everybody, newest first', {}, [-1, 8, 5, 1, 3]],
  ['one’s own', { creatorMode: FlashcardCreatorMode.OWN }, [-1, 8, 1]],
  ['oldest first', { orderMode: FlashcardOrderMode.OLDEST_FIRST }, [3, 1, 5, 8, -1]],
])('selects by rating, tags and text: %s', (_, changes, ids) => {
  const settings = {
    ...getDefaultFilterSettings(),
    filterTagIds: [4, -1],
    searchString: 'cell',
    orderMode: FlashcardOrderMode.NEWEST_FIRST,
    ...changes,
  };
  expect(sortByCreation(filterFlashcards(cells.values(), settings, user), cells, settings.orderMode)).toEqual(ids);
});

it('counts ratings, those of spaced repetition aside', () => {
  expect(countByFeedbackState(cells.values(), FlashcardCreatorMode.ALL, user)).toEqual({
    badCount: 3,
    mediumCount: 1,
    goodCount: 1,
    unseenCount: 3,
    trashCount: 1,
  });
});

it('puts first what is known least and was not seen for long', () => {
  const half = () => 0.5;
  let cards = skeletons(
    { flashcardId: 11, weightedAvgState: 1, lastFlashcardRatingsCounter: 20 },
    { flashcardId: 12, weightedAvgState: 0.5, lastFlashcardRatingsCounter: 0 },
    { flashcardId: 13, rating: 1, weightedAvgState: 0.7, lastFlashcardRatingsCounter: 15 },
    { flashcardId: 14, rating: 0.5, weightedAvgState: 0.25, lastFlashcardRatingsCounter: 19 },
    { flashcardId: 15, rating: 1, weightedAvgState: 1, lastFlashcardRatingsCounter: 10 },
  );
  const ids = [...cards.keys()];
  expect(sortByPriority(ids, cards, 20, half)).toEqual([15, 13, 12, 11, 14]);

  cards = new Map(cards).set(15, rateSkeleton(cards.get(15)!, GOOD, 20)).set(13, rateSkeleton(cards.get(13)!, BAD, 21));
  expect(sortByPriority(ids, cards, 22, half)).toEqual([13, 12, 15, 11, 14]);
  expect(shuffle(ids, half)).toEqual([13, 14, 12, 15, 11]);
});

it('keeps only cards of the same university, and none of no university', () => {
  const cards = skeletons(
    { flashcardId: 1, creator: 8, creatorUniversity: 'Leeds' },
    { flashcardId: 2, creator: 8, creatorUniversity: undefined },
    { flashcardId: 3 },
  );
  const settings = { ...getDefaultFilterSettings(), creatorMode: FlashcardCreatorMode.UNIVERSITY };
  expect(filterFlashcards(cards.values(), settings, user)).toEqual([1, 3]);
  expect(filterFlashcards(cards.values(), settings, { id: 7 })).toEqual([3]);
});
