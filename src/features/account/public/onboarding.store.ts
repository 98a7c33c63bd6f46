import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { NEVER, Observable, switchMap } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TabName } from '@/core/config/routes';
import { PlatformService } from '@/core/platform/platform.service';
import { NavigationService } from '@/session/navigation.service';
import { OnboardingNavigation } from '../onboarding/onboarding-flow';
import { OnboardingStepId } from '../onboarding/onboarding-step-id';
import { OnboardingStoreBase } from '../onboarding/onboarding-store.base';

/** Before Ionic leaves a page (0), behind everything that lies above the page. */
const BACK_BUTTON_PRIORITY = 10;

/** The one onboarding of the app: shows its steps as pages, and leads the phone's back button through them. */
@Injectable({ providedIn: 'root' })
export class OnboardingStore extends OnboardingStoreBase {
  private readonly navController = inject(NavController);
  private readonly navigationService = inject(NavigationService);
  private readonly platform = inject(Platform);

  protected readonly initialOnboardingOptions = { platform: inject(PlatformService).platform };

  constructor() {
    super();
    const appStoreFacade = inject(AppStoreFacade);
    this.isRunning$.subscribe((isRunning) => appStoreFacade.setSwipeGestureEnabled(!isRunning));
    this.isRunning$.pipe(switchMap((isRunning) => (isRunning ? this.takeBackButton() : NEVER))).subscribe();
    this.start();
  }

  protected navigateTo(stepId: OnboardingStepId, animationDirection: OnboardingNavigation['direction']): void {
    void this.navController.navigateRoot(`/${this.basePath}/${stepId}`, {
      animated: true,
      animationDirection,
      // The browser has its entry already: one more, and going back twice in a hurry would lead forward
      replaceUrl: this.router.currentNavigation()?.trigger === 'popstate',
    });
  }
  protected navigateBackToProfile(): void {
    void this.navController.navigateRoot('/profile', { animated: true, animationDirection: 'back' });
  }
  protected onInitialOnboardingFinished(): void {
    this.analyticsService.trackEvent({ action: 'onboarding_finished' });
    void this.navigationService.goToTab(TabName.LIBRARY, { animationDirection: 'forward' });
  }

  private takeBackButton(): Observable<never> {
    return new Observable(() =>
      this.platform.backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () => this.back()),
    );
  }
}
