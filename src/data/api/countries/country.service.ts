/*
 * Fetches the countries from the backend, asking for version 2.1 of the endpoint, and turns each
 * entry of `results` in the answer into a `Country`.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { Country } from '@/models/country';

@Injectable({ providedIn: 'root' })
export class CountryService {
  private readonly baseService = inject(BaseService);

  getAllCountries(): Observable<Country[]> {
    return this.baseService
      .get<{ results: Json[] }>('countries/', { version: '2.1' })
      .pipe(map(({ results }) => results.map(Country.fromJson)));
  }
}
