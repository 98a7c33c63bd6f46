import { Injectable } from '@angular/core';

/** Asks users whom the backend has chosen whether they would recommend the app. */
@Injectable({ providedIn: 'root' })
export class SurveyService {
  /** Whether the user has put the survey off, and is asked on the feed. */
  readonly showNpsSurveyLater: boolean = false;

  init(): void {
    // Nobody is asked yet
  }

  /** Opens the survey at once. */
  forceShowNpsSurvey(): void {
    // There is none yet
  }
  /** The user is not asked again. */
  async completeNpsSurvey(): Promise<void> {
    // Nobody has been asked
  }
}
