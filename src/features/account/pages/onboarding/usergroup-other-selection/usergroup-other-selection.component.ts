/*
 * Offers a fixed list of further user groups and passes the picked one on. A pick is first
 * reported through the events service that lies with the main user group step, then written to the
 * onboarding store, which leads to the next step. The component keeps no state of its own.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { UserGroup } from '@/data/models/user-group';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { OnboardingStore } from '../../../public/onboarding.store';
import { UserGroupEventsService } from '../user-group-selection/user-group-events.service';
import { UserGroupItem } from '../user-group-selection/user-group-item';

/** The step for everybody who is neither at school nor at university. */
@Component({
  selector: 'app-usergroup-other-selection',
  imports: [ColoredIconLabelComponent, ListOptionComponent, SelectionListComponent, TranslatePipe],
  templateUrl: './usergroup-other-selection.component.html',
})
export class UsergroupOtherSelectionComponent {
  /**
   * The translation key cannot be derived from the type: TRAINEE, for example, is labelled by
   * VOCATIONAL_TRAINING. A new group therefore needs all four fields spelled out here, and its key
   * in the translations.
   */
  protected readonly userGroupItems: readonly UserGroupItem[] = [
    {
      type: UserGroup.TRAINEE,
      labelTranslationKey: 'ONBOARDING.USER_GROUP.VOCATIONAL_TRAINING',
      icon: 'app-icon-briefcase',
      colorId: 5,
    },
    {
      type: UserGroup.ADULT_LEARNER,
      labelTranslationKey: 'ONBOARDING.USER_GROUP.ADULT_LEARNER',
      icon: 'app-icon-adult-learner',
      colorId: 0,
    },
    {
      type: UserGroup.TEACHER,
      labelTranslationKey: 'ONBOARDING.USER_GROUP.TEACHER',
      icon: 'app-icon-teacher',
      colorId: 3,
    },
    {
      type: UserGroup.LANGUAGE_LEARNER,
      labelTranslationKey: 'ONBOARDING.USER_GROUP.LANGUAGE_LEARNER',
      icon: 'app-icon-language',
      colorId: 6,
    },
    {
      type: UserGroup.OTHER,
      labelTranslationKey: 'ONBOARDING.USER_GROUP.OTHER',
      icon: 'app-icon-ellipsis-horizontal-fill',
      colorId: 7,
    },
  ];

  private readonly onboardingStore = inject(OnboardingStore);
  private readonly userGroupEventsService = inject(UserGroupEventsService);

  /**
   * For TEACHER this tracks TEACHER and then patches { userGroup: TEACHER }; the other fields of
   * the selection are not part of the patch.
   */
  protected continue(userGroup: UserGroup): void {
    // Comes before the store call, because that call also leaves this step.
    this.userGroupEventsService.trackSelection(userGroup);
    this.onboardingStore.patchUserSelectionAndContinue({ userGroup });
  }
}
