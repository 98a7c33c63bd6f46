import { AnswerShuffleOrder } from '@/models/answer-shuffle-order';
import { Flashcard } from '@/models/flashcard';

/**
 * The cards of one studyset by id, spread over small records. A change copies only those that it touches: to copy one
 * record of 20,000 cards takes a phone longer than a frame.
 */
type FlashcardCollection = Readonly<Record<number, Readonly<Record<number, Flashcard>>>>;

export interface FlashcardsState {
  /** By studyset id. A card may be in several of them. */
  readonly studysetMapping: Readonly<Record<number, FlashcardCollection>>;
  /** By flashcard id, so that every screen shows the options in the same order. */
  readonly shuffleOrderDictionary: Readonly<Record<number, AnswerShuffleOrder>>;
}

export interface FlashcardUpdate {
  readonly id: number;
  readonly changes: Partial<Flashcard>;
}

/** What becomes of the card with this id, if there is one; without a result it goes. */
type FlashcardChange = readonly [id: number, change: (flashcard: Flashcard | undefined) => Flashcard | undefined];

const RECORD_COUNT = 128;

export function findFlashcard(state: FlashcardsState, studysetId: number, id: number): Flashcard | undefined {
  return state.studysetMapping[studysetId]?.[keyOf(id)]?.[id];
}

export function flashcardsOf({ studysetMapping }: FlashcardsState, studysetId: number): readonly Flashcard[] {
  return Object.values(studysetMapping[studysetId] ?? {}).flatMap((flashcards) => Object.values(flashcards));
}

export function changeFlashcards(
  state: FlashcardsState,
  studysetId: number,
  changes: readonly FlashcardChange[],
): FlashcardsState {
  const collection = { ...state.studysetMapping[studysetId] };
  const copies = new Map<number, Record<number, Flashcard>>();
  for (const [id, change] of changes) {
    const key = keyOf(id);
    const flashcards = copies.get(key) ?? { ...collection[key] };
    const flashcard = change(flashcards[id]);
    if (flashcard) flashcards[id] = flashcard;
    else delete flashcards[id];
    copies.set(key, flashcards);
  }
  return {
    ...state,
    studysetMapping: { ...state.studysetMapping, [studysetId]: { ...collection, ...Object.fromEntries(copies) } },
  };
}

/** Changes nothing when there is no such card. */
export function update({ id, changes }: FlashcardUpdate): FlashcardChange {
  return [id, (stored) => stored && { ...stored, ...changes }];
}
/** Fields that the new card does not carry at all, such as those that live in memory, stay. */
export function upsert(flashcard: Flashcard): FlashcardChange {
  return [flashcard.id, (stored) => ({ ...stored, ...flashcard })];
}
export function set(flashcard: Flashcard): FlashcardChange {
  return [flashcard.id, () => flashcard];
}
export function remove(id: number): FlashcardChange {
  return [id, () => undefined];
}

function keyOf(id: number): number {
  return Math.abs(id % RECORD_COUNT);
}
