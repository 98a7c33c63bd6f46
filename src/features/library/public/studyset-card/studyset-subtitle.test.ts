/*
 * Checks what wins in the subtitle: university and course first, the state only without both, and
 * nothing for a partner's studyset that has a maintopic.
 */
import { StudysetFactory } from '@/models/studyset.factory';
import { getStudysetSubtitle } from './studyset-subtitle';

const everything = { universityName: 'Wien', courseOfStudiesName: 'Psychologie', stateName: 'Berlin' };

it.each([
  [everything, 'Wien | Psychologie'],
  [{ ...everything, universityName: '' }, 'Psychologie'],
  [{ stateName: 'Berlin' }, 'Berlin'],
  [{ ...everything, isPartnerStudyset: true }, 'Wien | Psychologie'],
  [{ ...everything, isPartnerStudyset: true, maintopicId: 2 }, ''],
  [{}, ''],
])('%o reads "%s"', (studyset, subtitle) => {
  expect(getStudysetSubtitle(StudysetFactory.create(studyset))).toBe(subtitle);
});
