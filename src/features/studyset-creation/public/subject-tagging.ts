import { Studyset } from '@/models/studyset';
import { isOriginalStudyset, isStudysetCreator } from '@/models/studyset-predicates';
import { User } from '@/models/user';
import { UserGroup } from '@/models/user-group';
import { isPupil } from '@/models/user-predicates';

// Who may say which subject a studyset belongs to: its creator does, others make suggestions that the creator confirms.
// Subtopics have the subject of their parent.

/** What a tag of a subject does, for analytics. */
export const SubjectSelectionCta = {
  ASSIGN: 'assign',
  SUGGEST: 'suggest',
  CONFIRM: 'confirm',
  REASSIGN: 'reassign',
} as const;
export type SubjectSelectionCta = (typeof SubjectSelectionCta)[keyof typeof SubjectSelectionCta];

/** The list of the library that a studyset stands in, for analytics. */
export const SubjectSelectionList = { MINE: 'my_studysets', FAVORITES: 'favorites' } as const;
export type SubjectSelectionList = (typeof SubjectSelectionList)[keyof typeof SubjectSelectionList];

type MaybeStudyset = Studyset | null | undefined;

export function canAddSubject(studyset: MaybeStudyset): boolean {
  return isStudysetCreator(studyset) && isUntaggedRoot(studyset) && !hasSuggestions(studyset);
}

/** Also when it has a subject already. */
export function needsSubjectConfirmation(studyset: MaybeStudyset): boolean {
  return isStudysetCreator(studyset) && !studyset?.parentId && hasSuggestions(studyset);
}

/** Pupils of the country and the groups that it was made for know best. */
export function canSuggestSubject(studyset: MaybeStudyset, user: User): boolean {
  return (
    !!studyset &&
    isForeignUntaggedRoot(studyset) &&
    !studyset.suggestedMaintopicId &&
    isPupil(user) &&
    studyset.targetGroups.includes(UserGroup.PUPIL) &&
    studyset.creatorCountryId === user.countryId
  );
}

/** Whether the user has suggested one that the creator has not confirmed yet. */
export function hasSuggestedSubject(studyset: MaybeStudyset): boolean {
  return isForeignUntaggedRoot(studyset) && !!studyset?.suggestedMaintopicId;
}

function isForeignUntaggedRoot(studyset: MaybeStudyset): boolean {
  return isUntaggedRoot(studyset) && !isStudysetCreator(studyset) && !isOriginalStudyset(studyset);
}
function isUntaggedRoot(studyset: MaybeStudyset): boolean {
  return !!studyset && !studyset.maintopicId && !studyset.parentId;
}
function hasSuggestions(studyset: MaybeStudyset): boolean {
  return Object.keys(studyset?.maintopicSuggestions ?? {}).length > 0;
}
