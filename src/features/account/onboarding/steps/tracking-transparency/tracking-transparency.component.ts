/*
 * Fills the generic permission step with the texts, picture and event names for tracking, and
 * hands it the function that asks the system. The service does the asking and reports the result.
 */
import { Component, inject } from '@angular/core';
import { PermissionStepComponent, PermissionStepTexts } from '../permission-step/permission-step.component';
import { AppTrackingTransparencyService } from './app-tracking-transparency.service';

/** The step that asks whether the app may tell which advertisement brought the user. Only iOS wants to know. */
@Component({
  selector: 'app-tracking-transparency',
  imports: [PermissionStepComponent],
  template: `
    <app-permission-step
      headerImageSource="assets/illustrations/svgs/tracking.svg"
      openEvent="onboarding_permit_tracking_open"
      interactEvent="onboarding_permit_tracking_interact"
      [texts]="texts"
      [requestPermission]="enableTracking"
    />
  `,
})
export class TrackingTransparencyComponent {
  private readonly appTrackingTransparencyService = inject(AppTrackingTransparencyService);

  protected readonly texts: PermissionStepTexts = {
    heading: 'ATT.TITLE',
    message: 'ATT.MESSAGE',
    note: 'ATT.NOTE',
    allow: 'ATT.ALLOW_TRACKING',
    notNow: 'ATT.NOT_NOW',
  };
  /**
   * An arrow function, because the permission step receives it as a plain value and calls it
   * without this component as its receiver.
   */
  protected readonly enableTracking = () => this.appTrackingTransparencyService.requestTrackingAuthorization();
}
