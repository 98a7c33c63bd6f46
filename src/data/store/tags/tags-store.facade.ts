import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { StoreFacade } from '@/core/util/store.facade';
import { StudysetTagData, Tag, TagContentType } from '@/models/tag';
import { TagFlashcardUpdate } from './tag-counts';
import { TagsCleanupEffects } from './tags-cleanup.effects';
import { TagsActions, tagsFeature } from './tags.slice';

@Injectable({ providedIn: 'root' })
export class TagsStoreFacade extends StoreFacade {
  constructor() {
    super();
    this.addSlice(tagsFeature, TagsCleanupEffects);
  }

  /** By id; those made offline come last. */
  tags(studysetId: number, contentType: TagContentType): Observable<Required<StudysetTagData>> {
    return this.store.select(tagsFeature.selectTags(studysetId, contentType));
  }
  tagsLoaded(studysetId: number, contentType: TagContentType): Observable<boolean> {
    return this.store.select(tagsFeature.selectTagsLoaded(studysetId, contentType));
  }

  setTags(studysetId: number, tagData: StudysetTagData, contentFilter: TagContentType): void {
    this.dispatch(TagsActions.setTags({ studysetId, tagData, contentFilter }));
  }
  /** Adds a new tag, too. */
  setTag(studysetId: number, tag: Tag, contentFilter: TagContentType): void {
    this.dispatch(TagsActions.updateTag({ studysetId, tag, contentFilter }));
  }
  applyTagsFlashcardCountUpdate(studysetId: number, update: TagFlashcardUpdate | readonly TagFlashcardUpdate[]): void {
    this.dispatch(TagsActions.applyTagFlashcardUpdate({ studysetId, update }));
  }
}
