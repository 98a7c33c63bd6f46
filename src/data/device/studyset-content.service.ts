import { Injectable, inject } from '@angular/core';
import { Flashcard } from '@/models/flashcard';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import { Studygroup } from '@/models/studygroup';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { DatabaseService } from './database/database.service';
import { Statement, sql } from './database/sql';
import { FlashcardImageRepository } from './flashcard-image.repository';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { FlashcardsRepository } from './flashcards.repository';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { StudygroupsRepository } from './studygroups.repository';
import { StudysetsRepository } from './studysets.repository';
import { TagsRepository } from './tags.repository';

/** What the server says of one studyset or subtopic: all of it, or what is new and gone since the last time. */
export interface StudysetContent {
  readonly studyset: Studyset;
  /** Only root studysets have them, and a group. */
  readonly tags?: readonly Tag[];
  readonly studygroup?: Studygroup;
  readonly flashcards: readonly Flashcard[];
  readonly flashcardSkeletons: readonly FlashcardSkeleton[];
  /** They have left this studyset, and may be in another one. */
  readonly deletedFlashcardIds: readonly number[];
}

/**
 * Takes over what a synchronisation brings. Everything here happens whole or not at all; what was changed on the device
 * after the request stays as it is, and what is written twice is there once.
 */
@Injectable({ providedIn: 'root' })
export class StudysetContentService {
  private readonly databaseService = inject(DatabaseService);
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly offlineStudysetsRepository = inject(OfflineStudysetsRepository);
  private readonly tagsRepository = inject(TagsRepository);
  private readonly studygroupsRepository = inject(StudygroupsRepository);
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly flashcardImageRepository = inject(FlashcardImageRepository);

  /**
   * From now on the device keeps the studyset. Written with it: `before` the deletion of the changes that were sent, or the
   * content would still be taken for older than they are; `after` the time of the synchronisation.
   */
  async keep(
    content: StudysetContent,
    { before = [], after = [] }: { readonly before?: readonly Statement[]; readonly after?: readonly Statement[] } = {},
  ): Promise<void> {
    const { studyset, tags, studygroup, flashcards, flashcardSkeletons, deletedFlashcardIds } = content;
    const images = await this.databaseService.transaction((transaction) => {
      transaction.write(
        ...before,
        ...this.studysetsRepository.insertItems([studyset]),
        this.offlineStudysetsRepository.createIfNotExists(studyset.id),
        ...(tags ? [this.tagsRepository.insertItems(studyset.id, tags)] : []),
        ...(studygroup ? [this.studygroupsRepository.insertItem(studyset.id, studygroup)] : []),
        ...this.flashcardsRepository.insertItems(studyset.id, flashcards),
        ...this.flashcardSkeletonsRepository.insertItems(flashcardSkeletons),
        this.flashcardsRepository.deleteMappings({ studysetIds: [studyset.id], ids: deletedFlashcardIds }),
        ...after,
      );
      return this.flashcardsRepository.deleteUnmappedItems(transaction);
    });
    await this.flashcardImageRepository.deleteFiles(images);
  }

  /**
   * For a studyset or subtopic that was made offline: what was done in it since the request goes on under the server's id.
   * That has to be kept already.
   */
  async replaceStudysetId(offlineId: number, id: number): Promise<void> {
    await this.databaseService.transaction(async (transaction) => {
      const flashcardIds = await this.flashcardsRepository.getExistingSortedPrimaryKeys(offlineId, transaction);
      transaction.write(
        ...this.flashcardsRepository.moveItems(offlineId, id, flashcardIds),
        sql`UPDATE tag SET subject_id = ${id} WHERE subject_id = ${offlineId}`,
        sql`UPDATE subject SET parent_id = ${id}, json = json_set(json, '$.parent_studyset_id', ${id})
          WHERE parent_id = ${offlineId}`,
        sql`UPDATE subject_offline_action SET parent_subject_id = ${id} WHERE parent_subject_id = ${offlineId}`,
        sql`UPDATE subject_offline_action SET subject_id = ${id} WHERE subject_id = ${offlineId}`,
      );
    });
  }

  /**
   * Deletes what was made offline and has been sent since: the server has sent it back under ids of its own. Gives the
   * studysets and subtopics among it.
   */
  async deleteSentItems(): Promise<readonly number[]> {
    const { images, studysets } = await this.databaseService.transaction(async (transaction) => {
      transaction.write(
        sql`DELETE FROM flashcard_mapping WHERE flashcard_id < 0
          AND flashcard_id NOT IN (SELECT flashcard_id FROM flashcard_offline_action WHERE type = 200)`,
        sql`DELETE FROM tag WHERE id < 0
          AND id NOT IN (SELECT json ->> 'tag_id' FROM subject_offline_action WHERE type = 120)`,
      );
      const images = await this.flashcardsRepository.deleteUnmappedItems(transaction);
      const studysets = await transaction.executeSql<{ id: number }>(
        sql`DELETE FROM subject WHERE id < 0
          AND id NOT IN (SELECT subject_id FROM subject_offline_action WHERE type IN (100, 110)) RETURNING id`,
      );
      return { images, studysets };
    });
    await this.flashcardImageRepository.deleteFiles(images);
    return studysets.map(({ id }) => id);
  }
}
