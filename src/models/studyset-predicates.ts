/*
 * Answers how a studyset relates to the user and which actions can be offered for it. Several of
 * the action tests build on the basic ones for creator, own and root, so a change to those reaches
 * the menu as well. Null and undefined give false throughout.
 */
import { ContributionGroup, Studyset } from './studyset';

export const StudysetPartner = {
  /** Marks the makers' own studysets. */
  QUILLORA: 'quillora',
} as const;

type MaybeStudyset = Studyset | null | undefined;

/** Made by the user or with the user's study group. */
export function isOwnStudyset(studyset: MaybeStudyset): boolean {
  return isStudysetCreator(studyset) || studyset?.contributionGroup === ContributionGroup.CONTRIBUTOR;
}
/**
 * A parent id of 0 counts as no parent, like a missing one.
 */
export function isOwnRootStudyset(studyset: MaybeStudyset): boolean {
  return isOwnStudyset(studyset) && !studyset?.parentId;
}
export function isStudysetCreator(studyset: MaybeStudyset): boolean {
  return studyset?.contributionGroup === ContributionGroup.CREATOR;
}
/** Somebody else's studyset that the user keeps. One's own never counts. */
export function isFavoriteStudyset(studyset: MaybeStudyset): boolean {
  return !!studyset?.isFavorite && studyset.contributionGroup === ContributionGroup.CONSUMER;
}
/** What the library lists. */
export function isFavoriteOrOwnRootStudyset(studyset: MaybeStudyset): boolean {
  return isFavoriteStudyset(studyset) || isOwnRootStudyset(studyset);
}
export function isOriginalStudyset(studyset: MaybeStudyset): boolean {
  return studyset?.partner === StudysetPartner.QUILLORA;
}

export function canAddSubtopic(studyset: MaybeStudyset): boolean {
  return isOwnRootStudyset(studyset) && !!studyset?.permissions.modify;
}
/**
 * The permission alone is not enough: until a studyset is shared, only its creator can share it.
 * Once it is shared, anyone with the permission can.
 */
export function canShareStudyset(studyset: MaybeStudyset): boolean {
  return !!studyset?.permissions.shareStudyset && (studyset.shared || isStudysetCreator(studyset));
}
/**
 * Unlike `canAddSubtopic`, this leaves out contributors but allows subtopics.
 */
export function canEditStudyset(studyset: MaybeStudyset): boolean {
  return isStudysetCreator(studyset) && !!studyset?.permissions.modify;
}
/**
 * A partner studyset qualifies even when it has an exam date, any other only while it has none.
 * Ownership plays no part.
 */
export function canSetExamDate(studyset: MaybeStudyset): boolean {
  return !!studyset && !studyset.parentId && (studyset.isPartnerStudyset || !studyset.examDate);
}
export function canArchiveStudyset(studyset: MaybeStudyset): boolean {
  return isOwnRootStudyset(studyset);
}
export function canSyncStudyset(studyset: MaybeStudyset): boolean {
  return isOwnRootStudyset(studyset);
}
/**
 * The second test adds subtopics for their creator; a contributor can delete root studysets only.
 */
export function canDeleteStudyset(studyset: MaybeStudyset): boolean {
  return isOwnRootStudyset(studyset) || isStudysetCreator(studyset);
}
export function canRemoveFavorite(studyset: MaybeStudyset): boolean {
  return isFavoriteStudyset(studyset);
}
/** Whether the menu of a studyset has any entry. */
export function isContextMenuIconVisible(studyset: MaybeStudyset): boolean {
  // A new menu entry needs its test in this list, or the icon stays hidden where that entry is the
  // only one.
  return [
    canAddSubtopic,
    canShareStudyset,
    canEditStudyset,
    canSetExamDate,
    canArchiveStudyset,
    canSyncStudyset,
    canDeleteStudyset,
    canRemoveFavorite,
  ].some((isPossible) => isPossible(studyset));
}
