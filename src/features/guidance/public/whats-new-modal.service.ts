import { Injectable } from '@angular/core';
import { EMPTY, Observable, of } from 'rxjs';
import { AppUpdate } from '@/core/bus/message.service';
import { User } from '@/models/user';

export const WhatsNewId = { MERGE_EXAM_AND_QUIZ: 'MERGE_EXAM_AND_QUIZ', KELO: 'KELO' } as const;
export type WhatsNewId = (typeof WhatsNewId)[keyof typeof WhatsNewId];

/** Tells about new features after an update of the app, once. */
@Injectable({ providedIn: 'root' })
export class WhatsNewModalService {
  /** Those that the user has not seen yet and that concern them. Without an update they count as seen from now on. */
  readonly getVisibleWhatsNewIds: (
    ids: readonly WhatsNewId[],
    update: AppUpdate,
    user: User,
  ) => Observable<WhatsNewId[]> = () => of([]);

  /** Emits true when the user has gone through all slides. */
  readonly showModal: (ids: readonly WhatsNewId[], user: User) => Observable<boolean | undefined> = () => EMPTY;
}
