/*
 * Changes cards in the device's database and records, in the same transaction, the actions that
 * the next synchronisation has to send. Creation and edits go through `change`, which requires a
 * kept studyset; edits are merged into the stored row by `changeRow`. `bulkDelete` runs its own
 * transaction and announces the change itself. The methods that take over server answers record no
 * actions. Wherever cards leave the device, the transaction returns their images, and the files
 * are deleted only after it has ended.
 */
import { Injectable, inject } from '@angular/core';
import equal from 'fast-deep-equal';
import { firstValueFrom } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { FlashcardFilterSettings } from '@/models/flashcard-filter-settings';
import { FlashcardImageFileInfo } from '@/models/flashcard-image';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import {
  FlashcardCreatedOfflineAction,
  FlashcardDeletedOfflineAction,
  FlashcardEditedOfflineAction,
  FlashcardPatchedOfflineAction,
  FlashcardStateUpdatedOfflineAction,
  FlashcardTaggedOfflineAction,
  OfflineAction,
} from './offline-action';
import { OfflineActionsRepository, StudysetPlace } from './offline-actions.repository';
import { OfflineActionsService } from './offline-actions.service';
import { DatabaseService } from './database/database.service';
import { getNextOfflineId, reserveIds } from './database/rows';
import { Statement } from './database/sql';
import { Transaction } from './database/sql-database';
import { SyncInfoService } from './sync-info.service';
import { FlashcardImageRepository } from './flashcard-image.repository';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { FlashcardsRepository } from './flashcards.repository';

/**
 * The flashcards of the studysets that the device keeps. It does what the online half does, and records it for the next
 * synchronisation; `mirror…` takes over what the server has said. Beside the synchronisation only this service writes
 * their rows.
 */
@Injectable({ providedIn: 'root' })
export class FlashcardsOfflineService {
  private readonly databaseService = inject(DatabaseService);
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly flashcardImageRepository = inject(FlashcardImageRepository);
  /**
   * Reads the waiting actions and builds the statements for them, while the service below runs a
   * change and announces it.
   */
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly offlineActionsService = inject(OfflineActionsService);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly authStore = inject(AuthStore);

  // All but the deletions fail with an offline error when the device does not keep the studyset.

  getFlashcardsByIds(studysetId: number, ids: readonly number[]): Promise<readonly Flashcard[]> {
    // The studyset only decides whether the device may answer. The ids are looked up among all
    // cards on the device, and missing ones are dropped, so the result can be shorter than `ids`.
    return this.syncInfoService.runIfStudysetIsSynchronized(studysetId, async () =>
      this.flashcardImageRepository.setFlashcardImageFileInfosForFlashcards(
        await this.flashcardsRepository.getFlashcardsByIds(ids),
      ),
    );
  }
  getSelectionInfosForOwnFlashcards(
    studysetId: number,
    settings: FlashcardFilterSettings,
  ): Promise<readonly FlashcardSelectionInfo[]> {
    return this.syncInfoService.runIfStudysetIsSynchronized(studysetId, () =>
      this.flashcardSkeletonsRepository.getSelectionInfosForOwnFlashcards(studysetId, settings),
    );
  }

  async createFlashcard(studyset: StudysetPlace, creation: FlashcardEditData): Promise<Flashcard> {
    const { questionHtml, answerFlashcardEntries, sharedState, flashcardImages, tagIds, solution, hints } = creation;
    // Waits for the user before the transaction opens, so that the transaction is not held up by
    // the store.
    const insertStatements = await this.prepareInsertion();
    return this.change(studyset, async (transaction) => {
      // The id has to be drawn in the transaction that inserts the card; otherwise two creations
      // at once could both get -1.
      const flashcard = FlashcardFactory.create({
        id: await getNextOfflineId(transaction, 'flashcard'),
        sharedState,
        studysetIds: [studyset.id],
        questionFlashcardEntry: { text: questionHtml, isCorrect: true },
        answerFlashcardEntries,
        flashcardImages,
        creator: this.authStore.userId,
        tagIds,
        solution,
        hints,
      });
      // The creation stands first, because a patch makes sense to the server only once it has the
      // card.
      const actions: OfflineAction[] = [new FlashcardCreatedOfflineAction(flashcard.id, creation)];
      // Hints, solution and images travel in an action of their own. A card with none of them
      // records just the creation; one with a single hint records two actions.
      if (hints.length || solution || flashcardImages.length)
        actions.push(new FlashcardPatchedOfflineAction(flashcard.id, creation));
      // Card, mapping, skeleton and actions are written in one transaction, so a card never exists
      // without the action that reports it.
      transaction.write(
        ...insertStatements(studyset.id, flashcard),
        ...this.offlineActionsRepository.insertForFlashcards(studyset.id, actions),
      );
      return flashcard;
    });
  }

  updateFlashcard(studyset: StudysetPlace, flashcard: Flashcard, edit: FlashcardEditData): Promise<Flashcard> {
    const { flashcardImages, solution, hints } = edit;
    const actions: OfflineAction[] = [new FlashcardEditedOfflineAction(flashcard.id, edit)];
    // Compared by content, since the edit usually brings new arrays. Changing the solution from
    // "old" to "new" gives an edit and a patch, while changing only the question gives just the
    // edit.
    if (!equal([flashcardImages, solution, hints], [flashcard.flashcardImages, flashcard.solution, flashcard.hints]))
      actions.push(new FlashcardPatchedOfflineAction(flashcard.id, edit));
    const { questionHtml, answerFlashcardEntries, sharedState, tagIds } = edit;
    const questionFlashcardEntry = { text: questionHtml, isCorrect: true };
    // Names only the fields that the edit sets. The others, such as the state, stay as the row has
    // them.
    return this.update(studyset, flashcard, actions, {
      questionFlashcardEntry,
      answerFlashcardEntries,
      sharedState,
      flashcardImages,
      tagIds,
      solution,
      hints,
    });
  }
  /**
   * Needs no more than an id, so that objects other than whole cards can be rated. The caller gets
   * its own object back with the new state.
   */
  updateFlashcardState<Rated extends Pick<Flashcard, 'id'>>(
    studyset: StudysetPlace,
    flashcard: Rated,
    state: FeedbackState,
  ): Promise<Rated> {
    return this.update(studyset, flashcard, [new FlashcardStateUpdatedOfflineAction(flashcard.id, state)], { state });
  }
  /**
   * Replaces the whole list: a card with tag 4 that is given [9] ends up with 9 alone.
   */
  updateFlashcardTags(studyset: StudysetPlace, flashcard: Flashcard, tagIds: readonly number[]): Promise<Flashcard> {
    return this.update(studyset, flashcard, [new FlashcardTaggedOfflineAction(flashcard.id, tagIds)], { tagIds });
  }

  /**
   * With what was changed in them. Cards that were made offline leave no trace, unless the server may have heard of them.
   */
  async bulkDelete(studyset: StudysetPlace, ids: readonly number[]): Promise<void> {
    // Does not go through `change`, so deleting also works for a studyset that is not kept.
    const { images, hasActions } = await this.databaseService.transaction(async (transaction) => {
      const madeHere = ids.filter((id) => id < 0);
      // Has to be asked before `deleteRows`, which removes the waiting actions of these cards.
      const sentIds = madeHere.length
        ? await this.offlineActionsRepository.getSentFlashcardIds(madeHere, transaction)
        : [];
      // For the ids 7, -1 and -2, of which only -2 was sent, deletions are recorded for 7 and -2,
      // and -1 simply disappears.
      const actions = [...ids.filter((id) => id > 0), ...sentIds].map((id) => new FlashcardDeletedOfflineAction(id));
      // Not awaited yet, but its first statements, which drop the older actions of these cards,
      // are already written when the call returns. The deletions recorded next therefore come
      // after them; the other way round they would be dropped too.
      const deletion = this.deleteRows(transaction, ids);
      transaction.write(...this.offlineActionsRepository.insertForFlashcards(studyset.id, actions));
      return { images: await deletion, hasActions: actions.length > 0 };
    });
    // Only after the transaction, when the actions are stored, and only if there is something to
    // send.
    if (hasActions) this.offlineActionsService.announceChange(studyset);
    // Files cannot be rolled back, so they go last: a failed transaction leaves both rows and
    // files in place.
    await this.flashcardImageRepository.deleteFiles(images);
  }

  // What the server has said. For studysets that the device does not keep nothing happens.

  /** For cards that were read: with what was changed here, and with the device's images. */
  completeFlashcards(studysetId: number, flashcards: readonly Flashcard[]): Promise<readonly Flashcard[]> {
    // The result can be shorter than what was read, because cards deleted here are left out.
    const complete = async () =>
      this.flashcardImageRepository.setFlashcardImageFileInfosForFlashcards(
        await this.flashcardsRepository.preferChanged(flashcards),
      );
    return this.syncInfoService.runIfStudysetIsSynchronized(studysetId, complete, { fallback: flashcards });
  }
  mirror(studysetId: number, flashcard: Flashcard): Promise<Flashcard> {
    const write = async () => {
      // The row takes the card as the server sent it, without looking for waiting changes;
      // `isAheadOfServer` tells about those beforehand. The device's image infos go only into the
      // returned card.
      await this.databaseService.sqlBatch(this.flashcardsRepository.updateItems([flashcard]));
      return this.flashcardImageRepository.setFlashcardImageFileInfosForSingleFlashcard(flashcard);
    };
    return this.syncInfoService.runIfStudysetIsSynchronized(studysetId, write, { fallback: flashcard });
  }
  async mirrorState(studysetId: number, id: number, state: FeedbackState): Promise<void> {
    if (!(await this.syncInfoService.isSynchronized(studysetId))) return;
    // Reading and writing the row share one transaction, so that no other change gets in between
    // and is lost.
    await this.databaseService.transaction(async (transaction) =>
      transaction.write(...(await this.changeRow(transaction, id, { state }))),
    );
  }
  mirrorCreation(studysetId: number, flashcard: Flashcard): Promise<Flashcard> {
    const write = async () => {
      const insertStatements = await this.prepareInsertion();
      await this.databaseService.sqlBatch(insertStatements(studysetId, flashcard));
      return flashcard;
    };
    return this.syncInfoService.runIfStudysetIsSynchronized(studysetId, write, { fallback: flashcard });
  }
  /**
   * Asks for no studyset, as ids that the device lacks match no rows. Waiting actions of the cards
   * go too, since there is nothing left to change.
   */
  mirrorDeletion(ids: readonly number[]): Promise<void> {
    return this.remove((transaction) => this.deleteRows(transaction, ids));
  }
  /** A destination that the device keeps gets cards from elsewhere with its next synchronisation. */
  mirrorMove(sourceId: number, targetId: number, ids: readonly number[]): Promise<void> {
    return this.remove((transaction) => {
      // If the target is not kept, the cards lose the mapping to the source and get no new one.
      // The next step then deletes those that no other studyset holds, so it has to come second.
      transaction.write(...this.flashcardsRepository.moveItems(sourceId, targetId, ids));
      return this.flashcardsRepository.deleteUnmappedItems(transaction);
    });
  }

  /**
   * Whether a change has to be made here, even with a connection: the server does not know the card yet, or not all that
   * was changed in it, and has to hear of the changes in their order.
   */
  async isAheadOfServer({ id }: StudysetPlace, flashcardId: number): Promise<boolean> {
    // Negative ids were given out on this device, so the answer needs no query.
    if (id < 0 || flashcardId < 0) return true;
    if (!(await this.syncInfoService.isSynchronized(id))) return false;
    return this.offlineActionsRepository.hasForFlashcard(flashcardId);
  }

  /**
   * The check comes first, so for a studyset that is not kept `work` never starts and nothing is
   * recorded.
   */
  private change<Result>(
    studyset: StudysetPlace,
    work: (transaction: Transaction) => Promise<Result>,
  ): Promise<Result> {
    return this.syncInfoService.runIfStudysetIsSynchronized(studyset.id, () =>
      this.offlineActionsService.change(studyset, work),
    );
  }

  private update<Changed extends Pick<Flashcard, 'id'>>(
    studyset: StudysetPlace,
    flashcard: Changed,
    actions: readonly OfflineAction[],
    changes: Partial<Flashcard>,
  ): Promise<Changed> {
    return this.change(studyset, async (transaction) => {
      // `changeRow` is awaited before anything is written, so row and actions go out in one call.
      // If the device lacks the card, no row changes, but the actions are still recorded.
      transaction.write(
        ...(await this.changeRow(transaction, flashcard.id, changes)),
        ...this.offlineActionsRepository.insertForFlashcards(studyset.id, actions),
      );
      // Built from the caller's object, not from the row, so it can differ from the row in fields
      // that this change does not touch.
      return { ...flashcard, ...changes };
    });
  }

  /** What the screen has can be older than the row, and shows the device's images. */
  private async changeRow(transaction: Transaction, id: number, changes: Partial<Flashcard>): Promise<Statement[]> {
    // Reads through the transaction and therefore sees its earlier writes. A row with state 2 that
    // is given new tags keeps its 2, even if the screen still shows 0.
    const stored = await this.flashcardsRepository.getFlashcardsByIds([id], transaction);
    return this.flashcardsRepository.updateItems(stored.map((flashcard) => ({ ...flashcard, ...changes })));
  }

  private async remove(work: (transaction: Transaction) => Promise<readonly FlashcardImageFileInfo[]>): Promise<void> {
    // The inner await ends the transaction first. If it fails, the error passes on and no file is
    // touched.
    await this.flashcardImageRepository.deleteFiles(await this.databaseService.transaction(work));
  }

  /** Gives the images whose files are to be deleted afterwards. */
  private deleteRows(transaction: Transaction, ids: readonly number[]): Promise<readonly FlashcardImageFileInfo[]> {
    // Without `studysetIds` the cards are taken out of every studyset. That is what makes the last
    // step find them, as it looks for cards without a mapping.
    transaction.write(
      this.flashcardsRepository.deleteMappings({ ids }),
      this.offlineActionsRepository.deleteForFlashcards(ids),
      ...reserveIds({ flashcard: ids }),
    );
    return this.flashcardsRepository.deleteUnmappedItems(transaction);
  }

  /** The university stands in the skeleton. */
  private async prepareInsertion(): Promise<(studysetId: number, flashcard: Flashcard) => Statement[]> {
    // Only the first value is taken, so later changes of the user do not matter here. Without a
    // user the skeleton is built with no university name.
    const user = await firstValueFrom(this.userStoreFacade.userUnfiltered$);
    // Returned as a function so that callers can do the waiting early and build the statements
    // later, when the id is known. The card comes before its skeleton, which is inserted only for
    // an existing card.
    return (studysetId, flashcard) => [
      ...this.flashcardsRepository.insertItems(studysetId, [flashcard]),
      ...this.flashcardSkeletonsRepository.insertItems([
        FlashcardSkeletonFactory.fromFlashcard(flashcard, user?.universityName),
      ]),
    ];
  }
}
