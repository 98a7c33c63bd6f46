import { Injectable } from '@angular/core';

/** Opens what a link from outside leads to. */
@Injectable({ providedIn: 'root' })
export class DeeplinksService {
  /** From now on, and for the link that has started the app. */
  setupDeeplinks(): void {
    // No link is followed yet
  }
}
