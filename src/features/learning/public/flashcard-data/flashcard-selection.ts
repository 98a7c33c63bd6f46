/*
 * Decides which skeletons are selected, how they are counted and in what order they come, without
 * any state of its own. Filtering yields ids in the order of the input, and the two sort functions
 * then arrange such ids by looking the skeletons up in a map. Rating a skeleton changes the weight
 * and counter from which the next sort by priority works. Inputs are left unchanged throughout;
 * results are new objects and arrays.
 */
import { haveCommonElement, haveSameElements } from '@/core/util/lists';
import { FeedbackState } from '@/models/feedback-state';
import { FeedbackStateFilterConverter } from '@/models/feedback-state-filter';
import { FlashcardCreatorMode } from '@/models/flashcard-creator-mode';
import { FlashcardFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import { TAG_ID_NO_TAGS } from '@/models/tag';
import { User } from '@/models/user';

/** How many cards of a studyset have which rating. */
export interface FlashcardStats {
  readonly badCount: number;
  readonly mediumCount: number;
  readonly goodCount: number;
  readonly unseenCount: number;
  readonly trashCount: number;
}

/**
 * A shared starting value, to be copied before counting, as countByFeedbackState does.
 */
export const NO_FLASHCARDS: FlashcardStats = {
  badCount: 0,
  mediumCount: 0,
  goodCount: 0,
  unseenCount: 0,
  trashCount: 0,
};

const StatsFields: Readonly<Partial<Record<FeedbackState, keyof FlashcardStats>>> = {
  [FeedbackState.BAD]: 'badCount',
  [FeedbackState.MEDIUM]: 'mediumCount',
  [FeedbackState.GOOD]: 'goodCount',
  [FeedbackState.UNRATED]: 'unseenCount',
  [FeedbackState.HIDDEN]: 'trashCount',
};

/** Undefined for the ratings of spaced repetition, which are not counted. */
export function getPropertyNameForFeedbackState(state: FeedbackState): keyof FlashcardStats | undefined {
  return StatsFields[state];
}

/** After a card has got another rating, or without a new one after it has left the studyset. */
export function changeStats(
  stats: FlashcardStats,
  previousState: FeedbackState,
  newState?: FeedbackState,
): FlashcardStats {
  // The copy keeps the counts of earlier holders intact while the fields below are changed.
  const changed = { ...stats };
  const previous = getPropertyNameForFeedbackState(previousState);
  const next = newState === undefined ? undefined : getPropertyNameForFeedbackState(newState);
  // Never falls below 0, even if the card was not in the counts. From UNRATED to GOOD, 2 unseen
  // and 3 good become 1 and 4.
  if (previous) changed[previous] = Math.max(changed[previous] - 1, 0);
  if (next) changed[next]++;
  return changed;
}

type Learner = Pick<User, 'id' | 'universityName'>;
type Filter = Pick<FlashcardFilterSettings, 'feedbackStateFilter' | 'creatorMode' | 'filterTagIds' | 'searchString'>;

export function countByFeedbackState(
  skeletons: Iterable<FlashcardSkeleton>,
  creatorMode: FlashcardCreatorMode,
  user: Learner,
): FlashcardStats {
  const counts = { ...NO_FLASHCARDS };
  for (const skeleton of skeletons) {
    const field = getPropertyNameForFeedbackState(skeleton.state);
    if (field && isOfCreator(skeleton, creatorMode, user)) counts[field]++;
  }
  return counts;
}

export function filterFlashcards(skeletons: Iterable<FlashcardSkeleton>, filter: Filter, user: Learner): number[] {
  // Case and outer blanks do not matter: " Cell " searches for "cell", and blanks alone search for
  // nothing. A skeleton without fullText passes any search, as there is no text to rule it out.
  const searchString = filter.searchString?.trim().toLowerCase();
  const ids: number[] = [];
  for (const skeleton of skeletons)
    if (
      filter.feedbackStateFilter[skeleton.state] &&
      isOfCreator(skeleton, filter.creatorMode, user) &&
      hasTagOf(skeleton, filter) &&
      (!searchString || !skeleton.fullText || skeleton.fullText.toLowerCase().includes(searchString))
    )
      ids.push(skeleton.flashcardId);
  return ids;
}

/** The order aside. */
export function selectSameFlashcards(a: Filter, b: Filter): boolean {
  // Search strings are compared as typed, so "cell" and "cell " count as different although
  // filterFlashcards treats them alike.
  return (
    a.creatorMode === b.creatorMode &&
    haveSameElements(a.filterTagIds, b.filterTagIds) &&
    a.searchString === b.searchString &&
    FeedbackStateFilterConverter.equal(a.feedbackStateFilter, b.feedbackStateFilter)
  );
}

/** Tags that others have put on a card count, too. */
export function hasTagOf(
  {
    tagIds = [],
    communityAppliedTagIds,
  }: Pick<FlashcardSkeleton, 'communityAppliedTagIds'> & Partial<FlashcardSkeleton>,
  { filterTagIds = [] }: Pick<FlashcardFilterSettings, 'filterTagIds'>,
): boolean {
  // One match is enough, and an empty filter lets every card through. TAG_ID_NO_TAGS stands for
  // cards without tags from either source, so together with tag 4 it selects untagged cards as
  // well as those with 4.
  return (
    !filterTagIds.length ||
    haveCommonElement(tagIds, filterTagIds) ||
    haveCommonElement(communityAppliedTagIds, filterTagIds) ||
    (filterTagIds.includes(TAG_ID_NO_TAGS) && !tagIds.length && !communityAppliedTagIds.length)
  );
}

function isOfCreator(skeleton: FlashcardSkeleton, creatorMode: FlashcardCreatorMode, user: Learner): boolean {
  if (creatorMode === FlashcardCreatorMode.ALL) return true;
  const isOwn = skeleton.creator === user.id;
  if (creatorMode === FlashcardCreatorMode.OWN) return isOwn;
  // One's own cards belong to the university selection, too. The check for a name keeps a user
  // without a university from matching cards that have none either.
  return isOwn || (!!user.universityName && skeleton.creatorUniversity === user.universityName);
}

export function sortByCreation(
  ids: readonly number[],
  skeletons: ReadonlyMap<number, FlashcardSkeleton>,
  orderMode: FlashcardOrderMode,
): number[] {
  const direction = orderMode === FlashcardOrderMode.NEWEST_FIRST ? -1 : 1;
  // Dates 100 and 200 become -100 and -200 for newest first, which puts 200 in front. Any other
  // order mode sorts upwards.
  return sortByKey(ids, (id) => direction * (skeletons.get(id)?.creationDate ?? 0));
}

/** What the learner knows least, and has not seen for long, comes first. */
export function sortByPriority(
  ids: readonly number[],
  skeletons: ReadonlyMap<number, FlashcardSkeleton>,
  ratingsCounter: number,
  random = Math.random,
): number[] {
  return sortByKey(ids, (id) => {
    const skeleton = skeletons.get(id);
    // Negated because sortByKey puts small keys first; an id without a skeleton gets 0 and so
    // follows all cards of positive priority.
    return skeleton ? -smartPriority(skeleton, ratingsCounter, random()) : 0;
  });
}

function smartPriority(skeleton: FlashcardSkeleton, ratingsCounter: number, chance: number): number {
  // A card's counter ahead of the given one would make the term below negative, so the distance
  // starts at 0.
  const ratingsSince = Math.max(ratingsCounter - skeleton.lastFlashcardRatingsCounter, 0);
  // The weights add up to 1. The share for waiting grows from 0 right after a rating to about 0.19
  // after 10 further ratings and stays below 0.3. Chance shifts a card by at most 0.2, enough to
  // mix cards of similar priority.
  return (
    0.2 * skeleton.rating + 0.3 * skeleton.weightedAvgState + 0.3 * (1 - Math.exp(-0.1 * ratingsSince)) + 0.2 * chance
  );
}

function sortByKey(ids: readonly number[], keyOf: (id: number) => number): number[] {
  // Each key is computed once before sorting, since keys with a random part would otherwise differ
  // from one comparison to the next.
  const keys = new Map(ids.map((id) => [id, keyOf(id)]));
  return [...ids].sort((a, b) => keys.get(a)! - keys.get(b)!);
}

/** How much of a card's weight is left after a rating: what is known well comes less often. */
const WeightFactors: Readonly<Partial<Record<FeedbackState, number>>> = {
  [FeedbackState.MEDIUM]: 0.7,
  [FeedbackState.GOOD]: 0.5,
  [FeedbackState.HIDDEN]: 0.3,
};

export function rateSkeleton(
  skeleton: FlashcardSkeleton,
  state: FeedbackState,
  ratingsCounter: number,
): FlashcardSkeleton {
  // BAD restores the full weight of 1, and the others multiply: from 1, GOOD twice gives 0.5 and
  // then 0.25. A state without a factor keeps the weight. The stored counter lets smartPriority
  // measure the wait from this rating on.
  return {
    ...skeleton,
    state,
    weightedAvgState: state === FeedbackState.BAD ? 1 : skeleton.weightedAvgState * (WeightFactors[state] ?? 1),
    lastFlashcardRatingsCounter: ratingsCounter,
  };
}
