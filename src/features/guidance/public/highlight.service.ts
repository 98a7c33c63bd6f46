import { CdkPortalOutlet, ComponentPortal } from '@angular/cdk/portal';
import { ComponentRef, Injectable, Injector, forwardRef, inject } from '@angular/core';
import { outputToObservable } from '@angular/core/rxjs-interop';
import { NEVER, Observable, ReplaySubject, take, tap } from 'rxjs';
import { HighlightLayerComponent } from '../tutorials/highlight-layer/highlight-layer.component';
import { HighlightInfo, HighlightLayerConfig, HighlightLayerConfigData } from './highlight-info';

/** Darkens the screen around chosen elements. There is one layer at a time, above the pages and below all overlays. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => HighlightService) })
export abstract class HighlightServiceBase {
  /** Signals, also to those who come later, that layers can be shown. */
  abstract readonly ready$: Observable<void>;

  /** The place above all pages in which the layer appears. */
  abstract registerPortalOutlet(outlet: CdkPortalOutlet): void;
  /** Prepares a layer that behaves as the config says; does nothing while there is one. */
  abstract initLayer(config?: HighlightLayerConfig): void;
  /** Emits once when the user has closed the layer, which hides it. It still has to be removed by `close`. */
  abstract showHighlights(highlights: readonly HighlightInfo[]): Observable<void>;
  /** Leaves the whole screen dark. */
  abstract clearHighlights(): void;
  abstract hideHighlightLayer(): void;
  /** Removes the layer, and with it its config. */
  abstract close(): void;
}

@Injectable({ providedIn: 'root' })
export class HighlightService extends HighlightServiceBase {
  private readonly injector = inject(Injector);
  private readonly registered$ = new ReplaySubject<void>(1);
  private portalOutlet?: CdkPortalOutlet;
  private layer?: ComponentRef<HighlightLayerComponent>;

  readonly ready$ = this.registered$.asObservable();

  registerPortalOutlet(outlet: CdkPortalOutlet): void {
    this.portalOutlet = outlet;
    this.registered$.next();
  }

  initLayer(config?: HighlightLayerConfig): void {
    const providers = config ? [{ provide: HighlightLayerConfigData, useValue: config }] : [];
    const injector = Injector.create({ parent: this.injector, providers });
    this.layer ??= this.portalOutlet?.attach(new ComponentPortal(HighlightLayerComponent, null, injector));
  }

  showHighlights(highlights: readonly HighlightInfo[]): Observable<void> {
    this.initLayer();
    if (!this.layer) return NEVER;
    const { instance } = this.layer;
    instance.show(highlights);
    return outputToObservable(instance.close).pipe(
      take(1),
      tap(() => instance.hide()),
    );
  }

  clearHighlights(): void {
    this.layer?.instance.clearHighlights();
  }
  hideHighlightLayer(): void {
    this.layer?.instance.hide();
  }
  close(): void {
    this.portalOutlet?.detach();
    this.layer = undefined;
  }
}
