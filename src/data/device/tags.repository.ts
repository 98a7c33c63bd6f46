/*
 * Reads and writes tags in the device database, and counts their cards afresh on each reading
 * instead of using the stored counts. Tags are stored under the studyset id that is given, while
 * getTags looks under the parent if there is one, so writers have to pass the root's id. Creating
 * a tag offline also records an offline action for it.
 */
import { Injectable, inject } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { Studyset } from '@/models/studyset';
import { StudysetTagData, Tag } from '@/models/tag';
import { TagCreatedOfflineAction } from './offline-action';
import { OfflineActionsRepository } from './offline-actions.repository';
import { OfflineActionsService } from './offline-actions.service';
import { DatabaseService } from './database/database.service';
import { JsonRow, getNextOfflineId, parseRow } from './database/rows';
import { Statement, sql } from './database/sql';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';

/** The tags of the studysets that are kept on the device. They belong to root studysets. */
@Injectable({ providedIn: 'root' })
export class TagsRepository {
  private readonly databaseService = inject(DatabaseService);
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly offlineActionsService = inject(OfflineActionsService);
  private readonly authStore = inject(AuthStore);

  /** Counts how many of the studyset's cards carry each tag. */
  async getTags({ id, parentId }: Pick<Studyset, 'id' | 'parentId'>): Promise<StudysetTagData> {
    const skeletons = await this.flashcardSkeletonsRepository.getFlashcardSkeletons(id);
    const counts = new Map<number, number>();
    for (const { tagIds, communityAppliedTagIds } of skeletons)
      for (const tagId of [...tagIds, ...communityAppliedTagIds]) counts.set(tagId, (counts.get(tagId) ?? 0) + 1);

    // For subtopic 8 of root 4 this finds the tags of 4, and also those that a card of 8 carries
    // but that are stored under another studyset. When no card has a tag, the list is empty and
    // only the first condition finds rows.
    const rows = await this.databaseService.executeSql<JsonRow & { studysetId: number }>(
      sql`SELECT subject_id AS studysetId, json FROM tag
        WHERE subject_id = ${parentId || id} OR id IN (SELECT value FROM json_each(${[...counts.keys()]}))`,
    );
    const tags = rows.map((row) => {
      const tag = Tag.fromJson(parseRow(row));
      return { studysetId: row.studysetId, tag: { ...tag, flashcardCount: counts.get(tag.id) ?? 0 } };
    });
    // The first list keeps tags that no card carries but drops those of other roots; the second
    // does the reverse.
    return {
      allParentTags: tags.filter(({ studysetId }) => studysetId === (parentId || id)).map(({ tag }) => tag),
      studysetTags: tags.map(({ tag }) => tag).filter(({ flashcardCount }) => flashcardCount > 0),
    };
  }

  /** One that the server has made. Never fails: the next synchronisation brings a tag that could not be written. */
  async insertItem(studysetId: number, tag: Tag): Promise<Tag> {
    await this.databaseService.executeSql(this.insertItems(studysetId, [tag])).catch(() => undefined);
    return tag;
  }

  /** For a card that is about to get it. */
  createTagOffline(name: string, colorId: number, studysetId: number): Promise<Tag> {
    return this.offlineActionsService.change({ id: studysetId }, async (transaction) => {
      // The id is taken in the same transaction that writes the tag and its action, so both carry
      // the same id and neither is stored without the other.
      const id = await getNextOfflineId(transaction, 'tag');
      const tag = { id, name, colorId, flashcardCount: 1, creator: this.authStore.userId };
      transaction.write(
        this.insertItems(studysetId, [tag]),
        this.offlineActionsRepository.insertForStudyset(
          { id: studysetId },
          new TagCreatedOfflineAction(id, name, colorId),
        ),
      );
      return tag;
    });
  }

  insertItems(studysetId: number, tags: readonly Tag[]): Statement {
    // SQLite needs the WHERE true: after a bare SELECT it could read ON as the start of a join
    // condition. A tag that is already there gets the new json but stays under the studyset it was
    // first stored for. An empty list writes nothing.
    return sql`INSERT INTO tag SELECT value ->> 'id', ${studysetId}, value FROM json_each(${tags.map(Tag.toJson)})
      WHERE true ON CONFLICT (id) DO UPDATE SET json = excluded.json`;
  }
}
