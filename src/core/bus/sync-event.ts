export const SyncEventType = {
  SYNC_QUEUED: 'SYNC_QUEUED',
  SYNC_IN_PROGRESS: 'SYNC_IN_PROGRESS',
  SUBTOPIC_SYNC_IN_PROGRESS: 'SUBTOPIC_SYNC_IN_PROGRESS',
  IMAGES_DOWNLOAD_PROGRESS: 'IMAGES_DOWNLOAD_PROGRESS',
  OFFLINE_CHANGES: 'OFFLINE_CHANGES',
  SYNC_DATA_PENDING: 'SYNC_DATA_PENDING',
  SYNC_DATA_REMOVED: 'SYNC_DATA_REMOVED',
} as const;
export type SyncEventType = (typeof SyncEventType)[keyof typeof SyncEventType];

interface OfStudyset {
  /** As the device knows it at that moment: negative for one made offline that the server has not seen yet. */
  readonly studysetId: number;
}

/** What the synchronisation does for one studyset. */
abstract class BaseSyncEvent<Data extends OfStudyset = OfStudyset> {
  abstract readonly type: SyncEventType;

  constructor(readonly data: Data) {}
}

/** Waits for its turn. */
export class SyncQueuedEvent extends BaseSyncEvent {
  readonly type = SyncEventType.SYNC_QUEUED;
}

interface SyncProgress extends OfStudyset {
  readonly syncInProgress: boolean;
  /** Known at the end only. */
  readonly syncSuccessful?: boolean;
}
export class SyncInProgressEvent extends BaseSyncEvent<SyncProgress> {
  readonly type = SyncEventType.SYNC_IN_PROGRESS;
}

interface SubtopicProgress extends OfStudyset {
  /** Of the subtopic; the id is its parent's. */
  readonly name: string;
}
export class SubtopicSyncInProgressEvent extends BaseSyncEvent<SubtopicProgress> {
  readonly type = SyncEventType.SUBTOPIC_SYNC_IN_PROGRESS;
}

interface ImagesProgress extends OfStudyset {
  readonly imagesDownloadedCount: number;
  readonly totalImagesCount: number;
}
export class ImagesDownloadProgressEvent extends BaseSyncEvent<ImagesProgress> {
  readonly type = SyncEventType.IMAGES_DOWNLOAD_PROGRESS;
}

/** Holds changes that the server has not seen yet. */
export class OfflineChangesEvent extends BaseSyncEvent {
  readonly type = SyncEventType.OFFLINE_CHANGES;
}

/** The server has more to send than fitted into one answer. */
export class SyncDataPendingEvent extends BaseSyncEvent {
  readonly type = SyncEventType.SYNC_DATA_PENDING;
}

/** Left the device. */
export class SyncDataRemovedEvent extends BaseSyncEvent {
  readonly type = SyncEventType.SYNC_DATA_REMOVED;
}

export type SyncEvent =
  | SyncQueuedEvent
  | SyncInProgressEvent
  | SubtopicSyncInProgressEvent
  | ImagesDownloadProgressEvent
  | OfflineChangesEvent
  | SyncDataPendingEvent
  | SyncDataRemovedEvent;
