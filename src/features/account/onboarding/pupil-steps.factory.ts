/*
 * Decides which questions a pupil gets, from the country and the answers given so far. The country
 * picks a branch, and the branches for the United Kingdom and the United States hand over to the
 * default one where a school type has no exam questions. No state is kept: the flow is derived
 * afresh from the selection, so a changed answer can lengthen or shorten it.
 */
import { CountryId } from '@/models/country';
import { ExamId } from '@/models/exam';
import { SchoolTypeId } from '@/models/school';
import { OnboardingStepId } from './onboarding-step-id';
import { StepsFactory, steps } from './steps-factory';

const { SCHOOL_TYPE, CLASS_LEVEL, EXAMS, AP_EXAM_SUBJECTS, TRANSITION_SUBJECTS, SUBJECTS } = OnboardingStepId;

/** From here on pupils in the United Kingdom prepare for exams. */
const FIRST_UK_EXAM_LEVEL = 12;

export const PupilDefaultStepsFactory: StepsFactory = {
  maxStepCount: 3,
  // With no school type yet, the comparison sees undefined and the longer way of 3 steps is
  // returned. OTHER leaves out the class level and gives 2.
  create({ schoolType }) {
    return schoolType?.id === SchoolTypeId.OTHER
      ? steps(SCHOOL_TYPE, SUBJECTS)
      : steps(SCHOOL_TYPE, CLASS_LEVEL, SUBJECTS);
  },
};

export const PupilUkStepsFactory: StepsFactory = {
  maxStepCount: 4,
  create(selection, options) {
    const { schoolType, classLevel } = selection;
    // The order in the literal matters: stepCount has to follow the spread to replace the 1
    // counted by steps(). One step is known, 4 are announced.
    if (!schoolType) return { ...steps(SCHOOL_TYPE), stepCount: this.maxStepCount };
    const isExamLevel = !!classLevel && classLevel.value >= FIRST_UK_EXAM_LEVEL;
    // Sixth form gets the exam step at any class level, other school types from level 12 on, and
    // OTHER not even then. A missing class level counts as below 12.
    return schoolType.id === SchoolTypeId.UK_SIXTH_FORM || (isExamLevel && schoolType.id !== SchoolTypeId.OTHER)
      ? steps(SCHOOL_TYPE, CLASS_LEVEL, EXAMS, SUBJECTS)
      : PupilDefaultStepsFactory.create(selection, options);
  },
};

export const PupilUsStepsFactory: StepsFactory = {
  maxStepCount: 6,
  create(selection, options) {
    const { schoolType, examIds } = selection;
    if (!schoolType) return { ...steps(SCHOOL_TYPE), stepCount: this.maxStepCount };
    if (schoolType.id !== SchoolTypeId.US_HIGH_SCHOOL) return PupilDefaultStepsFactory.create(selection, options);
    if (examIds.includes(ExamId.AP)) {
      return steps(SCHOOL_TYPE, CLASS_LEVEL, EXAMS, AP_EXAM_SUBJECTS, TRANSITION_SUBJECTS, SUBJECTS);
    }
    const flow = steps(SCHOOL_TYPE, CLASS_LEVEL, EXAMS, SUBJECTS);
    // Before an exam is chosen, 4 steps are known but 6 are announced, because AP would add two.
    // Once a different exam is chosen, the count is 4.
    return examIds.length ? flow : { ...flow, stepCount: this.maxStepCount };
  },
};

export const PupilStepsFactory: StepsFactory = {
  maxStepCount: 6,
  create(selection, options) {
    const { countryId } = selection;
    if (countryId === CountryId.UK) return PupilUkStepsFactory.create(selection, options);
    if (countryId === CountryId.USA) return PupilUsStepsFactory.create(selection, options);
    return PupilDefaultStepsFactory.create(selection, options);
  },
};
