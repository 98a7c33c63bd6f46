/*
 * Renders the component class named in the route's data inside a page that does not scroll itself,
 * so that a step needs no page markup.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, Type, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';

/** Puts the screen of a step into a page. */
@Component({
  selector: 'app-step-content-wrapper',
  imports: [IonContent, NgComponentOutlet],
  template: `
    <ion-content [scrollY]="false">
      <ng-container [ngComponentOutlet]="screen" />
    </ion-content>
  `,
})
export class StepContentWrapperComponent {
  /**
   * The cast checks nothing: the route has to carry a component class under this key. It is read
   * once, when the wrapper is created.
   */
  protected readonly screen = inject(ActivatedRoute).snapshot.data['componentRef'] as Type<unknown>;
}
