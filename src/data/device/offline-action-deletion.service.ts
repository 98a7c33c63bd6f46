/*
 * Clears stored offline actions across the repositories that hold them, either for one studyset
 * with its subtopics or for everything. It keeps no state and leaves the studysets themselves
 * alone.
 */
import { Injectable, inject } from '@angular/core';
import { FlashcardOfflineActionsRepository } from './flashcard-offline-actions.repository';
import { GlobalOfflineActionsRepository } from './global-offline-actions.repository';
import { StudysetOfflineActionsRepository } from './studyset-offline-actions.repository';
import { StudysetsRepository } from './studysets.repository';

/** Forgets changes that were made offline: the server has them, or nobody wants them any more. */
@Injectable({ providedIn: 'root' })
export class OfflineActionDeletionService {
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly flashcardOfflineActionsRepository = inject(FlashcardOfflineActionsRepository);
  private readonly studysetOfflineActionsRepository = inject(StudysetOfflineActionsRepository);
  private readonly globalOfflineActionsRepository = inject(GlobalOfflineActionsRepository);

  /** Those of its subtopics, too. */
  async deleteAllOfflineActionsForStudyset(studysetId: number): Promise<void> {
    // Needs the subtopics to be still stored. Once they are gone, only the studyset's own id is in
    // the list, and flashcard actions filed under a subtopic would stay.
    const subtopics = await this.studysetsRepository.getSubtopicsForStudyset(studysetId);
    const ids = [studysetId, ...subtopics.map(({ id }) => id)];
    // The action repositories do not look up subtopics themselves, so both get the full list. If
    // either deletion fails, the call rejects.
    await Promise.all([
      this.flashcardOfflineActionsRepository.deleteAllOfflineActionsWithStudysetIds(ids),
      this.studysetOfflineActionsRepository.deleteAllOfflineActionsForStudysetIds(ids),
    ]);
  }

  /**
   * The only way here to remove the global actions, as they have no studyset to be found by.
   */
  async deleteAllOfflineActions(): Promise<void> {
    await Promise.all([
      this.studysetOfflineActionsRepository.deleteAllOfflineActions(),
      this.flashcardOfflineActionsRepository.deleteAllOfflineActions(),
      this.globalOfflineActionsRepository.deleteAllGlobalOfflineActions(),
    ]);
  }
}
