/*
 * Reads and creates the tags of studysets, over HTTP or through the repository on the device. Both
 * public methods hand `inOrder` the two ways together with a test of whether the device is ahead
 * of the server. Reading asks for the studyset as given, while creating first moves up to the
 * root. Creating also reads through `fetchTags`, to find a tag by its name.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, firstValueFrom, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { CreateOnceService } from '@/core/http/create-once.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { Json } from '@/core/util/key-mapping';
import { ProxyService } from '@/data/api/proxy.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { Studyset } from '@/models/studyset';
import { StudysetTagData, Tag, TagContentType } from '@/models/tag';

/**
 * Shared between calls, so its lists have to stay empty.
 */
const NO_TAGS: StudysetTagData = { allParentTags: [], studysetTags: [] };

@Injectable({ providedIn: 'root' })
export class TagsProxyService extends ProxyService {
  private readonly baseService = inject(BaseService);
  private readonly createOnceService = inject(CreateOnceService);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly tagsRepository = injectLazily(() =>
    import('@/data/device/tags.repository').then((m) => m.TagsRepository),
  );

  /** The device knows those of flashcards only. */
  getTags(studyset: Pick<Studyset, 'id' | 'parentId'>, contentType: TagContentType): Observable<StudysetTagData> {
    // For other content types the device gives empty lists and never counts as ahead, so
    // `syncInfoService` is not even asked.
    const isOfFlashcards = contentType === TagContentType.FLASHCARDS;
    return this.inOrder({
      online: () => this.fetchTags(studyset.id, contentType),
      offline: async () => (isOfFlashcards ? this.tagsRepository.getTags(studyset) : NO_TAGS),
      isAheadOfServer: () => isOfFlashcards && this.syncInfoService.isAheadOfServer(studyset.id),
    });
  }

  /** Tags belong to root studysets; their subtopics share them. Starts at once. */
  createTag({ id, parentId }: Pick<Studyset, 'id' | 'parentId'>, name: string, colorId: number): Promise<Tag> {
    // Subtopic 7 of root 3 gives 3, and root 3 without a parent gives 3 as well. Path, lookup and
    // device all have to use this id, or a subtopic would get tags of its own.
    const ownerId = parentId || id;
    return firstValueFrom(
      this.inOrder({
        online: () =>
          this.createOnceService
            .create({
              path: `studysets/${ownerId}/tags/`,
              body: { name, colour: colorId },
              serialize: Tag.fromJson,
              // Names are compared exactly and the colour is ignored. Without a match this gives
              // undefined.
              find: () =>
                this.fetchTags(ownerId, TagContentType.FLASHCARDS).pipe(
                  map(({ allParentTags }) => allParentTags.find((tag) => tag.name === name)),
                ),
            })
            .pipe(
              this.onDevice((tag) =>
                this.syncInfoService.runIfStudysetIsSynchronized(
                  ownerId,
                  () => this.tagsRepository.insertItem(ownerId, tag),
                  { fallback: tag },
                ),
              ),
            ),
        offline: () =>
          this.syncInfoService.runIfStudysetIsSynchronized(ownerId, () =>
            this.tagsRepository.createTagOffline(name, colorId, ownerId),
          ),
        // Only the sign counts: -5 is ahead of the server, while 5 is not, even if changes wait
        // for it. `getTags` asks `syncInfoService` instead.
        isAheadOfServer: () => ownerId < 0,
        creation: [ownerId, name, colorId],
      }),
    );
  }

  private fetchTags(studysetId: number, contentType: TagContentType): Observable<StudysetTagData> {
    const params = { content_filter: contentType };
    return this.baseService.get<Json>(`studysets/${studysetId}/tags/`, { params }).pipe(map(StudysetTagData.fromJson));
  }
}
