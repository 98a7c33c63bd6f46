/*
 * Fetches the exams of one country, chosen by its id in the address, and hands the whole `results`
 * list of the answer to `Exam.listFromJson` to build the models.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { Exam } from '@/models/exam';

@Injectable({ providedIn: 'root' })
export class ExamsService {
  private readonly baseService = inject(BaseService);

  /** The final exams that pupils of a country prepare for. */
  getExams(countryId: number): Observable<Exam[]> {
    return this.baseService
      .get<{ results: Json[] }>(`countries/${countryId}/exams/`)
      .pipe(map(({ results }) => Exam.listFromJson(results)));
  }
}
