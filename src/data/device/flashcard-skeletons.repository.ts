import { Injectable, inject } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { Flashcard } from '@/models/flashcard';
import { FlashcardFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { FlashcardSkeleton, FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { fromDeviceDatabase } from './device-database';

type SelectionFilter = Pick<FlashcardFilterSettings, 'feedbackStateFilter' | 'searchString'> &
  Partial<Pick<FlashcardFilterSettings, 'filterTagIds'>>;

/** The skeletons of the flashcards that are kept on the device. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(FlashcardSkeletonsRepository) })
export abstract class FlashcardSkeletonsRepository {
  private readonly authStore = inject(AuthStore);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Those of the studyset and its subtopics, each once, in no order. */
  abstract getFlashcardSkeletons(studysetId: number): Promise<FlashcardSkeleton[]>;
  /** Replaces one that the card has. The card must be stored. */
  protected abstract insertItem(skeleton: FlashcardSkeleton): Promise<void>;
  /** Changes nothing for a card without a skeleton. */
  abstract updateItem(skeleton: FlashcardSkeleton): Promise<FlashcardSkeleton>;
  abstract updateItems(skeletons: readonly FlashcardSkeleton[]): Promise<readonly FlashcardSkeleton[]>;
  /** For cards that move from one studyset to another. */
  abstract updateStudysetIdsProperty(
    sourceId: number,
    targetId: number,
    flashcardIds: readonly number[],
  ): Promise<void>;

  async createFlashcardSkeleton(flashcard: Flashcard): Promise<FlashcardSkeleton> {
    const user = await firstValueFrom(this.userStoreFacade.userUnfiltered$.pipe(filter((value) => !!value)));
    const skeleton = FlashcardSkeletonFactory.fromFlashcard(flashcard, user.universityName);
    await this.insertItem(skeleton);
    return skeleton;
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
}
