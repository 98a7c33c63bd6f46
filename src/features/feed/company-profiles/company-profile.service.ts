/*
 * Fetches the partner profiles and maps the raw entries under `results` to models; a failed
 * request or mapping reaches the subscriber, since nothing is caught here.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { CompanyProfile } from '@/models/company-profile';

@Injectable({ providedIn: 'root' })
export class CompanyProfileService {
  private readonly baseService = inject(BaseService);

  /** Companies and universities, mixed. */
  getCompanyProfiles(): Observable<readonly CompanyProfile[]> {
    return this.baseService
      .get<{ readonly results: readonly Json[] }>('companies/')
      .pipe(map(({ results }) => results.map(CompanyProfile.fromJson)));
  }
}
