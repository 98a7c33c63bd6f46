/*
 * Shows slides in a modal and reports how the learner leaves it. Opening tracks a view, and every
 * way out in this class goes through close, which tracks the interaction and dismisses the modal
 * with a boolean. InstructionScreenModalService opens it and hands that boolean to its caller.
 */
import { Component, inject, input } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { Slide, SlideCarouselComponent } from '@/ui/widgets/slide-carousel/slide-carousel.component';

/**
 * Shared by the view and the interaction events, so that both carry the same popup properties.
 */
const POPUP = { popupName: 'spaced_repetition_intro', popupSize: 'full_screen', popupType: 'explainer' };

/** A few slides that explain a feature. Closes with true when the learner goes on, with false when they go back. */
@Component({
  selector: 'app-instruction-screen-modal',
  imports: [
    ButtonComponent,
    IconButtonComponent,
    IonButtons,
    IonHeader,
    IonTitle,
    IonToolbar,
    SlideCarouselComponent,
    TranslatePipe,
  ],
  templateUrl: './instruction-screen-modal.component.html',
  styles: `
    :host {
      --ion-toolbar-background: var(--clr-surface-default);
      background: var(--clr-surface-default);
    }
  `,
})
export class InstructionScreenModalComponent {
  /**
   * Its name and those of the other inputs match the fields of InstructionScreen, which the
   * service spreads into the data of the modal. Rename them together.
   */
  readonly slides = input.required<readonly Slide[]>();
  readonly headingTranslationKey = input('INSTRUCTION_SCREEN.HEADING');
  /** Offers to leave on the last slide, too. */
  readonly showConfirmButton = input(false);
  readonly confirmTranslationKey = input('INSTRUCTION_SCREEN.DONE');
  readonly dismissTranslationKey = input('INSTRUCTION_SCREEN.CLOSE');

  private readonly platformModalService = inject(PlatformModalService);
  private readonly analyticsService = inject(AnalyticsService);
  /**
   * Set at the first close, so that later calls do nothing.
   */
  private isClosed = false;

  /**
   * The back button takes the same path as the other ways out, so it is tracked as back and gives
   * false.
   */
  constructor() {
    this.analyticsService.trackEvent({ action: 'popup_view', properties: POPUP });
    goBackWithBackButton(() => {
      this.close(false, 'back');
      return true;
    });
  }

  /**
   * The result and the tracked action are separate: goesOn tells the opener what to do next,
   * action only names the interaction. The flag is set before dismissing, so a double click is
   * neither tracked nor dismissed twice.
   */
  protected close(goesOn: boolean, action: string): void {
    if (this.isClosed) return;
    this.isClosed = true;
    this.trackInteraction(action);
    void this.platformModalService.dismiss(goesOn);
  }

  /**
   * Does not close anything, so it also suits interactions that keep the modal open.
   */
  protected trackInteraction(action: string): void {
    this.analyticsService.trackEvent({ action: 'popup_interact', properties: { action, ...POPUP } });
  }
}
