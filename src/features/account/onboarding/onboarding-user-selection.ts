import { Degree } from '@/models/degree';
import { Maintopic } from '@/models/maintopic';
import { ClassLevel, SchoolType } from '@/models/school';
import { University } from '@/models/university';
import { UserGroup } from '@/models/user-group';

/** The answers given so far. */
export interface OnboardingUserSelection {
  readonly countryId?: number;
  readonly userGroup?: UserGroup;
  readonly degree?: Degree;
  readonly maintopics: readonly Maintopic[];
  readonly examMaintopics: readonly Maintopic[];
  readonly startYear?: number;
  readonly university?: University;
  /** Of the country in which the school is. */
  readonly state?: { readonly id: number };
  readonly schoolType?: SchoolType;
  readonly classLevel?: ClassLevel;
  readonly courseOfStudiesId?: number;
  readonly examIds: readonly number[];
  /** Recommended studysets that the user gets at the end. */
  readonly studysetIds: readonly number[];
}

export const EMPTY_USER_SELECTION: OnboardingUserSelection = {
  maintopics: [],
  examMaintopics: [],
  examIds: [],
  studysetIds: [],
};

/** Answers that the link to the sign-up has brought along. */
export interface SignupParams {
  readonly courseOfStudiesId?: number;
  readonly isPupil?: boolean;
  /** Id of a university. */
  readonly university?: number | null;
  readonly maintopicId?: number;
}
