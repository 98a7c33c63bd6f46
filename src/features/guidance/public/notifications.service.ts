import { Injectable, inject } from '@angular/core';
import type { PermissionState } from '@capacitor/core';
import { PushNotifications } from '@capacitor/push-notifications';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { AnalyticsService } from '@/core/user-aware/analytics.service';

/** The phone's notifications. Their failures count as a refusal. */
@Injectable({ providedIn: 'root' })
export class NotificationsService {
  private readonly platformService = inject(PlatformService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);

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

  /** Lets the phone ask when the user has not decided yet. Does nothing in a browser. */
  async enableDeviceNotifications(): Promise<PermissionState | undefined> {
    if (!this.platformService.isDevice) return undefined;
    const permission = await this.checkPermissions();
    return permission === 'granted' || permission === 'denied' ? permission : this.requestPermission();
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
}
