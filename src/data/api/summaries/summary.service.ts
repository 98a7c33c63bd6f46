/*
 * Loads, changes and deletes the notes of studysets, their texts and their images over HTTP.
 * Methods that deal with whole notes put the answer into the store, after checking that the user
 * is still the same; those for content and images only return it. Changes to names and texts go
 * through `inOrder`, which sends those to the same thing one after the other. The paths come from
 * the two functions at the end, which choose between a note and a document.
 */
import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, defer, map, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { EnvironmentBase } from '@/core/config/environment.base';
import { BaseService, UploadEvent } from '@/core/http/base.service';
import { CreateOnceService, wasMadeSince } from '@/core/http/create-once.service';
import { ChangeQueue } from '@/core/util/change-queue';
import { Json } from '@/core/util/key-mapping';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { SummariesStoreFacade } from '@/data/store/summaries/summaries-store.facade';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { SharedState } from '@/models/shared-state';
import { Slideset } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import {
  SlidesetSummary,
  Summary,
  SummaryElement,
  SummaryElementDiff,
  SummaryImage,
  SummaryUpdateBuilder,
  normalizeElementText,
} from '@/models/summary';

/** The note itself, or the document that it belongs to. */
interface SummaryOwner {
  /**
   * With neither id the path is that of the studyset's notes as a whole; with both, the document
   * wins.
   */
  readonly summaryId?: number;
  readonly slidesetId?: number;
}

export interface SummaryImageUpload extends SummaryOwner {
  readonly studysetId: number;
  readonly image: Blob;
  /** What a sketch was drawn from. */
  readonly xfdfString?: string;
}

/** The notes of studysets, which need a connection. */
@Injectable({ providedIn: 'root' })
export class SummaryService {
  private readonly baseService = inject(BaseService);
  private readonly createOnceService = inject(CreateOnceService);
  private readonly authStore = inject(AuthStore);
  private readonly summariesStoreFacade = inject(SummariesStoreFacade);
  private readonly environment = inject(EnvironmentBase);
  // A text on its way need not hold up a new name
  private readonly recordChanges = new ChangeQueue();
  /**
   * Keyed by path, while the other queue is keyed by the id of the note.
   */
  private readonly textChanges = new ChangeQueue();

  // What these answer is in the store when it is emitted

  getSummaries(studysetId: number): Observable<readonly Summary[]> {
    // The user is checked before the list is read, so that an answer for the previous user does
    // not reach the store.
    return this.baseService.get(pathOf(studysetId)).pipe(
      this.authStore.onlyForSameUser(),
      map(Summary.listFromJson),
      tap((summaries) => this.summariesStoreFacade.setSummaries(studysetId, summaries)),
    );
  }
  fetchSummaries(studysetId: number): Observable<void> {
    return this.getSummaries(studysetId).pipe(switchToVoidOnce());
  }
  /** A null template says that the content follows. */
  createSummary(
    studyset: Studyset,
    name: string,
    template?: string | null,
    aiGenerated?: AiGeneratedSource,
  ): Observable<Summary> {
    // Where the setting is off, this is a falsy value, and spreading it adds nothing to the body.
    const ofContentCreator = this.environment.CONTENT_CREATORS && { professor_vote: 1, shared: SharedState.PRIVATE };
    // Undefined and null differ here: JSON leaves out an undefined template but sends a null one.
    const body = { name, template, ai_generated: aiGenerated, ...ofContentCreator };
    const created$ = this.createOnceService.create({
      path: pathOf(studyset.id),
      body,
      serialize: Summary.fromJson,
      // Looks for the note that an earlier try may have made although its answer was lost, so that
      // no second one is needed. The name alone would not do, as an older note may bear the same
      // one; it must also have been made since the first try.
      find: (firstTry) =>
        this.baseService.get(pathOf(studyset.id)).pipe(
          map(Summary.listFromJson),
          map((summaries) =>
            summaries.find((summary) => summary.name === name && wasMadeSince(firstTry, summary.created)),
          ),
        ),
    });
    return created$.pipe(
      this.authStore.onlyForSameUser(),
      tap((summary) => this.summariesStoreFacade.addSummary(studyset, summary)),
    );
  }
  updateSummary(studysetId: number, builder: SummaryUpdateBuilder): Observable<Summary> {
    const { id } = builder.summary;
    // The body is built right here, so what the builder holds at the call is what is sent, even if
    // the request has to wait for its turn.
    const update$ = this.baseService.patch<Json>(pathOf(studysetId, id), builder.getBackendBody());
    return this.inOrder(this.recordChanges, id, update$).pipe(
      this.authStore.onlyForSameUser(),
      map(Summary.fromJson),
      tap((summary) => this.summariesStoreFacade.setSummary(studysetId, summary)),
    );
  }
  deleteSummary(studyset: Studyset, summaryId: number): Observable<void> {
    return this.baseService.delete(pathOf(studyset.id, summaryId)).pipe(
      this.authStore.onlyForSameUser(),
      tap(() => this.summariesStoreFacade.deleteSummary(studyset, summaryId)),
      switchToVoidOnce(),
    );
  }

  // The rest leaves the store alone

  /** With its content, in the order of the note. */
  getSummary(studysetId: number, summaryId: number, query: Json = { edit: false }): Observable<Summary> {
    return this.baseService.get<Json>(pathOf(studysetId, summaryId), { params: query }).pipe(
      map(Summary.fromJson),
      map((summary) => {
        // With the order 7, 3 and the elements 3, 9, 7, the positions are 1, 2 and 0, which gives
        // 7, 3, 9.
        const order = summary.summaryElementsOrder;
        // What the order lacks comes last
        const position = ({ id }: SummaryElement) => (order.includes(id) ? order.indexOf(id) : order.length);
        // Elements that the order lacks share the last position and keep their sequence, since the
        // sort is stable. `toSorted` works on a copy.
        const summaryElements = summary.summaryElements.toSorted((a, b) => position(a) - position(b));
        return { ...summary, summaryElements };
      }),
    );
  }
  /** Sends only what has changed. */
  bulkUpdateSummaryElements({
    studysetId,
    summaryElementDiffs,
    ...owner
  }: SummaryOwner & {
    readonly studysetId: number;
    readonly summaryElementDiffs: readonly SummaryElementDiff[];
  }): Observable<void> {
    // Texts are normalized only for sending; the diffs stay as they are. If nothing has changed,
    // an empty list is sent.
    const changes = summaryElementDiffs
      .filter(({ hasChanged }) => hasChanged)
      .map(({ summaryElement: { id, text } }) => ({ id, text: normalizeElementText(text) }));
    // Also serves as the key of the queue, so texts of the same note or document wait for each
    // other, and those of different ones do not.
    const path = `${pathOfOwner(studysetId, owner)}bulk-elements-update/`;
    return this.inOrder(this.textChanges, path, this.baseService.post(path, changes)).pipe(switchToVoidOnce());
  }
  getSlidesetSummary(studysetId: number, slidesetId: number): Observable<SlidesetSummary> {
    return this.baseService
      .get<Json>(`${pathOfOwner(studysetId, { slidesetId })}summary/`)
      .pipe(map(SlidesetSummary.fromJson));
  }

  /** With what a sketch was drawn from, which lists leave out. */
  getSummaryImage(studysetId: number, summaryId: number, imageId: number): Observable<SummaryImage> {
    return this.baseService
      .get<Json>(`${pathOf(studysetId, summaryId)}summary-images/${imageId}/`)
      .pipe(map(SummaryImage.fromJson));
  }
  uploadSummaryImageFile({
    studysetId,
    image,
    xfdfString,
    ...owner
  }: SummaryImageUpload): Observable<UploadEvent<SummaryImage>> {
    // The image goes as a form and not as JSON, and the caller gets upload events instead of a
    // single answer.
    const form = new FormData();
    form.append('image_file', image);
    // An empty string is left out like a missing one.
    if (xfdfString) form.append('xfdfString', xfdfString);
    const path = `${pathOfOwner(studysetId, owner)}summary-images/?convert_image=false`;
    return this.baseService.postFileWithProgress(path, form, { serialize: SummaryImage.fromJson });
  }
  uploadSummaryImage(
    studysetId: number,
    {
      imageSrc,
      width,
      mathml,
      ...owner
    }: SummaryOwner & { readonly imageSrc: string; readonly width?: number; readonly mathml?: string },
  ): Observable<SummaryImage> {
    // Without a width or a formula the values are undefined and drop out of the JSON.
    return this.postImage(studysetId, owner, { image_string: imageSrc, width, math_ml: mathml });
  }
  createSummaryImageFromExistingSource(
    studysetId: number,
    {
      slideset,
      summaryId,
      existingPath,
    }: { readonly slideset?: Slideset; readonly summaryId?: number; readonly existingPath: string },
  ): Observable<SummaryImage> {
    // Without a document `slidesetId` is undefined, and the path falls back to the note.
    return this.postImage(studysetId, { slidesetId: slideset?.id, summaryId }, { existing_path: existingPath });
  }

  /** One that has waited is not sent with the login of the next user. */
  private inOrder<Answer>(queue: ChangeQueue, thing: unknown, change$: Observable<Answer>): Observable<Answer> {
    // Notes the user on subscription and compares again when the turn comes; after a new login the
    // stream ends without a value. `change$` must be cold, so that nothing is sent before the
    // queue subscribes to it.
    return defer(() => {
      const { userId } = this.authStore;
      return queue.add(
        thing,
        defer(() => (this.authStore.userId === userId ? change$ : EMPTY)),
      );
    });
  }

  private postImage(studysetId: number, owner: SummaryOwner, body: Json): Observable<SummaryImage> {
    return this.baseService
      .post<Json>(`${pathOfOwner(studysetId, owner)}summary-images/`, body)
      .pipe(map(SummaryImage.fromJson));
  }
}

/**
 * pathOf(5) gives 'studysets/5/summaries/' and pathOf(5, 8) gives 'studysets/5/summaries/8/'. The
 * closing slash matters, because callers append further parts directly.
 */
function pathOf(studysetId: number, summaryId?: number): string {
  return `studysets/${studysetId}/summaries/${summaryId === undefined ? '' : `${summaryId}/`}`;
}
function pathOfOwner(studysetId: number, { slidesetId, summaryId }: SummaryOwner): string {
  // Studyset 5 with document 3 gives 'studysets/5/slidesets/3/', whatever the note. The comparison
  // with undefined lets an id of 0 count as given.
  return slidesetId === undefined ? pathOf(studysetId, summaryId) : `studysets/${studysetId}/slidesets/${slidesetId}/`;
}
