/*
 * Configures the general permission step for notifications: picture, event names, texts and the
 * function that asks for the permission. Tracking the answer and moving the onboarding on happen
 * in that general step, which calls the function when the user allows.
 */
import { Component, inject } from '@angular/core';
import { NotificationsService } from '@/features/guidance/public/notifications.service';
import { PermissionStepComponent, PermissionStepTexts } from '../permission-step/permission-step.component';

/** The step that offers reminders. */
@Component({
  selector: 'app-notifications-permission-step',
  imports: [PermissionStepComponent],
  template: `
    <app-permission-step
      headerImageSource="assets/illustrations/svgs/notification.svg"
      openEvent="onboarding_permit_notifications_open"
      interactEvent="onboarding_permit_notifications_interact"
      [texts]="texts"
      [requestPermission]="enableNotifications"
    />
  `,
})
export class NotificationsPermissionStepComponent {
  private readonly notificationsService = inject(NotificationsService);

  protected readonly texts: PermissionStepTexts = {
    heading: 'ONBOARDING.NOTIFICATIONS_PERMISSION.HEADING',
    message: 'ONBOARDING.NOTIFICATIONS_PERMISSION.MESSAGE',
    note: 'ONBOARDING.NOTIFICATIONS_PERMISSION.NOTE',
    allow: 'ONBOARDING.NOTIFICATIONS_PERMISSION.ALLOW_NOTIFICATIONS',
    notNow: 'ONBOARDING.NOTIFICATIONS_PERMISSION.NOT_NOW',
  };
  /**
   * Has to be an arrow function: the permission step calls it on its own, as
   * `this.requestPermission()()`, and a plain method would lose `this` there.
   */
  protected readonly enableNotifications = () => this.notificationsService.enableDeviceNotifications();
}
