import { EnvironmentInjector, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { filter, firstValueFrom, startWith } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { TargetMarketService } from '@/session/target-market.service';
import { ThemingStore } from '@/session/theming.store';
import { UserService } from '@/data/api/user/user.service';
import { keepBackButtonInOverlays } from '@/ui/overlays/overlay-back-button';
import { keepDoubleTapsInOneLayer } from '@/ui/overlays/overlay-double-taps';
import { letFocusLeaveClosingOverlays, showPageAfterOverlays } from '@/ui/overlays/overlay-focus';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { SystemMaintenanceService } from '../system-maintenance/system-maintenance.service';
import { chooseLanguage } from './choose-language';
import { StartupStep, runSteps, runStepsApart, start } from './step';
import { takeFocusAlong } from './take-focus-along';
import { tellOfPurgedData } from './tell-of-purged-data';

/** With the root screen. */
export const firstSteps: readonly StartupStep[] = [
  start(ThemingStore),
  // Texts name the brand, so it has to be known before the first one shows
  start(TargetMarketService),
  keepBackButtonInOverlays,
  letFocusLeaveClosingOverlays,
  keepDoubleTapsInOneLayer,
  showPageAfterOverlays,
  takeFocusAlong,
];

/** Once the phone's plug-ins answer; in a browser at once. */
export const platformSteps: readonly StartupStep[] = [
  start(SystemMaintenanceService),
  start(OnboardingStoreToken),
  chooseLanguage,
  preparePhone,
  // Before the database opens, which tells it only once
  tellOfPurgedData,
  // The connection, the session and the user begin with this
  () => inject(AppStoreFacade).setPlatformReady(),
  () => inject(NetworkService),
  () => inject(UserService),
];

/**
 * Starts the app. No step waits for the network, and one that fails stops no other. What the first screen does not need
 * is in `later-steps.ts`, and comes after it, when the phone has time.
 */
export async function startUp(): Promise<void> {
  const injector = inject(EnvironmentInjector);
  const platform = inject(Platform);
  runSteps(firstSteps, injector);
  await platform.ready();
  runSteps(platformSteps, injector);
  await firstPage(injector.get(Router));
  const { laterSteps } = await import('./later-steps');
  await runStepsApart(laterSteps, injector);
}

function firstPage(router: Router): Promise<unknown> {
  return firstValueFrom(
    router.events.pipe(
      startWith(undefined),
      filter(() => router.navigated),
    ),
  );
}

/** Only a phone loads this, and needs no network for it. */
async function preparePhone(): Promise<void> {
  const injector = inject(EnvironmentInjector);
  if (!inject(PlatformService).isDevice) return;
  const { phoneSteps } = await import('./phone-steps');
  runSteps(phoneSteps, injector);
}
