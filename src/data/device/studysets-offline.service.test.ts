/*
 * Runs the studyset service against a device database and checks what a user would see and what
 * waits for the server. Server answers go in through the `mirror…` calls, the user's changes
 * through create, update and delete. Both meet in the same studyset rows, so the order of the
 * calls decides which side wins. The results are read back through the service, the cross-table
 * queries and the recorded actions, which appear as bare type numbers.
 */
import { TestBed } from '@angular/core/testing';
import { MessageService } from '@/core/bus/message.service';
import { ContributionGroup, Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudysetFactory } from '@/models/studyset.factory';
import { CrossTableQueryService } from './cross-table-query.service';
import { DatabaseService } from './database/database.service';
import { keepOnDevice, provideDeviceDatabase, waitingActions } from './device-database.testing';
import { OfflineActionsRepository } from './offline-actions.repository';
import { OfflineActionsService } from './offline-actions.service';
import { StudysetsOfflineService } from './studysets-offline.service';
import { StudysetsRepository } from './studysets.repository';
import { SyncDataDeletionService } from './sync-data-deletion.service';

const make = (id: number, fields: Partial<Studyset> = {}) => StudysetFactory.create({ id, ...fields });
const foreign = { contributionGroup: ContributionGroup.CONSUMER };
/**
 * Looked up at each call, because the testing module is configured only in `beforeEach`.
 */
const service = () => TestBed.inject(StudysetsOfflineService);
/**
 * Copies first, as `sort` works in place. Without the comparator numbers would be compared as
 * text, with 10 before 2.
 */
const sorted = (ids: readonly number[]) => [...ids].sort((a, b) => a - b);
const idsOf = (studysets: readonly Studyset[]) => sorted(studysets.map(({ id }) => id));

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideDeviceDatabase()],
  });
});

it('has the user’s list as the server sends it, but for what is kept, changed or deleted here', async () => {
  const favourite = make(3, { ...foreign, isFavorite: true });
  await keepOnDevice(make(1), make(2, { parentId: 1 }));
  await service().mirrorStudysets([make(1), favourite, make(4), make(5), make(6)]);
  await service().updateStudyset(new StudysetUpdateBuilder(make(5)).name('Renamed'));
  await service().deleteStudyset(make(6));

  // The second list meets each case: 3 is no favourite any more and drops out, 4 is missing and
  // goes, 5 has a waiting change and keeps its row, 6 has a recorded deletion and is not inserted
  // again, 7 is new. 1 is missing, too, but stays because it is kept.
  const shown = await service().mirrorStudysets([make(3, foreign), make(5, { name: 'Old' }), make(6), make(7)]);
  expect(idsOf(shown)).toEqual([1, 5, 7]);
  expect(shown.find(({ id }) => id === 5)).toMatchObject({ name: 'Renamed' });
  expect(idsOf(await service().getStudysets())).toEqual([1, 5, 7]);
  expect(idsOf(await service().getSubtopics(1))).toEqual([2]);
});

// Each row holds a label, the studyset, the change and the expected pairs of action type and JSON.
// The last one needs two actions: the colour makes an edit (103), while a null exam date does not
// count as one and travels in a patch (104).
it.each<[string, Studyset, (builder: StudysetUpdateBuilder) => StudysetUpdateBuilder, unknown[]]>([
  ['a name', make(4), (builder) => builder.name('New'), [[103, expect.objectContaining({ name: 'New' })]]],
  ['a subtopic’s name', make(4, { parentId: 1 }), (builder) => builder.name('New'), [[111, expect.anything()]]],
  ['a favourite', make(4), (builder) => builder.isFavorite(true), [[104, { body: { is_favorite: true } }]]],
  [
    'an exam that is off, with a colour',
    make(4),
    (builder) => builder.examDate(undefined).colorId(2),
    [
      [103, expect.objectContaining({ colorId: 2 })],
      [104, { body: { exam_date: null } }],
    ],
  ],
])('records %s for the server, in the form that it takes', async (_, studyset, change, expected) => {
  // Nothing here has put 4 on the device before; the update inserts the row itself and records the
  // action in the same transaction.
  await service().updateStudyset(change(new StudysetUpdateBuilder(studyset)));
  const actions = await TestBed.inject(OfflineActionsRepository).getForStudysets([4]);
  expect(actions.map(({ type, json }) => [type, json])).toEqual(expected);
});

it('makes studysets and subtopics that are kept, and leaves nothing of them when they are deleted again', async () => {
  const created = await service().createStudyset({ name: 'Biologie', colorId: 2, isShared: false, maintopicId: 0 });
  const subtopic = await service().createSubtopic(created.id, 'Zellen');
  // A `maintopicId` of 0 becomes undefined. The subtopic takes its colour from the parent and adds
  // its own name to the parent's breadcrumbs.
  expect([created, subtopic]).toMatchObject([
    { id: -1, maintopicId: undefined },
    { id: -2, parentId: -1, colorId: 2, breadcrumbs: [{ name: 'Biologie' }, { name: 'Zellen' }] },
  ]);
  expect(await service().getSubtopics(-1)).toHaveLength(1);
  // Each entry is type, studyset and root; a root studyset stands as its own root.
  expect(await waitingActions()).toEqual([
    [100, -1, -1],
    [110, -2, -1],
  ]);
  // The negative id leads to `deleteNewStudyset`, which drops the unsent creations of the studyset
  // and its subtopic instead of recording a deletion.
  await service().deleteStudyset(created);
  expect(await waitingActions()).toEqual([]);
  expect(await TestBed.inject(CrossTableQueryService).getAllStudysetIdsToSync()).toEqual([]);
});

it('knows which root studysets have to be synchronised, also for the sake of a subtopic that is not kept any more', async () => {
  const queries = TestBed.inject(CrossTableQueryService);
  const actions = TestBed.inject(OfflineActionsRepository);
  await keepOnDevice(make(1), make(10), make(11, { parentId: 10 }), make(12, { parentId: 10 }));
  await service().mirrorStudysets([1, 2, 3, 10].map((id) => make(id)));
  await service().updateStudyset(new StudysetUpdateBuilder(make(11, { parentId: 10 })).name('Renamed'));
  await service().deleteStudyset(make(12, { parentId: 10 }));
  await service().deleteStudyset(make(3));
  await TestBed.inject(OfflineActionsService).onStudysetTimeslotCreated('learn', 2, new Date(), new Date());

  const removedIds: number[] = [];
  const events = TestBed.inject(MessageService).onSyncEvent();
  // Has to subscribe before the removal, which sends its events once the transaction is done.
  // Subtopics come first; 12 is not among them, since its row went with its deletion.
  events.subscribe(({ data }) => removedIds.push(data.studysetId));
  expect(await TestBed.inject(SyncDataDeletionService).removeSynchronizedData(10)).toBe(true);
  expect(removedIds).toEqual([11, 10]);

  // 1 is still kept, 2 has only a learning time, 3 a deletion, and 10 is there for its subtopics'
  // changes alone. The time of 2 does not count as a change of the studyset in the next query.
  expect(sorted(await queries.getAllStudysetIdsToSync())).toEqual([1, 2, 3, 10]);
  expect(sorted(await queries.getStudysetIdsWithOfflineChanges())).toEqual([3, 10, 11, 12]);
  expect(sorted(await queries.getAllSubtopicIdsWithOfflineChanges(10))).toEqual([11, 12]);
  expect(await queries.getSynchronizedStudysetIds()).toEqual([1]);

  // Stands for a synchronisation in progress: only the actions read here are deleted below, so the
  // rename of 10 that comes in between goes on waiting.
  const sent = await actions.getForStudysets([10, 11, 12]);
  await service().updateStudyset(new StudysetUpdateBuilder(make(10)).name('After the request'));
  await TestBed.inject(DatabaseService).sqlBatch(actions.deleteItems(sent));
  expect(await waitingActions()).toEqual([
    [101, 3, 3],
    [50, 2, 2],
    [103, 10, 10],
  ]);
  expect(await TestBed.inject(StudysetsRepository).getStudyset(10)).toMatchObject({ name: 'After the request' });
});

it('does not bring back what the server has replaced when a screen is late', async () => {
  // For a negative id `mirror` only updates, and with no such row nothing happens. 1 is inserted,
  // which also keeps `getStudysets` from failing on an empty list.
  await service().mirror(make(-1));
  await service().mirror(make(1));
  expect(idsOf(await service().getStudysets())).toEqual([1]);
});
