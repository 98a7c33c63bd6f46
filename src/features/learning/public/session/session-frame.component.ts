import { Component, DestroyRef, ElementRef, inject, input, output } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Platform } from '@ionic/angular/platform';
import { Subscription } from 'rxjs';
import { leaveByButtonOnly } from '@/core/app-state/leave-by-button-only';
import { MessageService } from '@/core/bus/message.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { NavigationService } from '@/session/navigation.service';
import { StudysetDetailTrackingService } from '@/session/studyset-detail-tracking.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';

/** After the overlays, before the page. */
const BACK_BUTTON_PRIORITY = 10;

/**
 * What every session has around its cards: the title, one way out, and no swipe from the edge, which would end it. Stands
 * alone in the template of its page. What is to stand at the end of the header has the slot "end".
 */
@Component({
  selector: 'app-session-frame',
  imports: [IconButtonComponent, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-buttons slot="start">
          <button
            uiIconButton
            type="button"
            data-cy="session-back-button"
            [attr.aria-label]="'GLOBAL.BACK' | translate"
            (click)="leave()"
          >
            <i class="app-icon-chevron-back" aria-hidden="true"></i>
          </button>
        </ion-buttons>
        <ion-title>{{ title() }}</ion-title>
        <ng-content select="ion-buttons" />
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false"><ng-content /></ion-content>
  `,
  // Ionic moves a page by its header and content, or else by such an element within it
  host: { class: 'ion-page' },
})
export class SessionFrameComponent {
  readonly title = input<string>();
  /** Says to the page behind it where the learner comes from, such as "back_from_practice". */
  readonly trackingSource = input.required<string>();
  /** Comes once, while the cards are still there. The promise ends when the page behind has opened. */
  readonly left = output<Promise<unknown>>();

  private readonly messageService = inject(MessageService);
  private readonly navigationService = inject(NavigationService);
  private readonly platform = inject(Platform);
  private readonly studysetDetailTrackingService = inject(StudysetDetailTrackingService);
  private backButton?: Subscription;
  private hasLeft = false;

  constructor() {
    const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.parentElement!;
    leaveByButtonOnly(page);
    page.addEventListener('ionViewWillEnter', () => {
      this.backButton = this.platform.backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () => this.leave());
    });
    page.addEventListener('ionViewWillLeave', () => {
      // While the session ends, a second press must not take the page behind along
      if (!this.hasLeft) this.backButton?.unsubscribe();
    });
    this.messageService.sendLearnFlashcardsPageOpenChange(true);
    inject(DestroyRef).onDestroy(() => {
      this.backButton?.unsubscribe();
      this.messageService.sendLearnFlashcardsPageOpenChange(false);
    });
  }

  /** Once only, however often somebody taps. */
  leave(): void {
    if (this.hasLeft) return;
    this.hasLeft = true;
    this.messageService.sendOnUpdateSwipers();
    this.studysetDetailTrackingService.setCurrentTrackingSource(this.trackingSource());
    this.left.emit(this.navigationService.goBack());
  }
}
