import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { map, take } from 'rxjs';

export const onboardingRunningGuard: CanActivateFn = () => {
  const router = inject(Router);
  return inject(OnboardingStoreToken).isRunning$.pipe(
    take(1),
    map((isRunning) => isRunning || router.parseUrl('/')),
  );
};
