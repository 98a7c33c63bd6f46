/*
 * Gathers the settings of the profile on one page: account, study plan, notifications, language,
 * theme and further actions. The page has no method that stores a setting; it turns the user and
 * the notification state of the device into signals for its template. Entering is tracked both as
 * an event and as a page view.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { EventPriority } from '@/core/analytics/analytics-event';
import { AppVersionToken } from '@/core/config/app-version.token';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { DeviceStoreFacade } from '@/data/store/device/device-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AccountCardComponent } from '../account-card/account-card.component';
import { LanguageSwitcherComponent } from '../language-switcher/language-switcher.component';
import { NotificationsSwitchComponent } from '../notifications-switch/notifications-switch.component';
import { ProfileActionsComponent } from '../profile-actions/profile-actions.component';
import { StudyplanCardComponent } from '../studyplan-card/studyplan-card.component';
import { ThemeSwitcherComponent } from '../theme-switcher/theme-switcher.component';

@Component({
  selector: 'app-profile-settings-page',
  imports: [
    AccountCardComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    LanguageSwitcherComponent,
    NotificationsSwitchComponent,
    ProfileActionsComponent,
    StudyplanCardComponent,
    ThemeSwitcherComponent,
    TranslatePipe,
  ],
  templateUrl: './profile-settings-page.component.html',
  styleUrl: './profile-settings-page.component.css',
})
export class ProfileSettingsPageComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly navController = inject(NavController);

  /**
   * Undefined until the store gives a first user, so readers have to allow for that.
   */
  protected readonly user = toSignal(inject(UserStoreFacade).user$);
  /**
   * With requireSync the stream has to emit at once on subscribing; toSignal throws otherwise, and
   * the page could not be created. In return the type is without undefined, unlike that of user
   * above.
   */
  protected readonly notificationsEnabled = toSignal(inject(DeviceStoreFacade).selectNotificationsEnabled$, {
    requireSync: true,
  });
  protected readonly version = inject(AppVersionToken);

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    // Counts again when the user comes back from the feedback page, which Ionic opens on top of
    // this one.
    this.analyticsService.trackEvent({ action: 'profile_settings_open' });
    this.analyticsService.trackPageView('Settings');
  }

  protected openFeedback(): void {
    // Tracked before leaving; the result of the navigation is not waited for.
    this.analyticsService.trackEvent({ action: 'profile_open_feedback_mail', priority: EventPriority.LOW });
    void this.navController.navigateForward('/profile/feedback');
  }
}
