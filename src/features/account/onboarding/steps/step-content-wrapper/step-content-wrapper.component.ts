import { NgComponentOutlet } from '@angular/common';
import { Component, Type, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { LoggerService } from '@/core/errors/logger.service';
import { OnboardingStepId } from '../../onboarding-step-id';
import { OnboardingStore } from '../../../public/onboarding.store';

/** Puts the screen of a step into a page. */
@Component({
  selector: 'app-step-content-wrapper',
  imports: [IonContent, NgComponentOutlet],
  template: `
    <ion-content
      [scrollY]="false"
      [class.prevent-keyboard-offset]="preventKeyboardOffset"
      [attr.inert]="isLeft() ? '' : null"
    >
      <ng-container [ngComponentOutlet]="screen" />
    </ion-content>
  `,
  styles: `
    .prevent-keyboard-offset {
      --keyboard-offset: 0px !important;
    }
  `,
})
export class StepContentWrapperComponent {
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly stepId = this.route.routeConfig?.path as OnboardingStepId;
  private readonly currentStepId = toSignal(this.onboardingStore.currentStepId$);

  protected readonly screen = (this.route.data['componentRef'] as (() => Type<unknown>) | undefined)?.() ?? null;
  protected readonly preventKeyboardOffset = this.route.data['preventKeyboardOffset'] === true;
  /** While the next step is on its way: a second tap would answer that one, too. */
  protected readonly isLeft = computed(() => this.currentStepId() !== this.stepId);

  constructor() {
    if (!this.screen) inject(LoggerService).error('Programming mistake: No componentRef provided');
  }

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    this.onboardingStore.setCurrentActiveView(this.stepId);
  }
}
