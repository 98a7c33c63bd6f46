import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, map } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { Json, mapperOf } from '@/core/util/key-mapping';

export interface StudyField {
  /** By language code. */
  readonly nameLocalized: Readonly<Record<string, string>>;
}
const StudyField = mapperOf<StudyField>({ nameLocalized: 'name_localized' });

@Injectable({ providedIn: 'root' })
export class StudyFieldService {
  private readonly baseService = inject(BaseService);
  private readonly loggerService = inject(LoggerService);

  /** Ends without a value when it cannot be had. */
  getStudyFieldById(id: number): Observable<StudyField> {
    // This address alone has no slash at its end
    return this.baseService.get<Json>(`study-fields/${id}`).pipe(
      map(StudyField.fromJson),
      catchError((error: unknown) => {
        this.loggerService.warn('The field of study did not load', error);
        return EMPTY;
      }),
    );
  }
}
