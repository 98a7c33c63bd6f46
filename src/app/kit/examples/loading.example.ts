import { Component, inject } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LoadingScreenComponent } from '@/ui/kit/loading-screen/loading-screen.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { LoadingSpinnerOverlayComponent } from '@/ui/widgets/loading-spinner-overlay/loading-spinner-overlay.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-loading-example',
  imports: [
    ButtonComponent,
    ExampleComponent,
    LoadingScreenComponent,
    LoadingSpinnerOverlayComponent,
    SpinnerComponent,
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
    .on-track {
      --ui-spinner-stroke-background-color: var(--clr-background-neutral-subtler);
      --ui-spinner-stroke-color: var(--clr-icon-accent-teal);
    }
  `,
})
export class LoadingExample {
  private readonly loadingService = inject(LoadingService);

  protected coverApp(): void {
    this.loadingService.showLoading();
    setTimeout(() => this.loadingService.hideLoading(), 3000);
  }
}
