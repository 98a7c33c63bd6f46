/*
 * Answers which universities a country has, what is known of one, and which courses there are.
 * Courses do not depend on the university: its id in that path is not read, and only the degree
 * narrows the list.
 */
import { ApiError, type Route } from '../api.ts';
import { universities } from '../content/places.ts';

/** Name in English and German, and the degrees that it leads to: 0 other, 1 master, 2 bachelor. */
const COURSES = [
  ['Biomedical Engineering', 'Biomedizinische Technik', [1, 2]],
  ['Business Administration', 'Betriebswirtschaftslehre', [1, 2]],
  ['Computer Science', 'Informatik', [1, 2]],
  ['Economics', 'Volkswirtschaftslehre', [1, 2]],
  ['History', 'Geschichte', [1, 2]],
  ['Law', 'Rechtswissenschaft', [0]],
  ['Medicine', 'Humanmedizin', [0]],
  ['Neuroscience', 'Neurowissenschaften', [1]],
  ['Pharmacy', 'Pharmazie', [0]],
  ['Psychology', 'Psychologie', [1, 2]],
  ['Social Work', 'Soziale Arbeit', [2]],
  ['Teaching: Mathematics', 'Lehramt Mathematik', [0, 2]],
] as const;

/**
 * Ids follow from the position, starting at 1, so Law is 6. A row inserted in the middle would
 * shift the ids after it; new ones belong at the end.
 */
const courses = COURSES.map(([en, de, degrees], i) => ({
  id: i + 1,
  name_localized: { en, de } as Record<string, string>,
  degrees: degrees as readonly number[],
}));

export function findCourse(id: unknown) {
  // Compares strictly, so the text "6" finds nothing while the number 6 finds Law.
  return courses.find((course) => course.id === id);
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'countries/:countryId/universities/',
    answer: ({ params }) => ({
      results: universities.filter(({ country }) => country === Number(params['countryId'])),
    }),
  },
  {
    method: 'GET',
    path: 'universities/:universityId/',
    answer: ({ params }) => {
      const university = universities.find(({ id }) => id === Number(params['universityId']));
      if (!university) throw new ApiError(404, { detail: 'Not found.' });
      return university;
    },
  },
  {
    method: 'GET',
    path: 'universities/:universityId/courses/',
    answer: ({ query }) => {
      const degree = query.get('degree');
      // Without a degree all courses fit. With degree=0 these remain: Law, Medicine, Pharmacy and
      // Teaching: Mathematics.
      const results = courses.filter(({ degrees }) => degree === null || degrees.includes(Number(degree)));
      return { results: results.map(({ id, name_localized }) => ({ id, name_localized })) };
    },
  },
];
