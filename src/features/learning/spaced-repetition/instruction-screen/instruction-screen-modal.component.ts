import { Component, ElementRef, computed, inject, input, signal, viewChild } from '@angular/core';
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
import { InstructionSlide } from './instruction-screen-modal.service';

const POPUP = { popupName: 'spaced_repetition_intro', popupSize: 'full_screen', popupType: 'explainer' };

/** A few slides that explain a feature. Closes with true when the learner goes on, with false when they go back. */
@Component({
  selector: 'app-instruction-screen-modal',
  imports: [ButtonComponent, IconButtonComponent, IonButtons, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './instruction-screen-modal.component.html',
  styleUrl: './instruction-screen-modal.component.css',
})
export class InstructionScreenModalComponent {
  readonly slides = input.required<readonly InstructionSlide[]>();
  readonly headingTranslationKey = input('INSTRUCTION_SCREEN.HEADING');
  /** Offers to leave on the last slide, too. */
  readonly showConfirmButton = input(false);
  readonly confirmTranslationKey = input('INSTRUCTION_SCREEN.DONE');
  readonly dismissTranslationKey = input('INSTRUCTION_SCREEN.CLOSE');

  private readonly platformModalService = inject(PlatformModalService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly carousel = viewChild.required<ElementRef<HTMLElement>>('carousel');
  protected readonly currentIndex = signal(0);
  protected readonly isLastSlide = computed(() => this.currentIndex() >= this.slides().length - 1);
  private isClosed = false;

  constructor() {
    this.analyticsService.trackEvent({ action: 'popup_view', properties: POPUP });
    goBackWithBackButton(() => {
      this.goBack();
      return true;
    });
  }

  protected onScroll(): void {
    const { scrollLeft, clientWidth } = this.carousel().nativeElement;
    const index = Math.round(scrollLeft / clientWidth);
    if (index === this.currentIndex()) return;
    this.trackInteraction(index > this.currentIndex() ? 'next' : 'previous');
    this.currentIndex.set(index);
  }

  protected goOn(): void {
    const { scrollLeft, clientWidth } = this.carousel().nativeElement;
    // A second tap while the slides move is not meant for the next one
    if (Math.abs(scrollLeft - this.currentIndex() * clientWidth) > 1) return;
    if (this.isLastSlide()) this.close(true, 'start');
    else this.carousel().nativeElement.scrollTo({ left: (this.currentIndex() + 1) * clientWidth });
  }

  protected skip(): void {
    this.close(true, 'skip');
  }
  protected goBack(): void {
    this.close(false, 'back');
  }

  private close(goesOn: boolean, action: string): void {
    if (this.isClosed) return;
    this.isClosed = true;
    this.trackInteraction(action);
    void this.platformModalService.dismiss(goesOn);
  }

  private trackInteraction(action: string): void {
    this.analyticsService.trackEvent({ action: 'popup_interact', properties: { action, ...POPUP } });
  }
}
