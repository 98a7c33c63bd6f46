/*
 * Makes cards and a studyset on a logged-in device without a connection, and reads back what the
 * repositories then hold. Each test starts with a newly configured `TestBed` that has a user and
 * `inMemoryRepositories`, and collects the studyset ids of the sync events in `announcedIds`. The
 * first test follows two cards from their creation through the search and the waiting records to
 * the events; the second takes a studyset from its creation to the removal of all synchronised
 * data.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { isOfflineError } from '@/core/errors/offline-mode.error';
import { PlatformService } from '@/core/platform/platform.service';
import { StudysetFactory } from '@/models/studyset.factory';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { FlashcardOfflineActionsRepository } from './flashcard-offline-actions.repository';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { FlashcardsRepository } from './flashcards.repository';
import { inMemoryRepositories } from './in-memory-repositories';
import { OfflineActionType } from './offline-action';
import { StudysetsRepository } from './studysets.repository';
import { SyncDataDeletionService } from './sync-data-deletion.service';
import { SyncInfoService } from './sync-info.service';

/**
 * The search in the first test depends on these values: tag 4 passes its filter, and `qa` has to
 * match question Q and answer A without the markup and whatever the case.
 */
const newFlashcard = {
  questionHtml: '<p>Q</p>',
  answerFlashcardEntries: [{ text: 'A', isCorrect: true }],
  sharedState: 0,
  tagIds: [4],
} as const;

describe('without a connection', () => {
  let announcedIds: number[];

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [userFeature.name]: userFeature.reducer }),
        inMemoryRepositories,
        { provide: PlatformService, useValue: { isDevice: true } },
      ],
    });
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: 't' });
    TestBed.inject(UserStoreFacade).setUser(
      User.fromJson({ id: 1, user: {}, settings: {}, testgroups: [], university: 'Universität Wien' }),
    );
    announcedIds = [];
    // Keeps order and repeats, so that the tests can tell how often a studyset was announced.
    TestBed.inject(MessageService)
      .onSyncEvent()
      .subscribe(({ data }) => announcedIds.push(data.studysetId));
  });
  afterEach(() => TestBed.inject(AuthStore).setAuthData(undefined));

  it('a new card in a subtopic gets an id of its own, can be found, and waits for the synchronisation of the root', async () => {
    const subtopic = StudysetFactory.create({ id: 8, parentId: 4 });
    const repository = TestBed.inject(FlashcardsRepository);
    const first = await repository.createFlashcardOffline(subtopic, newFlashcard);
    const second = await repository.createFlashcardOffline(subtopic, newFlashcard);
    expect([first.id, second.id]).toEqual([-1, -2]);

    const found = await TestBed.inject(FlashcardSkeletonsRepository).getSelectionInfosForOwnFlashcards(8, {
      feedbackStateFilter: { [-1]: true },
      filterTagIds: [4],
      searchString: 'qa',
    });
    expect(found.map(({ flashcardId }) => flashcardId)).toEqual([-1, -2]);

    // The records are asked for by the subtopic, 8, though the announcements name its root, 4.
    const actions = await TestBed.inject(FlashcardOfflineActionsRepository).getAllFlashcardOfflineActionJsonsOfType(
      8,
      OfflineActionType.FLASHCARD_CREATED,
    );
    // The record has the keys of the JSON, `is_correct` for `isCorrect`, and the id that the card
    // has on the device.
    expect(actions[0]).toMatchObject({ flashcard_id: -1, answer_entries: [{ text: 'A', is_correct: true }] });
    expect(announcedIds).toEqual([4, 4]);

    await TestBed.inject(SyncInfoService).getSyncInfoForStudyset(4);
    // The event for the subtopic may come after the promise has resolved, so the test waits for
    // it.
    await vi.waitFor(() => expect(announcedIds).toEqual([4, 4, 8]));
  });

  it('a new studyset can be used at once, and is gone after the next user has logged in', async () => {
    const syncInfoService = TestBed.inject(SyncInfoService);
    expect(await syncInfoService.isSynchronized(-1)).toBe(false);
    const studyset = await TestBed.inject(StudysetsRepository).createStudysetOffline({
      name: 'Biologie',
      colorId: 2,
      shared: false,
      maintopicId: 0,
    });
    // A `maintopicId` of 0 means none here: the studyset has `undefined` for it.
    expect(studyset).toMatchObject({ id: -1, maintopicId: undefined });
    expect(await syncInfoService.runIfStudysetIsSynchronized(-1, async () => 'done')).toBe('done');

    await TestBed.inject(SyncDataDeletionService).removeAllSynchronizedData();
    await expect(syncInfoService.runIfStudysetIsSynchronized(-1, async () => 'done')).rejects.toSatisfy(isOfflineError);
    await expect(TestBed.inject(StudysetsRepository).getStudysets()).rejects.toSatisfy(isOfflineError);
  });
});
