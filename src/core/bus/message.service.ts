import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { SyncEvent } from './sync-event';

/** Tells distant parts of the app about events that do not belong in the store. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly syncEvent$ = new Subject<SyncEvent>();

  sendSyncEvent(event: SyncEvent): void {
    this.syncEvent$.next(event);
  }
  onSyncEvent() {
    return this.syncEvent$.asObservable();
  }
}
