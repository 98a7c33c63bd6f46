/*
 * Frames the profile info with a header, banners and the way to the settings. Streams from the
 * user and app stores become signals here, and from the user it is derived whether the company
 * profiles card is offered. Ionic's page hooks do the rest: entering is tracked, and leaving takes
 * the focus from an input so that its text is still saved.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { TargetMarketService } from '@/session/target-market.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { JobBoardBannerComponent } from '@/features/feed/public/job-board-banner/job-board-banner.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { CompanyProfilesCtaCardComponent } from '../company-profiles-cta-card/company-profiles-cta-card.component';
import { ProfileInfoComponent } from '../profile-info/profile-info.component';

@Component({
  selector: 'app-profile-page',
  imports: [
    CompanyProfilesCtaCardComponent,
    IconButtonComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    JobBoardBannerComponent,
    ProfileInfoComponent,
    TranslatePipe,
  ],
  templateUrl: './profile-page.component.html',
  styleUrl: './profile-page.component.css',
})
export class ProfilePageComponent {
  protected readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly targetMarketService = inject(TargetMarketService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly navController = inject(NavController);

  private readonly user = toSignal(inject(UserStoreFacade).user$);
  /**
   * Without the initial value the signal would be undefined until the store answers, and its type
   * would say so.
   */
  protected readonly showOfflineDisclaimer = toSignal(inject(AppStoreFacade).showOfflineDisclaimer$, {
    initialValue: false,
  });
  /**
   * False until the user has loaded, for an empty or missing partner page address, and in markets
   * other than 'core'.
   */
  protected readonly showCompanyProfilesCta = computed(
    () => !!this.user()?.partnerPageHomeUrl && this.targetMarketService.targetMarket() === 'core',
  );

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    // Ionic keeps a page alive under the one opened from it, so coming back from the settings
    // counts as another opening. In the constructor this would run just once for the same page.
    this.analyticsService.trackEvent({ action: 'profile_open' });
    this.analyticsService.trackPageView('Profile');
  }

  /** Called by Ionic before the page is covered or closed. */
  ionViewWillLeave(): void {
    // Fields save when they lose the focus, and the phone's back button leaves it where it is
    if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur();
  }

  protected openSettings(): void {
    void this.navController.navigateForward('/profile/settings');
  }
}
