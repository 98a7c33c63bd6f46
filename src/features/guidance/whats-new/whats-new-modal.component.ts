/*
 * Shows a carousel of news in a modal and reports to analytics how the user moves through it and
 * leaves it. The carousel decides when the slides are finished; that, the buttons and the back
 * button handler all lead to the same closing method. Closing is done once, dismisses the modal
 * with its result and then tracks the event.
 */
import { Component, computed, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { ThemingStore } from '@/session/theming.store';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { SlideCarouselComponent } from '@/ui/widgets/slide-carousel/slide-carousel.component';
import type { WhatsNewSlide } from '../public/whats-new-modal.service';

/** New features, a slide for each. Closes with true when the user has gone through all of them. */
@Component({
  selector: 'app-whats-new-modal',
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
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-title>{{ titleTranslationKey() | translate }}</ion-title>
        <ion-buttons slot="end">
          <button uiIconButton type="button" [attr.aria-label]="'GLOBAL.CLOSE' | translate" (click)="close()">
            <i class="app-icon-close" aria-hidden="true"></i>
          </button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>

    <app-slide-carousel #carousel [slides]="themedSlides()" (moved)="track($event)" (finished)="close(true)">
      @if (!carousel.isLastSlide() || confirmButton()) {
        <button secondary type="button" uiButton (click)="close()">
          {{ dismissTranslationKey() ?? 'WHATS_NEW.CLOSE' | translate }}
        </button>
      }
      <button type="button" uiButton (click)="carousel.goOn()">
        {{ (carousel.isLastSlide() ? confirmTranslationKey() : 'WHATS_NEW.NEXT') | translate }}
      </button>
    </app-slide-carousel>
  `,
  styles: `
    :host {
      --ion-toolbar-background: var(--clr-surface-default);
      background: var(--clr-surface-default);
    }
  `,
})
export class WhatsNewModalComponent {
  readonly slides = input.required<readonly WhatsNewSlide[]>();
  readonly titleTranslationKey = input('WHATS_NEW.HEADING');
  /** Offers to leave on the last slide, too. */
  readonly confirmButton = input<boolean>();
  /**
   * Label of the main button on the last slide only; before that it reads as the way to the next
   * one.
   */
  readonly confirmTranslationKey = input('WHATS_NEW.DONE');
  /**
   * Without it the button that leaves falls back to the general closing label.
   */
  readonly dismissTranslationKey = input<string>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly platformModalService = inject(PlatformModalService);
  private readonly isDark = toSignal(inject(ThemingStore).darkThemeActive$, { initialValue: false });
  /**
   * Exists once the view has been created; reading it earlier throws, so tracking has to wait
   * until then.
   */
  private readonly carousel = viewChild.required(SlideCarouselComponent);
  /**
   * Calls each slide's imageSrc with the current theme and puts the result in its place, so the
   * carousel gets a plain value. A change of theme while the modal is open computes the slides
   * again.
   */
  protected readonly themedSlides = computed(() =>
    this.slides().map((slide) => ({ ...slide, imageSrc: slide.imageSrc(this.isDark()) })),
  );
  /**
   * Keeps a second tap, or the back button after a tap, from dismissing and tracking twice.
   */
  private isClosed = false;

  constructor() {
    goBackWithBackButton(() => {
      this.close();
      return true;
    });
  }

  /**
   * Only the carousel's end passes true; every other way out dismisses with undefined. Finishing
   * is tracked as 'try' if there was a confirm button to choose, otherwise as 'close' like leaving
   * early.
   */
  protected close(isFinished?: true): void {
    if (this.isClosed) return;
    this.isClosed = true;
    void this.platformModalService.dismiss(isFinished);
    this.track(isFinished && this.confirmButton() ? 'try' : 'close');
  }

  /**
   * Names the feature by the subtitle key of the slide the carousel is on at this moment. An index
   * without a slide, as with an empty list, leaves the feature undefined and the event is still
   * sent.
   */
  protected track(action: 'next' | 'previous' | 'try' | 'close'): void {
    const feature = this.slides()[this.carousel().currentIndex()]?.subtitleTranslationKey;
    this.analyticsService.trackEvent({ action: 'receive_release_update', properties: { action, feature } });
  }
}
