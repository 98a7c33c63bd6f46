import { EntityState, createEntityAdapter } from '@ngrx/entity';
import { createActionGroup, createFeature, createReducer, props } from '@ngrx/store';
import { Studyset } from '@/models/studyset';
import { Summary } from '@/models/summary';

export interface SummariesState extends EntityState<Summary> {
  /** The summaries' ids by studyset id. */
  readonly studysetSummariesMapping: Readonly<Record<number, readonly number[]>>;
}

export const SummariesActions = createActionGroup({
  source: 'SUMMARIES',
  events: {
    'Add Summary': props<{ studyset: Studyset; summary: Summary }>(),
    'Delete Summary': props<{ studyset: Studyset; summaryId: number }>(),
    'Remove Summaries For Studyset': props<{ studysetId: number }>(),
  },
});

const adapter = createEntityAdapter<Summary>();
const initialState: SummariesState = adapter.getInitialState({ studysetSummariesMapping: {} });

export const summariesFeature = createFeature({ name: 'summaries', reducer: createReducer(initialState) });
