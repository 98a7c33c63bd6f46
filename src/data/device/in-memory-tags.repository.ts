/*
 * Keeps tags with the studyset they were created for and counts their use whenever they are asked
 * for. The counts come from the flashcard skeletons, so they are never stored and cannot become
 * stale.
 */
import { Injectable, inject } from '@angular/core';
import { Studyset } from '@/models/studyset';
import { StudysetTagData, Tag } from '@/models/tag';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { TagsRepository } from './tags.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryTagsRepository extends TagsRepository {
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly byId = new Map<number, { readonly studysetId: number; readonly tag: Tag }>();

  async getTags({ id, parentId }: Pick<Studyset, 'id' | 'parentId'>): Promise<StudysetTagData> {
    const skeletons = await this.flashcardSkeletonsRepository.getFlashcardSkeletons(id);
    // Repeated ids are kept on purpose, as they are what is counted: one card with tagIds [5] and
    // another with communityAppliedTagIds [5] give tag 5 a count of 2.
    const usedIds = skeletons.flatMap(({ tagIds, communityAppliedTagIds }) => [...tagIds, ...communityAppliedTagIds]);
    const rows = [...this.byId.values()].map(({ studysetId, tag }) => {
      const flashcardCount = usedIds.filter((usedId) => usedId === tag.id).length;
      return { studysetId, tag: { ...tag, flashcardCount } };
    });
    return {
      allParentTags: rows.filter(({ studysetId }) => studysetId === (parentId || id)).map(({ tag }) => tag),
      studysetTags: rows.map(({ tag }) => tag).filter(({ flashcardCount }) => flashcardCount > 0),
    };
  }
  async insertItem(studysetId: number, tag: Tag): Promise<Tag> {
    this.byId.set(tag.id, { studysetId, tag });
    return tag;
  }
  protected async getNextOfflineId(): Promise<number> {
    return Math.min(0, ...this.byId.keys()) - 1;
  }
}
