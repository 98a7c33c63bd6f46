/*
 * Defines list entries that look like subjects but stand for a choice such as all subjects, and
 * the functions that offer, recognise and convert them. They are told apart by id: negative ones
 * exist only in the app, while 14 is shared with the backend. A selection is tested for its
 * special meaning first and normalized afterwards, because normalizing replaces the negative ids.
 */
import { Maintopic } from './maintopic';

/** Entries of subject lists that are no subjects. The backend knows only the first. */
export const PseudoMaintopicId = { OTHER: 14, ALL_SUBJECTS: -2, MY_SUBJECTS: -3 } as const;

/**
 * Spread first in each entry below, so that a field written after it wins, as the icon of
 * MY_SUBJECTS does.
 */
const look = { colorId: 4, iconName: 'app-icon-subject-other', default: false };

export const MY_SUBJECTS_MAINTOPIC: Maintopic = {
  ...look,
  id: PseudoMaintopicId.MY_SUBJECTS,
  nameTranslationKey: 'MAINTOPIC.ONLY_MY_SUBJECTS',
  defaultNameForEvents: 'My subjects',
  iconName: 'app-icon-elementary',
};
export const ALL_SUBJECTS_MAINTOPIC: Maintopic = {
  ...look,
  id: PseudoMaintopicId.ALL_SUBJECTS,
  nameTranslationKey: 'MAINTOPIC.ALL_SUBJECTS',
  defaultNameForEvents: 'All subjects',
};
export const OTHER_MAINTOPIC: Maintopic = {
  ...look,
  id: PseudoMaintopicId.OTHER,
  nameTranslationKey: 'MAINTOPIC.OTHER_SUBJECTS',
  defaultNameForEvents: 'Other',
};

/** Those under which studysets can be listed. */
export const PseudoMaintopicsById: Readonly<Partial<Record<number, Maintopic>>> = {
  [PseudoMaintopicId.OTHER]: OTHER_MAINTOPIC,
  [PseudoMaintopicId.ALL_SUBJECTS]: ALL_SUBJECTS_MAINTOPIC,
};

/** Which of them a subject list offers. */
export const MaintopicSelectionMode = {
  MAINTOPIC_OTHER_SELECTABLE: 'MAINTOPIC_OTHER_SELECTABLE',
  MAINTOPIC_ALL_SELECTABLE: 'MAINTOPIC_ALL_SELECTABLE',
  ALL_AND_MINE_SELECTABLE: 'ALL_AND_MINE_SELECTABLE',
  NONE: 'NONE',
} as const;
export type MaintopicSelectionMode = (typeof MaintopicSelectionMode)[keyof typeof MaintopicSelectionMode];

export function getPseudoMaintopicsForMode(mode: MaintopicSelectionMode = 'NONE'): readonly Maintopic[] {
  // The lookup table is built anew on each call, but the entries in it are the shared constants.
  // Without a mode the result is an empty list.
  return {
    MAINTOPIC_OTHER_SELECTABLE: [OTHER_MAINTOPIC],
    MAINTOPIC_ALL_SELECTABLE: [ALL_SUBJECTS_MAINTOPIC],
    ALL_AND_MINE_SELECTABLE: [ALL_SUBJECTS_MAINTOPIC, MY_SUBJECTS_MAINTOPIC],
    NONE: [],
  }[mode];
}

export function isPseudoMaintopicId(id: number): boolean {
  // The second test is needed because 14 is positive: -3 and 14 give true, 15 gives false.
  return id < 0 || id === PseudoMaintopicId.OTHER;
}
export function isPseudoMaintopic(maintopic: Maintopic | null | undefined): boolean {
  return !!maintopic && isPseudoMaintopicId(maintopic.id);
}

/** A selection as the backend takes it: what it does not know counts as "other". */
export function normalizeMaintopics(maintopics: readonly (Maintopic | null | undefined)[]): Maintopic[] {
  // Empty slots go first, so that the id can be read in the next step. An entry with id -2 becomes
  // a copy with id 14 that keeps its own label, and the constant stays unchanged; other entries
  // pass through as they are. Duplicates are not merged: -2 and -3 together give two entries with
  // id 14.
  return maintopics
    .filter((maintopic) => !!maintopic)
    .map((maintopic) => (maintopic.id < 0 ? { ...maintopic, id: PseudoMaintopicId.OTHER } : maintopic));
}

export function isSinglePseudoMaintopic(maintopics: readonly Maintopic[]): boolean {
  // An empty selection gives false, and so does a pseudo entry next to a real subject.
  return maintopics.length === 1 && isPseudoMaintopic(maintopics[0]);
}
/**
 * Ask this before normalizeMaintopics: afterwards the id is 14 instead of -2 and the answer is
 * false, though isSinglePseudoMaintopic still gives true.
 */
export function isAllSubjectsSelection(maintopics: readonly Maintopic[]): boolean {
  return maintopics.length === 1 && maintopics[0]?.id === PseudoMaintopicId.ALL_SUBJECTS;
}
/**
 * Depends on the unnormalized id in the same way, here -3.
 */
export function isMySubjectsSelection(maintopics: readonly Maintopic[]): boolean {
  return maintopics.length === 1 && maintopics[0]?.id === PseudoMaintopicId.MY_SUBJECTS;
}
