import { DestroyRef, Injectable, inject } from '@angular/core';

/**
 * Which studysets have a page in the navigation stack. A left page goes only after the next one stands, so a page that
 * closes must leave alone what another still shows.
 */
@Injectable({ providedIn: 'root' })
export class OpenStudysetPages {
  private readonly ids = new Map<symbol, number>();

  /** For a page under construction: gives back how to say which studyset it shows. */
  register(): (studysetId: number) => void {
    const page = Symbol();
    inject(DestroyRef).onDestroy(() => this.ids.delete(page));
    return (studysetId) => this.ids.set(page, studysetId);
  }

  isOpen(studysetId: number): boolean {
    return [...this.ids.values()].includes(studysetId);
  }
}
