/*
 * Reads the content counts and the user's country from the onboarding store and passes them on to
 * the list, which picks what to display. The screen keeps no state of its own, and its button
 * hands control back to the store.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { LoadingButtonComponent } from '../../loading-button/loading-button.component';
import { OnboardingStore } from '../../../public/onboarding.store';
import { AvailableContentListComponent } from './available-content-list.component';

/** The last step of a newcomer: shows what waits for them. */
@Component({
  selector: 'app-onboarding-completed',
  imports: [AvailableContentListComponent, FullscreenComponent, LoadingButtonComponent, TranslatePipe],
  template: `
    <app-fullscreen headerImageSource="assets/new-illustrations/success-screen.svg">
      <span title [innerHTML]="'ONBOARDING.COMPLETED.LETS_GO' | translate"></span>
      <span subtitle>{{ 'ONBOARDING.COMPLETED.FREE_MATERIAL_RECOMMENDED' | translate }}</span>
      <app-available-content-list content [availableContent]="availableContentItems()" [countryId]="countryId()" />
      <app-loading-button footer (click)="continue()">{{ 'GLOBAL.CONTINUE' | translate }}</app-loading-button>
    </app-fullscreen>
  `,
})
export class OnboardingCompletedComponent {
  private readonly onboardingStore = inject(OnboardingStore);

  /**
   * Undefined until the store emits; the list below takes undefined for this and for the country,
   * so the screen can be drawn before either has arrived.
   */
  protected readonly availableContentItems = toSignal(this.onboardingStore.availableContentItems$);
  protected readonly countryId = toSignal(this.onboardingStore.userSelection$.pipe(map(({ countryId }) => countryId)));

  protected continue(): void {
    // Nothing is asked here, so no selection is patched before moving on.
    this.onboardingStore.next();
  }
}
