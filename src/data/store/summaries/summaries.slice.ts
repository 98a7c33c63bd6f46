import { EntityState, createEntityAdapter } from '@ngrx/entity';
import { createActionGroup, createFeature, createReducer, createSelector, on, props } from '@ngrx/store';
import { haveSameElements, uniqueElements } from '@/core/util/lists';
import { Studyset } from '@/models/studyset';
import { Summary } from '@/models/summary';
import { UserActions } from '@/data/store/user/user.slice';

type StudysetSummaries = Readonly<Record<number, readonly number[]>>;

export interface SummariesState extends EntityState<Summary> {
  /** The summaries' ids by studyset id. */
  readonly studysetSummariesMapping: StudysetSummaries;
}

export const SummariesActions = createActionGroup({
  source: 'SUMMARIES',
  events: {
    'Set Summaries': props<{ studysetId: number; summaries: readonly Summary[] }>(),
    'Add Summary': props<{ studyset: Studyset; summary: Summary }>(),
    'Set Summary': props<{ studysetId: number; summary: Summary }>(),
    'Delete Summary': props<{ studyset: Studyset; summaryId: number }>(),
    'Remove Summaries For Studyset': props<{ studysetId: number }>(),
  },
});

const adapter = createEntityAdapter<Summary>();
const initialState: SummariesState = adapter.getInitialState({ studysetSummariesMapping: {} });
const noSummaries: readonly number[] = [];

export const summariesFeature = createFeature({
  name: 'summaries',
  reducer: createReducer(
    initialState,
    on(SummariesActions.setSummaries, (state, { studysetId, summaries }): SummariesState => {
      const ids = uniqueElements(summaries.map(({ id }) => id));
      const known = state.studysetSummariesMapping[studysetId];
      // Lists follow the ids alone, and need not sort again
      const isUnchanged = !!known && haveSameElements(known, ids);
      return adapter.upsertMany([...summaries], isUnchanged ? state : setIds(state, studysetId, ids));
    }),
    on(SummariesActions.addSummary, (state, { studyset, summary }): SummariesState =>
      putOne(state, studyset.id, summary),
    ),
    on(SummariesActions.setSummary, (state, { studysetId, summary }): SummariesState =>
      putOne(state, studysetId, summary),
    ),
    on(SummariesActions.deleteSummary, (state, { summaryId }): SummariesState => {
      const lists = Object.entries(state.studysetSummariesMapping)
        .map(([studysetId, ids]) => [studysetId, ids.filter((id) => id !== summaryId)] as const)
        .filter(([, ids]) => ids.length);
      return adapter.removeOne(summaryId, { ...state, studysetSummariesMapping: Object.fromEntries(lists) });
    }),
    on(SummariesActions.removeSummariesForStudyset, (state, { studysetId }): SummariesState => {
      const { [studysetId]: removed = noSummaries, ...studysetSummariesMapping } = state.studysetSummariesMapping;
      const stillListed = new Set(Object.values<readonly number[]>(studysetSummariesMapping).flat());
      const gone = removed.filter((id) => !stillListed.has(id));
      return adapter.removeMany(gone, { ...state, studysetSummariesMapping });
    }),
    on(UserActions.logout, (): SummariesState => initialState),
  ),
  extraSelectors: ({ selectEntities, selectStudysetSummariesMapping }) => ({
    selectSummary: (id: number) => createSelector(selectEntities, (summaries) => summaries[id]),
    selectSummaryIds: (studysetId: number) =>
      createSelector(selectStudysetSummariesMapping, (lists) => lists[studysetId] ?? noSummaries),
  }),
});

function putOne(state: SummariesState, studysetId: number, summary: Summary): SummariesState {
  const ids = state.studysetSummariesMapping[studysetId] ?? noSummaries;
  const listed = ids.includes(summary.id) ? state : setIds(state, studysetId, [...ids, summary.id]);
  return adapter.setOne(summary, listed);
}

function setIds(state: SummariesState, studysetId: number, ids: readonly number[]): SummariesState {
  return { ...state, studysetSummariesMapping: { ...state.studysetSummariesMapping, [studysetId]: ids } };
}
