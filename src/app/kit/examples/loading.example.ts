/*
 * Collects the ways to show that something is loading, from a spinner and skeletons to a whole
 * loading screen, together with a text that can be expanded. Nearly everything is static and set
 * through inputs in the template. The exception is the overlay over the whole app, which is
 * switched on and off through a service when its button is clicked.
 */
import { Component, inject } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LoadingScreenComponent } from '@/ui/kit/loading-screen/loading-screen.component';
import { SkeletonButtonComponent } from '@/ui/kit/skeleton/skeleton-button.component';
import { SkeletonIconComponent } from '@/ui/kit/skeleton/skeleton-icon.component';
import { SkeletonTextComponent } from '@/ui/kit/skeleton/skeleton-text.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { TextShowMoreComponent } from '@/ui/kit/text-show-more/text-show-more.component';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { LoadingSpinnerOverlayComponent } from '@/ui/widgets/loading-spinner-overlay/loading-spinner-overlay.component';
import { ExampleComponent } from '../example.component';

/**
 * The transform on the page box has no visible effect of its own, but it makes the box the
 * containing block for fixed descendants. Without it, an overlay with a fixed position would cover
 * the whole window instead of the 140px example. The spinner on a track differs from its
 * neighbours by two custom properties, which set the colours of the stroke and of the track behind
 * it.
 */
@Component({
  selector: 'app-loading-example',
  imports: [
    ButtonComponent,
    ExampleComponent,
    LoadingScreenComponent,
    LoadingSpinnerOverlayComponent,
    SkeletonButtonComponent,
    SkeletonIconComponent,
    SkeletonTextComponent,
    SpinnerComponent,
    TextShowMoreComponent,
  ],
  template: `
    <app-example name="Spinner" usage='<ui-spinner aria-label="Loading" [strokeWidth]="3" [size]="32" />'>
      <ui-spinner aria-label="Loading" />
      <ui-spinner aria-label="Loading, large and thin" [strokeWidth]="2" [size]="48" />
      <ui-spinner class="on-track" aria-label="Loading, on a track" [size]="48" />
    </app-example>
    <app-example
      name="Loading screen"
      usage='<ui-loading-screen imageSrc="assets/…" headline="Almost there" loadingMessage="Reading your document" />'
    >
      <ui-loading-screen
        imageSrc="assets/new-illustrations/spacedRep_page1.svg"
        headline="Gleich geht es weiter"
        loadingMessage="Wahrscheinlichkeitsverteilungen und Hypothesentests werden zusammengestellt"
      />
    </app-example>
    <app-example name="Skeletons" usage='<ui-skeleton-text [lineCount]="2.5" />'>
      <ui-skeleton-icon [size]="42" />
      <ui-skeleton-text class="text" [lineCount]="2.5" />
      <ui-skeleton-button />
    </app-example>
    <app-example name="Long text" usage='<ui-text-show-more [numberOfInitialLines]="2">…</ui-text-show-more>'>
      <ui-text-show-more class="text" [numberOfInitialLines]="2">
        Mitochondrien sind von einer Doppelmembran umgeben und haben ein eigenes Genom. In ihnen läuft die Atmungskette
        ab, die der Zelle den größten Teil ihrer Energie liefert, und zwar in Form von Adenosintriphosphat.
      </ui-text-show-more>
    </app-example>
    <app-example name="Spinner over a page" usage="<app-loading-spinner-overlay />">
      <div class="page">What is already there stays in view.<app-loading-spinner-overlay /></div>
    </app-example>
    <app-example name="Over the whole app" usage="this.loadingService.showLoading()">
      <button uiButton secondary type="button" (click)="coverApp()">Wait for three seconds</button>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    /* Keeps the overlay inside */
    .page {
      --spinner-margin-top: 40px;
      width: 100%;
      height: 140px;
      transform: translateZ(0);
    }
    .text {
      width: 100%;
    }
    .on-track {
      --ui-spinner-stroke-background-color: var(--clr-background-neutral-subtler);
      --ui-spinner-stroke-color: var(--clr-icon-accent-teal);
    }
  `,
})
export class LoadingExample {
  private readonly loadingService = inject(LoadingService);

  /**
   * Shows the overlay at once and schedules its removal 3000 ms later, so the method returns while
   * the overlay is still up. It stands in for real work, which would call hideLoading when
   * finished.
   */
  protected coverApp(): void {
    this.loadingService.showLoading();
    // The timer isn't tied to the component's lifetime, so the overlay is also taken down if the
    // user leaves this page within the three seconds. Cancelling it on destroy would leave the app
    // covered.
    setTimeout(() => this.loadingService.hideLoading(), 3000);
  }
}
