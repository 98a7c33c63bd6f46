import { mapperOf } from '@/core/util/key-mapping';

/** Stands for a university that the catalogue lacks. */
export const UNIVERSITY_OTHER_ID = -1;

export interface University {
  readonly id: number;
  readonly name: string;
  readonly logo?: string;
  /** Whether its courses can be listed. */
  readonly hasCourses?: boolean;
  readonly alternativeNames?: readonly string[];
}

export const University = mapperOf<University>({
  id: 'id',
  name: 'name',
  logo: 'logo',
  hasCourses: 'courses_exist',
  alternativeNames: 'alternative_names',
});

/** Stands for a course that the catalogue lacks. */
export const COURSE_OF_STUDIES_OTHER_ID = -1;

export interface CourseOfStudies {
  readonly id: number;
  /** By language code. */
  readonly nameLocalized: Readonly<Record<string, string>>;
}

export const CourseOfStudies = mapperOf<CourseOfStudies>({ id: 'id', nameLocalized: 'name_localized' });
