/** State of the copy of a studyset on the device. */
export const SyncState = {
  NOT_SYNCHRONIZED: 'not-synchronized',
  SYNCHRONIZED: 'synchronized',
  IN_PROGRESS: 'sync-in-progress',
  DELETING: 'sync-deleting',
  ERROR: 'sync-error',
} as const;
export type SyncState = (typeof SyncState)[keyof typeof SyncState];
