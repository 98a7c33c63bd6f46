/*
 * Runs the offline service and its repositories together on a database from `nodeSqlite`, so that
 * the SQL statements themselves are tested. `start` builds a new test bed with a signed-in user
 * before each test. The helpers look their service up at every call, because some tests call
 * `start` again and earlier instances would then belong to the old injector. Tests first put
 * studysets on the device with `keepOnDevice`, as creating and editing need a kept one, then fill
 * in cards with `keepCards` and compare cards, skeletons and waiting actions.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { Flashcard } from '@/models/flashcard';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { DatabaseService } from './database/database.service';
import { nodeSqlite } from './database/node-sqlite.testing';
import { Statement, sql } from './database/sql';
import { SqlOpener } from './database/sql-database';
import { keepOnDevice, provideDeviceDatabase, waitingActions } from './device-database.testing';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { FlashcardsOfflineService } from './flashcards-offline.service';
import { FlashcardsRepository } from './flashcards.repository';
import { OfflineActionType } from './offline-action';
import { OfflineActionsRepository } from './offline-actions.repository';

/**
 * SUBTOPIC hangs below ROOT by its `parentId`, so skeleton queries for 4 also find cards mapped to
 * 8. OTHER gets no parent here and serves as a second holder and as the target of a move.
 */
const ROOT = StudysetFactory.create({ id: 4 });
const SUBTOPIC = StudysetFactory.create({ id: 8, parentId: 4 });
const OTHER = StudysetFactory.create({ id: 5 });

/**
 * Solution, hints and images are empty, so creating this card records one action and no patch. The
 * last test counts on that.
 */
const newFlashcard: FlashcardEditData = {
  questionHtml: '<p>Why?</p>',
  answerFlashcardEntries: [{ text: 'Because', isCorrect: true }],
  sharedState: 0,
  flashcardImages: [],
  tagIds: [4],
  solution: '',
  hints: [],
};
const card = (id: number, fields: Partial<Flashcard> = {}) =>
  FlashcardFactory.create({ id, studysetIds: [4], ...fields });

/**
 * Passing an opener that was used before starts the app again on the data it left behind.
 */
function start(opener: SqlOpener = nodeSqlite()): void {
  TestBed.resetTestingModule().configureTestingModule({
    providers: [provideStore({ [userFeature.name]: userFeature.reducer }), provideDeviceDatabase(opener)],
  });
  // New cards get this id as their creator, and the selection lets only cards of the signed-in
  // user through.
  TestBed.inject(AuthStore).setAuthData({ id: 1, token: 't' });
  TestBed.inject(UserStoreFacade).setUser(User.fromJson({ id: 1, user: {}, settings: {}, testgroups: [] }));
}

const service = () => TestBed.inject(FlashcardsOfflineService);
const repository = () => TestBed.inject(FlashcardsRepository);
const write = (...statements: readonly Statement[]) => TestBed.inject(DatabaseService).sqlBatch(statements);
/**
 * Sees only cards mapped directly to the studyset, while `skeletonIds` also takes in those of its
 * subtopics.
 */
const idsIn = (studysetId: number) => repository().getExistingSortedPrimaryKeys(studysetId);
const skeletonIds = async (studysetId: number) =>
  (await TestBed.inject(FlashcardSkeletonsRepository).getFlashcardSkeletons(studysetId)).map((one) => one.flashcardId);

/** As a synchronisation brings them. */
async function keepCards(studysetId: number, ...cards: readonly Flashcard[]): Promise<void> {
  const skeletons = cards.map((one) => FlashcardSkeletonFactory.fromFlashcard(one));
  // Cards go in before skeletons, because a skeleton whose card has no row yet would be skipped.
  await write(
    ...repository().insertItems(studysetId, cards),
    ...TestBed.inject(FlashcardSkeletonsRepository).insertItems(skeletons),
  );
}

beforeEach(() => start());
afterEach(() => TestBed.inject(AuthStore).setAuthData(undefined));

it('makes cards without a connection that can be found at once and wait for the synchronisation of the root', async () => {
  await keepOnDevice(ROOT, SUBTOPIC);
  const announcedIds: number[] = [];
  TestBed.inject(MessageService)
    .onSyncEvent()
    .subscribe(({ data }) => announcedIds.push(data.studysetId));
  // At the same time, as after two quick taps
  const created = await Promise.all([1, 2].map(() => service().createFlashcard(SUBTOPIC, newFlashcard)));
  // Each id is drawn inside the transaction that stores its card, so the second creation already
  // sees the first and counts on downwards.
  expect(created.map(({ id }) => id)).toEqual([-1, -2]);
  // The cards are mapped to 8 but searched from 4. Their text runs question and answer together
  // without tags, and both sides are compared in lower case, so "WHY?bec" matches across the
  // border of the two.
  const found = await service().getSelectionInfosForOwnFlashcards(4, {
    feedbackStateFilter: { [-1]: true },
    filterTagIds: [4],
    searchString: 'WHY?bec',
  } as never);
  // Without a comparator `sort` compares as text, which puts -1 before -2.
  expect(found.map(({ flashcardId }) => flashcardId).sort()).toEqual([-1, -2]);
  // One announcement for each creation, and for the root 4, although the actions themselves are
  // stored under the subtopic 8.
  expect(announcedIds).toEqual([4, 4]);
  const [action] = await TestBed.inject(OfflineActionsRepository).getForStudysets([8]);
  expect(action).toMatchObject({
    type: OfflineActionType.FLASHCARD_CREATED,
    json: { flashcard_id: -1, answer_entries: [{ text: 'Because', is_correct: true }], tag_ids: [4] },
  });
});

it('keeps hints and explanation, which the synchronisation has no keys for, and records them for an ordinary edit', async () => {
  await keepOnDevice(ROOT);
  await keepCards(4, card(7, { solution: 'old' }));
  const [stored] = await service().getFlashcardsByIds(4, [7]);
  const edit = { ...newFlashcard, hints: ['Think'], solution: 'new' };
  await service().updateFlashcard(ROOT, stored as Flashcard, edit);
  // `stored` is out of date by now, as it still has the old solution. The edit must survive all
  // the same, since changes are merged into the row and not into the object passed in.
  await service().updateFlashcardTags(ROOT, stored as Flashcard, [9]);
  expect(await service().getFlashcardsByIds(4, [7])).toMatchObject([
    { hints: ['Think'], solution: 'new', tagIds: [9] },
  ]);
  const actions = await TestBed.inject(OfflineActionsRepository).getForStudysets([4]);
  // The first two come from `updateFlashcard`, which adds a patch because solution and hints
  // differ from the stored card. The third comes from the change of tags.
  expect(actions.map(({ type }) => type)).toEqual([203, 205, 202]);
  expect(actions[1]?.json).toEqual({
    flashcard_id: 7,
    body: { hint_html: ['Think'], solution_html: 'new', flashcard_image_ids: [] },
  });
  expect(await skeletonIds(4)).toEqual([7]);
});

it('prefers what was changed here to an answer that does not know it yet, also in the rows', async () => {
  await keepOnDevice(ROOT);
  await keepCards(4, card(1), card(2), card(3));
  await service().updateFlashcardState(ROOT, card(1), 2);
  await service().bulkDelete(ROOT, [2]);
  const answer = [1, 2, 3].map((id) => card(id, { state: 0, solution: 'from the server' }));
  // Card 1 has a waiting action and a row, so the device's state 2 wins over 0. Card 2 has an
  // action but no row left and drops out. Card 3 has no action and passes as it was sent.
  const shown = await service().completeFlashcards(4, answer);
  expect(shown.map(({ id, state }) => [id, state])).toEqual([
    [1, 2],
    [3, 0],
  ]);
  // The same preference when rows are written: the waiting change of card 1 blocks the
  // overwriting, while card 3 takes the server's solution.
  await keepCards(4, ...answer.slice(0, 1), ...answer.slice(2));
  expect(await repository().getFlashcardsByIds([1, 3])).toMatchObject([{ state: 2 }, { solution: 'from the server' }]);
});

it('takes a card off the device only with the last studyset that holds it, and its skeleton and images with it', async () => {
  await keepOnDevice(ROOT, OTHER);
  await keepCards(4, card(1), card(2));
  await keepCards(5, card(1));
  const remove = (studysetId: number) =>
    TestBed.inject(DatabaseService).transaction((transaction) => {
      // The mappings have to go first, since `deleteUnmappedItems` finds its cards by their having
      // none.
      transaction.write(
        sql`INSERT OR IGNORE INTO flashcard_image_file_info VALUES (30, 2, '{"flashcard_image_id":30}')`,
        repository().deleteMappings({ studysetIds: [studysetId] }),
      );
      return repository().deleteUnmappedItems(transaction);
    });
  // Card 2 was only in studyset 4, so it goes and its image is handed back. Card 1 stays because 5
  // still holds it.
  expect(await remove(4)).toMatchObject([{ flashcardImageId: 30 }]);
  expect([await idsIn(5), await skeletonIds(5)]).toEqual([[1], [1]]);
  expect(await repository().getFlashcardsByIds([1, 2])).toHaveLength(1);
});

it('deletes, moves and writes thousands of cards in a few calls', async () => {
  const opener = nodeSqlite();
  let callCount = 0;
  start({
    ...opener,
    // Wraps the driver so that each `run` is counted, however many statements it carries.
    async open(name) {
      const driver = await opener.open(name);
      return { ...driver, run: (statements) => (callCount++, driver.run(statements)) };
    },
  });
  await keepOnDevice(ROOT, OTHER);
  const counted = async (work: () => Promise<unknown>) => {
    callCount = 0;
    await work();
    return callCount;
  };
  const cards = Array.from({ length: 10_000 }, (_, i) => card(i + 1));
  const ids = cards.map(({ id }) => id);
  expect(await counted(() => keepCards(4, ...cards))).toBeLessThan(40);
  expect(await counted(() => service().mirrorMove(4, 5, ids.slice(0, 4000)))).toBeLessThan(5);
  expect(await idsIn(5)).toHaveLength(4000);
  expect(await counted(() => service().bulkDelete(ROOT, ids.slice(4000, 8000)))).toBeLessThan(5);
  // Of 10,000 cards 4,000 were moved and 4,000 deleted, which leaves 8001 to 10000.
  expect(await idsIn(4)).toHaveLength(2000);
  // Only the deletions wait to be sent; a mirrored move records nothing.
  expect(await waitingActions()).toHaveLength(4000);
});

it('has a new card whole or not at all, wherever the phone closes the app', async () => {
  const counts: number[] = [];
  // Each round lets one more call through before the kill, until a round ends with the card
  // stored.
  for (let callCount = 0; counts.at(-1) !== 1; callCount++) {
    const opener = nodeSqlite();
    start(opener);
    await keepOnDevice(ROOT);
    // The race lets the test go on even if the creation never settles once the database is gone.
    await Promise.race([opener.killAfter(callCount), service().createFlashcard(ROOT, newFlashcard)]);
    opener.kill();
    start(opener);
    const ids = await idsIn(4);
    // Either all three are empty, or card, skeleton and creating action are there for the same id.
    expect([await skeletonIds(4), await waitingActions()]).toEqual([ids, ids.map((id) => [200, id])]);
    counts.push(ids.length);
  }
  // Makes sure that several moments before the card was complete were really tried.
  expect(counts.length).toBeGreaterThan(3);
});
