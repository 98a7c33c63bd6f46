/*
 * Defines the actions, the reducer and the selectors for the studysets in the store. The reducer
 * only picks the function from studysets.state that computes the next state, so the rules for the
 * id lists and mappings are kept there. The selectors are built to return the same object as long
 * as their part of the state is unchanged, which keeps subscribers of the facade quiet while other
 * studysets change.
 */
import { Update } from '@ngrx/entity';
import {
  createActionGroup,
  createFeature,
  createReducer,
  createSelector,
  createSelectorFactory,
  emptyProps,
  on,
  props,
  resultMemoize,
} from '@ngrx/store';
import { sortPredicateFirst, uniqueElements } from '@/core/util/lists';
import { Studyset } from '@/models/studyset';
import { isFavoriteStudyset, isOriginalStudyset } from '@/models/studyset-predicates';
import {
  StudysetsState,
  changeStudyset,
  dropStudyset,
  initialStudysetsState,
  isActiveStudyset,
  isArchivedStudyset,
  putStudyset,
  putStudysets,
  putSubtopics,
  studysetsAdapter,
} from './studysets.state';

/**
 * For this reducer "Set" and "Add" of one studyset do the same, and so do "Remove" and "Delete".
 * The difference matters only to whoever else listens to the actions, so choose by meaning.
 */
export const StudysetsActions = createActionGroup({
  source: 'STUDYSETS',
  events: {
    'Set Studysets': props<{ studysets: readonly Studyset[] }>(),
    'Set Studyset': props<{ studyset: Studyset }>(),
    /** Unlike "Set" for one that is new to the user: its parent has one subtopic more. */
    'Add Studyset': props<{ studyset: Studyset }>(),
    'Update Studyset': props<{ update: Update<Studyset> }>(),
    /** From the app alone, with its content. */
    'Remove Studyset': props<{ studysetId: number }>(),
    /** For good: its parent holds less. */
    'Delete Studyset': props<{ studyset: Studyset }>(),
    'Insert Subtopics': props<{ studysetId: number; subtopics: readonly Studyset[] }>(),
    'Clear Studysets': emptyProps(),
    'Remove Content For Studyset': props<{ studysetId: number }>(),
  },
});

/**
 * One shared array for parents without subtopics: a new one each time would look like a change and
 * make the stream emit again.
 */
const NO_IDS: readonly number[] = [];

export const studysetsFeature = createFeature({
  name: 'studysets',
  reducer: createReducer(
    initialStudysetsState,
    on(StudysetsActions.setStudysets, (state, { studysets }): StudysetsState => putStudysets(state, studysets)),
    on(StudysetsActions.setStudyset, StudysetsActions.addStudyset, (state, { studyset }): StudysetsState =>
      putStudyset(state, studyset),
    ),
    on(StudysetsActions.updateStudyset, (state, { update }): StudysetsState => changeStudyset(state, update)),
    on(StudysetsActions.removeStudyset, (state, { studysetId }): StudysetsState => dropStudyset(state, studysetId)),
    on(StudysetsActions.deleteStudyset, (state, { studyset }): StudysetsState => dropStudyset(state, studyset.id)),
    on(StudysetsActions.insertSubtopics, (state, { studysetId, subtopics }): StudysetsState =>
      putSubtopics(state, studysetId, subtopics),
    ),
    on(StudysetsActions.clearStudysets, (): StudysetsState => initialStudysetsState),
  ),
  extraSelectors: ({
    selectStudysetsState,
    selectEntities,
    selectMaintopicMapping,
    selectParentMapping,
    selectFavoriteStudysetIds,
    selectOwnRootStudysetIds,
    selectArchivedStudysetIds,
  }) => {
    // Covers each studyset in the store, subtopics included, so the lists below have to filter.
    const { selectAll } = studysetsAdapter.getSelectors(selectStudysetsState);
    // Hands out the same list until the studysets in it change: most changes concern others
    const selectWhere = (isWanted: (studyset: Studyset) => boolean) =>
      createSelectorFactory<object, readonly Studyset[]>((projector) => resultMemoize(projector, haveSameItems))(
        selectAll,
        (studysets: readonly Studyset[]) => studysets.filter(isWanted),
      );
    // The subjects of the library without duplicates, real ones with a positive id first. Subjects
    // 7, 7 and 14 give 7 and 14.
    const selectListStudysetMaintopicIds = createSelector(selectMaintopicMapping, (maintopicIds) =>
      sortPredicateFirst(uniqueElements(Object.values(maintopicIds)), (id) => id > 0),
    );
    // The selectors with a parameter are made anew by each call and remember their result on their
    // own. selectListIds yields a new object as soon as one of its four inputs does, so the state
    // functions must keep the id arrays and the mapping when the library's make-up stays the same.
    return {
      selectStudysetById: (id: number | undefined) =>
        createSelector(selectEntities, (studysets) => (id === undefined ? undefined : studysets[id])),
      selectSubtopicIds: (parentId: number) =>
        createSelector(selectParentMapping, (subtopicIds) => subtopicIds[parentId] ?? NO_IDS),
      selectOwnRootStudysets: selectWhere(isActiveStudyset),
      selectFavoriteStudysets: selectWhere(isFavoriteStudyset),
      selectArchivedStudysets: selectWhere(isArchivedStudyset),
      selectContainsOriginal: createSelector(selectAll, (studysets) => studysets.some(isOriginalStudyset)),
      /** Changes with the make-up of the library, not with its studysets. */
      selectListIds: createSelector(
        selectFavoriteStudysetIds,
        selectOwnRootStudysetIds,
        selectArchivedStudysetIds,
        selectListStudysetMaintopicIds,
        (favoriteStudysetIds, ownRootStudysetIds, archivedStudysetIds, listStudysetMaintopicIds) => ({
          favoriteStudysetIds,
          ownRootStudysetIds,
          archivedStudysetIds,
          listStudysetMaintopicIds,
        }),
      ),
    };
  },
});

/**
 * When this returns true, resultMemoize hands out the previous list again. Items are compared by
 * identity and position, so a replaced studyset or a new order counts as a change.
 */
function haveSameItems(previous: readonly Studyset[], next: readonly Studyset[]): boolean {
  // The lengths must be compared as well, since every() walks only the previous list: one studyset
  // followed by a second would otherwise pass as the same.
  return previous.length === next.length && previous.every((studyset, index) => studyset === next[index]);
}
