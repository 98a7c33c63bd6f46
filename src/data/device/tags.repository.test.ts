/*
 * Fills a device database with a root studyset, its subtopic and two cards of the subtopic, then
 * reads the tags back through the repository. The tags are stored under root 4 and the cards under
 * 8, so a result for 8 has to bring both together.
 */
import { TestBed } from '@angular/core/testing';
import { FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { DatabaseService } from './database/database.service';
import { keepOnDevice, provideDeviceDatabase, waitingActions } from './device-database.testing';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { FlashcardsRepository } from './flashcards.repository';
import { TagsRepository } from './tags.repository';

it('gives a subtopic the tags of its root studyset, and counts how many of its own cards carry each', async () => {
  TestBed.configureTestingModule({
    providers: [provideDeviceDatabase()],
  });
  const root = StudysetFactory.create({ id: 4 });
  const subtopic = StudysetFactory.create({ id: 8, parentId: 4 });
  await keepOnDevice(root, subtopic);
  const repository = TestBed.inject(TagsRepository);
  const cards = [[1, 2], [2]].map((tagIds, i) => FlashcardFactory.create({ id: i + 1, tagIds }));
  // Only the first card has a tag put on by the community, tag 3, which has to count like the
  // card's own.
  const skeletons = cards.map((card, i) => ({
    ...FlashcardSkeletonFactory.fromFlashcard(card),
    communityAppliedTagIds: i ? [] : [3],
  }));
  // The stored count of 99 must not come through, since getTags counts afresh.
  await TestBed.inject(DatabaseService).sqlBatch([
    ...TestBed.inject(FlashcardsRepository).insertItems(8, cards),
    ...TestBed.inject(FlashcardSkeletonsRepository).insertItems(skeletons),
    repository.insertItems(
      4,
      [1, 2, 3, 5].map((id) => ({ id, name: `Tag ${id}`, colorId: 0, flashcardCount: 99 })),
    ),
  ]);
  const created = await repository.createTagOffline('New', 2, 4);
  expect(await waitingActions()).toEqual([[120, 4, 4]]);

  const { allParentTags, studysetTags } = await repository.getTags(subtopic);
  const counts = (tags: typeof studysetTags) => Object.fromEntries(tags.map((tag) => [tag.id, tag.flashcardCount]));
  // Tag 2 is on both cards, 1 and 3 on the first only. Tag 5 and the new one are on neither, so
  // they show up only among the tags of the root.
  expect(counts(studysetTags)).toEqual({ 1: 1, 2: 2, 3: 1 });
  expect(counts(allParentTags)).toEqual({ 1: 1, 2: 2, 3: 1, 5: 0, [created.id]: 0 });
  expect((await repository.getTags(root)).allParentTags).toHaveLength(5);
});
