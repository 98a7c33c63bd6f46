/*
 * Drives the facade and the real reducer and selectors together: each test dispatches through the
 * facade's methods and looks at what its streams emit. Many tests check not only the values but
 * how often they come, because consumers rely on silence when a change does not concern them. The
 * helpers build studysets of the three kinds that the state tells apart: own ones, favorites and
 * subtopics.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Observable, firstValueFrom } from 'rxjs';
import { ContributionGroup, Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { ListStudysetData } from './list-studyset-data';
import { StudysetsStoreFacade } from './studysets-store.facade';
import { studysetsFeature } from './studysets.slice';

const PHYSICS = 7;

/**
 * The given fields are spread last, so they win over the defaults here and in the two helpers
 * below.
 */
const own = (id: number, fields: Partial<Studyset> = {}) =>
  StudysetFactory.create({ id, name: `Studyset ${id}`, lastUsed: '', ...fields });
/**
 * With isFavorite set to false it belongs to a group of others without being kept, and then no
 * list of the library shows it.
 */
const favorite = (id: number, fields: Partial<Studyset> = {}) =>
  own(id, { isFavorite: true, contributionGroup: ContributionGroup.CONSUMER, ...fields });
/**
 * The breadcrumbs lead from the parent to the subtopic itself. The default name fits own(1), so a
 * renamed parent can be told from the old entry.
 */
const subtopic = (id: number, parentId: number, root = 'Studyset 1') =>
  own(id, {
    parentId,
    breadcrumbs: [
      { studysetId: parentId, name: root },
      { studysetId: id, name: `Studyset ${id}` },
    ],
  });

describe('StudysetsStoreFacade', () => {
  let store: StudysetsStoreFacade;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideStore({ [studysetsFeature.name]: studysetsFeature.reducer })],
    });
    store = TestBed.inject(StudysetsStoreFacade);
  });

  // Needs setStudysets first: until then the stream neither emits nor ends, and the promise would
  // stay open.
  const library = (maintopicId?: number) => firstValueFrom(store.listStudysetData(maintopicId));
  const studyset = (id: number) => firstValueFrom(store.studysetById(id));
  // The returned array goes on filling with each later emission, so a test can look at it again
  // after every change.
  function record<Value>(stream$: Observable<Value>): Value[] {
    const values: Value[] = [];
    stream$.subscribe((value) => values.push(value));
    return values;
  }

  // Both undefined and -2 stand for all subjects, while another negative id such as -3 matches
  // nothing. Studysets without a subject are found under 14, next to those that name it.
  it.each<[string, number | undefined, Partial<ListStudysetData>]>([
    ['all', undefined, { ownRootStudysetIds: [3, 1, -1], favoriteStudysetIds: [5, 4], archivedStudysetIds: [2] }],
    ['all', -2, { ownRootStudysetIds: [3, 1, -1], favoriteStudysetIds: [5, 4], archivedStudysetIds: [2] }],
    ['one subject', PHYSICS, { ownRootStudysetIds: [1], favoriteStudysetIds: [4], archivedStudysetIds: [2] }],
    ['none and "other"', 14, { ownRootStudysetIds: [3, -1], favoriteStudysetIds: [5], archivedStudysetIds: [] }],
    ['no subject at all', -3, { ownRootStudysetIds: [], favoriteStudysetIds: [], archivedStudysetIds: [] }],
  ])('lists studysets of %s (%s), the last used first', async (_, maintopicId, lists) => {
    store.setStudysets([
      own(-1),
      own(1, { maintopicId: PHYSICS, lastUsed: '2026-11-02T08:00:00.000Z' }),
      own(2, { maintopicId: PHYSICS, archived: true }),
      own(3, { lastUsed: '2026-12-01T08:00:00.000Z' }),
      favorite(4, { maintopicId: PHYSICS }),
      favorite(5, { maintopicId: 14, lastUsed: '2026-10-01T08:00:00.000Z' }),
      favorite(6, { isFavorite: false }),
      subtopic(7, 1),
    ]);
    // The count and the subjects are the same for each choice: three own, two favorites and one
    // archived make 6. Studyset 6, no longer a favorite, and subtopic 7 are left out.
    expect(await library(maintopicId)).toEqual({
      ...lists,
      overallCount: 6,
      overallListStudysetMaintopicIds: [PHYSICS, 14],
    });
  });

  it('keeps what a newer list lacks, and what only the older record knows', async () => {
    store.setStudysets([own(1, { examDate: '2027-05-01' }), own(2)]);
    const withoutExam = own(1, { name: 'Optics' });
    // The list is merged into the store: 2 stays although it is missing here, and 1 takes the new
    // name but keeps its exam date.
    store.setStudysets([withoutExam, own(3)]);
    expect((await library()).ownRootStudysetIds).toEqual([1, 2, 3]);
    expect(await studyset(1)).toMatchObject({ name: 'Optics', examDate: '2027-05-01' });
    // A single record replaces the old one as a whole, so the exam date goes.
    store.setStudyset(withoutExam);
    expect(await studyset(1)).not.toHaveProperty('examDate');
  });

  it('tells the library of a studyset that joins, leaves or moves, and of nothing else', () => {
    const lists = record(store.listStudysetData(undefined));
    // Empties the record while reading it, so each check sees only what came since the last one.
    const counts = () => lists.splice(0).map((data) => data.overallCount);
    store.setStudyset(own(1));
    // One studyset alone does not make the library loaded, so nothing is emitted yet.
    expect(counts()).toEqual([]);
    store.setStudysets([own(1), own(2)]);
    expect(counts()).toEqual([2]);
    // Even lastUsed, by which the lists are sorted, causes no emission; the new order shows with
    // the next one.
    store.updateStudyset({ id: 1, changes: { name: 'Optics', flashcardCount: 3, lastUsed: '2026-12-01' } });
    store.setStudyset(own(1, { name: 'Waves' }));
    store.insertSubtopics(1, [subtopic(5, 1)]);
    store.setStudyset(favorite(9, { isFavorite: false }));
    expect(counts()).toEqual([]);
    store.addStudyset(own(3));
    store.removeStudyset(2);
    expect(counts()).toEqual([3, 2]);
    store.updateStudyset({ id: 1, changes: { archived: true } });
    expect(lists.splice(0)).toEqual([expect.objectContaining({ ownRootStudysetIds: [3], archivedStudysetIds: [1] })]);
    // The new record is not archived, and as it replaces the old one, the studyset moves back to
    // the active ones.
    store.setStudyset(own(1));
    expect(lists.splice(0)).toEqual([expect.objectContaining({ ownRootStudysetIds: [1, 3], archivedStudysetIds: [] })]);
  });

  it.each<[string, () => void]>([
    ['an update', () => store.updateStudyset({ id: 1, changes: { maintopicId: 9 } })],
    ['a newer record', () => store.setStudyset(own(1, { maintopicId: 9 }))],
  ])('lists a studyset under its new subject at once after %s', async (_, change) => {
    store.setStudysets([own(1, { maintopicId: PHYSICS }), own(2, { maintopicId: PHYSICS })]);
    const lists = record(store.listStudysetData(9));
    change();
    // Takes the last value, since the first one dates from before the change. The new subject must
    // be in the list of subjects in that same emission.
    expect(lists.at(-1)).toMatchObject({ ownRootStudysetIds: [1], overallListStudysetMaintopicIds: [9, PHYSICS] });
  });

  it('hands out the same studysets and lists while others change', () => {
    store.setStudysets([own(1), favorite(2), subtopic(3, 1)]);
    // Each stream emits once on subscription, so a length of 1 means that the changes to subtopics
    // below caused nothing more.
    const streams = [store.ownRootStudysets$, store.favoriteStudysets$, store.studysetById(1)].map(record<unknown>);
    store.updateStudyset({ id: 3, changes: { flashcardCount: 1 } });
    store.setStudyset(subtopic(4, 1));
    expect(streams.map(({ length }) => length)).toEqual([1, 1, 1]);
  });

  // The update brings only a name, so the store itself has to correct the studyset's own
  // breadcrumb; the newer record brings its own. The subtopic's breadcrumbs must follow in both
  // cases.
  it.each<[string, () => void]>([
    ['an update', () => store.updateStudyset({ id: 1, changes: { name: 'Optics' } })],
    [
      'a newer record',
      () => store.setStudyset(own(1, { name: 'Optics', breadcrumbs: [{ studysetId: 1, name: 'Optics' }] })),
    ],
  ])('names a renamed studyset on the way to its subtopics after %s', async (_, rename) => {
    store.setStudyset(own(1));
    store.insertSubtopics(1, [subtopic(2, 1)]);
    rename();
    expect((await studyset(1)).breadcrumbs).toEqual([{ studysetId: 1, name: 'Optics' }]);
    expect((await studyset(2)).breadcrumbs.map(({ name }) => name)).toEqual(['Optics', 'Studyset 2']);
  });

  it('follows the subtopics of a studyset', async () => {
    const subtopicIds = record(store.subtopicIdsByParentId(1));
    store.insertSubtopics(1, [subtopic(3, 1), subtopic(2, 1)]);
    store.insertSubtopics(1, []);
    store.insertSubtopics(8, [subtopic(9, 8)]);
    store.addStudyset(subtopic(4, 1));
    store.deleteStudyset(subtopic(3, 1));
    // Inserted subtopics keep their order, and an added one goes to the front. The empty insert
    // and the one for parent 8 emit nothing.
    expect(subtopicIds).toEqual([[], [3, 2], [4, 3, 2], [4, 2]]);
    store.removeStudyset(1);
    expect(subtopicIds.at(-1)).toEqual([]);
    // Removing the parent clears its list of subtopics, but the subtopic's record stays in the
    // store.
    expect(await studyset(2)).toBeDefined();
  });
});
