import { Injectable, inject } from '@angular/core';
import type { PermissionState } from '@capacitor/core';
import { PushNotifications } from '@capacitor/push-notifications';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { AnalyticsService } from '@/core/user-aware/analytics.service';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** The phone's notifications. Their failures count as a refusal. */
@Injectable({ providedIn: 'root' })
export class NotificationsService {
  private readonly platformService = inject(PlatformService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);
  private readonly customDialogService = inject(CustomDialogService);

  init(): void {
    // Nothing is received yet
  }

  /** "denied" in a browser. */
  async checkPermissions(): Promise<PermissionState> {
    if (!this.platformService.isDevice) return 'denied';
    try {
      return (await PushNotifications.checkPermissions()).receive;
    } catch (error) {
      this.loggerService.error('ERROR trying to check for push notifications permissions', error);
      return 'denied';
    }
  }

  /**
   * Lets the phone ask when the user has not decided yet, and can lead to the phone's settings after a refusal. Answers
   * with nothing in a browser.
   */
  async enableDeviceNotifications(
    enable = true,
    { referToSystemSettings = false } = {},
  ): Promise<PermissionState | undefined> {
    if (!this.platformService.isDevice) return undefined;
    if (!enable) return 'denied';
    let permission = await this.checkPermissions();
    if (permission !== 'granted' && permission !== 'denied') permission = await this.requestPermission();
    if (permission !== 'granted' && referToSystemSettings) await this.offerSystemSettings();
    return permission;
  }

  private async requestPermission(): Promise<PermissionState> {
    try {
      const { receive } = await PushNotifications.requestPermissions();
      this.analyticsService.trackEvent({
        action: 'onboarding_permit_notifications_response_complete',
        properties: { authorized: receive === 'granted' },
      });
      return receive;
    } catch (error) {
      this.loggerService.error('ERROR requesting the permission for push notifications', error);
      return 'denied';
    }
  }

  private async offerSystemSettings(): Promise<void> {
    this.analyticsService.trackEvent({ action: 'system_settings_dialog_view' });
    const key = 'NOTIFICATIONS.SYSTEM_PERMISSIONS_NOT_GRANTED_DIALOG';
    await this.customDialogService.showScheduledCustomDialogPromise({
      heading: this.translationService.get(`${key}.HEADING`),
      text: this.translationService.get(`${key}.TEXT`),
      showCloseButton: true,
      closeButtonHandler: () => this.analyticsService.trackEvent({ action: 'system_settings_dialog_close' }),
      buttons: [
        {
          type: CustomDialogButtonType.PRIMARY,
          textTranslationKey: `${key}.GO_TO_SYSTEM_SETTINGS`,
          handler: () => {
            this.analyticsService.trackEvent({ action: 'system_settings_dialog_confirm' });
            return this.platformService.goToSystemSettings();
          },
        },
      ],
    });
  }
}
