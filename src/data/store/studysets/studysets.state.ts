import equal from 'fast-deep-equal';
import { EntityState, Update, createEntityAdapter } from '@ngrx/entity';
import { withoutKey } from '@/core/util/functions';
import { Studyset } from '@/models/studyset';
import { isFavoriteOrOwnRootStudyset, isFavoriteStudyset, isOwnRootStudyset } from '@/models/studyset-predicates';
import { PseudoMaintopicId } from '@/models/pseudo-maintopics';

/**
 * Every studyset that the app has met, and what the library lists of them. A change touches only the studysets that it
 * concerns, and keeps each list that stays the same: whoever shows one would sort and draw it again.
 */
export interface StudysetsState extends EntityState<Studyset> {
  /** Whether the user's list has arrived. */
  readonly studysetsLoaded: boolean;
  /** The subject of each studyset in the library. */
  readonly maintopicMapping: Readonly<Record<number, number>>;
  /** The subtopics' ids by the id of their parent. */
  readonly parentMapping: Readonly<Record<number, readonly number[]>>;
  readonly archivedStudysetIds: readonly number[];
  readonly favoriteStudysetIds: readonly number[];
  /** Without those in the archive. */
  readonly ownRootStudysetIds: readonly number[];
  /** In this order; some more than once. */
  readonly subtopicsFetchedForStudysetsWithIds: readonly number[];
}

export const studysetsAdapter = createEntityAdapter<Studyset>();

export const initialStudysetsState: StudysetsState = studysetsAdapter.getInitialState({
  studysetsLoaded: false,
  maintopicMapping: {},
  parentMapping: {},
  archivedStudysetIds: [],
  favoriteStudysetIds: [],
  ownRootStudysetIds: [],
  subtopicsFetchedForStudysetsWithIds: [],
});

export function isActiveStudyset(studyset: Studyset): boolean {
  return isOwnRootStudyset(studyset) && !studyset.archived;
}
export function isArchivedStudyset(studyset: Studyset): boolean {
  return isOwnRootStudyset(studyset) && studyset.archived;
}

/** Under which the library lists it. */
export function maintopicIdOf({ maintopicId }: Studyset): number {
  return maintopicId || PseudoMaintopicId.OTHER;
}

/** Keeps studysets that are not among them: subtopics, and what was opened from the search. */
export function putStudysets(state: StudysetsState, studysets: readonly Studyset[]): StudysetsState {
  // Most are as they were: a copy of each would take long, and all that show one would look at it again
  const changed = studysets.filter((studyset) => !holds(state.entities[studyset.id], studyset));
  const next = studysetsAdapter.upsertMany(changed, state);
  // By id; those made offline come last
  const all = Object.values(next.entities).filter((studyset) => studyset !== undefined);
  const idsOf = (isListed: (studyset: Studyset) => boolean) => all.filter(isListed).map(({ id }) => id);
  return {
    ...next,
    studysetsLoaded: true,
    maintopicMapping: Object.fromEntries(
      all.filter(isFavoriteOrOwnRootStudyset).map((studyset) => [studyset.id, maintopicIdOf(studyset)]),
    ),
    archivedStudysetIds: idsOf(isArchivedStudyset),
    favoriteStudysetIds: idsOf(isFavoriteStudyset),
    ownRootStudysetIds: idsOf(isActiveStudyset),
  };
}

function holds(stored: Studyset | undefined, studyset: Studyset): boolean {
  return !!stored && (Object.keys(studyset) as (keyof Studyset)[]).every((key) => equal(stored[key], studyset[key]));
}

export function putStudyset(state: StudysetsState, studyset: Studyset): StudysetsState {
  const { id, name, archived } = studyset;
  const isRenamed = (state.entities[id]?.name ?? name) !== name;
  const { ownRootStudysetIds, favoriteStudysetIds } = state;
  return studysetsAdapter.setOne(studyset, {
    ...(isRenamed ? renameInSubtopics(state, id, name) : state),
    maintopicMapping: mapToMaintopic(state.maintopicMapping, studyset),
    parentMapping: placeUnderParent(state.parentMapping, studyset),
    ownRootStudysetIds: isOwnRootStudyset(studyset)
      ? changeList(ownRootStudysetIds, id, archived ? 'remove' : 'first')
      : ownRootStudysetIds,
    favoriteStudysetIds: changeList(favoriteStudysetIds, id, isFavoriteStudyset(studyset) ? 'first' : 'remove'),
  });
}

export function changeStudyset(state: StudysetsState, { id, changes }: Update<Studyset>): StudysetsState {
  const studyset = state.entities[id];
  if (!studyset) return state;
  const { name, archived, isFavorite } = changes;
  const breadcrumbs = name
    ? { breadcrumbs: [...studyset.breadcrumbs.slice(0, -1), { studysetId: studyset.id, name }] }
    : {};
  const next = studysetsAdapter.updateOne(
    { id: studyset.id, changes: { ...changes, ...breadcrumbs } },
    name === undefined ? state : renameInSubtopics(state, studyset.id, name),
  );
  return {
    ...next,
    ...('maintopicId' in changes && {
      maintopicMapping: mapToMaintopic(state.maintopicMapping, { ...studyset, ...changes }),
    }),
    ...(archived !== undefined && {
      ownRootStudysetIds: changeList(state.ownRootStudysetIds, studyset.id, archived ? 'remove' : 'last'),
      archivedStudysetIds: changeList(state.archivedStudysetIds, studyset.id, archived ? 'last' : 'remove'),
    }),
    ...(isFavorite !== undefined && {
      favoriteStudysetIds: changeList(state.favoriteStudysetIds, studyset.id, isFavorite ? 'first' : 'remove'),
    }),
  };
}

/** Its subtopics stay: their pages may be open. */
export function dropStudyset(state: StudysetsState, id: number): StudysetsState {
  const parentId = state.entities[id]?.parentId;
  const siblings = parentId && state.parentMapping[parentId];
  const parentMapping = siblings
    ? { ...state.parentMapping, [parentId]: changeList(siblings, id, 'remove') }
    : state.parentMapping;
  return studysetsAdapter.removeOne(id, {
    ...state,
    maintopicMapping: withoutKey(state.maintopicMapping, id),
    parentMapping: withoutKey(parentMapping, id),
    archivedStudysetIds: changeList(state.archivedStudysetIds, id, 'remove'),
    favoriteStudysetIds: changeList(state.favoriteStudysetIds, id, 'remove'),
    ownRootStudysetIds: changeList(state.ownRootStudysetIds, id, 'remove'),
  });
}

export function putSubtopics(
  state: StudysetsState,
  studysetId: number,
  subtopics: readonly Studyset[],
): StudysetsState {
  const parentId = subtopics[0]?.parentId;
  return studysetsAdapter.upsertMany([...subtopics], {
    ...state,
    parentMapping: parentId
      ? { ...state.parentMapping, [parentId]: subtopics.map(({ id }) => id) }
      : state.parentMapping,
    subtopicsFetchedForStudysetsWithIds: [...state.subtopicsFetchedForStudysetsWithIds, studysetId],
  });
}

function mapToMaintopic(mapping: StudysetsState['maintopicMapping'], studyset: Studyset) {
  if (!isFavoriteOrOwnRootStudyset(studyset)) return withoutKey(mapping, studyset.id);
  const maintopicId = maintopicIdOf(studyset);
  return mapping[studyset.id] === maintopicId ? mapping : { ...mapping, [studyset.id]: maintopicId };
}

function placeUnderParent(mapping: StudysetsState['parentMapping'], { id, parentId }: Studyset) {
  const siblings = (parentId && mapping[parentId]) || [];
  return !parentId || siblings.includes(id) ? mapping : { ...mapping, [parentId]: [id, ...siblings] };
}

/** The way down to a subtopic names its parent. */
function renameInSubtopics(state: StudysetsState, studysetId: number, name: string): StudysetsState {
  const updates = (state.parentMapping[studysetId] ?? []).map((id) => {
    const breadcrumbs = (state.entities[id]?.breadcrumbs ?? []).map((breadcrumb) =>
      breadcrumb.studysetId === studysetId ? { studysetId, name } : breadcrumb,
    );
    return { id, changes: { breadcrumbs } };
  });
  return studysetsAdapter.updateMany(updates, state);
}

/** An id that is in the list keeps its place. */
function changeList(ids: readonly number[], id: number, change: 'first' | 'last' | 'remove'): readonly number[] {
  if (ids.includes(id)) return change === 'remove' ? ids.filter((other) => other !== id) : ids;
  return { first: [id, ...ids], last: [...ids, id], remove: ids }[change];
}
