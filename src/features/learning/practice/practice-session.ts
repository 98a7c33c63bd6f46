import { AD_FLASHCARD_ID, isTutorialFlashcardId } from '@/models/flashcard-type';
import { FlashcardAdState, getNextFlashcardAdState } from '../public/learning.types';

/** The server and the phone choose cards in pages of this size. */
export const PAGE_SIZE = 10;

/** The next page is asked for when no more cards than these are left, so that nobody waits for it. */
const CARDS_LEFT = 5;

/** Which cards come in a practice, and where it stands. */
export interface PracticeSession {
  /** In the order in which they come. After the last page the first one follows, so that a card can stand here twice. */
  readonly flashcardIds: readonly number[];
  /** Came before those of the data service, whatever their place there. */
  readonly firstIds: readonly number[];
  /** How many of them the data service has delivered. */
  readonly deliveredCount: number;
  /** The page that was asked for or has arrived last, from 1. */
  readonly flashcardPage: number;
  /** It is on its way. */
  readonly isPageAwaited: boolean;
  /** How many cards the filter selects. */
  readonly flashcardsOnAllPagesCount: number;
  /** Cards that were deleted or moved away since the first page: later pages begin so much earlier. */
  readonly removedCount: number;
  /** Stays with the last card while advertisements are shown. */
  readonly currentFlashcardIndex: number;
  readonly previousFlashcardId?: number;
  readonly currentFlashcardId?: number;
  readonly nextFlashcardId?: number;
  /** Tells apart two showings of the same card. */
  readonly seed: number;
  readonly hasSeenAllFlashcards: boolean;
  readonly currentFlashcardAdState: FlashcardAdState;
  readonly nextFlashcardAdState: FlashcardAdState;
}

export interface DeliveredFlashcards {
  readonly flashcardIds: readonly number[];
  readonly totalCount: number;
  readonly pageNumber?: number;
}

/** Counts every call as a step of the session. */
export type IsAdDue = () => boolean;

export const InitialPracticeSession: PracticeSession = {
  flashcardIds: [],
  firstIds: [],
  deliveredCount: 0,
  flashcardPage: 1,
  isPageAwaited: false,
  flashcardsOnAllPagesCount: 0,
  removedCount: 0,
  currentFlashcardIndex: 0,
  seed: 0,
  hasSeenAllFlashcards: false,
  currentFlashcardAdState: FlashcardAdState.NO_AD,
  nextFlashcardAdState: FlashcardAdState.NO_AD,
};

const isAd = (state: FlashcardAdState) => state !== FlashcardAdState.NO_AD;

/** Takes all cards that the data service has delivered so far. Those to begin with come before them. */
export function deliverFlashcards(
  session: PracticeSession,
  { flashcardIds, totalCount, pageNumber = 1 }: DeliveredFlashcards,
  isAdDue: IsAdDue,
  firstIds = session.firstIds,
): PracticeSession {
  const { deliveredCount } = session;
  // In a later round they come in their place
  const ids = [
    ...firstIds,
    ...flashcardIds.filter((id, place) => !firstIds.includes(id) || flashcardIds.indexOf(id) < place),
  ];
  const place = findPlace(session, ids, flashcardIds.length < deliveredCount);
  const hasLeftLast = session.flashcardIds.length > 0 && session.currentFlashcardId === undefined;
  const index = hasLeftLast ? place + 1 : place;
  const isOneGone = deliveredCount - flashcardIds.length === 1;
  const removedBefore = pageNumber > 1 || isOneGone ? session.removedCount : 0;
  const delivered = {
    ...session,
    firstIds,
    deliveredCount: flashcardIds.length,
    flashcardPage: pageNumber,
    isPageAwaited: false,
  };
  return {
    ...changeList(delivered, ids, index, isAdDue),
    flashcardsOnAllPagesCount: totalCount,
    removedCount: removedBefore + Number(isOneGone),
  };
}

/** For new settings: nothing is shown until their cards arrive. */
export function clearFlashcards(session: PracticeSession): PracticeSession {
  return {
    ...session,
    flashcardIds: [],
    firstIds: [],
    deliveredCount: 0,
    currentFlashcardIndex: 0,
    previousFlashcardId: undefined,
    currentFlashcardId: undefined,
    nextFlashcardId: undefined,
    currentFlashcardAdState: FlashcardAdState.NO_AD,
    nextFlashcardAdState: FlashcardAdState.NO_AD,
    seed: session.seed + 1,
  };
}

export function removeFlashcard(session: PracticeSession, id: number, isAdDue: IsAdDue): PracticeSession {
  const isOther = (other: number) => other !== id;
  const ids = session.flashcardIds.filter(isOther);
  if (ids.length === session.flashcardIds.length) return session;
  const left = { ...session, firstIds: session.firstIds.filter(isOther) };
  return ids.length ? changeList(left, ids, findPlace(session, ids, true), isAdDue) : clearFlashcards(session);
}

/** For a card that goes on under another id. */
export function replaceFlashcard(session: PracticeSession, id: number, newId: number): PracticeSession {
  const replace = <Id extends number | undefined>(other: Id) => (other === id ? newId : other);
  return {
    ...session,
    flashcardIds: session.flashcardIds.map(replace) as number[],
    firstIds: session.firstIds.map(replace) as number[],
    previousFlashcardId: replace(session.previousFlashcardId),
    currentFlashcardId: replace(session.currentFlashcardId),
    nextFlashcardId: replace(session.nextFlashcardId),
    seed: session.seed + 1,
  };
}

/** Asks for another page by its number, and begins anew after the last one. */
export function goToNextFlashcard(session: PracticeSession, isAdDue: IsAdDue): PracticeSession {
  const { flashcardIds: ids, currentFlashcardIndex, currentFlashcardId, nextFlashcardId } = session;
  if (nextFlashcardId === undefined)
    return { ...session, previousFlashcardId: ids[currentFlashcardIndex], currentFlashcardId: undefined };
  if (currentFlashcardId !== undefined && isTutorialFlashcardId(currentFlashcardId))
    return removeFlashcard(session, currentFlashcardId, isAdDue);

  const last = ids.length - 1;
  const currentFlashcardAdState = session.nextFlashcardAdState;
  const nextFlashcardAdState = isAdDue() ? getNextFlashcardAdState(currentFlashcardAdState) : FlashcardAdState.NO_AD;
  let index = isAd(currentFlashcardAdState) ? currentFlashcardIndex : currentFlashcardIndex + 1;
  let nextIndex = isAd(nextFlashcardAdState) ? index : index + 1;
  let { flashcardPage, isPageAwaited } = session;
  if (!isPageAwaited && hasMorePages(session)) {
    if (nextIndex > last - CARDS_LEFT) {
      flashcardPage++;
      isPageAwaited = true;
    }
  } else if (!isPageAwaited && nextIndex > last && !isAd(nextFlashcardAdState)) {
    isPageAwaited = flashcardPage > 1;
    flashcardPage = 1;
    nextIndex = 0;
  }
  const hasSeenAllFlashcards = session.hasSeenAllFlashcards || index === last;
  if (flashcardPage === 1 && index > last && !isAd(currentFlashcardAdState)) {
    index = 0;
    nextIndex = ids.length === 1 ? 0 : 1;
  }
  return {
    ...session,
    previousFlashcardId: ids[currentFlashcardIndex],
    currentFlashcardId: isAd(currentFlashcardAdState) ? AD_FLASHCARD_ID : ids[index],
    nextFlashcardId: isAd(nextFlashcardAdState) ? AD_FLASHCARD_ID : ids[nextIndex],
    currentFlashcardIndex: index,
    currentFlashcardAdState,
    nextFlashcardAdState,
    flashcardPage,
    isPageAwaited,
    hasSeenAllFlashcards,
    seed: session.seed + 1,
  };
}

export function goToPreviousFlashcard(session: PracticeSession): PracticeSession {
  const { flashcardIds: ids, currentFlashcardIndex, previousFlashcardId, hasSeenAllFlashcards } = session;
  if (previousFlashcardId === undefined) return session;
  const isOnAd = session.currentFlashcardId === AD_FLASHCARD_ID;
  const beforeFirst = hasSeenAllFlashcards ? ids.length - 1 : -1;
  const index = isOnAd ? currentFlashcardIndex : currentFlashcardIndex - 1;
  const previousIndex = index < 0 ? beforeFirst : index;
  return {
    ...session,
    previousFlashcardId: ids[previousIndex === 0 ? beforeFirst : previousIndex - 1],
    currentFlashcardId: previousFlashcardId,
    // An advertisement that is due comes all the same
    nextFlashcardId:
      isAd(session.nextFlashcardAdState) || isOnAd ? session.nextFlashcardId : ids[currentFlashcardIndex],
    currentFlashcardIndex: previousIndex,
    seed: session.seed + 1,
  };
}

export function getNumberOfDistinctFlashcards({ flashcardIds }: PracticeSession): number {
  return new Set(flashcardIds).size;
}

function hasMorePages({ flashcardsOnAllPagesCount, removedCount, flashcardPage }: PracticeSession): boolean {
  return (flashcardsOnAllPagesCount + removedCount) / PAGE_SIZE > flashcardPage;
}

function changeList(
  session: PracticeSession,
  flashcardIds: readonly number[],
  index: number,
  isAdDue: IsAdDue,
): PracticeSession {
  const { currentFlashcardId, nextFlashcardId } = session;
  const isOnAd = currentFlashcardId === AD_FLASHCARD_ID;
  if (isOnAd || (currentFlashcardId !== undefined && flashcardIds.includes(currentFlashcardId))) {
    const isAdNext = nextFlashcardId === AD_FLASHCARD_ID;
    return {
      ...session,
      flashcardIds,
      currentFlashcardIndex: index,
      nextFlashcardId: isAdNext ? AD_FLASHCARD_ID : (flashcardIds[index + 1] ?? nextFlashcardId),
    };
  }

  const currentFlashcardIndex = index < flashcardIds.length ? index : 0;
  const changed = {
    ...session,
    flashcardIds,
    currentFlashcardIndex,
    currentFlashcardId: flashcardIds[currentFlashcardIndex],
    currentFlashcardAdState: FlashcardAdState.NO_AD,
    nextFlashcardAdState: FlashcardAdState.NO_AD,
    seed: session.seed + 1,
  };
  if (isAdDue())
    return { ...changed, nextFlashcardId: AD_FLASHCARD_ID, nextFlashcardAdState: FlashcardAdState.FIRST_AD };
  if (currentFlashcardIndex < flashcardIds.length - 1)
    return { ...changed, nextFlashcardId: flashcardIds[currentFlashcardIndex + 1] };
  return hasMorePages(session)
    ? { ...changed, nextFlashcardId: undefined, flashcardPage: session.flashcardPage + 1, isPageAwaited: true }
    : { ...changed, nextFlashcardId: flashcardIds[0], flashcardPage: 1, hasSeenAllFlashcards: true };
}

/** Where the current card stands in a changed list, or else the one that has taken its place. */
function findPlace(
  { flashcardIds, currentFlashcardIndex: index }: PracticeSession,
  ids: readonly number[],
  wasRemoved: boolean,
): number {
  const placeOf = (id: number | undefined) => {
    const place = ids.lastIndexOf(id ?? NaN, index);
    return place < 0 ? ids.indexOf(id ?? NaN) : place;
  };
  const place = placeOf(flashcardIds[index]);
  if (place >= 0) return place;
  const follower = placeOf(flashcardIds[index + 1]);
  if (follower < 0) return index;
  return wasRemoved ? follower : Math.max(follower - 1, 0);
}
