/*
 * Offers the user groups that the first question lumps together as "other". The tile question
 * emits the tapped value, which is tracked and then stored as the user group, and the onboarding
 * continues. The tiles are constant, so there is no loading state.
 */
import { Component, inject } from '@angular/core';
import { UserGroup } from '@/models/user-group';
import { AnswerTile, TileQuestionComponent } from '../../tile-question/tile-question.component';
import { OnboardingStore } from '../../../public/onboarding.store';
import { UserGroupEventsService } from '../user-group-selection/user-group-events.service';

/** The step for everybody who is neither at school nor at university. */
@Component({
  selector: 'app-usergroup-other-selection',
  imports: [TileQuestionComponent],
  template: `
    <div class="step-container">
      <app-tile-question
        headingTranslationKey="ONBOARDING.USER_GROUP.OTHER_USER_GROUP_HEADING"
        [tiles]="userGroupItems"
        (answered)="continue($event)"
      />
    </div>
  `,
})
export class UsergroupOtherSelectionComponent {
  /**
   * "Other" appears here again, for those whom none of the more precise tiles fits.
   */
  protected readonly userGroupItems: readonly AnswerTile<UserGroup>[] = [
    {
      value: UserGroup.TRAINEE,
      translationKey: 'ONBOARDING.USER_GROUP.VOCATIONAL_TRAINING',
      icon: 'app-icon-briefcase',
      colorId: 5,
    },
    {
      value: UserGroup.ADULT_LEARNER,
      translationKey: 'ONBOARDING.USER_GROUP.ADULT_LEARNER',
      icon: 'app-icon-adult-learner',
      colorId: 0,
    },
    {
      value: UserGroup.TEACHER,
      translationKey: 'ONBOARDING.USER_GROUP.TEACHER',
      icon: 'app-icon-teacher',
      colorId: 3,
    },
    {
      value: UserGroup.LANGUAGE_LEARNER,
      translationKey: 'ONBOARDING.USER_GROUP.LANGUAGE_LEARNER',
      icon: 'app-icon-language',
      colorId: 6,
    },
    {
      value: UserGroup.OTHER,
      translationKey: 'ONBOARDING.USER_GROUP.OTHER',
      icon: 'app-icon-ellipsis-horizontal-fill',
      colorId: 7,
    },
  ];

  private readonly onboardingStore = inject(OnboardingStore);
  private readonly userGroupEventsService = inject(UserGroupEventsService);

  /**
   * Every answer is tracked here, "other" included. The question before leaves that event out, so
   * a user who says "other" twice is counted once.
   */
  protected continue(userGroup: UserGroup): void {
    this.userGroupEventsService.trackSelection(userGroup);
    // Replaces the "other" stored by the question before. The country was stored there and is not
    // passed again.
    this.onboardingStore.patchUserSelectionAndContinue({ userGroup });
  }
}
