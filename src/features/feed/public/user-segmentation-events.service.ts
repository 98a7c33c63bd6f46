import { Injectable, InjectionToken, inject } from '@angular/core';

/** Takes the profile by which partners' offers are chosen. */
@Injectable({ providedIn: 'root' })
export class UserSegmentationMobileEventsService {}

export const USER_SEGMENTATION_EVENTS_SERVICE = new InjectionToken<UserSegmentationMobileEventsService>(
  'User Segmentation Events Service',
  { providedIn: 'root', factory: () => inject(UserSegmentationMobileEventsService) },
);
