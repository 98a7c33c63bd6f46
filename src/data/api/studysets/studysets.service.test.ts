/*
 * Runs the studysets service against the real store reducers and a device database made for tests,
 * while HTTP requests are answered by hand. A typical case sets `phone.isConnected`, starts a
 * call, waits for its request, flushes an answer, and then reads the store, the device, the
 * waiting actions or the message bus. The calls have to be started before their request is
 * awaited, because nothing is sent without a subscription. A request that nobody expected fails
 * the test at its end, so the cases without a connection also show that nothing went out.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Observable, firstValueFrom, lastValueFrom } from 'rxjs';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { FavoriteStateNotice, StudysetMessageService } from '@/core/bus/studyset-message.service';
import { isOfflineError } from '@/core/errors/offline-mode.error';
import { provideTexts } from '@/core/i18n/texts.testing';
import { NavigationBaseService } from '@/core/navigation/navigation-base.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { Json } from '@/core/util/key-mapping';
import { ContributionGroup, Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudysetFactory } from '@/models/studyset.factory';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { maintopicsFeature } from '@/data/store/maintopics/maintopics.slice';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { userFeature } from '@/data/store/user/user.slice';
import { SqlOpenerToken } from '@/data/device/database/sql-opener.token';
import { keepOnDevice, provideDeviceDatabase, waitingActions } from '@/data/device/device-database.testing';
import { OfflineActionType } from '@/data/device/offline-action';
import { OfflineActionsRepository } from '@/data/device/offline-actions.repository';
import { StudysetsRepository } from '@/data/device/studysets.repository';
import { SyncDataDeletionService } from '@/data/device/sync-data-deletion.service';
import { StudysetsService } from './studysets.service';

/**
 * `fields` is spread last and may replace the name: make(7) is called 'Studyset 7', make(8, {
 * name: 'Lenses' }) is not.
 */
const make = (id: number, fields: Partial<Studyset> = {}) =>
  StudysetFactory.create({ id, name: `Studyset ${id}`, ...fields });
/**
 * The same studyset as the server would write it. Going through the model's own `toJson` keeps the
 * keys in line with what the service reads back.
 */
const json = (id: number, fields: Partial<Studyset> = {}) => Studyset.toJson(make(id, fields));
/**
 * Spread into studysets that are not the user's own, so that they count in the library as
 * favourites and not as own root studysets.
 */
const foreign = { contributionGroup: ContributionGroup.CONSUMER } as const;

describe('StudysetsService', () => {
  let phone: FakePhone;
  let service: StudysetsService;
  let store: StudysetsStoreFacade;
  // Made once for the whole suite, like `navigateToLibrary`, so both carry their calls from test
  // to test until `beforeEach` clears them.
  const analytics = new FakeAnalytics();
  const navigateToLibrary = vi.fn();

  beforeEach(() => {
    // Without this the expectations of exactly one call would also count the calls of earlier
    // tests.
    vi.clearAllMocks();
    vi.spyOn(console, 'warn').mockReturnValue();
    vi.spyOn(console, 'error').mockReturnValue();
    // A new phone is connected, which the tests that leave `isConnected` alone rely on. Making it
    // anew also keeps one test's lost connection out of the next.
    phone = new FakePhone();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({
          [maintopicsFeature.name]: maintopicsFeature.reducer,
          [studysetsFeature.name]: studysetsFeature.reducer,
          [userFeature.name]: userFeature.reducer,
        }),
        provideDeviceDatabase(),
        phone.providers,
        provideTexts(),
        { provide: NavigationBaseService, useValue: { navigateToLibrary } },
        { provide: AnalyticsBaseService, useValue: analytics },
      ],
    });
    // Injected only now, as the first `inject` fixes the providers configured above.
    service = TestBed.inject(StudysetsService);
    store = TestBed.inject(StudysetsStoreFacade);
    // The service compares the user before and after a request, so somebody has to be logged in
    // before the first call.
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'token' });
  });
  afterEach(() => {
    // Fails the test if a request is still open that no `expectOne` has matched.
    TestBed.inject(HttpTestingController).verify();
    TestBed.inject(AuthStore).setAuthData(undefined);
  });

  // A request may go out some asynchronous steps after the subscription, for instance when the
  // device is read first. `waitFor` repeats `expectOne`, which throws until exactly one request
  // fits, and then hands that one over.
  const request = (method: string, path = ''): Promise<TestRequest> =>
    vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne({ method, url: `/api/studysets/${path}` }));
  // A function, since the injector that it asks is a new one in each test.
  const device = () => TestBed.inject(StudysetsRepository);
  // Takes the present state and ends there; undefined means that the store does not have the
  // studyset.
  const inStore = (id: number) => firstValueFrom(store.studysetByIdUnfiltered(id));

  // `lastValueFrom` subscribes at once and so sets the request going; awaiting the result before
  // the flush would wait for ever. It rejects if the stream ends without a value, so a call that
  // is answered here must emit.
  async function answer<Result>(result$: Observable<Result>, method: string, path: string, body: unknown) {
    const result = lastValueFrom(result$);
    (await request(method, path)).flush(body as Json);
    return result;
  }

  describe('loading', () => {
    it('lists studysets as they were changed on the device, without what was deleted there, and the same without a connection', async () => {
      // Only 7 and 9 are on the device beforehand; 4 gets there with the server's list.
      await keepOnDevice(make(7), make(9));
      phone.isConnected = false;
      // Both changes wait on the device. The server knows nothing of them and goes on listing 3,
      // and 7 under its old name.
      await lastValueFrom(service.updateStudyset(new StudysetUpdateBuilder(make(7)).name('Changed offline')));
      await lastValueFrom(service.deleteStudyset(make(3)));
      phone.isConnected = true;
      await answer(service.getStudysets(), 'GET', '', { results: [3, 4, 7, 9].map((id) => json(id)) });
      // Of 3, 4, 7 and 9, the 3 is left out because its deletion is still waiting.
      const expected = [4, 7, 9];
      // `sort` without a comparison orders by text, which is right for ids of one digit.
      const ids = async () => (await firstValueFrom(store.ownRootStudysets$)).map(({ id }) => id).sort();
      expect(await ids()).toEqual(expected);
      expect(await inStore(7)).toMatchObject({ name: 'Changed offline' });
      phone.isConnected = false;
      // Taken out by hand, so that 4 can only come back from the device, where the list of the
      // server has left it.
      store.removeStudyset(4);
      await lastValueFrom(service.getStudysets());
      expect(await ids()).toEqual(expected);
    });

    it('takes out what was deleted elsewhere, but nothing that is newer than the question, or only on the phone', async () => {
      // 5 and 6 are known before the request and missing from the answer, so they go. -1 is
      // missing too, but stays, as its negative id was given on the phone.
      store.setStudysets([make(4), make(5), make(6, { ...foreign, isFavorite: true }), make(-1)]);
      const listed = lastValueFrom(service.getStudysets());
      // Waiting for the request makes sure that the known ids have been read before 7 is added.
      // Otherwise 7 would count as known and be removed.
      const question = await request('GET');
      store.addStudyset(make(7));
      question.flush({ results: [json(4)] });
      await listed;
      expect((await firstValueFrom(store.libraryStudysetIds$)).sort()).toEqual([-1, 4, 7]);
    });

    it.each<[string, () => Observable<unknown>, string]>([
      ['a list', () => service.getStudysets(), ''],
      ['a studyset', () => service.getStudyset(5), '5/'],
      ['a list of subtopics', () => service.getSubtopics(5), '5/subtopics/'],
    ])('gives up %s when the user logs out', async (_, load, path) => {
      // Collects whatever is emitted; the test wants this to stay empty.
      const values: unknown[] = [];
      // `lastValueFrom` would reject a stream that ends without a value, which is just what is
      // expected here, so the promise resolves on completion instead.
      const loaded = new Promise<void>((complete) =>
        load().subscribe({ next: (value) => values.push(value), complete }),
      );
      const question = await request('GET', path);
      // Another user logs in while the request is open. The change from 1 to 2 must end the stream
      // by itself, without an answer being flushed.
      TestBed.inject(AuthStore).setAuthData({ id: 2, token: 'another' });
      await loaded;
      expect([question.cancelled, values]).toEqual([true, []]);
    });

    it('goes on with what the server says when the device cannot open its database', async () => {
      // With this each attempt to open the database fails, so the list and the update below have
      // to get by with the server's answers alone.
      vi.spyOn(TestBed.inject(SqlOpenerToken), 'open').mockRejectedValue(new Error('disk full'));
      await answer(service.getStudysets(), 'GET', '', [json(5)]);
      await answer(service.updateStudyset(new StudysetUpdateBuilder(make(5)).name('Waves')), 'PATCH', '5/', json(5));
      expect(await firstValueFrom(store.ownRootStudysets$)).toHaveLength(1);
    });

    it('opens the library instead of a studyset that cannot be had', async () => {
      // With 5 in the store no request is needed. If one were sent, nobody would answer it and the
      // next line would not finish.
      store.setStudyset(make(5));
      await lastValueFrom(service.fetchStudysetIfNecessary(5));
      expect(navigateToLibrary).not.toHaveBeenCalled();
      phone.isConnected = false;
      // 6 is neither in the store nor on the device, so without a connection there is nowhere to
      // get it from. The caller still gets the error, besides the move to the library.
      await expect(lastValueFrom(service.fetchStudysetIfNecessary(6))).rejects.toSatisfy(isOfflineError);
      expect(navigateToLibrary).toHaveBeenCalledOnce();
      expect(await inStore(6)).toBeUndefined();
    });
  });

  describe('creating', () => {
    // The least that a creation needs; the tests add further fields to it.
    const creation = { name: 'Optics', colorId: 3, isShared: false };

    // Each row holds a title, the fields added to the creation, and what they add to the body. An
    // empty exam date and the subject -2 are left out, while the subject 0 is a real one and must
    // be sent, so a plain test for truth would lose it. The school type and the class levels go
    // with country 227 only; 238 is sent with nothing but its id.
    it.each<[string, object, object]>([
      ['nothing else', {}, {}],
      ['no exam and no subject', { examDate: '', maintopicId: -2 }, {}],
      ['the subject 0', { maintopicId: 0, level: 2, language: 'de' }, { subject: 0, level: 2, language: 'de' }],
      [
        'schools where the country has them',
        { countryIds: [227, 238], schoolTypeId: 4, classLevels: [9] },
        { countries: [{ id: 227, school_types: [{ id: 4 }], class_levels: [9] }, { id: 238 }] },
      ],
    ])('sends %s', async (_, fields, expected) => {
      // The request stays unanswered, as only its body matters. Once `expectOne` has matched it,
      // it no longer counts as open.
      service.createStudyset({ ...creation, ...fields }).subscribe();
      // The round trip leaves the body as it travels, without the keys whose value is undefined.
      const body = JSON.parse(JSON.stringify((await request('POST')).request.body));
      expect(body).toEqual({ name: 'Optics', colorId: 3, shared: false, ...expected });
    });

    it.each([true, false])(
      'puts the new studyset into the library and announces it (connected: %s)',
      async (online) => {
        // The listener is in place before the call, so that it cannot miss the announcement.
        const announced: number[] = [];
        TestBed.inject(MessageService)
          .onStudysetCreated()
          .subscribe(({ id }) => announced.push(id));
        phone.isConnected = online;
        const created$ = service.createStudyset({ ...creation, maintopicId: 0, trackingSource: 'feed' });
        // With a connection the server gives the id, 12. Without one the device does, beginning at
        // -1, and no request may be sent.
        const { id } = await (online ? answer(created$, 'POST', '', json(12)) : lastValueFrom(created$));
        expect(id).toBe(online ? 12 : -1);
        expect(announced).toEqual([id]);
        expect(await firstValueFrom(store.ownRootStudysets$)).toHaveLength(1);
        // Only the creation on the device leaves an action behind, filed under its own id twice,
        // as a root studyset is its own root.
        expect(await waitingActions()).toEqual(online ? [] : [[OfflineActionType.STUDYSET_CREATED, -1, -1]]);
        // The creation is reported once on either way. Without an exam date both date properties
        // are null, not missing.
        expect(analytics.trackEvent).toHaveBeenCalledExactlyOnceWith({
          action: 'create_subject_complete',
          properties: expect.objectContaining({ source: 'feed', examDate: null, daysUntilDueDate: null }),
        });
      },
    );

    it('makes a subtopic without a connection only below a studyset that the device keeps', async () => {
      // 5 is kept and 6 is not. A subtopic of 6 would hang below a studyset that the device cannot
      // show, so it ends in an offline error.
      await keepOnDevice(make(5));
      phone.isConnected = false;
      expect(await lastValueFrom(service.createSubtopic(5, 'Lenses'))).toMatchObject({ id: -1, parentId: 5 });
      await expect(lastValueFrom(service.createSubtopic(6, 'Waves'))).rejects.toSatisfy(isOfflineError);
    });
  });

  describe('changing', () => {
    // The server would give this subtopic the same id and parent, so the tests can look for it as
    // 8 everywhere.
    const subtopic = make(8, { parentId: 5, name: 'Lenses' });
    // Builds a new update on each call, which starts from 'Lenses' and changes the name alone.
    const renameTo = (name: string) => service.updateStudyset(new StudysetUpdateBuilder(subtopic).name(name));

    it('tells the server of later changes only after those that it has not seen', async () => {
      await keepOnDevice(make(5), subtopic);
      // Nothing is waiting yet, so this change goes straight to the server, and its answer is
      // copied to the device.
      await answer(renameTo('Mirrors'), 'PATCH', '8/', json(8, { parentId: 5, name: 'Mirrors' }));
      expect(await device().getStudyset(8)).toMatchObject({ name: 'Mirrors' });
      phone.isConnected = false;
      await lastValueFrom(renameTo('Prisms'));
      phone.isConnected = true;
      // The phone is connected again, but 'Prisms' has not been sent. If 'Waves' went ahead of it,
      // 'Prisms' would overwrite the newer name later, so 'Waves' has to line up on the device. No
      // request is answered here, and the call still finishes.
      await lastValueFrom(renameTo('Waves'));
      expect(await device().getStudyset(8)).toMatchObject({ name: 'Waves' });
      const sent = await TestBed.inject(OfflineActionsRepository).getForStudysets([8]);
      // The order of the recorded actions is the order in which the server is to learn of them.
      expect(sent.map(({ json: { name } }) => name)).toEqual(['Prisms', 'Waves']);
    });

    it('announces a new exam date, and no other change', async () => {
      const examDates: string[] = [];
      TestBed.inject(MessageService)
        .onExamDateAddedToStudySet()
        .subscribe((date) => examDates.push(date));
      // The second round removes the date again, which must not be announced.
      for (const examDate of ['2027-05-01', undefined])
        await answer(
          service.updateStudyset(new StudysetUpdateBuilder(make(5)).examDate(examDate)),
          'PATCH',
          '5/',
          json(5, { examDate }),
        );
      // A change of name alone is silent as well, so one date is left in the list.
      await answer(renameTo('Waves'), 'PATCH', '8/', json(8));
      expect(examDates).toEqual(['2027-05-01']);
    });

    // The last column lists the waiting actions as type, studyset and root: subtopic 12 is filed
    // under root 5, root 12 under itself. For -3 nothing is left, since the server has nothing to
    // delete.
    it.each([
      ['a subtopic is recorded below its root', 12, 5, [[OfflineActionType.STUDYSET_DELETED, 12, 5]]],
      ['a root studyset is recorded', 12, undefined, [[OfflineActionType.STUDYSET_DELETED, 12, 12]]],
      ['one that the server has never seen leaves no trace', -3, undefined, []],
    ])('deleting without a connection: %s', async (_, id, parentId, actions) => {
      const studyset = make(id, { parentId });
      store.setStudyset(studyset);
      await keepOnDevice(studyset);
      phone.isConnected = false;
      // Leaves an update waiting, so that the test also shows that the deletion clears it away.
      // Without that the lists would hold two actions.
      await lastValueFrom(service.updateStudyset(new StudysetUpdateBuilder(studyset).name('Waves')));
      await lastValueFrom(service.deleteStudyset(studyset));
      expect(await waitingActions()).toEqual(actions);
      expect(await inStore(id)).toBeUndefined();
      expect(await device().getStudyset(id)).toBeUndefined();
    });
  });

  it('takes a deleted studyset out of the library also when the device cannot forget it', async () => {
    // Only the clean-up on the device fails. The server has deleted the studyset by then, so the
    // call must succeed and the store must follow.
    vi.spyOn(TestBed.inject(SyncDataDeletionService), 'deleteStudyset').mockRejectedValue(new Error('disk full'));
    store.setStudyset(make(5));
    await answer(service.deleteStudyset(make(5)), 'DELETE', '5/', null);
    expect(await inStore(5)).toBeUndefined();
  });

  describe('favourites', () => {
    // Somebody else's studyset, not in the store at first, with a subject other than the current
    // one.
    const found = make(20, { ...foreign, maintopicId: 7 });
    const location = 'search';
    // Collects each announced state in order, including the ones that are taken back.
    let notices: FavoriteStateNotice[];

    beforeEach(() => {
      notices = [];
      TestBed.inject(StudysetMessageService)
        .onFavoriteStateChangedForStudysetWithId()
        .subscribe((notice) => notices.push(notice));
    });

    it('shows a found studyset in the library before the server has answered, then under its subject', async () => {
      const maintopics = TestBed.inject(MaintopicsStoreFacade);
      maintopics.setCurrentMaintopicId(3);
      const marked = lastValueFrom(service.markStudysetAsFavorite(found, { isFavorite: true, location }));
      // Read while the request is still unanswered. The studyset was not in the store, so it comes
      // from the argument, with the mark already set.
      expect(await firstValueFrom(store.favoriteStudysets$)).toEqual([{ ...found, isFavorite: true }]);
      // The differing `consumerCount` shows that the caller gets the server's studyset and not the
      // one that was put in beforehand.
      (await request('PATCH', '20/')).flush(json(20, { ...found, isFavorite: true, consumerCount: 4 }));
      expect(await marked).toMatchObject({ consumerCount: 4 });
      expect(notices).toEqual([{ studysetId: 20, isFavorite: true }]);
      // The current subject moves from 3 to 7, the studyset's own, so that the new favourite is in
      // view.
      expect(await firstValueFrom(maintopics.currentMaintopicId$)).toBe(7);
    });

    it('takes a change back that the server refuses', async () => {
      // The store says favourite while `found` does not, so the state to go back to can only be
      // that of the store.
      store.setStudyset({ ...found, isFavorite: true });
      const marked = lastValueFrom(service.markStudysetAsFavorite(found, { isFavorite: false, location }));
      expect(await inStore(20)).toMatchObject({ isFavorite: false });
      (await request('PATCH', '20/')).flush(null, { status: 500, statusText: 'Server error' });
      await expect(marked).rejects.toMatchObject({ status: 500 });
      expect(await firstValueFrom(store.favoriteStudysets$)).toHaveLength(1);
      // Listeners heard of the removal at once, so they have to be told of its return too.
      expect(notices.map(({ isFavorite }) => isFavorite)).toEqual([false, true]);
    });

    it('sends quick taps one after the other, and shows the last one all the time', async () => {
      store.setStudyset(found);
      // Both taps start in the same turn, the second before the first has an answer.
      const marked = [true, false].map((isFavorite) =>
        lastValueFrom(service.markStudysetAsFavorite(found, { isFavorite, location })),
      );
      const first = await request('PATCH', '20/');
      // No other request is open: the second tap waits for the answer to the first. Sent together,
      // they could reach the server in the wrong order.
      TestBed.inject(HttpTestingController).verify();
      first.flush(json(20, { ...found, isFavorite: true, consumerCount: 4 }));
      await marked[0];
      // The first answer says favourite, but a later tap is still waiting, so its false stays on
      // show. The rest of the answer, such as the count 4, is taken over.
      expect(await inStore(20)).toMatchObject({ isFavorite: false, consumerCount: 4 });
      (await request('PATCH', '20/')).flush(null, { status: 500, statusText: 'Server error' });
      await expect(marked[1]).rejects.toMatchObject({ status: 500 });
      // The refused tap falls back to true, which the server has confirmed in between, and not to
      // the state before both taps.
      expect(await inStore(20)).toMatchObject({ isFavorite: true });
    });

    it('lets a studyset go that is no favourite any more, where that is wanted', async () => {
      // The first round leaves 20 in the store although it is no favourite; the second, with
      // `removeStudyset`, takes it out.
      for (const removeStudyset of [false, true]) {
        const marked$ = service.markStudysetAsFavorite(found, { isFavorite: false, location, removeStudyset });
        await answer(marked$, 'PATCH', '20/', json(20, found));
        expect(!!(await inStore(20))).toBe(!removeStudyset);
      }
    });
  });
});
