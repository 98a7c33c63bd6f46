import { ExistingProvider } from '@angular/core';
import { CrossTableQueryService } from './cross-table-query.service';
import { FlashcardImageRepository } from './flashcard-image.repository';
import { FlashcardOfflineActionsRepository } from './flashcard-offline-actions.repository';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { FlashcardsRepository } from './flashcards.repository';
import { GlobalOfflineActionsRepository } from './global-offline-actions.repository';
import { InMemoryCrossTableQueryService } from './in-memory-cross-table-query.service';
import { InMemoryFlashcardImageRepository } from './in-memory-flashcard-image.repository';
import { InMemoryFlashcardSkeletonsRepository } from './in-memory-flashcard-skeletons.repository';
import { InMemoryFlashcardsRepository } from './in-memory-flashcards.repository';
import {
  InMemoryFlashcardOfflineActionsRepository,
  InMemoryGlobalOfflineActionsRepository,
  InMemoryStudysetOfflineActionsRepository,
} from './in-memory-offline-actions.repositories';
import { InMemoryMaintopicsRepository } from './in-memory-maintopics.repository';
import { InMemoryOfflineStudysetsRepository } from './in-memory-offline-studysets.repository';
import { InMemoryStudygroupsRepository } from './in-memory-studygroups.repository';
import { InMemoryStudysetsRepository } from './in-memory-studysets.repository';
import { InMemoryTagsRepository } from './in-memory-tags.repository';
import { InMemoryUserRepository } from './in-memory-user.repository';
import { MaintopicsRepository } from './maintopics.repository';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { StudygroupsRepository } from './studygroups.repository';
import { StudysetOfflineActionsRepository } from './studyset-offline-actions.repository';
import { StudysetsRepository } from './studysets.repository';
import { TagsRepository } from './tags.repository';
import { UserRepository } from './user.repository';

/** Everything that the device keeps, in memory: for tests, and for the app until its database stands. */
export const inMemoryRepositories: ExistingProvider[] = [
  { provide: CrossTableQueryService, useExisting: InMemoryCrossTableQueryService },
  { provide: FlashcardImageRepository, useExisting: InMemoryFlashcardImageRepository },
  { provide: FlashcardOfflineActionsRepository, useExisting: InMemoryFlashcardOfflineActionsRepository },
  { provide: FlashcardSkeletonsRepository, useExisting: InMemoryFlashcardSkeletonsRepository },
  { provide: FlashcardsRepository, useExisting: InMemoryFlashcardsRepository },
  { provide: GlobalOfflineActionsRepository, useExisting: InMemoryGlobalOfflineActionsRepository },
  { provide: MaintopicsRepository, useExisting: InMemoryMaintopicsRepository },
  { provide: OfflineStudysetsRepository, useExisting: InMemoryOfflineStudysetsRepository },
  { provide: StudygroupsRepository, useExisting: InMemoryStudygroupsRepository },
  { provide: StudysetOfflineActionsRepository, useExisting: InMemoryStudysetOfflineActionsRepository },
  { provide: StudysetsRepository, useExisting: InMemoryStudysetsRepository },
  { provide: TagsRepository, useExisting: InMemoryTagsRepository },
  { provide: UserRepository, useExisting: InMemoryUserRepository },
];
