import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TabName } from '@/core/config/routes';
import { NavigationService } from '@/core/user-aware/navigation.service';

export interface ProfileTransition {
  readonly feedback?: boolean;
}

/** Opens a page together with those that lie below it, so that the way back is the usual one. */
@Injectable({ providedIn: 'root' })
export class AutomaticTransitionService {
  private readonly navController = inject(NavController);
  private readonly navigationService = inject(NavigationService);

  async executeProfileTransition({ feedback }: ProfileTransition): Promise<void> {
    await this.navigationService.goToTab(TabName.FEED);
    await this.navigationService.navigateToProfile();
    if (feedback) await this.navController.navigateForward('/profile/feedback');
  }
}
