import { Injectable } from '@angular/core';

/** Asks users whom the backend has chosen whether they would recommend the app. */
@Injectable({ providedIn: 'root' })
export class SurveyService {
  init(): void {
    // Nobody is asked yet
  }
}
