import { EntityState, createEntityAdapter } from '@ngrx/entity';
import { createAction, createActionGroup, createFeature, createReducer, props } from '@ngrx/store';
import { Slideset } from '@/models/slideset';

export interface StudysetSlidesets {
  readonly slidesetIds: readonly number[];
  /** May name slidesets that the studyset no longer holds. */
  readonly slidesetOrder: readonly number[];
}

export interface SlidesetsState extends EntityState<Slideset> {
  /** By studyset id. */
  readonly studysetSlidesetsMapping: Readonly<Record<number, StudysetSlidesets>>;
}

export const SlidesetsActions = {
  ...createActionGroup({
    source: 'SLIDESETS',
    events: {
      'Add Slideset': props<{ studysetId: number; slideset: Slideset }>(),
      'Remove Slideset': props<{ studysetId: number; slideset: Slideset }>(),
    },
  }),
  // Spelt like this
  removeSlidesetsForStudyset: createAction('[SLIDSETS] Remove Slidesets For Studyset', props<{ studysetId: number }>()),
};

const adapter = createEntityAdapter<Slideset>();
const initialState: SlidesetsState = adapter.getInitialState({ studysetSlidesetsMapping: {} });

export const slidesetsFeature = createFeature({ name: 'slidesets', reducer: createReducer(initialState) });
