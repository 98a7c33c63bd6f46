import { Injectable } from '@angular/core';
import { Update } from '@ngrx/entity';
import { concatLatestFrom } from '@ngrx/operators';
import { EMPTY, Observable, map, switchMap } from 'rxjs';
import { uniqueElements } from '@/core/util/lists';
import { StoreFacade } from '@/core/util/store.facade';
import { filterDefined } from '@/core/util/stream-operators';
import { Studyset } from '@/models/studyset';
import { ListStudysetData, toListStudysetData } from './list-studyset-data';
import { StudysetsActions, studysetsFeature } from './studysets.slice';

@Injectable({ providedIn: 'root' })
export class StudysetsStoreFacade extends StoreFacade {
  /** Without those in the archive. */
  readonly ownRootStudysets$ = this.store.select(studysetsFeature.selectOwnRootStudysets);
  readonly favoriteStudysets$ = this.store.select(studysetsFeature.selectFavoriteStudysets);
  /** Whether one of the makers' own is there. */
  readonly studysetsContainOriginal$ = this.store.select(studysetsFeature.selectContainsOriginal);
  /** Those in the archive, too. */
  readonly libraryStudysetIds$ = this.store
    .select(studysetsFeature.selectListIds)
    .pipe(
      map(({ favoriteStudysetIds, ownRootStudysetIds, archivedStudysetIds }) =>
        uniqueElements([...favoriteStudysetIds, ...ownRootStudysetIds, ...archivedStudysetIds]),
      ),
    );
  readonly studysetsLoaded$ = this.store.select(studysetsFeature.selectStudysetsLoaded);
  readonly subtopicsFetchedForStudysetsWithIds$ = this.store.select(
    studysetsFeature.selectSubtopicsFetchedForStudysetsWithIds,
  );

  /** Undefined while the store lacks the studyset. */
  studysetByIdUnfiltered(id: number | undefined): Observable<Studyset | undefined> {
    return this.store.select(studysetsFeature.selectStudysetById(id));
  }
  /** Silent while the store lacks the studyset. */
  studysetById(id: number | undefined): Observable<Studyset> {
    return this.studysetByIdUnfiltered(id).pipe(filterDefined());
  }
  subtopicIdsByParentId(id: number): Observable<readonly number[]> {
    return this.store.select(studysetsFeature.selectSubtopicIds(id));
  }
  /** Emits when subtopics come or go, not when one of them changes. */
  subtopicsByParentId(id: number): Observable<readonly Studyset[]> {
    return this.subtopicIdsByParentId(id).pipe(
      concatLatestFrom(() => this.store.select(studysetsFeature.selectEntities)),
      map(([ids, studysets]) => ids.map((id) => studysets[id]).filter((subtopic) => subtopic !== undefined)),
    );
  }
  /**
   * What the library lists for one subject, once there is a list. Emits when a studyset joins or leaves the library, not
   * when one of them changes.
   */
  listStudysetData(maintopicId: number | undefined): Observable<ListStudysetData> {
    return this.studysetsLoaded$.pipe(
      switchMap((isLoaded) => (isLoaded ? this.store.select(studysetsFeature.selectListIds) : EMPTY)),
      concatLatestFrom(() => [
        this.ownRootStudysets$,
        this.favoriteStudysets$,
        this.store.select(studysetsFeature.selectArchivedStudysets),
      ]),
      map(([{ listStudysetMaintopicIds }, ownRootStudysets, favoriteStudysets, archivedStudysets]) =>
        toListStudysetData(
          { ownRootStudysets, favoriteStudysets, archivedStudysets },
          maintopicId,
          listStudysetMaintopicIds,
        ),
      ),
    );
  }

  /** Those that the list lacks stay. */
  setStudysets(studysets: readonly Studyset[]): void {
    this.dispatch(StudysetsActions.setStudysets({ studysets }));
  }
  setStudyset(studyset: Studyset): void {
    this.dispatch(StudysetsActions.setStudyset({ studyset }));
  }
  /** For one that has just been made: its parent counts it. */
  addStudyset(studyset: Studyset): void {
    this.dispatch(StudysetsActions.addStudyset({ studyset }));
  }
  /** Changes nothing when the store lacks the studyset. */
  updateStudyset(update: Update<Studyset>): void {
    this.dispatch(StudysetsActions.updateStudyset({ update }));
  }
  /** For one that the user no longer keeps: its content leaves the store, too. */
  removeStudyset(studysetId: number): void {
    this.dispatch(StudysetsActions.removeStudyset({ studysetId }));
  }
  /** For one that is gone: its parent no longer counts it and its content. */
  deleteStudyset(studyset: Studyset): void {
    this.dispatch(StudysetsActions.deleteStudyset({ studyset }));
  }
  insertSubtopics(studysetId: number, subtopics: readonly Studyset[]): void {
    this.dispatch(StudysetsActions.insertSubtopics({ studysetId, subtopics }));
  }
  removeContentForStudyset(studysetId: number): void {
    this.dispatch(StudysetsActions.removeContentForStudyset({ studysetId }));
  }
}
