import { createFeature, createReducer } from '@ngrx/store';

export interface FlashcardsState {
  /** The cards of each studyset by its id. */
  readonly studysetMapping: Readonly<Record<number, object>>;
}

const initialState: FlashcardsState = { studysetMapping: {} };

export const flashcardsFeature = createFeature({ name: 'flashcards', reducer: createReducer(initialState) });
