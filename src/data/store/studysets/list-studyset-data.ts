import { Studyset } from '@/models/studyset';
import { PseudoMaintopicId } from '@/models/pseudo-maintopics';
import { maintopicIdOf } from './studysets.state';

/** What the library lists for one subject, the last used first. */
export interface ListStudysetData {
  readonly ownRootStudysetIds: readonly number[];
  readonly favoriteStudysetIds: readonly number[];
  readonly archivedStudysetIds: readonly number[];
  /** Of all subjects. */
  readonly overallCount: number;
  /** The subjects under which there is something to list. */
  readonly overallListStudysetMaintopicIds: readonly number[];
}

export interface StudysetLists {
  readonly ownRootStudysets: readonly Studyset[];
  readonly favoriteStudysets: readonly Studyset[];
  readonly archivedStudysets: readonly Studyset[];
}

export function toListStudysetData(
  { ownRootStudysets, favoriteStudysets, archivedStudysets }: StudysetLists,
  maintopicId: number | undefined,
  overallListStudysetMaintopicIds: readonly number[],
): ListStudysetData {
  const idsOf = (studysets: readonly Studyset[]) =>
    studysets
      .filter((studyset) => isListedUnder(maintopicId, studyset))
      .sort(compareLastUse)
      .map(({ id }) => id);
  return {
    ownRootStudysetIds: idsOf(ownRootStudysets),
    favoriteStudysetIds: idsOf(favoriteStudysets),
    archivedStudysetIds: idsOf(archivedStudysets),
    overallCount: ownRootStudysets.length + favoriteStudysets.length + archivedStudysets.length,
    overallListStudysetMaintopicIds,
  };
}

function isListedUnder(maintopicId: number | undefined, studyset: Studyset): boolean {
  if (maintopicId === undefined || maintopicId === PseudoMaintopicId.ALL_SUBJECTS) return true;
  return maintopicId > 0 && maintopicId === maintopicIdOf(studyset);
}

/** As texts, which are in the order of time; missing ones come last. */
function compareLastUse({ lastUsed: a = '' }: Studyset, { lastUsed: b = '' }: Studyset): number {
  if (a === b) return 0;
  return a < b ? 1 : -1;
}
