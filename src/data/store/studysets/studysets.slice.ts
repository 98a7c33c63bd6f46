import { EntityState, Update, createEntityAdapter } from '@ngrx/entity';
import { createActionGroup, createFeature, createReducer, emptyProps, props } from '@ngrx/store';
import { Studyset } from '@/data/models/studyset';

export type StudysetsState = EntityState<Studyset>;

export const StudysetsActions = createActionGroup({
  source: 'STUDYSETS',
  events: {
    'Set Studysets': props<{ studysets: readonly Studyset[] }>(),
    'Set Studyset': props<{ studyset: Studyset }>(),
    'Add Studyset': props<{ studyset: Studyset }>(),
    'Update Studyset': props<{ update: Update<Studyset> }>(),
    'Remove Studyset': props<{ studysetId: number }>(),
    'Delete Studyset': props<{ studyset: Studyset }>(),
    'Insert Subtopics': props<{ studysetId: number; subtopics: readonly Studyset[] }>(),
    'Clear Studysets': emptyProps(),
    'Remove Content For Studyset': props<{ studysetId: number }>(),
  },
});

const adapter = createEntityAdapter<Studyset>();

export const studysetsFeature = createFeature({
  name: 'studysets',
  reducer: createReducer<StudysetsState>(adapter.getInitialState()),
});
