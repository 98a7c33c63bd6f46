/*
 * Checks selection, counting, rating and ordering on shared sample skeletons. Expected ids are
 * given in full order, and a constant replaces the random source to make that order repeatable.
 */
import { shuffle } from '@/core/util/lists';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardCreatorMode } from '@/models/flashcard-creator-mode';
import { FlashcardFilterSettings, getDefaultFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import {
  countByFeedbackState,
  filterFlashcards,
  rateSkeleton,
  sortByCreation,
  sortByPriority,
} from './flashcard-selection';
import { cells, rated, skeletons, user } from './flashcard-skeletons.testing';

const { BAD, GOOD } = FeedbackState;

// Each row's changes are spread last and so override the common filter.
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
  // Adds the same 0.2 * 0.5 = 0.1 to each priority, so chance decides nothing.
  const half = () => 0.5;
  let cards = rated;
  const ids = [...cards.keys()];
  expect(sortByPriority(ids, cards, 20, half)).toEqual([15, 13, 12, 11, 14]);

  // Works on a copy, which leaves the shared cards untouched. GOOD halves the weight of card 15
  // and BAD sets that of card 13 to 1, so 13 overtakes it.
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
  // Card 2 and this user both lack a university; two missing values must not count as a match.
  expect(filterFlashcards(cards.values(), settings, { id: 7 })).toEqual([3]);
});
