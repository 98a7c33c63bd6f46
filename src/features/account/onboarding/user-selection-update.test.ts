/*
 * Checks, row by row, which request body a set of onboarding answers produces, with emphasis on
 * zeros, empty lists and negative ids.
 */
import { Maintopic } from '@/models/maintopic';
import { OnboardingUserSelection } from './onboarding-user-selection';
import { toUserUpdate } from './user-selection-update';

/**
 * Only the id matters to the conversion; the rest satisfies the type.
 */
const subject = (id: number): Maintopic => ({ id, colorId: 1, iconName: '', default: false });
const schoolType = (id: number) => ({ id, name: '', classLevels: [] });

// Each row holds answers and the expected body. User group 0 is dropped while degree 0 is kept.
it.each<[Partial<OnboardingUserSelection>, object]>([
  [{ userGroup: 0, countryId: 227 }, { country: 227 }],
  [
    { degree: 0, startYear: 2024 },
    { degree: 0, study_start_year: 2024 },
  ],
  [{ maintopics: [subject(5), subject(-2)], examMaintopics: [subject(7)] }, { subjects: [5, 7] }],
  [{ maintopics: [], examMaintopics: [] }, {}],
  [
    { schoolType: schoolType(1), state: { id: 22701 } },
    { school_type: 1, state: 22701 },
  ],
  [{ schoolType: schoolType(-1), state: undefined }, {}],
  [{ classLevel: { id: 3, label: '12.', value: 12 } }, { class_level: 12 }],
  [{ classLevel: { id: -1, label: 'Other', value: -1 } }, { class_level: null }],
  [
    { university: { id: 5, name: '' }, courseOfStudiesId: 17 },
    { university: 5, course_of_studies: 17 },
  ],
  [{ university: { id: -1, name: 'Other' }, courseOfStudiesId: -1 }, {}],
  [{ examIds: [1, -1] }, { exams: [1] }],
  [{ examIds: [-1], studysetIds: [4] }, {}],
])('sends of %j only what the backend knows', (answers, body) => {
  // toEqual ignores keys that are undefined but not those that are null, so class_level must
  // really be sent as null.
  expect(toUserUpdate(answers).getBackendBody()).toEqual(body);
});
