/*
 * Talks to the server about studysets and turns its JSON into models, without touching the store
 * or the device. Reads, updates and deletions are single requests whose failures reach the caller.
 * Both kinds of creation share one path, which can recognise a studyset that an earlier try has
 * already made. Subtopics are studysets too: they are created at the same address and differ by
 * the parent in the body.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { CreateOnceService, wasMadeSince } from '@/core/http/create-once.service';
import { Json } from '@/core/util/key-mapping';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { LightStudyset } from '@/models/light-studyset';
import { Studyset } from '@/models/studyset';
import { toStudysetCountries } from '@/models/studyset-countries';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';

/**
 * Uses the app's names, which toBody turns into those of the server. The source of the user's
 * visit is not part of the request.
 */
export interface StudysetCreation {
  readonly name: string;
  readonly colorId: number;
  readonly isShared: boolean;
  readonly examDate?: string;
  readonly maintopicId?: number;
  readonly level?: number;
  readonly language?: string;
  /**
   * Class levels and the school type are sent as part of the countries, so without this list they
   * are left out.
   */
  readonly countryIds?: readonly number[];
  readonly classLevels?: readonly number[];
  readonly schoolTypeId?: number;
  /** From where the user came to create it. */
  readonly trackingSource?: string;
}

@Injectable({ providedIn: 'root' })
export class StudysetsOnlineService {
  private readonly baseService = inject(BaseService);
  private readonly createOnceService = inject(CreateOnceService);

  createStudyset(creation: StudysetCreation): Observable<Studyset> {
    // A new studyset is looked for among all studysets, as it has no parent to narrow the search.
    return this.create(toBody(creation), () => this.getStudysets());
  }
  createSubtopic(parentId: number, name: string): Observable<Studyset> {
    // Looks only below this parent. A subtopic of the same name elsewhere is not mistaken for the
    // new one.
    return this.create({ name, parent_studyset_id: parentId }, () => this.getSubtopics(parentId));
  }
  /**
   * The builder decides which fields are sent. The result is the studyset as the server answers
   * it.
   */
  updateStudyset(builder: StudysetUpdateBuilder): Observable<Studyset> {
    return this.baseService
      .patch<Json>(`studysets/${builder.studysetId}/`, builder.getBackendBody())
      .pipe(map(Studyset.fromJson));
  }
  deleteStudyset({ id }: Pick<Studyset, 'id'>): Observable<void> {
    return this.baseService.delete(`studysets/${id}/`, '').pipe(switchToVoidOnce());
  }

  getStudysets(): Observable<Studyset[]> {
    return this.baseService.get('studysets/').pipe(map(Studyset.listFromJson));
  }
  getStudyset(id: number): Observable<Studyset> {
    return this.baseService.get<Json>(`studysets/${id}/`).pipe(map(Studyset.fromJson));
  }
  getSubtopics(id: number): Observable<Studyset[]> {
    return this.baseService.get(`studysets/${id}/subtopics/`).pipe(map(Studyset.listFromJson));
  }
  getStudysetsForFlashcardMove(): Observable<LightStudyset[]> {
    return this.baseService.get<Json>('studysets/light-with-subtopics/').pipe(map(LightStudyset.listFromJson));
  }

  /** Makes them favourites. */
  autoFavorize(studysetIds: readonly number[]): Observable<Studyset[]> {
    return this.baseService
      .post('studysets/auto-favorize-sets/', { studyset_ids: studysetIds })
      .pipe(map(Studyset.listFromJson));
  }

  /**
   * The siblings come as a function, so that their list is requested only when it is needed, and
   * is fresh then.
   */
  private create(body: Json, getSiblings: () => Observable<readonly Studyset[]>): Observable<Studyset> {
    return this.createOnceService.create({
      path: 'studysets/',
      body,
      serialize: Studyset.fromJson,
      // The name alone would also match an older studyset. If 'Biology' exists from last year and
      // a try now loses its answer, only one made since that try is taken for it. Without a match
      // the result is undefined.
      find: (firstTry) =>
        getSiblings().pipe(
          map((studysets) =>
            studysets.find(({ name, created }) => name === body['name'] && wasMadeSince(firstTry, created)),
          ),
        ),
    });
  }
}

/**
 * Optional parts are spread in, so that an absent one adds no key at all. An empty exam date is
 * left out as well, while an empty list of countries is still sent.
 */
function toBody(creation: StudysetCreation): Json {
  // The default of -1 makes a missing subject fail the check below. 0 passes it and is sent, which
  // a plain test for truth would prevent.
  const { name, colorId, isShared, examDate, countryIds, level, language, maintopicId = -1 } = creation;
  return {
    name,
    colorId,
    shared: isShared,
    ...(examDate && { exam_date: examDate }),
    ...(countryIds && { countries: toStudysetCountries(countryIds, creation.schoolTypeId, creation.classLevels) }),
    // Absent ones do not become part of the JSON text
    level,
    language,
    // Below 0 are entries of subject lists that are no subjects
    ...(maintopicId >= 0 && { subject: maintopicId }),
  };
}
