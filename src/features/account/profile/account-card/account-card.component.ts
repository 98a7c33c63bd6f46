/*
 * Shows the mobile data setting as a toggle and passes a change on to three places. The signal
 * starts with what SyncInfoService reports and is from then on set by save() alone. A change
 * updates the signal, is tracked, goes to UserService as a user setting and is written to local
 * storage, without waiting for an answer in between.
 */
import { Component, inject, signal } from '@angular/core';
import { EventPriority } from '@/core/analytics/analytics-event';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from '@/session/analytics.service';
import { UserService } from '@/data/api/user/user.service';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';

/** Whether studysets may be downloaded without Wi-Fi. */
@Component({
  selector: 'app-account-card',
  imports: [SlideToggleComponent, TranslatePipe],
  templateUrl: './account-card.component.html',
  styleUrl: '../setting-row.css',
})
export class AccountCardComponent {
  private readonly userService = inject(UserService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Read once on creation: a change made elsewhere while the card is open does not show up here.
   */
  protected readonly downloadViaMobileNetwork = signal(inject(SyncInfoService).getDownloadViaMobileNetwork());

  protected save(isAllowed: boolean): void {
    this.downloadViaMobileNetwork.set(isAllowed);
    // The new value is part of the action's name, so switching on is tracked as
    // profile_settings_mobile_network_true and switching off as
    // profile_settings_mobile_network_false.
    this.analyticsService.trackEvent({
      action: `profile_settings_mobile_network_${isAllowed}`,
      priority: EventPriority.HIGH,
    });
    this.userService.updateUser(new UserUpdateBuilder().userSetting('downloadViaMobileNetwork', isAllowed));
    // What counts on this device, whatever the server answers
    this.browserStorageService.setItemLocalStorage(AppStorageKey.DOWNLOAD_VIA_MOBILE_NETWORK, isAllowed);
  }
}
