/*
 * Builds the list of onboarding steps from the answers given so far, by joining smaller factories
 * for the head, the body and the end of a run. Each factory also states the most steps it can
 * yield, and the two flow factories at the bottom use the sum of these as an estimate while the
 * user group is unknown. The maxima are computed when the module loads, so a factory has to be
 * declared before those that read its maxStepCount.
 */
import { CountryId } from '@/models/country';
import { UserGroup } from '@/models/user-group';
import { OnboardingType } from '../public/onboarding-type';
import { OnboardingStepId } from './onboarding-step-id';
import { PupilStepsFactory } from './pupil-steps.factory';
import { StepsFactory, joinSteps, steps } from './steps-factory';
import { StudentStepsFactory } from './student-steps.factory';

/** Android asks for the permission from here on. */
const FIRST_ANDROID_SDK_WITH_NOTIFICATIONS_PERMISSION = 33;

export const UserGroupStepsFactory: StepsFactory = {
  maxStepCount: 2,
  create({ userGroup }) {
    // While no group is chosen, the step for other groups stays in the list, too. Choosing pupil
    // or student drops it, and the first body step moves up into its place.
    return userGroup === UserGroup.PUPIL || userGroup === UserGroup.STUDENT
      ? steps(OnboardingStepId.USER_GROUP)
      : steps(OnboardingStepId.USER_GROUP, OnboardingStepId.USER_GROUP_OTHER);
  },
};

export const WelcomeStepsFactory: StepsFactory = {
  maxStepCount: UserGroupStepsFactory.maxStepCount + 1,
  create: (...args) => joinSteps(steps(OnboardingStepId.WELCOME), UserGroupStepsFactory.create(...args)),
};

export const WelcomeBackStepsFactory: StepsFactory = {
  maxStepCount: UserGroupStepsFactory.maxStepCount + 1,
  create: (...args) => joinSteps(steps(OnboardingStepId.WELCOME_BACK), UserGroupStepsFactory.create(...args)),
};

export const OtherUserGroupStepsFactory: StepsFactory = {
  maxStepCount: 1,
  create: () => steps(OnboardingStepId.SUBJECTS),
};

/** What comes once the user group is known. */
const BodyStepsFactory: StepsFactory = {
  maxStepCount: Math.max(PupilStepsFactory.maxStepCount, StudentStepsFactory.maxStepCount),
  // The last return serves all remaining groups. An undefined group does not get here, since both
  // flows return before they ask for the body.
  create(selection, options) {
    const { userGroup } = selection;
    if (userGroup === UserGroup.PUPIL) return PupilStepsFactory.create(selection, options);
    if (userGroup === UserGroup.STUDENT) return StudentStepsFactory.create(selection, options);
    return OtherUserGroupStepsFactory.create(selection, options);
  },
};

export const OnboardingFinalStepsFactory: StepsFactory = {
  maxStepCount: 4,
  // An unknown Android version counts as 0 and so gets no step for notifications: 32 leaves it
  // out, 33 has it. Without a platform, neither permission step appears. All four steps come
  // together for a first onboarding on iOS with the USA as country.
  create({ countryId }, { type, platform, androidSdkVersion = 0 }) {
    const isIOS = platform === 'ios';
    const asksForNotifications =
      isIOS || (platform === 'android' && androidSdkVersion >= FIRST_ANDROID_SDK_WITH_NOTIFICATIONS_PERMISSION);
    return steps(
      ...(countryId === CountryId.USA ? [OnboardingStepId.TEXTBOOKS] : []),
      ...(asksForNotifications ? [OnboardingStepId.NOTIFICATIONS_PERMISSION] : []),
      ...(isIOS ? [OnboardingStepId.APP_TRACKING_TRANSPARENCY] : []),
      ...(type === OnboardingType.ONBOARDING ? [OnboardingStepId.COMPLETED] : []),
    );
  },
};

/**
 * The whole first run, or the return to an unfinished profile, which differs in its greeting and
 * has no completed step.
 */
export const InitialOnboardingFlowFactory: StepsFactory = {
  maxStepCount:
    WelcomeStepsFactory.maxStepCount + BodyStepsFactory.maxStepCount + OnboardingFinalStepsFactory.maxStepCount,
  // Has to be called as a method of the factory, because it reads maxStepCount through this.
  // Without a group just the head is listed, yet the count is the maximum: with a body of at most
  // 6 steps that is 3 + 6 + 4 = 13.
  create(selection, options) {
    const isReturning = options.type === OnboardingType.PROFILE_COMPLETE;
    const head = (isReturning ? WelcomeBackStepsFactory : WelcomeStepsFactory).create(selection, options);
    // The group "other" is 0
    if (selection.userGroup === undefined) return { ...head, stepCount: this.maxStepCount };
    return joinSteps(
      head,
      BodyStepsFactory.create(selection, options),
      OnboardingFinalStepsFactory.create(selection, options),
    );
  },
};

/**
 * Neither greeting nor final steps here, so the estimate without a group is 2 + 6 = 8.
 */
export const ProfileUpdateFlowFactory: StepsFactory = {
  maxStepCount: UserGroupStepsFactory.maxStepCount + BodyStepsFactory.maxStepCount,
  create(selection, options) {
    const head = UserGroupStepsFactory.create(selection, options);
    if (selection.userGroup === undefined) return { ...head, stepCount: this.maxStepCount };
    return joinSteps(head, BodyStepsFactory.create(selection, options));
  },
};
