import { CdkPortalOutlet, ComponentPortal } from '@angular/cdk/portal';
import { Injectable } from '@angular/core';
import { outputToObservable } from '@angular/core/rxjs-interop';
import { EMPTY, Observable, catchError, defer, of, switchMap, take, tap } from 'rxjs';
import type { SketchModalComponent } from '../sketch/sketch-modal.component';

export interface SketchModalOptions {
  /** Where it is drawn for. */
  readonly type: 'flashcards' | 'summary';
  /** The strokes of a sketch that is to be changed. */
  readonly xfdfString?: string;
  readonly zIndex?: number;
}

/** What was drawn, or only why it could not be taken. */
export interface SketchResult {
  readonly blob?: Blob;
  readonly xfdfString?: string;
  readonly annotationCount?: number;
  readonly error?: unknown;
}

/** In milliseconds; what draws is heavy and would make the page jerk. */
const PAGE_OPENS_WITHIN = 1000;

/** Lets the user draw, above all pages. */
@Injectable({ providedIn: 'root' })
export class SketchModalService {
  private portalOutlet?: CdkPortalOutlet;
  private modal?: Promise<SketchModalComponent>;
  /** The next page begins before the last one has gone. */
  private pages = 0;

  registerPortalOutlet(outlet: CdkPortalOutlet): void {
    this.portalOutlet = outlet;
  }

  /** Gets everything ready, for a page on which somebody may draw. */
  init(): void {
    this.pages++;
    const prepare = () => (this.pages > 0 ? this.getModal().catch(() => undefined) : undefined);
    setTimeout(prepare, PAGE_OPENS_WITHIN);
  }

  /** Gives one value when it closes: what was drawn, or nothing after a cancel; none while another one is open. */
  show(options: SketchModalOptions): Observable<SketchResult | undefined> {
    return defer(() => this.getModal()).pipe(
      switchMap((modal) => {
        // A second tap would take the drawing twice
        if (modal.isShown()) return EMPTY;
        modal.show(options);
        return outputToObservable(modal.close).pipe(
          take(1),
          tap(() => modal.hide()),
        );
      }),
      catchError((error: unknown) => of({ error })),
    );
  }

  /** The page has gone. */
  reset(): void {
    this.pages = Math.max(0, this.pages - 1);
    if (this.pages > 0) return;
    this.modal = undefined;
    this.portalOutlet?.detach();
  }

  private getModal(): Promise<SketchModalComponent> {
    if (!this.modal) {
      const modal = this.attach(() => this.modal === modal);
      this.modal = modal;
      modal.catch(() => (this.modal = undefined));
    }
    return this.modal;
  }

  private async attach(isWanted: () => boolean): Promise<SketchModalComponent> {
    const { SketchModalComponent } = await import('../sketch/sketch-modal.component');
    if (!this.portalOutlet || !isWanted()) throw new Error('There is no place to draw any more');
    return this.portalOutlet.attachComponentPortal(new ComponentPortal(SketchModalComponent)).instance;
  }
}
