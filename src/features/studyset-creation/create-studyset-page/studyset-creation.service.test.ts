/*
 * Checks what StudysetCreationService does after a studyset has been created, depending on why it
 * was needed: open it, hand it back, move cards into it or link them. The store and its facade are
 * real, while requests, navigation and tracking are stubs. Each test gets a fresh service with the
 * source studyset already in the store. The last two tests cover failures: which error reaches the
 * caller, and that a retry does not create the studyset again.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideStore } from '@ngrx/store';
import { EMPTY, firstValueFrom, of, throwError } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { TranslationService } from '@/core/i18n/translation.service';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { AutomaticTransitionService } from '@/features/guidance/public/automatic-transition.service';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { SmartExplainFlashcardService } from '@/features/quiz-ai/public/smart-explain-flashcard.service';
import { SmartExplainGenerationService } from '@/features/quiz-ai/public/smart-explain-generation.service';
import { SearchTrackingService } from '@/features/search/public/search-tracking.service';
import { FeedbackState } from '@/models/feedback-state';
import { StudysetFactory } from '@/models/studyset.factory';
import { CustomTrackingEventsService } from '@/session/custom-tracking-events.service';
import { StudysetCreationData } from '../public/studyset-creation.types';
import { StudysetToastService } from '../studyset-toast.service';
import { StudysetCreationService } from './studyset-creation.service';

/**
 * The place that the cards come from. Tests pass its id alone, and the service has to find the
 * object by it.
 */
const source = StudysetFactory.create({ id: 1, flashcardCount: 10 });
const created = StudysetFactory.create({ id: 2, name: 'Cells' });
/**
 * What the form would deliver. The name equals that of `created`, so the expected destinations
 * read the same either way.
 */
const value = { studysetName: 'Cells', colorId: 0, shared: false, examDate: '', maintopicId: null };
/**
 * Two cards, 7 and 8, both in studyset 1, the source.
 */
const cards = [7, 8].map((flashcardId) => ({
  flashcardId,
  studysetIds: [source.id],
  feedbackState: FeedbackState.GOOD,
  tagIds: [],
  communityAppliedTagIds: [],
}));

describe('StudysetCreationService', () => {
  const createStudyset = vi.fn<StudysetsService['createStudyset']>();
  const addFlashcardsByReference = vi.fn();
  const moveFlashcards = vi.fn();
  // Completes without a value, which is enough here because the test checks that the reload was
  // asked for and not what it brings.
  const forceReload = vi.fn(() => EMPTY);
  const executeStudysetTransition = vi.fn(async () => undefined);
  let service: StudysetCreationService;

  beforeEach(() => {
    // Forgets the calls of earlier tests, without which the counting expectations would add up
    // across tests. The default implementations, like that of `forceReload`, stay.
    vi.clearAllMocks();
    // Does what a real creation is expected to leave behind: the studyset is in the store as well
    // as in the answer. The store is looked up on each call, since TestBed makes a new one for
    // every test.
    createStudyset.mockImplementation(() => {
      TestBed.inject(StudysetsStoreFacade).setStudyset(created);
      return of(created);
    });
    TestBed.configureTestingModule({
      providers: [
        StudysetCreationService,
        provideStore({ [studysetsFeature.name]: studysetsFeature.reducer }),
        { provide: EnvironmentBase, useValue: environment },
        { provide: AutomaticTransitionService, useValue: { executeStudysetTransition } },
        { provide: CustomTrackingEventsService, useValue: { onSubjectCreated: vi.fn() } },
        { provide: FlashcardDataServiceDirectory, useValue: { getDataServiceForStudysetId: () => ({ forceReload }) } },
        { provide: FlashcardsProxyService, useValue: { addFlashcardsByReference, moveFlashcards } },
        { provide: NavController, useValue: { pop: async () => true } },
        { provide: SearchTrackingService, useValue: { trackAddToSetConfirmEvent: vi.fn() } },
        { provide: SmartExplainFlashcardService, useValue: {} },
        { provide: SmartExplainGenerationService, useValue: {} },
        { provide: StudysetToastService, useValue: { show: vi.fn() } },
        { provide: StudysetsService, useValue: { createStudyset, refetchStudyset: () => EMPTY } },
        { provide: TranslationService, useValue: { get: (key: string) => key } },
      ],
    });
    // Has to be there before a move, as the service is given the id 1 and must pass the whole
    // studyset on to moveFlashcards.
    TestBed.inject(StudysetsStoreFacade).setStudyset(source);
    // One instance for the whole test. The retry test depends on this, because the service
    // remembers between calls what it has already created.
    service = TestBed.inject(StudysetCreationService);
  });

  // Creates a studyset for a purpose, with both cards from studyset 1 unless told otherwise.
  // firstValueFrom also rejects when nothing is emitted, so each successful call proves that an
  // answer came.
  const create = (creationMode: StudysetCreationData['creationMode'], flashcardSelectionInfos = cards) =>
    firstValueFrom(
      service.create(value, {
        data: {
          ...{ shared: false, colorId: 0, examDate: null, studysetName: '' },
          ...{ creationMode, flashcardSelectionInfos, flashcardsSourceStudysetId: source.id },
        },
      }),
    );

  it('opens a studyset that nobody needs for anything', async () => {
    // An empty context means no creation data, which is the case of the page opened on its own.
    await firstValueFrom(service.create(value, {}));
    expect(executeStudysetTransition).toHaveBeenCalledOnce();
  });

  it('gives it to those who enter an exam, who have no cards', async () => {
    // Compares by identity: the caller gets the very studyset that the creation answered with, and
    // the empty list of cards does not stand in the way.
    expect(await create('addExamDate', [])).toBe(created);
    expect(executeStudysetTransition).not.toHaveBeenCalled();
  });

  it('takes moved cards out of the list that they came from', async () => {
    const left: unknown[] = [];
    // Subscribed before the move, so that the message is not missed however early it is sent.
    TestBed.inject(MessageService)
      .onFlashcardsMoved()
      .subscribe((message) => left.push(message));
    await create('move');
    // The first argument is the full source from the store, the second is built from the new
    // studyset's id 2 and its name.
    expect(moveFlashcards).toHaveBeenCalledExactlyOnceWith(source, { studysetId: 2, name: 'Cells' }, cards);
    expect(forceReload).toHaveBeenCalledOnce();
    // The message names studyset 1, which the cards have left, and not the new one. There is
    // exactly one message for the two cards.
    expect(left).toEqual([{ studysetId: source.id }]);
  });

  it('links cards that somebody wants to add', async () => {
    // Linking answers with an observable, while moving answers with a promise; the stubs follow
    // that difference.
    addFlashcardsByReference.mockReturnValue(of([{ id: 7 }]));
    await create('add');
    expect(addFlashcardsByReference).toHaveBeenCalledExactlyOnceWith({ studysetId: 2, name: 'Cells' }, cards);
  });

  it('names what has failed, and leaves the reason to a missing connection', async () => {
    const offlineError = new OfflineModeError(OfflineErrorType.OFFLINE_MODE_UNAVAILABLE);
    createStudyset.mockReturnValueOnce(throwError(() => offlineError));
    // The very same error object has to come through, so that its type still reveals the missing
    // connection to whoever shows the message.
    await expect(create('add')).rejects.toBe(offlineError);
    // The creation succeeds this time, as its failure above was set for one call. What fails is
    // the move, and its own message, 'No answer', is replaced by a text key.
    moveFlashcards.mockRejectedValueOnce(new Error('No answer'));
    await expect(create('move')).rejects.toThrow('ERROR.ERROR_MOVE_FLASHCARDS_TO_NEW_SET');
  });

  it('makes no second studyset when only the cards were refused', async () => {
    moveFlashcards.mockRejectedValueOnce(new Error('No answer'));
    await expect(create('move')).rejects.toThrow();
    // The second attempt reuses the studyset from the first, so the creation count stays at 1
    // although the service was called twice.
    await create('move');
    expect(createStudyset).toHaveBeenCalledOnce();
    // After the success nothing is left to resume. The third call is a new request and creates
    // again, which makes 2.
    await create('move');
    expect(createStudyset).toHaveBeenCalledTimes(2);
  });
});
