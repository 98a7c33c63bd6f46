/*
 * Offers password change, help, feedback, logout and account deletion. Logging out and deleting
 * share their ending: sign out of the social login provider, then log out through UserService.
 * They differ in what a failed provider sign-out means. A plain logout stops there and shows an
 * error, whereas after a deletion the logout follows regardless. Both warn first where something
 * would be lost, and a loading indicator covers the slow part.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from '@/session/analytics.service';
import { HelpCenterTopic } from '@/core/config/help-center';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { UserService } from '@/data/api/user/user.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { User } from '@/models/user';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { NativeSignInService } from '../../login/native-sign-in.service';
import { SocialLoginProvider } from '../../login/social-login-provider';

/** What people can do with their account, up to leaving it. */
@Component({
  selector: 'app-profile-actions',
  imports: [TranslatePipe],
  templateUrl: './profile-actions.component.html',
  styleUrl: './profile-actions.component.css',
  host: { class: 'paper-card' },
})
export class ProfileActionsComponent {
  readonly user = input<User>();
  readonly feedbackClick = output();

  private readonly syncInfoService = inject(SyncInfoService);
  private readonly userService = inject(UserService);
  private readonly nativeSignInService = inject(NativeSignInService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly navController = inject(NavController);

  /** Asked for before the tap, so that a logout without any goes through at once. */
  private readonly hadUnsentChanges = this.syncInfoService.hasUnsentChanges();

  /**
   * False as long as no user has been passed in.
   */
  protected readonly canChangePassword = computed(() => !!this.user()?.emailConfirmed);

  protected open(path: string): void {
    void this.navController.navigateForward(path);
  }

  protected openHelp(): void {
    this.analyticsService.trackEvent({ action: 'profile_help' });
    this.inAppBrowserService.openZendeskHelpLink(
      HelpCenterTopic.OVERVIEW,
      () => void this.customDialogService.showAlertMessage('ERROR.ERROR_OPEN_LINK'),
    );
  }

  protected askToDeleteAccount(): void {
    void this.customDialogService.showSimpleDialog({
      textTranslationKey: 'PROFILE.DELETE_ACCOUNT_WARNING',
      confirmButtonTranslationKey: 'GLOBAL.DELETE',
      isDestructive: true,
      // Runs on confirmation alone; dismissing the dialog leaves the account untouched.
      confirmHandler: () => this.deleteAccount(),
    });
  }

  protected async logOut(): Promise<void> {
    // An early "no" is enough to leave without asking again. After an early "yes" the question is
    // put once more, because the changes may have been sent since the page opened; the warning
    // appears when both answers are yes.
    if (!(await this.hadUnsentChanges) || !(await this.syncInfoService.hasUnsentChanges())) return this.leave();
    await this.customDialogService.showSimpleDialog({
      textTranslationKey: 'PROFILE.LOG_OUT_WARNING',
      confirmButtonTranslationKey: 'PROFILE.LOG_OUT',
      isDestructive: true,
      confirmHandler: () => this.leave(),
    });
  }

  private leave(): void {
    this.loadingService
      .whileLoading(() => {
        // Tracked before signing out, while the user is still logged in.
        this.analyticsService.trackEvent({ action: 'profile_logout' });
        return this.signOutOfProvider();
      })
      .subscribe((isSignedOut) => {
        // The app's own logout waits for the provider. If that sign-out fails, the user stays
        // logged in here and can try again.
        if (isSignedOut) this.userService.logout();
        else void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
      });
  }

  /** Goes on when the page closes meanwhile: nobody may stay logged in to an account that is gone. */
  private async deleteAccount(): Promise<void> {
    this.analyticsService.trackEvent({ action: 'profile_delete_account', priority: EventPriority.HIGH });
    this.loadingService.showLoading();
    try {
      // firstValueFrom also rejects when the call completes without a value, so that too counts as
      // a failed deletion.
      await firstValueFrom(this.userService.deleteAccount());
    } catch {
      void this.customDialogService.showAlertMessage('ERROR.ERROR_ACCOUNT_DELETION');
      // The finally block still runs after this return and hides the indicator. Nothing below is
      // reached, so a failed deletion leaves the user logged in.
      return;
    } finally {
      this.loadingService.hideLoading();
    }
    // Awaited, so the logout does not begin before this call has settled.
    await this.customDialogService.showAlertMessage('PROFILE.ACCOUNT_DELETED_MESSAGE');
    this.analyticsService.trackEvent({ action: 'profile_logout' });
    // The result is ignored on purpose: the account no longer exists, so a provider that fails to
    // sign out must not hold up the logout.
    await this.signOutOfProvider();
    this.userService.logout();
  }

  /**
   * True also when no provider is stored, as there is nothing to sign out of then. A failing
   * sign-out is logged and becomes false instead of an exception, which leaves the decision to the
   * caller.
   */
  private async signOutOfProvider(): Promise<boolean> {
    const provider = this.browserStorageService.getItemLocalStorage<SocialLoginProvider>(
      AppStorageKey.SOCIAL_LOGIN_PROVIDER,
    );
    try {
      if (provider) await this.nativeSignInService.signOut(provider);
      return true;
    } catch (error) {
      this.loggerService.error('error on logout', error);
      return false;
    }
  }
}
