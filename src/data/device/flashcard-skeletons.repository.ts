import { Injectable, inject } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { FlashcardFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import { DatabaseService } from './database/database.service';
import { JsonRow, inPortions, parseRow } from './database/rows';
import { Statement, sql } from './database/sql';

type SelectionFilter = Pick<FlashcardFilterSettings, 'feedbackStateFilter' | 'searchString' | 'filterTagIds'>;

/** The skeletons of the flashcards that are kept on the device. */
@Injectable({ providedIn: 'root' })
export class FlashcardSkeletonsRepository {
  private readonly databaseService = inject(DatabaseService);
  private readonly authStore = inject(AuthStore);

  /** Those of the studyset and its subtopics, each once, in no order. */
  async getFlashcardSkeletons(studysetId: number): Promise<FlashcardSkeleton[]> {
    const rows = await this.databaseService.executeSql<JsonRow>(
      sql`SELECT json FROM flashcard_skeleton WHERE flashcard_id IN (
        SELECT flashcard_id FROM flashcard_mapping
        WHERE subject_id = ${studysetId} OR subject_id IN (SELECT id FROM subject WHERE parent_id = ${studysetId}))`,
    );
    return rows.map((row) => FlashcardSkeleton.fromJson(parseRow(row)));
  }

  /** The user's own cards that pass the filter. */
  async getSelectionInfosForOwnFlashcards(
    studysetId: number,
    { feedbackStateFilter, filterTagIds = [], searchString = '' }: SelectionFilter,
  ): Promise<FlashcardSelectionInfo[]> {
    const skeletons = await this.getFlashcardSkeletons(studysetId);
    const searched = searchString.toLocaleLowerCase();
    return skeletons
      .filter(
        ({ creator, state, tagIds, fullText }) =>
          creator === this.authStore.userId &&
          feedbackStateFilter[state] &&
          filterTagIds.every((id) => tagIds.includes(id)) &&
          fullText.toLocaleLowerCase().includes(searched),
      )
      .map(({ flashcardId, studysetIds, state, tagIds, communityAppliedTagIds }) => ({
        flashcardId,
        studysetIds,
        feedbackState: state,
        tagIds,
        communityAppliedTagIds,
      }));
  }

  async updateItem(skeleton: FlashcardSkeleton): Promise<FlashcardSkeleton> {
    await this.updateItems([skeleton]);
    return skeleton;
  }
  /** For the learning order. Changes nothing for cards without a skeleton. */
  async updateItems(skeletons: readonly FlashcardSkeleton[]): Promise<readonly FlashcardSkeleton[]> {
    await this.databaseService.sqlBatch(
      inPortions(skeletons, (portion) => [
        sql`UPDATE flashcard_skeleton SET json = item.value
          FROM json_each(${portion.map(FlashcardSkeleton.toJson)}) AS item WHERE flashcard_id = item.value ->> 'id'`,
      ]),
    );
    return skeletons;
  }

  /**
   * Those of cards that the device lacks are left out. A card with changes that wait keeps the skeleton that it has: the
   * server sends it again once it knows them.
   */
  insertItems(skeletons: readonly FlashcardSkeleton[]): Statement[] {
    return inPortions(skeletons, (portion) => [
      sql`INSERT INTO flashcard_skeleton
        SELECT value ->> 'id', value FROM json_each(${portion.map(FlashcardSkeleton.toJson)})
        WHERE value ->> 'id' IN (SELECT id FROM flashcard)
        ON CONFLICT (flashcard_id) DO UPDATE SET json = excluded.json
        WHERE flashcard_id NOT IN (SELECT flashcard_id FROM flashcard_offline_action)`,
    ]);
  }
}
