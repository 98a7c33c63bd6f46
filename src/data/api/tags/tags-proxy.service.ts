import { Injectable, inject } from '@angular/core';
import { Observable, concatMap, firstValueFrom, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { ProxyService } from '@/data/api/proxy.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { TagsRepository } from '@/data/device/tags.repository';
import { Studyset } from '@/models/studyset';
import { StudysetTagData, Tag, TagContentType } from '@/models/tag';

const NO_TAGS: StudysetTagData = { allParentTags: [], studysetTags: [] };

@Injectable({ providedIn: 'root' })
export class TagsProxyService extends ProxyService {
  private readonly baseService = inject(BaseService);
  private readonly tagsRepository = inject(TagsRepository);
  private readonly syncInfoService = inject(SyncInfoService);

  /** The device knows those of flashcards only. */
  getTags(studyset: Pick<Studyset, 'id' | 'parentId'>, contentType: TagContentType): Observable<StudysetTagData> {
    const params = { content_filter: contentType };
    return this.onlineOrOffline(
      () =>
        this.baseService.get<Json>(`studysets/${studyset.id}/tags/`, { params }).pipe(map(StudysetTagData.fromJson)),
      async () => (contentType === TagContentType.FLASHCARDS ? this.tagsRepository.getTags(studyset) : NO_TAGS),
    );
  }

  /** Tags belong to root studysets; their subtopics share them. Starts at once. */
  createTag({ id, parentId }: Pick<Studyset, 'id' | 'parentId'>, name: string, colorId: number): Promise<Tag> {
    const ownerId = parentId || id;
    return firstValueFrom(
      this.onlineOrOffline(
        () =>
          this.baseService.post<Json>(`studysets/${ownerId}/tags/`, { name, colour: colorId }).pipe(
            map(Tag.fromJson),
            concatMap((tag) =>
              this.syncInfoService.runIfStudysetIsSynchronized(
                ownerId,
                () => this.tagsRepository.insertItem(ownerId, tag),
                { fallback: tag },
              ),
            ),
          ),
        () =>
          this.syncInfoService.runIfStudysetIsSynchronized(ownerId, () =>
            this.tagsRepository.createTagOffline(name, colorId, ownerId),
          ),
      ),
    );
  }
}
