/*
 * Turns the daily reminder on or off and sets its time. The signals timeSlot and canNotify follow
 * their inputs but may run ahead of them, while a time is on its way or when the phone has just
 * agreed. Saving goes through updateQuietly, which answers null on a failure and shows no message,
 * so the card itself puts the earlier state back.
 */
import { Component, OnInit, inject, input, linkedSignal } from '@angular/core';
import { EventPriority } from '@/core/analytics/analytics-event';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from '@/session/analytics.service';
import { formatHoursMinutes, nextQuarterHour } from '@/core/util/dates';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { NotificationsService } from '@/features/guidance/public/notifications.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { TimeInputComponent } from '@/ui/widgets/date-time-input/time-input.component';
import { ProfileUpdateService } from '../profile-update.service';

/** Whether and when the study plan reminds the user every day. */
@Component({
  selector: 'app-studyplan-card',
  imports: [IconButtonComponent, SlideToggleComponent, TimeInputComponent, TranslatePipe],
  templateUrl: './studyplan-card.component.html',
  styleUrls: ['../setting-row.css', './studyplan-card.component.css'],
})
export class StudyplanCardComponent implements OnInit {
  /** Whether this device gets notifications at all. */
  readonly notificationsEnabled = input(false);
  readonly studyplanEnabled = input(false);
  /** Hours and minutes, as the server has them. */
  readonly notificationTimeSlotValue = input<string | null>();

  private readonly profileUpdateService = inject(ProfileUpdateService);
  private readonly notificationsService = inject(NotificationsService);
  protected readonly customDialogService = inject(CustomDialogService);
  private readonly translationService = inject(TranslationService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Can be set to true before the input hears of the new permission; the next change of the input
   * takes over again.
   */
  protected readonly canNotify = linkedSignal(this.notificationsEnabled);
  /** The stored time, or the one on its way to the server. */
  protected readonly timeSlot = linkedSignal(this.notificationTimeSlotValue);

  ngOnInit(): void {
    // Done here because the inputs do not have the parent's values yet in the constructor. Without
    // a stored time the next quarter hour is saved, so that there is one.
    if (!this.notificationTimeSlotValue()) void this.saveTime(formatHoursMinutes(nextQuarterHour()));
  }

  /** Also hears each time that the input is given. */
  protected async saveTime(timeSlot: string): Promise<void> {
    if (timeSlot === this.timeSlot()) return;
    // Set before the request, so that the same time coming in again stops at the check above.
    this.timeSlot.set(timeSlot);
    this.analyticsService.trackEvent({
      action: 'set_notification_time_slot',
      properties: { notificationTimeSlotValue: timeSlot },
    });
    const user = await this.profileUpdateService.updateQuietly(new UserUpdateBuilder().notificationTimeSlot(timeSlot));
    // A prefix is enough: '18:30:00' in the answer confirms '18:30'. A null answer gives undefined
    // and counts as not saved.
    const isSaved = user?.notificationTimeSlot?.startsWith(timeSlot);
    // A failure takes back just its own time: if 18:00 fails after 19:00 was chosen, 19:00 stays.
    if (!isSaved && this.timeSlot() === timeSlot) this.timeSlot.set(this.notificationTimeSlotValue());
  }

  protected async saveReminders(isOn: boolean, toggle: SlideToggleComponent): Promise<void> {
    if (isOn && !this.canNotify()) this.canNotify.set(await this.askForNotifications());
    // Without permission nothing is sent, and the toggle that the user has just moved is put back.
    if (isOn && !this.canNotify()) return toggle.writeValue(false);
    const user = await this.profileUpdateService.updateQuietly(
      new UserUpdateBuilder().userSetting('learningPlanEnabled', isOn),
    );
    // A null user makes the left side undefined, which differs from true and false alike, so a
    // failure ends here too. A failed switch-off returns to on if the plan is enabled and
    // notifications are allowed.
    if (user?.settings.learningPlanEnabled !== isOn)
      return toggle.writeValue(this.studyplanEnabled() && this.canNotify());
    this.analyticsService.trackEvent({
      action: 'studyplan_notifications_toggle',
      priority: EventPriority.HIGH,
      properties: { checked: isOn },
    });
    this.analyticsService.setAmplitudeUserProperty('learning_plan_enabled', isOn ? 1 : 0);
  }

  /**
   * Takes two yeses, first in the dialog and then from the phone. Of the two buttons, the one to
   * dismiss has no returnData.
   */
  private async askForNotifications(): Promise<boolean> {
    const { data: hasAgreed } = await this.customDialogService.showCustomDialog({
      heading: this.translationService.get('STUDYPLAN.ENABLE_GENERAL_NOTIFICATIONS.HEADING'),
      text: this.translationService.get('STUDYPLAN.ENABLE_GENERAL_NOTIFICATIONS.TEXT'),
      showCloseButton: true,
      multiLineButtons: true,
      buttons: [
        {
          type: CustomDialogButtonType.PRIMARY,
          textTranslationKey: 'STUDYPLAN.ENABLE_GENERAL_NOTIFICATIONS.CONFIRM',
          returnData: true,
        },
        {
          type: CustomDialogButtonType.PRIMARY_CLEAR_SMALL,
          textTranslationKey: 'STUDYPLAN.ENABLE_GENERAL_NOTIFICATIONS.DISMISS',
        },
      ],
    });
    if (!hasAgreed) return false;
    // Written as soon as the user agrees in the dialog, whatever the phone answers next.
    this.browserStorageService.setItemLocalStorage(AppStorageKey.HAS_USER_DECLINED_NOTIFICATIONS, false);
    // Says why nothing happens when the phone has refused before
    const permission = await this.notificationsService.enableDeviceNotifications(true, { referToSystemSettings: true });
    return permission === 'granted';
  }
}
