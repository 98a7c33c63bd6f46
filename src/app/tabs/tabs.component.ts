import { Component, QueryList, ViewChild } from '@angular/core';
import { IonTabs } from '@ionic/angular/common';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

/**
 * Ionic's tabs, each with its own stack of pages. Ionic's own component for them brings every plain element that any
 * page uses into the initial bundle.
 */
@Component({
  // Ionic's elements and animations look for this name
  selector: 'ion-tabs',
  imports: [IonRouterOutlet],
  template: `
    <div #tabsInner>
      <ion-router-outlet
        tabs="true"
        (stackWillChange)="onStackWillChange($event)"
        (stackDidChange)="onStackDidChange($event)"
      />
    </div>
    <ng-content />
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      display: flex;
      flex-direction: column;
      contain: strict;
    }
    div {
      position: relative;
      flex: 1;
      contain: size layout style;
    }
  `,
})
export class TabsComponent extends IonTabs {
  // Ionic reads it as a plain member
  @ViewChild(IonRouterOutlet) override outlet!: IonRouterOutlet;

  // What follows is for Ionic's own tab bar, and for tabs without routes
  override readonly tabBar = undefined;
  override readonly tabBars = new QueryList<never>();
  override readonly tabs = new QueryList<never>();
}
