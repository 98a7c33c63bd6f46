import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Flashcard } from '@/models/flashcard';
import { FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { userFeature } from '@/data/store/user/user.slice';
import { DatabaseService } from './database/database.service';
import { provideDeviceDatabase, waitingActions } from './device-database.testing';
import { FlashcardsOfflineService } from './flashcards-offline.service';
import { FlashcardsRepository } from './flashcards.repository';
import { OfflineActionsRepository } from './offline-actions.repository';
import { StudysetContentService } from './studyset-content.service';
import { StudysetsOfflineService } from './studysets-offline.service';

const newFlashcard = {
  questionHtml: 'Q',
  answerFlashcardEntries: [],
  sharedState: 0,
  flashcardImages: [],
  tagIds: [],
  solution: '',
  hints: [],
} as const;
const card = (id: number): Flashcard => FlashcardFactory.create({ id });
const contentOf = (studyset: Studyset, ids: readonly number[], deletedFlashcardIds: readonly number[] = []) => {
  const flashcards = ids.map(card);
  const flashcardSkeletons = flashcards.map((one) => FlashcardSkeletonFactory.fromFlashcard(one));
  return { studyset, flashcards, flashcardSkeletons, deletedFlashcardIds };
};

const service = () => TestBed.inject(StudysetContentService);
const flashcards = () => TestBed.inject(FlashcardsOfflineService);
const idsIn = (id: number) => TestBed.inject(FlashcardsRepository).getExistingSortedPrimaryKeys(id);

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideStore({ [userFeature.name]: userFeature.reducer }), provideDeviceDatabase()],
  });
});

it('keeps a card that has moved from a subtopic to its root, whichever of the two comes first', async () => {
  const root = StudysetFactory.create({ id: 4 });
  const subtopic = StudysetFactory.create({ id: 8, parentId: 4 });
  await service().keep(contentOf(root, []));
  await service().keep(contentOf(subtopic, [1, 2]));
  await service().keep(contentOf(root, [1, 1]));
  await service().keep(contentOf(subtopic, [], [1, 2]));
  expect([await idsIn(4), await idsIn(8)]).toEqual([[1], []]);
  expect(await TestBed.inject(FlashcardsRepository).getFlashcardsByIds([1, 2])).toHaveLength(1);
});

it('goes on under the server’s id with what was done in a new studyset after the request', async () => {
  const made = await TestBed.inject(StudysetsOfflineService).createStudyset({
    name: 'New',
    colorId: 0,
    isShared: false,
  });
  await flashcards().createFlashcard(made, newFlashcard);
  const actions = TestBed.inject(OfflineActionsRepository);
  const newestId = (await actions.getForStudysets([made.id])).at(-1)?.id;
  // While the answer is on its way
  await flashcards().createFlashcard(made, newFlashcard);
  const subtopic = await TestBed.inject(StudysetsOfflineService).createSubtopic(made.id, 'Late');

  await service().keep(contentOf(StudysetFactory.create({ id: 40 }), [7]), {
    before: actions.deleteForStudysets([made.id], newestId),
  });
  await service().replaceStudysetId(made.id, 40);
  expect(await service().deleteSentItems()).toEqual([made.id]);

  expect(await idsIn(40)).toEqual([-2, 7]);
  expect(await flashcards().getFlashcardsByIds(40, [-2])).toMatchObject([{ studysetIds: [40] }]);
  expect(await TestBed.inject(StudysetsOfflineService).getSubtopics(40)).toMatchObject([{ id: -2, parentId: 40 }]);
  expect(await waitingActions()).toEqual([
    [200, -2],
    [110, subtopic.id, 40],
  ]);
  expect(await TestBed.inject(DatabaseService).executeSql(['PRAGMA foreign_key_check', []])).toEqual([]);
});
