import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';

/** Whether a newcomer is still answering the first questions: much else waits for that. */
export interface OnboardingStatus {
  /** Silent until it is known. */
  readonly isRunning$: Observable<boolean>;
  init(): void;
}

export const OnboardingStoreToken = new InjectionToken<OnboardingStatus>('Onboarding Store');
