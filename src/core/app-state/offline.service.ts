/*
 * Turns the store's connection info into its opposite, so listeners get true while there is no
 * connection.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AppStoreFacade } from './app-store.facade';

@Injectable({ providedIn: 'root' })
export class OfflineService {
  private readonly appStoreFacade = inject(AppStoreFacade);

  isOffline(): Observable<boolean> {
    return this.appStoreFacade.connectionInfo$.pipe(map(({ isConnected }) => !isConnected));
  }
}
