/*
 * Holds the list of subjects together with the parameters it was loaded for, and the id of the
 * current subject. The parameters act as the key of the list: they are stored in the same step, so
 * that the two match. Logging out resets everything, after which the same parameters load again.
 */
import { EntityState, createEntityAdapter } from '@ngrx/entity';
import { createActionGroup, createFeature, createReducer, on, props } from '@ngrx/store';
import equal from 'fast-deep-equal';
import { Maintopic } from '@/models/maintopic';
import { MaintopicRequestParams } from '@/models/maintopic-request-params';
import { PseudoMaintopicId } from '@/models/pseudo-maintopics';
import { UserActions } from '@/data/store/user/user.slice';

export interface MaintopicsState extends EntityState<Maintopic> {
  /** The subject whose studysets the user looks at. */
  readonly currentMaintopicId: number;
  /** For whom the list is; undefined until one has been loaded. */
  readonly requestParams: MaintopicRequestParams | undefined;
}

export const MaintopicsActions = createActionGroup({
  source: 'MAINTOPICS',
  events: {
    'Set All Maintopics': props<{ maintopics: readonly Maintopic[]; requestParams: MaintopicRequestParams }>(),
    'Set Current Maintopic Id': props<{ maintopicId: number }>(),
  },
});

/**
 * Without a comparer the adapter keeps the subjects in the order in which they were given.
 */
const adapter = createEntityAdapter<Maintopic>();
const initialState: MaintopicsState = adapter.getInitialState({
  currentMaintopicId: PseudoMaintopicId.ALL_SUBJECTS,
  requestParams: undefined,
});

/**
 * A list that arrives with parameters deeply equal to the stored ones is ignored, even if its
 * subjects differ, and the unchanged state object means that selectors do not run again. The
 * current id is stored without a look at the list, since it may be that of a pseudo subject.
 */
export const maintopicsFeature = createFeature({
  name: 'maintopics',
  reducer: createReducer(
    initialState,
    on(MaintopicsActions.setAllMaintopics, (state, { maintopics, requestParams }): MaintopicsState =>
      equal(requestParams, state.requestParams) ? state : adapter.setAll([...maintopics], { ...state, requestParams }),
    ),
    on(MaintopicsActions.setCurrentMaintopicId, (state, { maintopicId }): MaintopicsState => ({
      ...state,
      currentMaintopicId: maintopicId,
    })),
    on(UserActions.logout, (): MaintopicsState => initialState),
  ),
  extraSelectors: ({ selectMaintopicsState }) => ({
    selectMaintopics: adapter.getSelectors(selectMaintopicsState).selectAll,
  }),
});
