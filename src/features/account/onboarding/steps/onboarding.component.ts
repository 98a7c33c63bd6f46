/*
 * Turns the store's streams for the current step and the number of steps into a percentage for the
 * progress bar, and exposes the store and whether the run can be cancelled to the template. The
 * steps report to the same store, so the frame follows them without a direct link.
 */
import { Component, ViewEncapsulation, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ProgressBarComponent } from '@/ui/kit/progress-bar/progress-bar.component';
import { NoBorderToolbarDirective } from '@/ui/widgets/no-border-toolbar.directive';
import { OnboardingStore } from '../../public/onboarding.store';

/** In percent: something shows from the first step on. */
const LEAST_PROGRESS = 2;

/** Frames the steps that ask for a selection, and brings the layout that they share. */
@Component({
  selector: 'app-onboarding',
  imports: [
    IconButtonComponent,
    IonHeader,
    IonRouterOutlet,
    IonToolbar,
    NoBorderToolbarDirective,
    ProgressBarComponent,
    TranslatePipe,
  ],
  templateUrl: './onboarding.component.html',
  styleUrl: './onboarding.component.css',
  // The steps inside use its classes
  encapsulation: ViewEncapsulation.None,
})
export class OnboardingComponent {
  protected readonly onboardingStore = inject(OnboardingStore);
  protected readonly canCancel = toSignal(this.onboardingStore.canCancel$);

  private readonly stepIndex = toSignal(this.onboardingStore.currentStepIndex$, { initialValue: 0 });
  /**
   * Starts at 1 and not at 0, because 0 / 0 would make the progress NaN before the store has
   * emitted.
   */
  private readonly stepCount = toSignal(this.onboardingStore.stepCount$, { initialValue: 1 });
  /**
   * Index 3 of 8 steps gives 37.5; index 0 gives 0 and is raised to the least progress.
   */
  protected readonly progress = computed(() => Math.max((100 * this.stepIndex()) / this.stepCount(), LEAST_PROGRESS));
}
