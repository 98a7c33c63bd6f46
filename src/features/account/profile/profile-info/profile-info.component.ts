/*
 * Shows the user's details and stores changes to them. Name and class level go through an
 * EditedValue, whose save calls back into update when there is something to send; the user group
 * takes a choice, a confirmation and a loading overlay. These paths end in ProfileUpdateService,
 * and what is shown comes back through the user signal, from which the fields, the chosen group
 * and the selection mode are derived. A stored change is therefore not copied into them by hand.
 */
import { Component, computed, inject, input, linkedSignal, viewChild } from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { toSignal } from '@angular/core/rxjs-interop';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { User } from '@/models/user';
import { UserGroup } from '@/models/user-group';
import { hasSchoolDetails, isPupil } from '@/models/user-predicates';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FormFieldComponent, LabelComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';
import { CollapsibleComponent } from '@/ui/widgets/collapsible/collapsible.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { SelectButtonComponent } from '@/ui/widgets/select-button/select-button.component';
import { SizeObserverDirective } from '@/ui/widgets/size-observer.directive';
import { ProfileUpdateService } from '../profile-update.service';
import { OnboardingType } from '../../public/onboarding-type';
import { OnboardingStore } from '../../public/onboarding.store';
import { EditedValue } from './edited-value';
import { userGroupNames, userGroupOptions } from './user-group-options';

/** Which details tell how the user learns. */
const SelectionMode = { UNIVERSITY: 0, SCHOOL: 1, COUNTRY: 2, NONE: 3 } as const;
type SelectionMode = (typeof SelectionMode)[keyof typeof SelectionMode];

/** Who the user is. Name, class level and role are changed in place, all else in the steps of the onboarding. */
@Component({
  selector: 'app-profile-info',
  imports: [
    ButtonComponent,
    CollapsibleComponent,
    FormFieldComponent,
    InputDirective,
    LabelComponent,
    ListStateComponent,
    NgTemplateOutlet,
    SelectButtonComponent,
    SizeObserverDirective,
    TranslatePipe,
  ],
  templateUrl: './profile-info.component.html',
  styleUrl: './profile-info.component.css',
})
export class ProfileInfoComponent {
  readonly showOfflineDisclaimer = input(false);

  protected readonly SelectionMode = SelectionMode;
  protected readonly minClassLevel = 1;
  protected readonly maxClassLevel = 13;

  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly profileUpdateService = inject(ProfileUpdateService);
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly selectModalService = inject(SelectModalService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly translationService = inject(TranslationService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly collapsible = viewChild(CollapsibleComponent);

  protected readonly user = toSignal(this.userStoreFacade.user$);
  protected readonly name = new EditedValue(() => this.user()?.appUser.firstName ?? '');
  /**
   * Kept as text, so 7 is '7' and a missing level is ''. EditedValue compares texts, which is why
   * saveClassLevel hands it String(classLevel).
   */
  protected readonly classLevel = new EditedValue(() => String(this.user()?.classLevel ?? ''));
  protected readonly selectedUserGroup = linkedSignal<UserGroup | undefined, (typeof userGroupOptions)[0] | undefined>({
    source: () => this.user()?.userGroup,
    // The server may know more groups than this version of the app
    computation: (group, previous) => userGroupOptions.find(({ value }) => value === group) ?? previous?.value,
  });
  protected readonly selectionMode = computed(() => {
    const user = this.user();
    return user ? toSelectionMode(user) : SelectionMode.NONE;
  });
  /**
   * Stays true when the mode moves between SCHOOL and UNIVERSITY, so personalDataExpanded, which
   * starts anew when this value changes, keeps its state then. A move to COUNTRY or NONE folds the
   * details.
   */
  protected readonly showExpandable = computed(
    () => this.selectionMode() === SelectionMode.SCHOOL || this.selectionMode() === SelectionMode.UNIVERSITY,
  );
  /** Details that appear start folded. */
  protected readonly personalDataExpanded = linkedSignal({ source: this.showExpandable, computation: () => false });

  protected togglePersonalData(): void {
    if (this.personalDataExpanded()) this.collapsible()?.collapse();
    else void this.collapsible()?.expand();
    // Comes last, since the branch above needs the old value: true folds, false unfolds.
    this.personalDataExpanded.update((isExpanded) => !isExpanded);
  }

  /** Turning the phone or another language breaks the lines anew. A hidden page has no height. */
  protected fitExpandedDetails(height: number): void {
    if (height && this.personalDataExpanded()) void this.collapsible()?.expand(height);
  }

  protected saveName(): void {
    // Blanks are no name
    const name = this.name.shown().trim();
    // Leaving the field untouched sends nothing, as save returns when nothing was typed. ' Mia '
    // becomes 'Mia' in the field as well, and is not sent if that is stored and nothing else is on
    // its way.
    void this.name.save(name, () => this.update(new UserUpdateBuilder(this.user()).firstName(name)));
  }

  protected saveClassLevel(): void {
    const typed = this.classLevel.shown();
    // Number('') is 0, which the next line would turn into class 1, so an emptied field goes back
    // instead.
    if (!typed) return this.classLevel.reset();
    // Rounds first and then clamps: 7.5 gives 8, 0 gives 1, and 13.4 or 20 give 13. save puts the
    // result into the field.
    const classLevel = Math.min(Math.max(Math.round(Number(typed)), this.minClassLevel), this.maxClassLevel);
    void this.classLevel.save(String(classLevel), () => {
      // Inside the callback, so leaving the field with an unchanged level is not counted. A change
      // that then fails to be stored is.
      this.analyticsService.trackEvent({ action: 'profile_change_class_level' });
      return this.update(new UserUpdateBuilder(this.user()).classLevel(classLevel));
    });
  }

  /**
   * Stores nothing itself: closing the sheet without a choice ends here, and a choice reaches
   * changeUserGroup through the confirm handler.
   */
  protected async chooseUserGroup(): Promise<void> {
    const choice = await this.selectModalService.showBottomSheetSelection({
      options: userGroupOptions,
      selectedValue: this.user()?.userGroup,
      cssClass: 'auto-height-modal',
    });
    if (!choice) return;
    await this.customDialogService.showSimpleDialog({
      textTranslationKey: 'PROFILE.CONFIRM_USER_GROUP_CHANGE',
      textTranslationParams: { userGroup: this.translationService.get(choice.translationKey) },
      confirmHandler: () => this.changeUserGroup(choice.value),
    });
  }

  protected startProfileUpdate(): void {
    this.onboardingStore.startOnboarding(OnboardingType.PROFILE_UPDATE, 'on_demand');
  }

  /**
   * Turns the stored user or null into the yes or no that EditedValue.save waits for. After a no
   * the text stays in the field, and leaving the field again sends it again.
   */
  private async update(builder: UserUpdateBuilder): Promise<boolean> {
    return !!(await this.profileUpdateService.update(builder));
  }

  private async changeUserGroup(group: UserGroup): Promise<void> {
    // Read before the update, because by its end the user signal may already hold the new group.
    const previousGroup = this.user()?.userGroup;
    this.loadingService.showLoading();
    // Without a copy of the user: what else the new group changes is for the server to say
    const user = await this.profileUpdateService.update(new UserUpdateBuilder().userGroup(group));
    // Needs no finally: update answers null on a failure instead of throwing.
    this.loadingService.hideLoading();
    if (!user) return;
    this.loggerService.info('Changed the user group to', userGroupNames[group]);
    // German speaks to pupils in words of their own
    this.translationService.useLanguage(this.translationService.currentLanguage);
    this.analyticsService.trackEvent({
      action: 'profile_switch_usergroup',
      priority: EventPriority.HIGH,
      properties: { group: userGroupNames[group] },
    });
    // Choosing PUPIL as a PUPIL still stores and tracks, but does not start the onboarding, as the
    // group is the same before and after.
    if (user.userGroup !== previousGroup) this.startProfileUpdate();
  }
}

/**
 * The order decides: a pupil with school details gets SCHOOL, and COUNTRY is left for pupils
 * without them. Someone who is neither a pupil nor a STUDENT and has no school details ends at
 * NONE.
 */
function toSelectionMode(user: User): SelectionMode {
  if (hasSchoolDetails(user)) return SelectionMode.SCHOOL;
  if (isPupil(user)) return SelectionMode.COUNTRY;
  return user.userGroup === UserGroup.STUDENT ? SelectionMode.UNIVERSITY : SelectionMode.NONE;
}
