/*
 * Lets `StudysetContentService` take over two answers in a row, to see that a card which leaves a
 * subtopic is not lost when the same answer puts it into the root. Both go through `takeOver`,
 * each in a transaction of its own, on a database that already has the root.
 */
import { TestBed } from '@angular/core/testing';
import { Flashcard } from '@/models/flashcard';
import { FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { DatabaseService } from './database/database.service';
import { keepOnDevice, provideDeviceDatabase } from './device-database.testing';
import { FlashcardsRepository } from './flashcards.repository';
import { StudysetContent, StudysetContentService } from './studyset-content.service';

const card = (id: number): Flashcard => FlashcardFactory.create({ id });
function contentOf(
  studyset: Studyset,
  ids: readonly number[],
  deletedFlashcardIds: readonly number[] = [],
): StudysetContent {
  const flashcards = ids.map(card);
  const flashcardSkeletons = flashcards.map((one) => FlashcardSkeletonFactory.fromFlashcard(one));
  return { studyset, previousId: studyset.id, flashcards, flashcardSkeletons, deletedFlashcardIds };
}

it('keeps a card that has moved from a subtopic to its root', async () => {
  TestBed.configureTestingModule({ providers: [provideDeviceDatabase()] });
  const root = StudysetFactory.create({ id: 4 });
  const subtopic = StudysetFactory.create({ id: 8, parentId: 4 });
  // `takeOver` gives up when it cannot find the studyset, and with `isSwitchedOn` false it writes
  // content only for one that is kept already.
  await keepOnDevice(root);
  const takeOver = (...contents: readonly StudysetContent[]) =>
    TestBed.inject(DatabaseService).transaction((transaction) =>
      TestBed.inject(StudysetContentService).takeOver(transaction, {
        requestedId: 4,
        studyset: root,
        contents,
        deletedSubtopicIds: [],
        sentActions: [],
        isSwitchedOn: false,
        isWhole: true,
      }),
    );
  await takeOver(contentOf(root, []), contentOf(subtopic, [1, 2]));
  // The server can name a card as new and as changed
  await takeOver(contentOf(root, [1, 1]), contentOf(subtopic, [], [1, 2]));
  const repository = TestBed.inject(FlashcardsRepository);
  const idsIn = (id: number) => repository.getExistingSortedPrimaryKeys(id);
  // Card 1 is in the root once, though named twice. The subtopic's deletion took only its own
  // mappings, so card 2 has none left and is gone: of two ids one card is found.
  expect([await idsIn(4), await idsIn(8)]).toEqual([[1], []]);
  expect(await repository.getFlashcardsByIds([1, 2])).toHaveLength(1);
});
