import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { combineLatest, map, take } from 'rxjs';
import { NotificationsService } from '@/features/guidance/public/notifications.service';
import { OnboardingStore } from '../../../public/onboarding.store';

/** Passes the step over, in the direction of travel, when the phone would not ask any more. */
export const notificationsPermissionGuard: CanActivateFn = () => {
  const onboardingStore = inject(OnboardingStore);
  return combineLatest([onboardingStore.navigation$, inject(NotificationsService).checkPermissions()]).pipe(
    take(1),
    map(([{ direction }, permission]) => {
      if (permission === 'prompt') return true;
      if (direction === 'forward') onboardingStore.next();
      else onboardingStore.back();
      return false;
    }),
  );
};
