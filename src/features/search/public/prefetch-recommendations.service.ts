import { Injectable } from '@angular/core';

/** Has studysets ready when the user opens the search. */
@Injectable({ providedIn: 'root' })
export class PrefetchRecommendationsService {
  init(): void {
    // Nothing is fetched yet
  }
}
