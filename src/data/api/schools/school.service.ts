/*
 * Reads the states and school types of one country from the server and emits them as model
 * objects, keeping nothing here.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { CountryState } from '@/models/country';
import { SchoolType } from '@/models/school';

@Injectable({ providedIn: 'root' })
export class SchoolService {
  private readonly baseService = inject(BaseService);

  /**
   * In both methods, map calls fromJson detached from its class and passes the index too, so
   * fromJson must work without this.
   */
  getStates(countryId: number): Observable<CountryState[]> {
    return this.baseService
      .get<Json[]>(`countries/${countryId}/states/`)
      .pipe(map((states) => states.map(CountryState.fromJson)));
  }

  getSchoolTypes(countryId: number): Observable<SchoolType[]> {
    return this.baseService
      .get<Json[]>(`countries/${countryId}/school-types/`)
      .pipe(map((schoolTypes) => schoolTypes.map(SchoolType.fromJson)));
  }
}
