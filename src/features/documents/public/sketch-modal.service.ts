import { CdkPortalOutlet } from '@angular/cdk/portal';
import { Injectable, signal } from '@angular/core';
import { EMPTY, Observable } from 'rxjs';

export interface SketchModalOptions {
  /** Where it is drawn for. */
  readonly type: 'flashcards' | 'summary';
  /** The strokes of a sketch that is to be changed. */
  readonly xfdfString?: string;
}

/** What was drawn, or only why it could not be taken. */
export interface SketchResult {
  readonly blob?: Blob;
  readonly xfdfString?: string;
  readonly annotationCount?: number;
  readonly error?: unknown;
}

/** Lets the user draw, above all pages. */
@Injectable({ providedIn: 'root' })
export class SketchModalService {
  private portalOutlet?: CdkPortalOutlet;

  /** Whether there is something to draw on; buttons that lead here are hidden without it. */
  readonly isAvailable = signal(false);

  registerPortalOutlet(outlet: CdkPortalOutlet): void {
    this.portalOutlet = outlet;
  }

  /** Gives one value when it closes: what was drawn, or nothing after a cancel. */
  readonly show: (options: SketchModalOptions) => Observable<SketchResult | undefined> = () => EMPTY;

  /** Gets everything ready, for a page on which somebody may draw. */
  init(): void {
    // No drawing yet
  }
  reset(): void {
    this.portalOutlet?.detach();
  }
}
