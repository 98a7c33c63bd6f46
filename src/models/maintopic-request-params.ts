import { User } from './user';
import { UserGroup } from './user-group';

/** For whom a list of subjects is. Always holds all five fields, since lists are told apart by comparing them. */
export interface MaintopicRequestParams {
  readonly countryId: number | undefined;
  readonly classLevel: number | undefined;
  readonly exams: readonly number[] | undefined;
  readonly schoolType: number | undefined;
  readonly userGroup: UserGroup | undefined;
}

export function getMaintopicRequestParams(user: User): MaintopicRequestParams {
  return {
    countryId: user.countryId,
    classLevel: user.classLevel,
    exams: user.examIds,
    schoolType: user.schoolTypeId,
    userGroup: user.userGroup,
  };
}
