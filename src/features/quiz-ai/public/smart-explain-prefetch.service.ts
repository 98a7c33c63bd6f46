import { Injectable } from '@angular/core';

/** Has topics ready when the user opens the explanations. */
@Injectable({ providedIn: 'root' })
export class SmartExplainPrefetchService {
  init(): void {
    // Nothing is fetched yet
  }
}
