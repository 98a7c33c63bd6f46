/*
 * Keeps flashcards per studyset, and answer shuffle orders per card, in one NgRx feature. An
 * action that changes cards is turned into a list of changes by id, which changeFlashcards applies
 * from first to last to copies of the small records that hold those cards. Clearing a studyset and
 * logging out skip that path and drop whole parts of the state. The shuffle orders hang on the
 * card id alone, so they outlive the clearing of a studyset.
 */
import { createActionGroup, createFeature, createReducer, createSelector, on, props } from '@ngrx/store';
import { withoutKey } from '@/core/util/functions';
import { AnswerShuffleOrder } from '@/models/answer-shuffle-order';
import { Flashcard } from '@/models/flashcard';
import { UserActions } from '@/data/store/user/user.slice';
import {
  FlashcardUpdate,
  FlashcardsState,
  changeFlashcards,
  findFlashcard,
  flashcardsOf,
  remove,
  set,
  update,
  upsert,
} from './flashcards.state';

/**
 * The card events differ in what happens to a stored card: update merges some fields and skips a
 * missing card, upsert merges or adds, set puts the given object in its place. Card events touch
 * the one studyset they name, so a card held by two studysets needs an action for each.
 */
export const FlashcardsActions = createActionGroup({
  source: 'FLASHCARDS',
  events: {
    'Update Flashcard': props<{ studysetId: number; update: FlashcardUpdate }>(),
    'Update Flashcards': props<{ studysetId: number; updates: readonly FlashcardUpdate[] }>(),
    'Upsert Flashcard': props<{ studysetId: number; flashcard: Flashcard }>(),
    'Upsert Flashcards': props<{ studysetId: number; flashcards: readonly Flashcard[] }>(),
    'Set Flashcard': props<{ studysetId: number; flashcard: Flashcard }>(),
    'Replace Flashcard': props<{ studysetId: number; flashcardId: number; replaceWith: Flashcard }>(),
    'Remove Flashcard': props<{ studysetId: number; flashcardId: number }>(),
    'Bulk Remove Flashcards': props<{ studysetId: number; flashcardIds: readonly number[] }>(),
    'Clear Flashcards': props<{ studysetId: number }>(),
    'Remove slideset references': props<{ studysetId: number; slidesetId: number }>(),
    'Set Shuffle Order': props<{ flashcardId: number; shuffleOrder: AnswerShuffleOrder }>(),
    'Set Multiple Shuffle Orders': props<{ shuffleOrderDictionary: FlashcardsState['shuffleOrderDictionary'] }>(),
  },
});

const initialState: FlashcardsState = { studysetMapping: {}, shuffleOrderDictionary: {} };

/**
 * Replacing removes the old id before it sets the new card. If both have the same id, say 7, the
 * card is still there afterwards; the other way round the removal would take the new card away. In
 * a list with the same id twice, the second change works on the result of the first.
 */
export const flashcardsFeature = createFeature({
  name: 'flashcards',
  reducer: createReducer(
    initialState,
    on(FlashcardsActions.updateFlashcard, (state, { studysetId, update: changes }): FlashcardsState =>
      changeFlashcards(state, studysetId, [update(changes)]),
    ),
    on(FlashcardsActions.updateFlashcards, (state, { studysetId, updates }): FlashcardsState =>
      changeFlashcards(state, studysetId, updates.map(update)),
    ),
    on(FlashcardsActions.upsertFlashcard, (state, { studysetId, flashcard }): FlashcardsState =>
      changeFlashcards(state, studysetId, [upsert(flashcard)]),
    ),
    on(FlashcardsActions.upsertFlashcards, (state, { studysetId, flashcards }): FlashcardsState =>
      changeFlashcards(state, studysetId, flashcards.map(upsert)),
    ),
    on(FlashcardsActions.setFlashcard, (state, { studysetId, flashcard }): FlashcardsState =>
      changeFlashcards(state, studysetId, [set(flashcard)]),
    ),
    on(FlashcardsActions.replaceFlashcard, (state, { studysetId, flashcardId, replaceWith }): FlashcardsState =>
      changeFlashcards(state, studysetId, [remove(flashcardId), set(replaceWith)]),
    ),
    on(FlashcardsActions.removeFlashcard, (state, { studysetId, flashcardId }): FlashcardsState =>
      changeFlashcards(state, studysetId, [remove(flashcardId)]),
    ),
    on(FlashcardsActions.bulkRemoveFlashcards, (state, { studysetId, flashcardIds }): FlashcardsState =>
      changeFlashcards(state, studysetId, flashcardIds.map(remove)),
    ),
    on(FlashcardsActions.clearFlashcards, (state, { studysetId }): FlashcardsState => ({
      ...state,
      studysetMapping: withoutKey(state.studysetMapping, studysetId),
    })),
    on(FlashcardsActions.removeSlidesetReferences, (state, { studysetId, slidesetId }): FlashcardsState => {
      // Only cards of this studyset are looked at, and the ids are gathered before anything
      // changes.
      const affected = flashcardsOf(state, studysetId).filter((flashcard) => flashcard.slidesetId === slidesetId);
      // The cards themselves stay; 0 and an empty name take the place of the former reference.
      const changes = { slidesetId: 0, slidesetName: '' };
      return changeFlashcards(
        state,
        studysetId,
        affected.map(({ id }) => update({ id, changes })),
      );
    }),
    on(FlashcardsActions.setShuffleOrder, (state, { flashcardId, shuffleOrder }): FlashcardsState => ({
      ...state,
      shuffleOrderDictionary: { ...state.shuffleOrderDictionary, [flashcardId]: shuffleOrder },
    })),
    on(FlashcardsActions.setMultipleShuffleOrders, (state, { shuffleOrderDictionary }): FlashcardsState => ({
      ...state,
      shuffleOrderDictionary,
    })),
    on(UserActions.logout, (): FlashcardsState => initialState),
  ),
  extraSelectors: ({ selectFlashcardsState, selectShuffleOrderDictionary }) => ({
    // Each call builds a new selector with a memo of its own, so keep the returned one to profit
    // from it. The result is undefined when the studyset or the card is not in the store.
    selectFlashcard: (studysetId: number, flashcardId: number) =>
      createSelector(selectFlashcardsState, (state) => findFlashcard(state, studysetId, flashcardId)),
    // Undefined for a card that has no order yet.
    selectShuffleOrder: (flashcardId: number) =>
      createSelector(selectShuffleOrderDictionary, (shuffleOrders) => shuffleOrders[flashcardId]),
  }),
});
