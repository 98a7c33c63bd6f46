import { Maintopic } from '@/models/maintopic';
import { MaintopicSelectionMode } from '@/models/pseudo-maintopics';
import { MaintopicSelectionLocation } from './studyset-creation.types';

export const MaintopicSelectionModalMode = { SINGLE: 'single', MULTIPLE: 'multiple' } as const;
export type MaintopicSelectionModalMode =
  (typeof MaintopicSelectionModalMode)[keyof typeof MaintopicSelectionModalMode];

export interface MaintopicSelectionConfig {
  /** None unless given. */
  readonly initialSelection: readonly Maintopic[];
  /** Which entries that are no subjects stand at the start. Only that for all subjects unless given. */
  readonly maintopicSelectionMode: MaintopicSelectionMode;
  /** Whether there are a search field and the button that confirms. */
  readonly showHeader: boolean;
  /** Whether a choice waits for a button. Otherwise a single one closes the list at once. */
  readonly requiresConfirmation: boolean;
  /** Several subjects unless given. */
  readonly mode: MaintopicSelectionModalMode;
  /** Whether the user can change here which subjects are their own. */
  readonly canEdit: boolean;
  readonly titleTranslationKey: string;
  readonly confirmButtonTranslationKey: string;
  readonly location?: MaintopicSelectionLocation;
}

export const MaintopicSelectionClosingAction = {
  CONFIRM: 0,
  CANCEL: 1,
  /** The tap on a subject itself. */
  AUTO: 2,
} as const;
export type MaintopicSelectionClosingAction =
  (typeof MaintopicSelectionClosingAction)[keyof typeof MaintopicSelectionClosingAction];

export interface MaintopicSelectionResult {
  /** Absent when the user has gone back. */
  readonly selectedMaintopics?: readonly Maintopic[];
  readonly closingAction: MaintopicSelectionClosingAction;
}
