/*
 * Looks up universities and their courses over HTTP and turns the JSON into models. Lists come
 * wrapped in `results`, a single university comes bare. The courses can be narrowed by a degree,
 * which `toDegreeFilter` first translates for the query.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { Degree } from '@/models/degree';
import { CourseOfStudies, University } from '@/models/university';

@Injectable({ providedIn: 'root' })
export class UniversityService {
  private readonly baseService = inject(BaseService);

  getUniversitiesByCountry(countryId: number): Observable<University[]> {
    return this.baseService
      .get<{ results: Json[] }>(`countries/${countryId}/universities/`)
      .pipe(map(({ results }) => results.map(University.fromJson)));
  }

  getUniversityById(id: number): Observable<University> {
    return this.baseService.get<Json>(`universities/${id}/`).pipe(map(University.fromJson));
  }

  getAllCoursesOfStudiesForUniversity(universityId: number, degree?: Degree): Observable<CourseOfStudies[]> {
    return this.baseService
      .get<{ results: Json[] }>(`universities/${universityId}/courses/`, { params: { degree: toDegreeFilter(degree) } })
      .pipe(map(({ results }) => results.map(CourseOfStudies.fromJson)));
  }
}

/** The backend tells bachelor and master courses from the rest. */
function toDegreeFilter(degree: Degree = Degree.OTHER): number | undefined {
  // A call without a degree gets OTHER by the default, so both end up here and name no degree to
  // filter by.
  if (degree === Degree.OTHER) return undefined;
  // MASTER and BACHELOR go out as their own numbers, and all that is left shares the 0.
  return degree === Degree.MASTER || degree === Degree.BACHELOR ? degree : 0;
}
