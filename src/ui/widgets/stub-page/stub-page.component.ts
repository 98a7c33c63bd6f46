/*
 * Draws a toolbar with a back button and a title above a page that holds nothing but a picture.
 * Where there is no page to go back to, the button leads to '/'.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';

/** Holds the place of a page that is still to be built. It shows the title of its route. */
@Component({
  selector: 'app-stub-page',
  imports: [IonBackButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button defaultHref="/" /></ion-buttons>
        <ion-title>{{ title }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <div class="empty-page"><img src="assets/illustrations/svgs/card_illustration.svg" alt="" /></div>
    </ion-content>
  `,
})
export class StubPageComponent {
  /**
   * Read once, when the component is created, so a title that changes later on the same route does
   * not show. A route without a title leaves the toolbar blank.
   */
  protected readonly title = inject(ActivatedRoute).snapshot.title;
}
