import { Injectable } from '@angular/core';

/** Describes the user to the service that chooses partners' offers. */
@Injectable({ providedIn: 'root' })
export class UserSegmentationService {
  onAppStart(): void {
    // Nobody is described yet
  }
}
