/*
 * Reports the life of an invitation to analytics and leads to '/code' when the user accepts.
 * Creation reports the show, confirm the tap, and destruction the close, unless the user has
 * confirmed, followed by the time it was open. Both ways out go through close, which only
 * dismisses the sheet; the final events wait until the component is destroyed.
 */
import { Component, DestroyRef, ElementRef, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { EventPriority, EventProperties } from '@/core/analytics/analytics-event';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { HalfCircleBackgroundComponent } from './half-circle-background.component';

/** Invites the user to the web app. Open it with TryWebModalService. */
@Component({
  selector: 'app-try-web-modal',
  imports: [ButtonComponent, HalfCircleBackgroundComponent, IconButtonComponent, MirelColorDirective, TranslatePipe],
  templateUrl: './try-web-modal.component.html',
  styleUrl: './try-web-modal.component.css',
  host: { class: 'ion-content-scroll-host' },
})
export class TryWebModalComponent {
  readonly image = input<string>();
  readonly titleTranslationKey = input('');
  readonly descriptionTranslationKey = input('');

  private readonly analyticsService = inject(AnalyticsBaseService);
  private readonly navController = inject(NavController);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly createdAt = Date.now();
  private isConfirmed = false;

  constructor() {
    this.track('modal_webappconversion_show');
    // Bound to the destruction and not to close, so that a sheet that goes away without a tap on
    // its buttons is counted too.
    inject(DestroyRef).onDestroy(() => {
      if (!this.isConfirmed) this.track('modal_webappconversion_close');
      // Sent after a confirmation as well as after a close, in seconds: 2500 ms become 2.5.
      this.track('modal_webappconversion_open', { elapsedTime: (Date.now() - this.createdAt) / 1000 });
    });
  }

  protected confirm(): void {
    // The buttons remain while the sheet is closing; a second tap would navigate and report again.
    if (this.isConfirmed) return;
    // Set before the sheet closes, because the destroy callback reads it to tell a confirmation
    // from a mere close.
    this.isConfirmed = true;
    this.close();
    void this.navController.navigateForward('/code');
    this.track('modal_webappconversion_tap');
  }

  protected close(): void {
    // Finds the sheet from the component's own element, so nobody has to pass it in. Outside an
    // ion-modal nothing happens.
    void this.host.nativeElement.closest('ion-modal')?.dismiss();
  }

  private track(action: string, properties?: EventProperties): void {
    this.analyticsService.trackEvent({ action, priority: EventPriority.HIGH, properties });
  }
}
