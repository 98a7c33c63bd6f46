import { Studyset } from '@/models/studyset';

/** Where the studyset belongs. Those of partners show a logo instead. */
export function getStudysetSubtitle(studyset: Studyset): string {
  if (studyset.maintopicId && studyset.isPartnerStudyset) return '';
  const { universityName, courseOfStudiesName, stateName } = studyset;
  return [universityName, courseOfStudiesName].filter(Boolean).join(' | ') || stateName || '';
}
