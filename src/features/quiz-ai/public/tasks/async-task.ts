import { mapperOf } from '@/core/util/key-mapping';

/** What the server answers when a request only starts work. */
export interface AsyncTaskReference {
  readonly id?: number | string;
  readonly type: string;
  readonly studysetId?: number;
}

/** What the socket says of such work. */
export interface AsyncTask extends AsyncTaskReference {
  readonly id: number | string;
  /** "ready", "failed", or how far it is. */
  readonly status: string;
  readonly payload?: unknown;
  readonly error?: unknown;
}

const keys = { id: 'id', type: 'type', studysetId: 'studyset_id' };

export const AsyncTaskReference = mapperOf<AsyncTaskReference>(keys);
export const AsyncTask = mapperOf<AsyncTask>({ ...keys, status: 'status', payload: 'payload', error: 'error' });

export function isTaskFinished({ status }: AsyncTask): boolean {
  return status === 'ready' || status === 'failed';
}
