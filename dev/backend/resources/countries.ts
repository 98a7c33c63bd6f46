/*
 * Serves the lists from which a user's place and field of study are chosen. The rows come from the
 * content modules and are only filtered here, by country or, for subjects, by the query. Nothing
 * is changed or kept.
 */
import { ApiError, readIds, type Route } from '../api.ts';
import { countries, exams, schoolTypes, states } from '../content/places.ts';
import { examSubjects, schoolSubjects, studyFields } from '../content/subjects.ts';

const STUDENT = '1';
/** Subjects that younger pupils do not have: chemistry, physics, politics, philosophy, computer science, economics. */
const FIRST_CLASS: Readonly<Record<number, number>> = { 3: 7, 4: 6, 12: 7, 16: 10, 18: 7, 20: 8 };

/**
 * The id comes from the path as text, hence the conversion. A country without rows, or an id that
 * is no number, gives an empty list and no error.
 */
const ofCountry = <Row extends { country: number }>(rows: readonly Row[], id: string | undefined) =>
  rows.filter(({ country }) => country === Number(id));

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'countries/',
    version: '2.1',
    token: 'optional',
    answer: () => ({ results: countries }),
  },
  {
    method: 'GET',
    path: 'countries/:countryId/states/',
    answer: ({ params }) => ofCountry(states, params['countryId']),
  },
  {
    method: 'GET',
    path: 'countries/:countryId/school-types/',
    answer: ({ params }) => ofCountry(schoolTypes, params['countryId']),
  },
  {
    method: 'GET',
    path: 'countries/:countryId/exams/',
    answer: ({ params }) => ({ results: ofCountry(exams, params['countryId']) }),
  },
  {
    method: 'GET',
    path: 'countries/:countryId/subjects/',
    version: '2.1',
    answer: ({ query }) => {
      const chosen = readIds(query, 'exams');
      // Without a class level nothing is held back. At level 6, subject 4 stays and subject 3,
      // which begins at 7, is left out; a subject missing from `FIRST_CLASS` counts as 0 and
      // stays.
      const classLevel = Number(query.get('classLevel') ?? Infinity);
      // Subjects of the chosen exams are added for students and pupils alike.
      return [
        ...(query.get('userGroup') === STUDENT
          ? studyFields
          : schoolSubjects.filter(({ id }) => (FIRST_CLASS[id] ?? 0) <= classLevel)),
        ...examSubjects.filter(({ exam }) => exam !== null && chosen.includes(exam)),
      ];
    },
  },
  {
    method: 'GET',
    // The one path without a slash at its end
    path: 'study-fields/:studyFieldId',
    answer: ({ params }) => {
      const field = studyFields.find(({ id }) => id === Number(params['studyFieldId']));
      if (!field) throw new ApiError(404, { detail: 'Not found.' });
      return { name_localized: field.name_localized };
    },
  },
];
