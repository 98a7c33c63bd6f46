import { Injectable, inject } from '@angular/core';
import { MessageService } from '@/core/bus/message.service';
import { OfflineChangesEvent } from '@/core/bus/sync-event';
import { LoggerService } from '@/core/errors/logger.service';
import { FeedbackState } from '@/models/feedback-state';
import { Studyset } from '@/models/studyset';
import { FlashcardOfflineActionsRepository } from './flashcard-offline-actions.repository';
import { GlobalOfflineActionsRepository } from './global-offline-actions.repository';
import {
  FlashcardCreatedOfflineAction,
  FlashcardDeletedOfflineAction,
  FlashcardEditedOfflineAction,
  FlashcardStateUpdatedOfflineAction,
  FlashcardTaggedOfflineAction,
  OfflineAction,
  OfflineFlashcardEdit,
  StudysetCreatedOfflineAction,
  StudysetDeletedOfflineAction,
  StudysetEditedOfflineAction,
  SubtopicCreatedOfflineAction,
  SubtopicEditedOfflineAction,
  TagCreatedOfflineAction,
  TimeslotCreatedOfflineAction,
  UserUpdatedOfflineAction,
} from './offline-action';
import { StudysetOfflineActionsRepository } from './studyset-offline-actions.repository';

/** What tells where a change belongs. */
export type StudysetPlace = Pick<Studyset, 'id' | 'parentId'>;

/** Records what the user does without a connection, for the next synchronisation. */
@Injectable({ providedIn: 'root' })
export class OfflineActionsService {
  private readonly flashcardOfflineActionsRepository = inject(FlashcardOfflineActionsRepository);
  private readonly studysetOfflineActionsRepository = inject(StudysetOfflineActionsRepository);
  private readonly globalOfflineActionsRepository = inject(GlobalOfflineActionsRepository);
  private readonly messageService = inject(MessageService);
  private readonly loggerService = inject(LoggerService);

  onStudysetCreatedOffline(studyset: Studyset): Promise<void> {
    return this.recordForStudyset(studyset, new StudysetCreatedOfflineAction(studyset));
  }
  onStudysetEditedOffline(studyset: Studyset): Promise<void> {
    return this.recordForStudyset(studyset, new StudysetEditedOfflineAction(studyset));
  }
  onStudysetDeletedOffline(studysetId: number): Promise<void> {
    return this.studysetOfflineActionsRepository.insertStudysetOfflineAction(
      studysetId,
      new StudysetDeletedOfflineAction(),
    );
  }
  onStudysetTimeslotCreated(feature: string, studysetId: number, start: Date, end: Date): Promise<void> {
    return this.studysetOfflineActionsRepository.insertStudysetOfflineAction(
      studysetId,
      new TimeslotCreatedOfflineAction(feature, start, end),
    );
  }

  onSubtopicCreatedOffline(subtopic: Studyset): Promise<void> {
    return this.recordForStudyset(subtopic, new SubtopicCreatedOfflineAction(subtopic.name));
  }
  onSubtopicEditedOffline(subtopic: Studyset): Promise<void> {
    return this.recordForStudyset(subtopic, new SubtopicEditedOfflineAction(subtopic.name));
  }
  onSubtopicDeletedOffline(subtopic: StudysetPlace): Promise<void> {
    return this.recordForStudyset(subtopic, new StudysetDeletedOfflineAction());
  }

  /** Tags belong to root studysets. */
  onTagCreatedOffline(studysetId: number, tagId: number, name: string, colorId: number): Promise<void> {
    return this.recordForStudyset({ id: studysetId }, new TagCreatedOfflineAction(tagId, name, colorId));
  }

  onFlashcardCreatedOffline(
    studyset: StudysetPlace,
    flashcardId: number,
    flashcard: OfflineFlashcardEdit,
  ): Promise<void> {
    return this.recordForFlashcard(studyset, flashcardId, new FlashcardCreatedOfflineAction(flashcardId, flashcard));
  }
  onFlashcardUpdatedOffline(studyset: StudysetPlace, flashcardId: number, edit: OfflineFlashcardEdit): Promise<void> {
    return this.recordForFlashcard(studyset, flashcardId, new FlashcardEditedOfflineAction(flashcardId, edit));
  }
  onFlashcardStateUpdatedOffline(studyset: StudysetPlace, flashcardId: number, newState: FeedbackState): Promise<void> {
    return this.recordForFlashcard(
      studyset,
      flashcardId,
      new FlashcardStateUpdatedOfflineAction(flashcardId, newState),
    );
  }
  onFlashcardTaggedOffline(studyset: StudysetPlace, flashcardId: number, tagIds: readonly number[]): Promise<void> {
    return this.recordForFlashcard(studyset, flashcardId, new FlashcardTaggedOfflineAction(flashcardId, tagIds));
  }
  onFlashcardDeletedOffline(studyset: StudysetPlace, flashcardId: number): Promise<void> {
    return this.recordForFlashcard(studyset, flashcardId, new FlashcardDeletedOfflineAction(flashcardId));
  }

  onUserUpdatedOffline(firstName: string, language: string): Promise<void> {
    return this.globalOfflineActionsRepository.insertGlobalOfflineAction(
      new UserUpdatedOfflineAction(firstName, language),
    );
  }
  onGlobalTimeslotCreated(feature: string, start: Date, end: Date): Promise<void> {
    return this.globalOfflineActionsRepository.insertGlobalOfflineAction(
      new TimeslotCreatedOfflineAction(feature, start, end),
    );
  }

  private async recordForStudyset(studyset: StudysetPlace, action: OfflineAction): Promise<void> {
    this.loggerService.debug(`${action.constructor.name}: studysetId ${studyset.id}`);
    const rootId = studyset.parentId || studyset.id;
    await this.studysetOfflineActionsRepository.insertStudysetOfflineAction(studyset.id, action, rootId);
    this.messageService.sendSyncEvent(new OfflineChangesEvent({ studysetId: rootId }));
  }

  private async recordForFlashcard(studyset: StudysetPlace, flashcardId: number, action: OfflineAction): Promise<void> {
    this.loggerService.debug(`${action.constructor.name}: studysetId ${studyset.id} flashcardId: ${flashcardId}`);
    await this.flashcardOfflineActionsRepository.insertFlashcardOfflineAction(studyset.id, flashcardId, action);
    this.messageService.sendSyncEvent(new OfflineChangesEvent({ studysetId: studyset.parentId || studyset.id }));
  }
}
