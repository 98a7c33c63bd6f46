/*
 * Runs the synchronization end to end, with the app on an SQLite database through Node on one side
 * and a development backend reached over HTTP on the other. A test puts a studyset or a user on
 * both sides, changes something offline, elsewhere or while a request is running, synchronizes,
 * and compares what either side then holds. Studysets are compared as a Library, which contains
 * names and states but no ids, so it doesn't matter that ids change when the server hands out its
 * own. The backend is shared by the whole run, while phone and account are new for each test.
 * Services can be injected only after start, which rebuilds the testing module.
 */
import { provideHttpClient, withFetch } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { appStateFeature } from '@/core/app-state/app-state.slice';
import { AuthStore } from '@/core/auth/auth.store';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { Json } from '@/core/util/key-mapping';
import { Flashcard } from '@/models/flashcard';
import { FlashcardEditData } from '@/models/flashcard-edit';
import { Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { Tag } from '@/models/tag';
import { User } from '@/models/user';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { DatabaseService } from '@/data/device/database/database.service';
import { sql } from '@/data/device/database/sql';
import { NodeSqlite, nodeSqlite } from '@/data/device/database/node-sqlite.testing';
import { provideDeviceDatabase, waitingActions } from '@/data/device/device-database.testing';
import { FlashcardImageRepository } from '@/data/device/flashcard-image.repository';
import { FlashcardsOfflineService } from '@/data/device/flashcards-offline.service';
import { FlashcardsRepository } from '@/data/device/flashcards.repository';
import { LastSyncRepository } from '@/data/device/last-sync.repository';
import { OfflineActionsService } from '@/data/device/offline-actions.service';
import { StudysetsOfflineService } from '@/data/device/studysets-offline.service';
import { SyncDataDeletionService } from '@/data/device/sync-data-deletion.service';
import { TagsRepository } from '@/data/device/tags.repository';
import { UserOfflineService } from '@/data/device/user-offline.service';
import { DevelopmentBackend, TestAccount } from './development-backend.testing';
import { GlobalSynchronizationService } from './global-synchronization.service';
import { readStudysetAnswer } from './studyset-answer';
import { StudysetSynchronizationService } from './studyset-synchronization.service';

/**
 * Set by the hooks below. The loop over closing times replaces account within a test, so helpers
 * read the variable at the time of the call and must not keep a copy.
 */
let backend: DevelopmentBackend;
let phone: FakePhone;
let account: TestAccount;

beforeAll(async () => (backend = await DevelopmentBackend.start()));
afterAll(() => backend.stop());
beforeEach(async () => {
  phone = new FakePhone();
  // Failure rules and recorded calls are looked up by account, so a new one keeps a test from
  // seeing what an earlier test has set or sent.
  account = await backend.createAccount();
});
// The logout test leaves HAS_DATA_OF_FORMER_USER in it, which must not reach the next test.
afterEach(() => localStorage.clear());

/** The app, newly opened. */
function start(opener: NodeSqlite): void {
  // Throws away all services with what they hold in memory. Calling it again with the same opener
  // is therefore a restart of the app: only the database, the phone and localStorage carry over.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      provideStore(
        Object.fromEntries(
          [appStateFeature, userFeature, studysetsFeature].map(({ name, reducer }) => [name, reducer]),
        ) as never,
      ),
      provideDeviceDatabase(opener),
      phone.providers,
      provideHttpClient(withFetch()),
      {
        provide: EnvironmentBase,
        useValue: { ...environment, BASE_URL: backend.apiAddress, LOGGER: { LEVEL: 'error' } },
      },
    ],
  });
  // Has to come after the configuration, since the first inject creates the module and it can't be
  // configured any more from then on.
  TestBed.inject(AuthStore).setAuthData(account as never);
}

/**
 * Functions and not constants, because each start makes new services. An instance kept from before
 * a restart would still belong to the app that was closed.
 */
const sync = () => TestBed.inject(StudysetSynchronizationService);
const studysets = () => TestBed.inject(StudysetsOfflineService);
const flashcards = () => TestBed.inject(FlashcardsOfflineService);
/**
 * What is given in more wins over the defaults, as it is spread last.
 */
const newCard = (text: string, more: Partial<FlashcardEditData> = {}): FlashcardEditData => ({
  questionHtml: text,
  answerFlashcardEntries: [{ text: 'Yes', isCorrect: true }],
  sharedState: 0,
  flashcardImages: [],
  tagIds: [],
  solution: '',
  hints: [],
  ...more,
});

/** What somebody sees of a studyset: by the name of each place its cards, with what was done to them. */
type Library = Readonly<Record<string, readonly string[]>>;

/**
 * Puts a card into one line: text, tags with #, hints with ?, then the state. A card New with the
 * tag Exam, the hint Think and state 2 becomes "New #Exam ?Think 2". A tag id that is missing from
 * tags gives "#undefined", so a lost tag makes the comparison fail instead of passing unseen.
 */
function describeCard({ questionFlashcardEntry, tagIds, state, hints }: Flashcard, tags: readonly Tag[]): string {
  const names = tagIds.map((id) => tags.find((tag) => tag.id === id)?.name);
  return [
    questionFlashcardEntry.text,
    ...names.map((name) => `#${name}`),
    ...hints.map((hint) => `?${hint}`),
    state,
  ].join(' ');
}

/**
 * Asks the backend directly for the full content, past the database of the app, so a mistake on
 * the device can't hide here. Places are keyed by name, so names within one studyset have to
 * differ in a test.
 */
async function onServer(id: number): Promise<Library> {
  const { studyset } = await backend.ask<{ studyset: Json }>(
    account,
    `users/${account.id}/synchronize/?process_only=false&full_sync=true`,
    { method: 'POST', version: '3.0', body: { last_sync: 0, studyset_id: id } },
  );
  // The tags of the first place serve the cards of the other places too. If the answer has no
  // content the result is an empty object.
  const { contents } = readStudysetAnswer(studyset, { hasContent: true });
  const tags = contents[0]?.tags ?? [];
  return Object.fromEntries(
    contents.map(({ studyset: { name }, flashcards: cards }) => [
      name,
      cards.map((card) => describeCard(card, tags)).sort(),
    ]),
  );
}

/**
 * Reads the same form from the database of the device. The id must be one the device knows at that
 * moment, which after a sync is the one from the server.
 */
async function onDevice(id: number): Promise<Library> {
  const repository = TestBed.inject(FlashcardsRepository);
  const root = await studysets().getStudyset(id);
  const { allParentTags: tags } = await TestBed.inject(TagsRepository).getTags(root);
  // The root is a place like its subtopics and has cards of its own, so it is put in front of
  // them.
  const places = [root, ...(await studysets().getSubtopics(id))];
  const lists = places.map(async ({ id: place, name }) => {
    const cards = await repository.getFlashcardsByIds(await repository.getExistingSortedPrimaryKeys(place));
    // Sorted here and in onServer, so that the order in which either side gives its cards plays no
    // part in the comparison.
    return [name, cards.map((card) => describeCard(card, tags)).sort()];
  });
  return Object.fromEntries(await Promise.all(lists));
}

/**
 * More than a look at the server: the list also goes through mirrorStudysets, which brings it to
 * the device.
 */
async function fetchList(): Promise<readonly Studyset[]> {
  return studysets().mirrorStudysets(Studyset.listFromJson(await backend.ask(account, 'studysets/')));
}

/** A studyset with a subtopic, on a phone that keeps it. */
async function keepBiology(opener: NodeSqlite): Promise<{ root: Studyset; cells: Studyset }> {
  // The part before the bar is the question, and the only part of the text that shows up in a
  // Library.
  const id = await backend.addStudyset(account, {
    name: 'Biology',
    cards: ['Cell | small', 'Gene | tiny', 'Virus | tiny'],
  });
  const body = { name: 'Cells', parent_studyset_id: id };
  const cells = Studyset.fromJson(await backend.ask(account, 'studysets/', { method: 'POST', body }));
  start(opener);
  // Must come before the sync. An id that has no studyset on the device and was not deleted there
  // is treated as a leftover, and its data is removed instead of fetched.
  await fetchList();
  await sync().synchronizeStudyset(id, { manualSync: true });
  // Read again from the device, so that tests work with the studyset as the sync has left it.
  return { root: await studysets().getStudyset(id), cells };
}

/** All that can be done without a connection. */
async function workOffline(root: Studyset, cells: Studyset): Promise<void> {
  // The names in the next statement rely on the sorted keys giving the cards in the order in which
  // keepBiology has listed them.
  const cards = await TestBed.inject(FlashcardsRepository).getExistingSortedPrimaryKeys(root.id);
  const [cell, gene, virus] = (await flashcards().getFlashcardsByIds(root.id, cards)) as [
    Flashcard,
    Flashcard,
    Flashcard,
  ];
  // Made first, because the cards below refer to it by the id it has on the device. That reference
  // has to hold when the server gives the tag another id.
  const tag = await TestBed.inject(TagsRepository).createTagOffline('Exam', 2, root.id);
  const made = await flashcards().createFlashcard(root, newCard('New', { tagIds: [tag.id], hints: ['Think'] }));
  // Learned before the server has heard of the card, so creation and state both wait for the same
  // sync.
  await flashcards().updateFlashcardState(root, made, 2);
  await flashcards().updateFlashcard(root, cell, newCard('Cells', { hints: ['Look'] }));
  // Two states for one card, 0 and then 1. The later one must win, which is why Gene ends with 1.
  await flashcards().updateFlashcardState(root, gene, 0);
  // The server takes what is said twice of one moment for one
  await new Promise((resolve) => setTimeout(resolve, 2));
  await flashcards().updateFlashcardState(root, gene, 1);
  await flashcards().bulkDelete(root, [virus.id]);
  await flashcards().createFlashcard(cells, newCard('Nucleus', { tagIds: [tag.id] }));
  // A place known only to the device, with a card in it. The card must end up in the subtopic that
  // the server creates.
  const subtopic = await studysets().createSubtopic(root.id, 'Plants');
  await flashcards().createFlashcard(subtopic, newCard('Leaf'));
}

/**
 * The outcome of workOffline: Cell is now Cells with a hint, Gene has the second of its two
 * states, Virus is gone, and New has the state set after its creation. Cards that were never given
 * a state show -1. Lists are in sorted order, as both readers sort.
 */
const AFTER_WORK: Library = {
  Biology: ['Cells ?Look -1', 'Gene 1', 'New #Exam ?Think 2'],
  Cells: ['Nucleus #Exam -1'],
  Plants: ['Leaf -1'],
};

/**
 * Needs the id of the server. Whole lists are compared, so a card that was created twice fails as
 * surely as one that is missing. With no actions waiting, a further sync has nothing left to
 * repeat.
 */
async function expectEverywhere(id: number, library: Library): Promise<void> {
  expect(await onServer(id)).toEqual(library);
  expect(await onDevice(id)).toEqual(library);
  expect(await waitingActions()).toEqual([]);
}

it('tells the server once what was done without a connection, and has it back under ids of the server', async () => {
  const { root, cells } = await keepBiology(nodeSqlite());
  await workOffline(root, cells);
  await sync().synchronizeAllStudysets();
  await expectEverywhere(root.id, AFTER_WORK);
});

// Each round lets the app make one more database call than the last before it is closed, so that
// every gap between two calls gets its turn. The loop ends with the first round in which the sync
// finishes before it is cut off.
it('loses nothing and doubles nothing, wherever the phone closes the app', async () => {
  let isDone = false;
  for (let callCount = 0; !isDone; callCount++) {
    // Each round needs its own account, or the Biology of the round before would still be on the
    // server.
    account = await backend.createAccount();
    const opener = nodeSqlite();
    const { root, cells } = await keepBiology(opener);
    await workOffline(root, cells);
    const killed = opener.killAfter(callCount).then(() => false);
    // Whichever comes first decides: false when the app was closed, true when the sync got
    // through. The race avoids waiting for a sync that has lost its database and may not settle.
    isDone = await Promise.race([
      killed,
      sync()
        .synchronizeAllStudysets()
        .then(() => true),
    ]);
    // Closes the app in the last round too, where the sync was faster, so that every round goes on
    // with a restart.
    opener.kill();

    // The same opener, so the new app finds what the closed one had written up to that point.
    start(opener);
    await sync().synchronizeAllStudysets();
    await expectEverywhere(root.id, AFTER_WORK);
  }
});

// Two failures that look alike to the phone. With status 500 the server has done nothing; with
// takesEffect it has done everything and only the answer is missing. Sending again must be right
// for both, so the second case shows that nothing is created twice.
it.each([
  ['before it has heard of the changes', { status: 500 }],
  ['when its answer is lost', { status: 0, takesEffect: true }],
])('sends everything again when the server fails %s', async (_, failure) => {
  const { root, cells } = await keepBiology(nodeSqlite());
  await workOffline(root, cells);
  await backend.addRule({ path: 'users/:id/synchronize/', token: account.token, times: 1, ...failure });
  // Does not reject, since a failure of one studyset is caught and only shows in the returned
  // boolean. The rule counts for one request, so the next run gets through.
  await sync().synchronizeAllStudysets();
  // After the failure the work is still complete on the device, though it isn't confirmed yet.
  expect(await onDevice(root.id)).toEqual(AFTER_WORK);
  await sync().synchronizeAllStudysets();
  await expectEverywhere(root.id, AFTER_WORK);
});

// The server has created the three cards, but the phone knows them only under its own ids when it
// deletes them. It has to remember the deletions until it learns the ids of the server, and across
// two restarts, so memory alone isn't enough.
it('deletes on the server, too, what was made here and deleted after an answer was lost', async () => {
  const opener = nodeSqlite();
  const { root, cells } = await keepBiology(opener);
  const made = [
    await flashcards().createFlashcard(root, newCard('Wrong')),
    await flashcards().createFlashcard(root, newCard('Late', { hints: ['Look'] })),
  ];
  // Has the same text as a card in the root, so text alone doesn't tell which place it belongs to.
  const inSubtopic = await flashcards().createFlashcard(cells, newCard('Wrong'));
  const path = 'users/:id/synchronize/';
  await backend.addRule({ path, token: account.token, times: 1, status: 0, takesEffect: true });
  await sync().synchronizeAllStudysets();
  opener.kill();
  start(opener);
  await flashcards().bulkDelete(
    root,
    made.map(({ id }) => id),
  );
  await flashcards().bulkDelete(cells, [inSubtopic.id]);
  opener.kill();
  start(opener);
  // Not under the id of one that the server has heard of
  await flashcards().createFlashcard(root, newCard('Right'));
  await sync().synchronizeAllStudysets();
  // Wrong and Late are gone from both places, while Right, made after the deletions, has survived.
  await expectEverywhere(root.id, { Biology: ['Cell -1', 'Gene -1', 'Right -1', 'Virus -1'], Cells: [] });
});

// The same case for whole places: Trip is a studyset of its own, Plants a subtopic in one that the
// server has known before.
it('deletes on the server, too, studysets and subtopics that were made here and deleted after an answer was lost', async () => {
  const opener = nodeSqlite();
  const { root } = await keepBiology(opener);
  const trip = await studysets().createStudyset({ name: 'Trip', colorId: 1, isShared: false });
  await flashcards().createFlashcard(trip, newCard('Tower'));
  const plants = await studysets().createSubtopic(root.id, 'Plants');
  const path = 'users/:id/synchronize/';
  // Twice, because Trip and Biology are synchronized one after the other and the answers to both
  // have to get lost.
  await backend.addRule({ path, token: account.token, times: 2, status: 0, takesEffect: true });
  await sync().synchronizeAllStudysets();
  for (const studyset of [trip, plants]) await studysets().deleteStudyset(studyset);
  opener.kill();
  start(opener);
  // Trip is still in the list although it was deleted on the phone, which proves that the lost
  // request took effect. Plants would not show here, as it is a subtopic.
  expect((await fetchList()).map(({ name }) => name).sort()).toEqual(['Biology', 'Trip']);
  // The first run hears under which ids the server has them
  expect([await sync().synchronizeAllStudysets(), await sync().synchronizeAllStudysets()]).toEqual([false, true]);
  expect((await fetchList()).map(({ name }) => name)).toEqual(['Biology']);
  expect(Object.keys(await onServer(root.id))).toEqual(['Biology', 'Cells']);
  expect(await waitingActions()).toEqual([]);
});

// Three cards with the same text, of which the first has a hint and the second is deleted. Mixing
// them up when the ids of the server arrive would delete the card with the hint or move the hint
// to another one.
it('keeps the hint of the right one among equal cards of which one was deleted after an answer was lost', async () => {
  const { root } = await keepBiology(nodeSqlite());
  await flashcards().createFlashcard(root, newCard('Same', { hints: ['Look'] }));
  const second = await flashcards().createFlashcard(root, newCard('Same'));
  await flashcards().createFlashcard(root, newCard('Same'));
  const path = 'users/:id/synchronize/';
  await backend.addRule({ path, token: account.token, times: 1, status: 0, takesEffect: true });
  await sync().synchronizeAllStudysets();
  await flashcards().bulkDelete(root, [second.id]);
  await sync().synchronizeAllStudysets();
  // Two of the three are left, exactly one of them with the hint.
  const cards = ['Cell -1', 'Gene -1', 'Same -1', 'Same ?Look -1', 'Virus -1'];
  await expectEverywhere(root.id, { Biology: cards, Cells: [] });
});

// An answer describes the studyset as it was when the server made it. Counts that changed on the
// phone since then are newer and must not be overwritten.
it('leaves the counts of what was learned while an answer was on its way', async () => {
  const { root } = await keepBiology(nodeSqlite());
  const store = TestBed.inject(StudysetsStoreFacade);
  store.setStudyset(root);
  await backend.addRule({ path: 'users/:id/synchronize/', token: account.token, times: 1, delayMs: 200 });
  // The preparation has already made calls, so the test waits for one more than this number and
  // not for the first.
  const callCount = (await backend.getCalls(account)).length;
  const isSynchronized = sync().synchronizeAllStudysets();
  // From here on the request has reached the server and its answer is held back for 200 ms, which
  // leaves time for the change below.
  await vi.waitFor(async () => expect((await backend.getCalls(account)).length).toBeGreaterThan(callCount));
  store.updateStudyset({ id: root.id, changes: { flashcardGoodCount: 2 } });
  await isSynchronized;
  expect(await firstValueFrom(store.studysetById(root.id))).toMatchObject({ flashcardGoodCount: 2 });
});

// Timestamps must keep rising even if Date.now falls, or the server would take the newer state for
// the older one.
it('goes on with the times of changes where they were when the clock of the phone is set back', async () => {
  const { root } = await keepBiology(nodeSqlite());
  const cards = await TestBed.inject(FlashcardsRepository).getExistingSortedPrimaryKeys(root.id);
  const [cell] = (await flashcards().getFlashcardsByIds(root.id, cards)) as [Flashcard];
  // Reads the times of the waiting actions in the order in which they were added. The list becomes
  // empty once they are delivered.
  const timestamps = async () =>
    (
      await TestBed.inject(DatabaseService).executeSql<{ time: number }>(
        sql`SELECT json ->> 'timestamp' AS time FROM waiting_action ORDER BY id`,
      )
    ).map(({ time }) => time);
  await flashcards().updateFlashcardState(root, cell, 0);
  const [first] = await timestamps();
  // Kept because the mock needs the real clock; calling Date.now within it would call the mock
  // itself without end.
  const realNow = Date.now;
  // One day back: 24 × 60 × 60 × 1000 = 86,400,000 ms.
  vi.spyOn(Date, 'now').mockImplementation(() => realNow() - 86_400_000);
  await flashcards().updateFlashcardState(root, cell, 1);
  const [, second] = await timestamps();
  // Empties the list of waiting actions. The last time used must be remembered apart from them, or
  // the third timestamp would start from the clock that was set back.
  await sync().synchronizeAllStudysets();
  await flashcards().updateFlashcardState(root, cell, 2);
  // Now the first entry, since the two before it were delivered.
  const [third] = await timestamps();
  // Restored before the expectations, so that a failed one doesn't leave the wrong clock to other
  // tests.
  vi.restoreAllMocks();
  expect([second! > first!, third! > second!]).toEqual([true, true]);
  await sync().synchronizeAllStudysets();
  expect((await onServer(root.id))['Biology']).toContain('Cell 2');
});

// In the first round the clock stays 30 minutes ahead throughout. In the second it is a day ahead
// during one sync and right again afterwards. In both, a last sync time taken straight from that
// clock would lie after the change made elsewhere, and the change would be missed.
it('hears of what was changed elsewhere although the clock of the phone is ahead, or was', async () => {
  const { root } = await keepBiology(nodeSqlite());
  const realNow = Date.now;
  const [cell] = await TestBed.inject(FlashcardsRepository).getExistingSortedPrimaryKeys(root.id);
  for (const [state, minutesAhead] of [
    [1, 30],
    [2, 60 * 24],
  ] as const) {
    const clock = vi.spyOn(Date, 'now').mockImplementation(() => realNow() + minutesAhead * 60_000);
    await sync().synchronizeStudyset(root.id);
    // Only the round with 1440 minutes gets here, the one where the clock was ahead but no longer
    // is.
    if (minutesAhead > 60) clock.mockRestore();
    // Goes directly to the server, so the phone can hear of it only through the next sync.
    await backend.ask(account, `studysets/${root.id}/flashcards/${cell}/`, { method: 'PATCH', body: { state } });
    await sync().synchronizeStudyset(root.id);
    clock.mockRestore();
    expect((await onDevice(root.id))['Biology']).toContain(`Cell ${state}`);
  }
});

// A failed manual sync removes the synchronized data once more, so the waiting actions have to
// survive two removals before they are sent.
it('sends what waits also after the studyset was switched off and on while the server failed', async () => {
  const { root, cells } = await keepBiology(nodeSqlite());
  await workOffline(root, cells);
  await TestBed.inject(SyncDataDeletionService).removeSynchronizedData(root.id);
  await backend.addRule({ path: 'users/:id/synchronize/', token: account.token, times: 1, status: 500 });
  // Unlike synchronizeAllStudysets, this one passes the failure on to its caller.
  await expect(sync().synchronizeStudyset(root.id, { manualSync: true })).rejects.toThrow();
  await sync().synchronizeStudyset(root.id, { manualSync: true });
  await expectEverywhere(root.id, AFTER_WORK);
});

// Switching off removes what was downloaded, but not what still has to be sent. Afterwards the
// answer must not bring the content back to the device.
it('delivers the changes of a studyset that was switched off, and keeps nothing of it', async () => {
  const { root, cells } = await keepBiology(nodeSqlite());
  await workOffline(root, cells);
  await TestBed.inject(SyncDataDeletionService).removeSynchronizedData(root.id);
  await sync().synchronizeAllStudysets();
  expect(await onServer(root.id)).toEqual(AFTER_WORK);
  expect(await waitingActions()).toEqual([]);
  // Subjects with an id of the server may stay, as they belong to the list of studysets. Negative
  // ids are those given on the device, and none of these may be left over.
  const rows = await TestBed.inject(DatabaseService).executeSql(
    sql`SELECT id FROM flashcard UNION ALL SELECT subject_id FROM offline_subject UNION ALL SELECT id FROM subject WHERE id < 0`,
  );
  expect(rows).toEqual([]);
});

// Nothing here is known to the server at first. The test goes on using the objects with the old
// ids during and after the request, so every call has to find its way to the new ones.
it('goes on under the server’s ids with what is done while its answer is on the way', async () => {
  const opener = nodeSqlite();
  start(opener);
  const root = await studysets().createStudyset({ name: 'Trip', colorId: 1, isShared: false });
  const subtopic = await studysets().createSubtopic(root.id, 'Sights');
  const tag = await TestBed.inject(TagsRepository).createTagOffline('Must', 2, root.id);
  const made = await flashcards().createFlashcard(root, newCard('Tower', { tagIds: [tag.id] }));
  const other = await flashcards().createFlashcard(subtopic, newCard('Bridge'));
  const wrong = await flashcards().createFlashcard(root, newCard('Twoer'));

  await backend.addRule({ path: 'users/:id/synchronize/', token: account.token, times: 1, delayMs: 300 });
  const isSynchronized = sync().synchronizeAllStudysets();
  // Exactly one, since this test has not fetched or prepared anything through the server for this
  // account.
  await vi.waitFor(async () => expect(await backend.getCalls(account)).toHaveLength(1));
  // From here to the renaming, each change touches something that the request on its way has
  // already described in its former state, or adds something to it.
  await flashcards().updateFlashcard(root, made, newCard('Old tower', { tagIds: [tag.id], hints: ['High'] }));
  await flashcards().updateFlashcardState(subtopic, other, 2);
  await flashcards().bulkDelete(root, [wrong.id]);
  await flashcards().createFlashcard(subtopic, newCard('Market', { tagIds: [tag.id] }));
  const late = await studysets().createSubtopic(root.id, 'Food');
  await flashcards().createFlashcard(late, newCard('Cake'));
  await studysets().updateStudyset(new StudysetUpdateBuilder(root).name('Journey'));
  await isSynchronized;

  const library = { Journey: ['Old tower #Must ?High -1'], Sights: ['Bridge 2', 'Market #Must -1'], Food: ['Cake -1'] };
  const id = TestBed.inject(ServerIdsService).getStudysetId(root.id);
  expect(id).toBeGreaterThan(0);
  // Checked before the second sync: storing the answer must not undo what was done in the
  // meantime.
  expect(await onDevice(id)).toEqual(library);
  await sync().synchronizeAllStudysets();
  await expectEverywhere(id, library);
  expect(Object.keys(await onServer(id))).toHaveLength(3);
  // One studyset in the list shows that the second sync has not created the root again.
  expect(await fetchList()).toHaveLength(1);
});

// The logout falls into a running sync with more left to send. Neither the late answer nor the
// remaining studyset may touch the data or the account of the next user.
it('writes nothing of an account that has logged out, and sends nothing for the next', async () => {
  const { root, cells } = await keepBiology(nodeSqlite());
  await workOffline(root, cells);
  await studysets().createStudyset({ name: 'Of the former', colorId: 1, isShared: false });
  // Without times, so that every request of the former account is delayed and not just the first.
  await backend.addRule({ path: 'users/:id/synchronize/', token: account.token, delayMs: 300 });
  const callCount = (await backend.getCalls(account)).length;
  const isOver = sync().synchronizeAllStudysets();
  await vi.waitFor(async () => expect((await backend.getCalls(account)).length).toBeGreaterThan(callCount));

  const next = await backend.createAccount();
  // As the effect of a logout does it
  TestBed.inject(AuthStore).setAuthData(undefined);
  localStorage.setItem(AppStorageKey.HAS_DATA_OF_FORMER_USER, 'true');
  TestBed.inject(AuthStore).setAuthData({ ...next });
  await isOver;
  // Longer than the delay of 300 ms, so an answer that would still be written has had time to
  // arrive.
  await new Promise((resolve) => setTimeout(resolve, 400));
  const tables = ['subject', 'flashcard', 'tag', 'subject_offline_action', 'flashcard_offline_action'];
  // The statement is put together as text because a table name can't be passed as a parameter.
  for (const table of tables)
    expect(await TestBed.inject(DatabaseService).executeSql([`SELECT * FROM ${table}`, []])).toEqual([]);
  expect(await backend.getCalls(next)).toEqual([]);
});

// All changes are made directly on the server, and after each step the device has to follow.
// Moving Cell to the subtopic and back shows that a card is neither lost nor doubled when one
// place gives it up and another takes it.
it('follows what was moved and deleted elsewhere, until the studyset itself is gone', async () => {
  const { root, cells } = await keepBiology(nodeSqlite());
  const ask = (path: string, method: string, body: Json = {}) =>
    backend.ask(account, `studysets/${path}`, { method, body });
  const [cell, gene] = await TestBed.inject(FlashcardsRepository).getExistingSortedPrimaryKeys(root.id);
  const move = (from: number, to: number) =>
    ask(`${from}/flashcards/bulk/`, 'PATCH', { flashcard_ids: [cell], destination_studyset_id: to });
  const expectNow = async (library: Library) => {
    await sync().synchronizeAllStudysets();
    await expectEverywhere(root.id, library);
  };

  await move(root.id, cells.id);
  await expectNow({ Biology: ['Gene -1', 'Virus -1'], Cells: ['Cell -1'] });
  await move(cells.id, root.id);
  await ask(`${root.id}/flashcards/${gene}/`, 'DELETE', { id: gene });
  await expectNow({ Biology: ['Cell -1', 'Virus -1'], Cells: [] });
  await ask(`${cells.id}/`, 'DELETE');
  await expectNow({ Biology: ['Cell -1', 'Virus -1'] });
  // From here only the device is checked, because the server has no studyset left to compare with.
  await ask(`${root.id}/`, 'DELETE');
  await sync().synchronizeAllStudysets();
  expect(await TestBed.inject(FlashcardsRepository).getExistingSortedPrimaryKeys(root.id)).toEqual([]);
  expect(await firstValueFrom(TestBed.inject(StudysetsStoreFacade).studysetByIdUnfiltered(root.id))).toBeUndefined();
});

// The time of the last sync decides what the next request asks for. It may advance only when
// everything up to it has been stored, otherwise the gap would never be filled.
it('asks again for what an answer held back or got wrong', async () => {
  const { root, cells } = await keepBiology(nodeSqlite());
  const lastSync = () => TestBed.inject(LastSyncRepository).getLastStudysetSync(root.id);
  const before = await lastSync();
  expect(before).toBeGreaterThan(0);
  // One answer says that data is still pending, the other holds a subtopic with nothing but its
  // id.
  const faults = [{ data_pending: true }, { updated: { subtopics: [{ studyset_data: { id: cells.id } }] } }];
  for (const studyset of faults) {
    await backend.addRule({ path: 'users/:id/synchronize/', token: account.token, times: 1, changes: { studyset } });
    // Resolves in spite of the fault, so the unchanged time is what tells that the answer was
    // incomplete.
    await sync().synchronizeStudyset(root.id);
    expect(await lastSync()).toBe(before);
  }
  const loadImages = vi.spyOn(TestBed.inject(FlashcardImageRepository), 'synchronizeToDB');
  // Stands for images that could not all be loaded, while the rest of the answer is in order.
  loadImages.mockResolvedValueOnce(false);
  await sync().synchronizeStudyset(root.id);
  expect(await lastSync()).toBe(before);

  // What changes on the server while images are loaded must not count as known
  let answered = 0;
  loadImages.mockImplementationOnce(async () => {
    answered = Date.now();
    // Makes the end of loading clearly later than answered. Without the pause, a time wrongly
    // taken after loading could fall into the same millisecond and pass.
    await new Promise((resolve) => setTimeout(resolve, 5));
    return true;
  });
  await sync().synchronizeStudyset(root.id);
  expect(await lastSync()).toBeGreaterThan(before);
  expect(await lastSync()).toBeLessThanOrEqual(answered);
});

// Changes of the user go through synchronizeGlobalChanges and not through a studyset. The learning
// time created along with them must be delivered too, which the empty list of waiting actions
// shows.
it('tells the server what users have changed of themselves', async () => {
  start(nodeSqlite());
  const getUser = async () =>
    User.fromJson(await backend.ask(account, `users/${account.id}/?mobile=true`, { version: '2.0' }));
  const user = await TestBed.inject(UserOfflineService).mirror(await getUser());
  TestBed.inject(UserStoreFacade).setUser(user);
  const builder = new UserUpdateBuilder(user).firstName('Ada').language('fr').classLevel(11);
  await TestBed.inject(UserOfflineService).updateUser(builder);
  await TestBed.inject(OfflineActionsService).onGlobalTimeslotCreated('learn', new Date(), new Date());

  await TestBed.inject(GlobalSynchronizationService).synchronizeGlobalChanges();
  // The first name lies within appUser, the other two fields on the user itself.
  const changed = { appUser: { firstName: 'Ada' }, language: 'fr', classLevel: 11 };
  expect(await getUser()).toMatchObject(changed);
  expect(await TestBed.inject(UserOfflineService).getUser()).toMatchObject(changed);
  expect(await waitingActions()).toEqual([]);
});
