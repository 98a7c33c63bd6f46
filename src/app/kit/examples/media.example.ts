/*
 * Shows three kinds of media on one page: a picture inside a popover trigger, a Lottie animation
 * loaded from an asset path, and a confetti canvas. The first two work from their template
 * bindings alone. The confetti has to be started by a method call, so the class looks up the
 * canvas in its own view and calls it on a click.
 */
import { Component, viewChild } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ConfettiCanvasComponent } from '@/ui/kit/confetti-canvas/confetti-canvas.component';
import { LottieViewComponent } from '@/ui/kit/lottie-view/lottie-view.component';
import { ImagePopoverTriggerDirective } from '@/ui/widgets/image-popover/image-popover-trigger.directive';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-media-example',
  imports: [
    ButtonComponent,
    ConfettiCanvasComponent,
    ExampleComponent,
    ImagePopoverTriggerDirective,
    LottieViewComponent,
  ],
  template: `
    <app-example name="Picture in full" usage="<div appImagePopoverTrigger>… <img /> …</div>">
      <div appImagePopoverTrigger data-cy="with-picture">
        <p>Tap the picture.</p>
        <img alt="Learners with a card" width="160" src="assets/illustrations/svgs/group.svg" />
      </div>
    </app-example>
    <app-example name="Vector animation" usage='<app-lottie-view [options]="{ path: "assets/animations/…" }" />'>
      <div class="animation"><app-lottie-view [options]="{ path: 'assets/animations/webapp_overview.json' }" /></div>
    </app-example>
    <app-example name="Confetti" usage="<ui-confetti-canvas /> and its triggerConfetti()">
      <button uiButton secondaryAccent type="button" (click)="celebrate()">Celebrate</button>
      <ui-confetti-canvas />
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    .animation {
      width: 320px;
      max-width: 100%;
      height: 200px;
    }
  `,
})
export class MediaExample {
  /**
   * A required query throws if it is read before the view exists. The canvas stands outside any
   * condition in the template, and the one read happens in a click handler, so it is found by
   * then.
   */
  private readonly confettiCanvas = viewChild.required(ConfettiCanvasComponent);

  protected celebrate(): void {
    // The result is dropped with void, so nothing here waits for the confetti, and a second click
    // calls the canvas again at once.
    void this.confettiCanvas().triggerConfetti();
  }
}
