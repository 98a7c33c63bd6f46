import { Injectable } from '@angular/core';
import { OnboardingStoreBase } from '@/core/navigation/onboarding-store.token';
import { of } from 'rxjs';

@Injectable({ providedIn: 'root' })
export class OnboardingStore implements OnboardingStoreBase {
  readonly isRunning$ = of(false);

  init(): void {
    // Its pipelines start with the store
  }
}
