/*
 * Maps a user group to its event name and sends that name to the general analytics, Singular and
 * Facebook. Both steps that ask for the user group share it, so their events have the same names.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsService } from '@/session/analytics.service';
import { UserGroup } from '@/models/user-group';

/**
 * The Record type makes the compiler demand a name for each user group.
 */
const EventNames: Readonly<Record<UserGroup, string>> = {
  [UserGroup.PUPIL]: 'usergroup_select_pupil',
  [UserGroup.STUDENT]: 'usergroup_select_student',
  [UserGroup.TRAINEE]: 'usergroup_select_trainee',
  [UserGroup.ADULT_LEARNER]: 'usergroup_select_adult_learner',
  [UserGroup.TEACHER]: 'usergroup_select_teacher',
  [UserGroup.LANGUAGE_LEARNER]: 'usergroup_select_lang_learner',
  [UserGroup.OTHER]: 'usergroup_select_other',
};

/** Advertisements are paid for by these, so all three receivers get them. */
@Injectable({ providedIn: 'root' })
export class UserGroupEventsService {
  private readonly analyticsService = inject(AnalyticsService);

  trackSelection(userGroup: UserGroup): void {
    const action = EventNames[userGroup];
    this.analyticsService.trackEvent({ action });
    this.analyticsService.trackSingularEvent(action);
    this.analyticsService.trackFacebookEvent(action);
  }
}
