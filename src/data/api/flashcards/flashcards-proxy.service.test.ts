/*
 * Runs the proxy together with its services, the stores and a device database, while the phone,
 * the recaptcha token and the server's answers are made up. A typical test starts a call, waits
 * for its request, flushes an answer and only then awaits the result, since the call cannot settle
 * before. What it checks afterwards is the result, the cards on the device, the offline actions
 * that wait, or the counts in the stores. The tests steer the phone through isConnected and
 * isDevice, also in the middle of a test.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Observable, firstValueFrom, lastValueFrom, of, toArray } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { isOfflineError } from '@/core/errors/offline-mode.error';
import { FakePhone } from '@/core/platform/phone.testing';
import { RecaptchaService } from '@/core/recaptcha/recaptcha.service';
import { Json } from '@/core/util/key-mapping';
import { Flashcard } from '@/models/flashcard';
import {
  FlashcardFilterSettings,
  FlashcardLocation,
  getDefaultFilterSettings,
} from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { TagContentType } from '@/models/tag';
import { User } from '@/models/user';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { tagsFeature } from '@/data/store/tags/tags.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { DatabaseService } from '@/data/device/database/database.service';
import { keepOnDevice, provideDeviceDatabase, waitingActions } from '@/data/device/device-database.testing';
import { FlashcardsRepository } from '@/data/device/flashcards.repository';
import { OfflineActionType } from '@/data/device/offline-action';
import { FlashcardsProxyService } from './flashcards-proxy.service';

/**
 * A card as the server sends it, by default in studyset 4. The given fields come last, so they
 * replace the defaults.
 */
const json = (id: number, fields: Json = {}): Json => ({
  id,
  studysets: [4],
  question_html: [{ text: `Q${id}`, is_correct: true }],
  answer_html: [{ text: 'A', is_correct: true }],
  ...fields,
});
const card = (id: number, fields?: Json) => Flashcard.fromJson(json(id, fields));
/**
 * A selected card in studyset 4 with state 0 and tag 2. The tests of the counts rely on these
 * values: removing such a card lowers flashcardBadCount and the count of tag 2.
 */
const selected = (flashcardId: number): FlashcardSelectionInfo => ({
  flashcardId,
  studysetIds: [4],
  feedbackState: 0,
  tagIds: [2],
  communityAppliedTagIds: [],
});
/**
 * The localId of 17 differs from the id of 3 so that a body with the wrong one of them would be
 * noticed.
 */
const edit = {
  questionHtml: '<p>Q</p>',
  answerFlashcardEntries: [{ text: 'A', isCorrect: true }],
  sharedState: 2,
  flashcardImages: [{ id: 3, localId: 17, source: '' }],
  tagIds: [2],
  solution: 'because',
  hints: ['look up'],
} as const;
/**
 * The studyset that the setup puts on the device. OTHER is not there unless a test puts it there
 * itself.
 */
const KEPT = { id: 4 };
const OTHER = { id: 5 };

describe('FlashcardsProxyService', () => {
  let phone: FakePhone;
  let proxy: FlashcardsProxyService;
  let device: FlashcardsRepository;
  let deletedIds: number[];

  beforeEach(async () => {
    phone = new FakePhone();
    for (const level of ['debug', 'info'] as const) vi.spyOn(console, level).mockReturnValue();
    deletedIds = [];
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({
          [studysetsFeature.name]: studysetsFeature.reducer,
          [tagsFeature.name]: tagsFeature.reducer,
          [userFeature.name]: userFeature.reducer,
        }),
        provideDeviceDatabase(),
        phone.providers,
        { provide: RecaptchaService, useValue: { getToken: () => of('person') } },
      ],
    });
    // User 1 is the creator whose cards count as the user's own in the test of the selection
    // below.
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'token' });
    TestBed.inject(UserStoreFacade).setUser(User.fromJson({ id: 1, user: {}, settings: {}, testgroups: [] }));
    proxy = TestBed.inject(FlashcardsProxyService);
    device = TestBed.inject(FlashcardsRepository);
    await keepOnDevice(StudysetFactory.create(KEPT));
    // Collects the ids from every message about deleted cards, in their order, so tests can also
    // see that a card was announced just once or not at all.
    TestBed.inject(MessageService)
      .onDeletedFlashcards()
      .subscribe(({ flashcardIds }) => deletedIds.push(...flashcardIds));
  });
  afterEach(() => {
    // Fails the test if a request was sent that nobody expected. Tests that expect no request,
    // such as those without a connection, depend on this.
    TestBed.inject(HttpTestingController).verify();
    TestBed.inject(AuthStore).setAuthData(undefined);
  });

  // The proxy may do other work before it sends, so this tries again until the request is there.
  // expectOne throws when there is no match or more than one, and takes the match out of the open
  // requests, so a later call with the same path finds the next one.
  const request = (method: string, path: string): Promise<TestRequest> =>
    vi.waitFor(() =>
      TestBed.inject(HttpTestingController).expectOne(
        (sent) => sent.method === method && sent.url === `/api/studysets/${path}`,
      ),
    );
  // Writes straight to the database, so neither a request nor an offline action comes from
  // preparing a test.
  const store = (...cards: Flashcard[]) => TestBed.inject(DatabaseService).sqlBatch(device.insertItems(KEPT.id, cards));
  // Gives back the ids that the device really has: one without a copy is simply not in the result.
  const stored = async (...ids: number[]) => (await device.getFlashcardsByIds(ids)).map(({ id }) => id);

  // Both tags start with a count of 3, from which the expected numbers below follow.
  const setTags = () => {
    const studysetTags = [2, 9].map((id) => ({ id, name: '', colorId: 0, flashcardCount: 3 }));
    TestBed.inject(TagsStoreFacade).setTags(4, { allParentTags: [], studysetTags }, TagContentType.FLASHCARDS);
  };
  const tagCounts = async () => {
    const tags = await firstValueFrom(TestBed.inject(TagsStoreFacade).tags(4, TagContentType.FLASHCARDS));
    return Object.fromEntries(tags.studysetTags.map(({ id, flashcardCount }) => [id, flashcardCount]));
  };

  describe('reading', () => {
    const settings = getDefaultFilterSettings(FlashcardLocation.QUIZ);

    // Sends one request for a page and returns its query with the chunk made from the answer. The
    // cursor in next, c2, is what nextPageCursor should become.
    async function sentFor(changes: Partial<FlashcardFilterSettings>, pageCursor?: string) {
      const chunk = firstValueFrom(
        proxy.getInitialFlashcards(4, { ...settings, ...changes }, { quantity: 10, pageCursor }),
      );
      const sent = await request('GET', '4/flashcards/');
      sent.flush({ results: [json(1)], count: 31, next: 'https://example.org/?cursor=c2' });
      return { query: sent.request.params.toString(), chunk: await chunk };
    }

    it('asks for a page with every flag of the filter', async () => {
      const { query, chunk } = await sentFor({}, 'c1');
      // The cursor c1 was passed but is not in the query, because the order is random. The empty
      // search and tag_ids are sent nevertheless.
      expect(query).toBe(
        'search=&s_bad=true&s_medium=true&s_good=true&s_trash=false&s_unseen=true&tag_ids=' +
          '&quantity=10&all=true&order=random&auto_generated_mcs=true&type_the_answer=true&mcs_only=true',
      );
      expect(chunk).toMatchObject({ flashcards: [{ id: 1 }], totalCount: 31, nextPageCursor: 'c2' });
    });

    it('goes on from a page only in an order that stays', async () => {
      const { query, chunk } = await sentFor(
        { orderMode: FlashcardOrderMode.OLDEST_FIRST, filterTagIds: [4, 9], questionTypes: [] },
        'c1',
      );
      expect(decodeURIComponent(query)).toContain('tag_ids=4,9&cursor=c1&quantity=10&all=true&order=created');
      // A page reached by a cursor has no number, whereas the first one, asked for without a
      // cursor, is page 1.
      expect(chunk.pageNumber).toBeUndefined();
      expect((await sentFor({})).chunk.pageNumber).toBe(1);
    });

    it('lets the user select only cards of their own', async () => {
      const infos = proxy.getSelectionInfosForOwnFlashcards(KEPT, settings);
      (await request('GET', '4/flashcards/bulk/')).flush([
        { id: 1, creator_id: 1, state: 2 },
        { id: 2, creator_id: 8, state: 2 },
      ]);
      expect((await infos).map(({ flashcardId }) => flashcardId)).toEqual([1]);
    });

    it('drops cards that arrive after the next user has logged in', async () => {
      // The user changes between the call and its answer. The Observable then completes without a
      // value, which toArray turns into an empty list; without it, lastValueFrom would reject.
      const flashcards = lastValueFrom(proxy.getFlashcardsByIds(KEPT, [1]).pipe(toArray()));
      TestBed.inject(AuthStore).setAuthData({ id: 2, token: 'another' });
      (await request('POST', '4/flashcards/by-ids/')).flush([json(1)]);
      expect(await flashcards).toEqual([]);
    });
  });

  describe('writing', () => {
    it.each([
      [undefined, {}],
      ['explain-ai', { ai_generated: 'explain-ai' }],
    ] as const)(
      'sends a new card (made by AI: %s), and keeps it on the device',
      async (aiGeneratedSource, expected) => {
        const created = proxy.createFlashcard(KEPT, { ...edit, aiGeneratedSource });
        const sent = await request('POST', '4/flashcards/');
        expect(sent.request.body).toEqual({
          question_html: [{ text: '<p>Q</p>', is_correct: true }],
          answer_html: [{ text: 'A', is_correct: true }],
          shared: 2,
          flashcard_image_ids: [3],
          tags: [2],
          solution_html: 'because',
          hint_html: ['look up'],
          ...expected,
        });
        sent.flush(json(7));
        expect(await created).toEqual(card(7));
        expect(await stored(7)).toEqual([7]);
      },
    );

    // The answers differ from what was sent, to show which side wins. For a rating and for tags it
    // is the value sent: state 2 in spite of the answer's 0. For texts it is the answer: solution
    // 'new', although 'because' was sent.
    it.each<[string, () => Observable<Flashcard>, Json, Partial<Flashcard>]>([
      ['a rating', () => proxy.updateFlashcardState(KEPT, card(1), 2), { state: 0 }, { state: 2 }],
      ['tags', () => proxy.updateFlashcardTags(KEPT, card(1), [9]), { tags: [] }, { tagIds: [9] }],
      ['texts', () => proxy.updateFlashcard(KEPT, card(1), edit), { solution_html: 'new' }, { solution: 'new' }],
    ])('brings %s to the server and the device', async (_, update, answer, expected) => {
      await store(card(1));
      const updated = firstValueFrom(update());
      (await request('PATCH', '4/flashcards/1/')).flush(json(1, answer));
      expect(await updated).toMatchObject(expected);
      expect(await device.getFlashcardsByIds([1])).toMatchObject([expected]);
    });

    // All three changes go to the same path with the same method. If they were sent at once,
    // expectOne would find several matches and throw, so each request step also proves that the
    // next change waits for the answer to the one before.
    it('sends the changes of a card in their order, and a late rating leaves a newer text on the device', async () => {
      await store(card(1));
      const rated = firstValueFrom(proxy.updateFlashcardState(KEPT, { id: 1 }, 0));
      const edited = firstValueFrom(proxy.updateFlashcard(KEPT, card(1), edit));
      // The card passed here is the old one without a solution, and its answer has none either.
      // The device must therefore change only the state, or the text saved just before would be
      // lost.
      const ratedAgain = firstValueFrom(proxy.updateFlashcardState(KEPT, card(1), 2));
      (await request('PATCH', '4/flashcards/1/')).flush(json(1));
      await rated;
      (await request('PATCH', '4/flashcards/1/')).flush(json(1, { solution_html: 'new' }));
      await edited;
      (await request('PATCH', '4/flashcards/1/')).flush(json(1));
      await ratedAgain;
      expect(await device.getFlashcardsByIds([1])).toMatchObject([{ solution: 'new', state: 2 }]);
    });

    it('finds a card whose answer was lost, also with tidier markup, in place of making it twice', async () => {
      const lost = proxy.createFlashcard(KEPT, edit);
      // Status 0 stands for a request without an answer: the server may have made the card or not.
      (await request('POST', '4/flashcards/')).flush(null, { status: 0, statusText: 'Timeout' });
      await expect(lost).rejects.toMatchObject({ status: 0 });
      // The same contents again lead to a GET first. Card 6 has the question Q6 and does not
      // match, while card 7 has the texts Q and A and image 3, which equal those of the edit once
      // the markup is gone. A second POST would stay open and fail the check after the test.
      const found = proxy.createFlashcard(KEPT, edit);
      const list = await vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne({ method: 'GET' }));
      const made = { question_html: [{ text: 'Q' }], answer_html: [{ text: 'A' }], flashcard_images: [{ id: 3 }] };
      list.flush({ results: [json(6), { ...json(7), ...made }], count: 2, next: null });
      expect(await found).toMatchObject({ id: 7 });
    });

    it('does the same on the device alone without a connection, and records it', async () => {
      phone.isConnected = false;
      const created = await proxy.createFlashcard(KEPT, edit);
      // A card made offline gets a negative id, here -1 as the first one, until the server gives
      // it a real one.
      expect(created).toMatchObject({ id: -1, tagIds: [2], hints: ['look up'], solution: 'because' });
      await firstValueFrom(proxy.updateFlashcardState(KEPT, created, 2));
      expect(await firstValueFrom(proxy.getFlashcardsByIds(KEPT, [-1]))).toMatchObject([{ state: 2 }]);
      // Two changes leave three actions, since the creation is recorded along with a patch. They
      // all carry the provisional id.
      expect(await waitingActions()).toEqual([
        [OfflineActionType.FLASHCARD_CREATED, -1],
        [OfflineActionType.FLASHCARD_PATCHED, -1],
        [OfflineActionType.FLASHCARD_UPDATED_STATE, -1],
      ]);
    });

    it('adds and unlinks cards for a person only, and fails when there is no copy', async () => {
      const unlinked = firstValueFrom(proxy.unlinkFlashcard(KEPT, card(1)));
      const sent = await request('POST', '4/flashcards/add-by-copy/');
      // The token 'person' comes from the fake RecaptchaService of the setup, and the action is
      // sent beside it.
      expect(sent.request.params.toString()).toBe('recaptcha_action=m_unlink_flashcard&recaptcha=person');
      sent.flush([]);
      await expect(unlinked).rejects.toThrow('empty flashcard list');
    });

    // These changes have no offline form, so they must fail with the offline error and leave no
    // request behind. Creating fails only because the device lacks studyset 5; in studyset 4 it
    // works offline, as shown above.
    it.each<[string, () => Promise<unknown>]>([
      ['creating in a studyset that the device lacks', () => proxy.createFlashcard(OTHER, edit)],
      ['adding', () => firstValueFrom(proxy.addFlashcardsByReference({ studysetId: 4, name: '' }, [selected(1)]))],
      ['sharing', () => proxy.bulkShare(KEPT, [1], 2)],
      ['moving', () => proxy.moveFlashcards(KEPT, { studysetId: 5, name: '' }, [selected(1)])],
    ])('%s needs a connection', async (_, change) => {
      phone.isConnected = false;
      await expect(change()).rejects.toSatisfy(isOfflineError);
    });
  });

  describe('deleting', () => {
    // Card 1 is stored on the device, card -1 is the one created offline at the start of the test,
    // and card 9 has no copy. The actions are those that the deletion itself should add.
    it.each<[string, { connected: boolean; studyset: { id: number }; id: number; actions: unknown[] }]>([
      ['a card on the server', { connected: true, studyset: KEPT, id: 1, actions: [] }],
      ['one that the device does not have yet', { connected: true, studyset: KEPT, id: 9, actions: [] }],
      ['one that was made offline', { connected: true, studyset: KEPT, id: -1, actions: [] }],
      [
        'one without a connection',
        { connected: false, studyset: KEPT, id: 1, actions: [[OfflineActionType.FLASHCARD_DELETED, 1]] },
      ],
      [
        'one of a studyset that the device lacks',
        { connected: false, studyset: OTHER, id: 9, actions: [[OfflineActionType.FLASHCARD_DELETED, 9]] },
      ],
    ])('takes %s off the device, with what was changed in it', async (_, { connected, studyset, id, actions }) => {
      // The test starts offline so that actions are waiting for both card -1 and card 1 before
      // anything is deleted.
      phone.isConnected = false;
      await proxy.createFlashcard(KEPT, edit);
      await store(card(1));
      await firstValueFrom(proxy.updateFlashcardState(KEPT, card(1), 2));
      // What waits for other cards has to survive. Deleting card 1, for instance, must drop its
      // rating but keep the creation of card -1.
      const others = (await waitingActions()).filter(([, flashcardId]) => flashcardId !== id);

      phone.isConnected = connected;
      const deleted = proxy.deleteFlashcard(studyset, selected(id));
      // The server has never heard of a card with a negative id, so no request is expected for it.
      if (connected && id > 0) (await request('DELETE', `4/flashcards/${id}/`)).flush(null);
      await deleted;
      expect(await stored(id)).toEqual([]);
      // Without a connection the deletion comes last, after the actions of the other cards, and
      // replaces the card's own earlier ones.
      expect(await waitingActions()).toEqual([...others, ...actions]);
      expect(deletedIds).toEqual([id]);
    });

    // The device follows only after the server has agreed: on an error the copy stays and no list
    // is told.
    it('keeps everything when the server refuses', async () => {
      await store(card(1));
      const deleted = proxy.deleteFlashcard(KEPT, selected(1));
      (await request('DELETE', '4/flashcards/1/')).flush(null, { status: 500, statusText: 'Server error' });
      await expect(deleted).rejects.toMatchObject({ status: 500 });
      expect(await stored(1)).toEqual([1]);
      expect(deletedIds).toEqual([]);
    });

    it('deletes many in a browser, too, and counts those that are left', async () => {
      phone.isDevice = false;
      const studysets = TestBed.inject(StudysetsStoreFacade);
      studysets.setStudyset(StudysetFactory.create({ id: 4, flashcardCount: 5, flashcardBadCount: 3 }));
      setTags();

      // Card -3 exists only locally, so the body holds just id 1, yet both cards are announced and
      // counted.
      const deleted = proxy.bulkDelete(KEPT, [selected(1), selected(-3)]);
      const sent = await request('DELETE', '4/flashcards/bulk/');
      expect(sent.request.body).toEqual({ flashcard_ids: [1] });
      sent.flush(null);
      await deleted;
      expect(deletedIds).toEqual([1, -3]);
      // Two cards with state 0 and tag 2 are gone: 5 - 2 = 3 cards, 3 - 2 = 1 bad ones, and 3 - 2
      // = 1 for tag 2. Tag 9 was on neither and keeps its 3.
      expect(await firstValueFrom(studysets.studysetById(4))).toMatchObject({
        flashcardCount: 3,
        flashcardBadCount: 1,
      });
      expect(await tagCounts()).toEqual({ 2: 1, 9: 3 });
    });
  });

  describe('the counts', () => {
    const root = StudysetFactory.create({ id: 4, flashcardCount: 10 });
    const subtopic = StudysetFactory.create({ id: 40, parentId: 4, flashcardCount: 10 });
    const sibling = StudysetFactory.create({ id: 41, parentId: 4, flashcardCount: 10 });
    const other = StudysetFactory.create({ id: 5, flashcardCount: 10 });
    // The expected lists below follow this order: root, subtopic, sibling, other. Each starts at
    // 10, so every difference from 10 is the effect of the change.
    const studysets = [root, subtopic, sibling, other];

    beforeEach(() => {
      // In a browser there are no copies to care for, which leaves the counts alone to be checked.
      phone.isDevice = false;
      TestBed.inject(StudysetsStoreFacade).setStudysets(studysets);
      setTags();
    });
    const counts = () =>
      Promise.all(
        studysets.map(
          async ({ id }) =>
            (await firstValueFrom(TestBed.inject(StudysetsStoreFacade).studysetById(id))).flashcardCount,
        ),
      );

    // A parent counts the cards of its subtopics, too. Moving two from the subtopic to elsewhere
    // therefore takes 2 from both it and the root and gives 2 to the other one. Moving them up to
    // the root lowers only the subtopic, since the root counted them before and still does.
    it.each<[string, Studyset, Studyset, number[]]>([
      ['to elsewhere', root, other, [8, 10, 10, 12]],
      ['from a subtopic to elsewhere', subtopic, other, [8, 8, 10, 12]],
      ['up from a subtopic', subtopic, root, [10, 8, 10, 10]],
      ['down into a subtopic', root, subtopic, [10, 12, 10, 10]],
      ['from one subtopic to the next', subtopic, sibling, [10, 8, 12, 10]],
    ])('are right after two cards were moved %s', async (_, source, { id, parentId, name }, expected) => {
      const infos = [1, 2].map((flashcardId) => ({ ...selected(flashcardId), studysetIds: [source.id] }));
      const moved = proxy.moveFlashcards(source, { studysetId: id, parentStudysetId: parentId, name }, infos);
      (await request('PATCH', `${source.id}/flashcards/bulk/`)).flush(null);
      await moved;
      expect(await counts()).toEqual(expected);
    });

    it('are right after cards were linked into a subtopic whose parent has one of them', async () => {
      const foreign = { ...selected(2), studysetIds: [5] };
      const destination = { studysetId: 40, parentStudysetId: 4, name: '' };
      const added = firstValueFrom(proxy.addFlashcardsByReference(destination, [selected(1), foreign]));
      (await request('POST', '40/flashcards/add-by-reference/')).flush([json(1), json(2)]);
      await added;
      // The subtopic gains both cards, 10 + 2 = 12. Card 1 was already in studyset 4, so the
      // parent gains only the foreign one, 10 + (2 - 1) = 11.
      expect(await counts()).toEqual([11, 12, 10, 10]);
    });

    it('follow a card that is made, gets another tag and is deleted', async () => {
      const created = proxy.createFlashcard(subtopic, { ...edit, tagIds: [] });
      (await request('POST', '40/flashcards/')).flush(json(1, { studysets: [40] }));
      const flashcard = await created;
      expect(await counts()).toEqual([11, 11, 10, 10]);

      // The root is passed because the tags were set for studyset 4. Tag 9, applied by the
      // community, belongs to the card before and after, so its count stays at 3, while tag 2 is
      // new and goes from 3 to 4.
      const tagged = firstValueFrom(
        proxy.updateFlashcardTags(root, { ...flashcard, communityAppliedTagIds: [9] }, [2]),
      );
      (await request('PATCH', '4/flashcards/1/')).flush(null);
      await tagged;
      expect(await tagCounts()).toEqual({ 2: 4, 9: 3 });

      const deleted = proxy.deleteFlashcard(subtopic, FlashcardSelectionInfo.fromFlashcard(flashcard));
      (await request('DELETE', '40/flashcards/1/')).flush(null);
      await deleted;
      // The deletion takes back what the creation added, in the subtopic and in its parent.
      expect(await counts()).toEqual([10, 10, 10, 10]);
    });
  });

  it.each([
    ['keeps', true, [1, 2]],
    ['lacks', false, []],
  ])(
    'moves cards on the device when it %s the destination, and never tells the server to delete them',
    async (_, isDestinationKept, left) => {
      if (isDestinationKept) await keepOnDevice(StudysetFactory.create(OTHER));
      await store(card(1), card(2));
      // Card 9 has no copy on the device, and the move has to cope with that in both cases.
      const moved = proxy.moveFlashcards(KEPT, { studysetId: 5, name: 'Optics' }, [
        selected(1),
        selected(2),
        selected(9),
      ]);
      (await request('PATCH', '4/flashcards/bulk/')).flush(null);
      // The connection goes after the server has moved the cards, while the device still has its
      // part to do. If their removal were treated as an offline deletion, it would be recorded
      // here, and the next synchronisation would delete cards that were only moved.
      phone.isConnected = false;
      await moved;
      expect(await stored(1, 2)).toEqual(left);
      // With the destination on the device, the copies stay and now name studyset 5. Without it
      // they are gone, so both lists are empty.
      expect((await device.getFlashcardsByIds([1, 2])).map(({ studysetIds }) => studysetIds)).toEqual(
        left.map(() => [5]),
      );
      expect(await waitingActions()).toEqual([]);
    },
  );
});
