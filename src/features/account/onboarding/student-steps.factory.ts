/*
 * Chooses the steps for students from what they have answered so far. Germany gets its own plan,
 * which falls back to the default one for universities without courses.
 */
import { CountryId } from '@/models/country';
import { COURSE_OF_STUDIES_OTHER_ID } from '@/models/university';
import { OnboardingStepId } from './onboarding-step-id';
import { StepsFactory, steps } from './steps-factory';

const { UNIVERSITY, DEGREE, COURSE_OF_STUDIES, STUDY_FIELD, START_YEAR } = OnboardingStepId;

export const StudentDefaultStepsFactory: StepsFactory = {
  maxStepCount: 4,
  create: () => steps(UNIVERSITY, DEGREE, STUDY_FIELD, START_YEAR),
};

/** Only there the courses of universities are known; a known course also tells the field of study. */
export const StudentGermanyStepsFactory: StepsFactory = {
  maxStepCount: 5,
  create(selection, options) {
    const { university, courseOfStudiesId } = selection;
    // The rest depends on the university, so only its step is listed for now, while the count
    // already shows the maximum of 5.
    if (!university) return { ...steps(UNIVERSITY), stepCount: this.maxStepCount };
    if (!university.hasCourses) return StudentDefaultStepsFactory.create(selection, options);
    // A known course leaves out the field of study and gives four steps; no course yet, or
    // "other", gives five.
    return courseOfStudiesId && courseOfStudiesId !== COURSE_OF_STUDIES_OTHER_ID
      ? steps(UNIVERSITY, DEGREE, COURSE_OF_STUDIES, START_YEAR)
      : steps(UNIVERSITY, DEGREE, COURSE_OF_STUDIES, STUDY_FIELD, START_YEAR);
  },
};

export const StudentStepsFactory: StepsFactory = {
  maxStepCount: 4,
  create(selection, options) {
    const isInGermany = selection.countryId === CountryId.GERMANY;
    return (isInGermany ? StudentGermanyStepsFactory : StudentDefaultStepsFactory).create(selection, options);
  },
};
