import { Injectable, inject } from '@angular/core';
import type { PushNotificationSchema } from '@capacitor/push-notifications';
import { AuthStore } from '@/core/auth/auth.store';
import { AnalyticsService } from '@/core/user-aware/analytics.service';

/** What the backend sends along with a notification. */
interface NotificationData {
  readonly notification_name?: string;
  /** In place of the notification's own texts. */
  readonly title?: string;
  readonly body?: string;
}

/** Opens what a tapped notification is about. */
@Injectable({ providedIn: 'root' })
export class NotificationTapService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);

  handleTap({ title, body, data }: PushNotificationSchema): void {
    if (!this.authStore.isUserLoggedIn) return;
    const { notification_name: notificationName = 'unknown', ...texts }: NotificationData = data ?? {};
    this.analyticsService.trackEvent({
      action: 'notification_click',
      properties: {
        notificationName,
        notificationTitle: texts.title ?? title,
        notificationMessage: texts.body ?? body,
      },
    });
    // The app comes to the front where it was: no notification leads to a page of its own yet
  }
}
