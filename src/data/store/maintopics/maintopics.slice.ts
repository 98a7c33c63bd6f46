import { createFeature, createReducer } from '@ngrx/store';

export interface MaintopicsState {
  /** -2 stands for all subjects. */
  readonly currentMaintopicId: number;
}

const initialState: MaintopicsState = { currentMaintopicId: -2 };

export const maintopicsFeature = createFeature({ name: 'maintopics', reducer: createReducer(initialState) });
