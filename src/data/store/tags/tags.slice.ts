import { createActionGroup, createFeature, createReducer, props } from '@ngrx/store';

/** What is known of the tags of each studyset, by its id. */
export type TagsState = Readonly<Record<number, object>>;

export const TagsActions = createActionGroup({
  source: 'TAGS',
  events: {
    'Remove Tags For Studyset': props<{ studysetId: number }>(),
  },
});

const initialState: TagsState = {};

export const tagsFeature = createFeature({ name: 'tags', reducer: createReducer(initialState) });
