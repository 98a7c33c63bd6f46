import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AppStoreFacade } from './app-store.facade';

export abstract class OfflineBaseService {
  abstract isOffline(): Observable<boolean>;
}

@Injectable({ providedIn: 'root' })
export class OfflineService extends OfflineBaseService {
  private readonly appStoreFacade = inject(AppStoreFacade);

  isOffline(): Observable<boolean> {
    return this.appStoreFacade.connectionInfo$.pipe(map(({ isConnected }) => !isConnected));
  }
}
