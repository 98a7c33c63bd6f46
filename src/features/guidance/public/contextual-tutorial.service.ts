import { Injectable } from '@angular/core';

/** Watches for tutorials to show. */
export abstract class ContextualTutorialService {
  /** A second call while it listens does nothing. */
  abstract listen(): void;
  abstract close(): void;
}

@Injectable({ providedIn: 'root' })
export class ContextualTutorialMobileService extends ContextualTutorialService {
  listen(): void {
    // No tutorials yet
  }
  close(): void {
    // No tutorials yet
  }
}
