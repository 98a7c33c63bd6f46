import { Component, DestroyRef, OnInit, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { OnboardingStore } from '../../../public/onboarding.store';

export interface PermissionStepTexts {
  readonly heading: string;
  readonly message: string;
  readonly note: string;
  readonly allow: string;
  readonly notNow: string;
}

/** Explains a permission before the phone asks for it. Whatever the answer is, the onboarding goes on. */
@Component({
  selector: 'app-permission-step',
  imports: [ButtonComponent, FullscreenComponent, LinkButtonComponent, TranslatePipe],
  templateUrl: './permission-step.component.html',
  styleUrl: './permission-step.component.css',
})
export class PermissionStepComponent implements OnInit {
  readonly headerImageSource = input.required<string>();
  /** Their keys. */
  readonly texts = input.required<PermissionStepTexts>();
  /** Names of the events that tell of the step and of the user's answer. */
  readonly openEvent = input.required<string>();
  readonly interactEvent = input.required<string>();
  /** Lets the phone ask; must not fail. */
  readonly requestPermission = input.required<() => Promise<unknown>>();

  private readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly destroyRef = inject(DestroyRef);
  private isAnswered = false;

  constructor() {
    // As the last step it ends the run, and has to be left again where that fails
    this.onboardingStore.finishFailed$.pipe(takeUntilDestroyed()).subscribe(() => (this.isAnswered = false));
  }

  ngOnInit(): void {
    this.analyticsService.trackEvent({ action: this.openEvent() });
  }

  protected async answer(action: 'allow' | 'skip'): Promise<void> {
    // The phone may take a moment to ask, and its back button may leave the step while it does
    if (this.isAnswered) return;
    this.isAnswered = true;
    this.analyticsService.trackEvent({ action: this.interactEvent(), properties: { action } });
    if (action === 'allow') await this.requestPermission()();
    if (!this.destroyRef.destroyed) this.onboardingStore.next();
  }
}
