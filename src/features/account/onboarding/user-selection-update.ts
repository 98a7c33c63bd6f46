import { CLASS_LEVEL_OTHER_ID } from '@/models/school';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { OnboardingUserSelection } from './onboarding-user-selection';

/**
 * How answers reach the user's record. Those that stand for "something else" are unknown to the backend and stay away,
 * as does a list of subjects without one: it would take away those that the user has.
 */
export function toUserUpdate(answers: Partial<OnboardingUserSelection>): UserUpdateBuilder {
  const { countryId, userGroup, degree, startYear, university, state, schoolType, classLevel } = answers;
  const { courseOfStudiesId = 0, examIds = [], maintopics = [], examMaintopics = [] } = answers;
  const subjects = [...maintopics, ...examMaintopics];
  const knownExamIds = examIds.filter((id) => id > 0);

  const builder = new UserUpdateBuilder();
  if (countryId) builder.countryId(countryId);
  if (userGroup) builder.userGroup(userGroup);
  // Here 0 is an answer
  if (degree !== undefined) builder.degree(degree);
  if (subjects.length) builder.maintopicIds(subjects.map(({ id }) => id));
  if (startYear) builder.studyStartYear(startYear);
  if (university && university.id > 0) builder.universityId(university.id);
  if (state) builder.stateId(state.id);
  if (schoolType && schoolType.id > 0) builder.schoolTypeId(schoolType.id);
  if (classLevel) builder.classLevel(classLevel.id === CLASS_LEVEL_OTHER_ID ? null : classLevel.value);
  if (courseOfStudiesId > 0) builder.courseOfStudiesId(courseOfStudiesId);
  if (knownExamIds.length) builder.examIds(knownExamIds);
  return builder;
}
