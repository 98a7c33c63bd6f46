import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { RecommendedOriginal } from './recommended-original';

@Injectable({ providedIn: 'root' })
export class SearchService {
  private readonly baseService = inject(BaseService);

  /** Those that suit the given subjects, or anybody. */
  getRecommendedOriginals(maintopicIds: readonly number[] = []): Observable<RecommendedOriginal[]> {
    return this.baseService
      .get('studysets/recommended-originals/', { params: { subjects: maintopicIds } })
      .pipe(map(RecommendedOriginal.listFromJson));
  }
}
