/*
 * Lists the user groups that can be chosen on the profile, and maps each group to its name in the
 * log and in analytics.
 */
import { UserGroup } from '@/models/user-group';
import { SelectModalOption } from '@/ui/overlays/select-modal/select-modal.component';

/**
 * A group left out here cannot be picked and has no option for selectedUserGroup to find, and the
 * compiler does not notice. In userGroupNames a missing group is a type error, because Record asks
 * for every key.
 */
export const userGroupOptions: readonly SelectModalOption<UserGroup>[] = [
  { value: UserGroup.STUDENT, translationKey: 'PROFILE.USER_GROUPS.STUDENT', img: 'assets/svgs/student.svg' },
  { value: UserGroup.PUPIL, translationKey: 'PROFILE.USER_GROUPS.PUPIL', img: 'assets/svgs/degree_bachelor.svg' },
  { value: UserGroup.TEACHER, translationKey: 'PROFILE.USER_GROUPS.TEACHER', img: 'assets/svgs/teacher.svg' },
  { value: UserGroup.TRAINEE, translationKey: 'PROFILE.USER_GROUPS.TRAINEE', img: 'assets/svgs/trainee.svg' },
  {
    value: UserGroup.LANGUAGE_LEARNER,
    translationKey: 'PROFILE.USER_GROUPS.LANGUAGE',
    img: 'assets/svgs/worldwide.svg',
  },
  {
    value: UserGroup.ADULT_LEARNER,
    translationKey: 'PROFILE.USER_GROUPS.ADULT_LEARNER',
    img: 'assets/svgs/adult_learner.svg',
  },
  { value: UserGroup.OTHER, translationKey: 'PROFILE.USER_GROUPS.OTHER', img: 'assets/svgs/other.svg' },
];

/** As analytics knows the groups. */
export const userGroupNames: Readonly<Record<UserGroup, string>> = {
  [UserGroup.LANGUAGE_LEARNER]: 'language_learner',
  [UserGroup.OTHER]: 'other',
  [UserGroup.PUPIL]: 'pupil',
  [UserGroup.STUDENT]: 'student',
  [UserGroup.TEACHER]: 'teacher',
  [UserGroup.TRAINEE]: 'trainee',
  [UserGroup.ADULT_LEARNER]: 'adult_learner',
};
