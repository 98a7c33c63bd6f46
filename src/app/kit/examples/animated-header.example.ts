/*
 * Shows a toolbar title that swaps its text depending on whether a heading further down is still
 * on screen. The template hands the heading element itself to the animated header, together with a
 * stream that keeps the animation active.
 */
import { Component } from '@angular/core';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { of } from 'rxjs';
import { AnimatedHeaderComponent } from '@/ui/widgets/animated-header/animated-header.component';
import { NoBorderToolbarDirective } from '@/ui/widgets/no-border-toolbar.directive';
import { ExampleComponent } from '../example.component';

/**
 * The div is 600px high so that there is something to scroll, and the toolbar sticks to the top
 * within it. Without that height the heading could hardly leave the screen while the toolbar
 * stays.
 */
@Component({
  selector: 'app-animated-header-example',
  imports: [AnimatedHeaderComponent, ExampleComponent, IonToolbar, NoBorderToolbarDirective],
  template: `
    <app-example
      name="Animated header"
      usage='<app-animated-header [triggerElement]="heading" [active$]="isActive$"><span default-content>Study set</span><span hidden-content>Analysis</span></app-animated-header>'
    >
      <div>
        <ion-toolbar appNoBorderToolbar data-cy="animated-header">
          <app-animated-header [triggerElement]="heading" [active$]="isActive$">
            <span default-content>Study set</span>
            <span hidden-content>Wahrscheinlichkeitsverteilungen</span>
          </app-animated-header>
        </ion-toolbar>
        <h3 #heading>Wahrscheinlichkeitsverteilungen</h3>
        <p>The title changes when this heading has left the screen.</p>
      </div>
    </app-example>
  `,
  styles: `
    div {
      justify-self: stretch;
      height: 600px;
    }
    ion-toolbar {
      position: sticky;
      top: 0;
    }
  `,
})
export class AnimatedHeaderExample {
  /**
   * Emits true once and completes, so the header is never switched off here.
   */
  protected readonly isActive$ = of(true);
}
