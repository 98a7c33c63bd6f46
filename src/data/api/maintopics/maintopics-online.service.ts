/*
 * Fetches the subjects of a country from the server. The country goes into the path, the other
 * parameters into the query, and Maintopic.listFromJson turns the answer into objects.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { Maintopic } from '@/models/maintopic';
import { MaintopicRequestParams } from '@/models/maintopic-request-params';

@Injectable({ providedIn: 'root' })
export class MaintopicsOnlineService {
  private readonly baseService = inject(BaseService);

  getMaintopics({ countryId, ...params }: MaintopicRequestParams): Observable<Maintopic[]> {
    return this.baseService
      .get(`countries/${countryId}/subjects/`, { version: '2.1', params })
      .pipe(map(Maintopic.listFromJson));
  }
}
