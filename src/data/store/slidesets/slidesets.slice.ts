/*
 * Stores each slideset once by id, and for each studyset the ids it holds and the order to show
 * them in. Reducers change the entry of the studyset and the entities in one step, so that a
 * listed id has its slideset. A slideset may be listed by several studysets, which decides when
 * its entity may go. The selectors join ids and order again for display.
 */
import { EntityState, Update, createEntityAdapter } from '@ngrx/entity';
import { createAction, createActionGroup, createFeature, createReducer, createSelector, on, props } from '@ngrx/store';
import { uniqueElements } from '@/core/util/lists';
import { Slideset } from '@/models/slideset';
import { UserActions } from '@/data/store/user/user.slice';

/**
 * The ids say what the studyset holds, and the order only says where it stands. Membership is
 * therefore checked against slidesetIds.
 */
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
      'Set Slidesets': props<{
        studysetId: number;
        slidesets: readonly Slideset[];
        slidesetOrder: readonly number[];
      }>(),
      'Add Slideset': props<{ studysetId: number; slideset: Slideset }>(),
      'Set Slideset': props<{ studysetId: number; slideset: Slideset }>(),
      'Set Slideset Order': props<{ studysetId: number; slidesetOrder: readonly number[] }>(),
      'Update Slideset': props<{ update: Update<Slideset> }>(),
      'Remove Slideset': props<{ studysetId: number; slideset: Slideset }>(),
    },
  }),
  // Spelt like this
  removeSlidesetsForStudyset: createAction('[SLIDSETS] Remove Slidesets For Studyset', props<{ studysetId: number }>()),
};

const adapter = createEntityAdapter<Slideset>();
const initialState: SlidesetsState = adapter.getInitialState({ studysetSlidesetsMapping: {} });
/**
 * One shared object for studysets without an entry. Selectors compare by reference, so it spares
 * them a new result each time another studyset changes.
 */
const noSlidesets: StudysetSlidesets = { slidesetIds: [], slidesetOrder: [] };

export const slidesetsFeature = createFeature({
  name: 'slidesets',
  reducer: createReducer(
    initialState,
    on(SlidesetsActions.setSlidesets, (state, { studysetId, slidesets, slidesetOrder }): SlidesetsState => {
      const slidesetIds = uniqueElements(slidesets.map(({ id }) => id));
      // Held slidesets that the given order lacks are put at its end: ids [3, 5] with order [5, 9]
      // give [5, 9, 3].
      const entry = { slidesetIds, slidesetOrder: uniqueElements([...slidesetOrder, ...slidesetIds]) };
      // Merges into slidesets that are already stored, so fields that the new ones do not carry
      // stay.
      return adapter.upsertMany([...slidesets], setEntry(state, studysetId, entry));
    }),
    on(
      SlidesetsActions.addSlideset,
      SlidesetsActions.setSlideset,
      (state, { studysetId, slideset }): SlidesetsState => {
        const { slidesetIds, slidesetOrder } = state.studysetSlidesetsMapping[studysetId] ?? noSlidesets;
        // A slideset that is already listed is replaced without a change of its place. Otherwise
        // it goes to the front, and an older mention in the order is dropped first: 9 added to the
        // order [5, 9, 3] gives [9, 5, 3], not 9 twice.
        if (slidesetIds.includes(slideset.id)) return adapter.setOne(slideset, state);
        const entry = {
          slidesetIds: [...slidesetIds, slideset.id],
          slidesetOrder: [slideset.id, ...slidesetOrder.filter((id) => id !== slideset.id)],
        };
        return adapter.setOne(slideset, setEntry(state, studysetId, entry));
      },
    ),
    on(SlidesetsActions.updateSlideset, (state, { update }): SlidesetsState => adapter.updateOne(update, state)),
    on(SlidesetsActions.removeSlideset, (state, { slideset }): SlidesetsState => {
      // The entity is about to go, so its id has to leave every studyset, not just the one in the
      // action.
      const others = (ids: readonly number[]) => ids.filter((id) => id !== slideset.id);
      const entries = Object.entries(state.studysetSlidesetsMapping).map(([studysetId, entry]) => [
        studysetId,
        { slidesetIds: others(entry.slidesetIds), slidesetOrder: others(entry.slidesetOrder) },
      ]);
      // Studysets left without slidesets lose their entry, and the selectors then fall back to
      // noSlidesets.
      const studysetSlidesetsMapping = Object.fromEntries(
        entries.filter(([, entry]) => (entry as StudysetSlidesets).slidesetIds.length),
      );
      return adapter.removeOne(slideset.id, { ...state, studysetSlidesetsMapping });
    }),
    on(SlidesetsActions.removeSlidesetsForStudyset, (state, { studysetId }): SlidesetsState => {
      // Splits off the entry of this studyset. For an unknown one the default gives an empty list,
      // so no entity is removed.
      const { [studysetId]: removed = noSlidesets, ...studysetSlidesetsMapping } = state.studysetSlidesetsMapping;
      // Slidesets that another studyset still lists must stay. If studyset 1 holds [3, 5] and
      // studyset 2 holds [3], removing studyset 1 deletes only 5.
      const stillListed = new Set(Object.values(studysetSlidesetsMapping).flatMap(({ slidesetIds }) => slidesetIds));
      const gone = removed.slidesetIds.filter((id) => !stillListed.has(id));
      return adapter.removeMany(gone, { ...state, studysetSlidesetsMapping });
    }),
    on(SlidesetsActions.setSlidesetOrder, (state, { studysetId, slidesetOrder }): SlidesetsState => {
      const entry = state.studysetSlidesetsMapping[studysetId];
      // An order alone must not create an entry for a studyset whose slidesets are not in the
      // store.
      if (!entry) return state;
      // Unlike setSlidesets, this does not append held ids that the new order lacks; the sorting
      // in selectSlidesetIds places them first.
      const held = slidesetOrder.filter((id) => entry.slidesetIds.includes(id));
      return setEntry(state, studysetId, { ...entry, slidesetOrder: held });
    }),
    on(UserActions.logout, (): SlidesetsState => initialState),
  ),
  // Sorting works on a copy, because sort changes its array and the state must stay as it is. An
  // id missing from the order gets -1 from indexOf and so comes before position 0; several such
  // ids keep their order in slidesetIds.
  extraSelectors: ({ selectEntities, selectStudysetSlidesetsMapping }) => {
    const selectEntry = (studysetId: number) =>
      createSelector(selectStudysetSlidesetsMapping, (entries) => entries[studysetId] ?? noSlidesets);
    return {
      selectSlideset: (id: number) => createSelector(selectEntities, (slidesets) => slidesets[id]),
      selectSlidesetOrder: (studysetId: number) =>
        createSelector(selectEntry(studysetId), ({ slidesetOrder }) => slidesetOrder),
      /** Those that the order lacks come first. */
      selectSlidesetIds: (studysetId: number) =>
        createSelector(selectEntry(studysetId), ({ slidesetIds, slidesetOrder }) =>
          [...slidesetIds].sort((a, b) => slidesetOrder.indexOf(a) - slidesetOrder.indexOf(b)),
        ),
    };
  },
});

/**
 * Copies the state and the mapping but leaves the other entries as the same objects, so their
 * selectors keep their results.
 */
function setEntry(state: SlidesetsState, studysetId: number, entry: StudysetSlidesets): SlidesetsState {
  return { ...state, studysetSlidesetsMapping: { ...state.studysetSlidesetsMapping, [studysetId]: entry } };
}
