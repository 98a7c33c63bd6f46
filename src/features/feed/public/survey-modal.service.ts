import { Injectable } from '@angular/core';

/** Opens the surveys that other parts of the app ask for. */
@Injectable({ providedIn: 'root' })
export class SurveyModalService {
  init(): void {
    // No survey opens yet
  }
}
