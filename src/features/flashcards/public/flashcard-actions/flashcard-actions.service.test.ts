import { TestBed } from '@angular/core/testing';
import { EMPTY, NEVER, Observable, of, throwError } from 'rxjs';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { SearchTrackingService } from '@/features/search/public/search-tracking.service';
import { FlashcardsDestinationSelectionModalService } from '@/features/studyset-creation/public/flashcards-destination-selection-modal.service';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { ContentReportMenuService } from '../../content-report-menu/content-report-menu.service';
import { TagInputModalService } from '../flashcard-tags/tag-input-modal.service';
import { FlashcardActionsService } from './flashcard-actions.service';

/**
 * Has id 1, which is also one of the studysetIds of the card below.
 */
const studyset = StudysetFactory.create({ id: 1 });
/**
 * Is rated GOOD, so that a test which passes another previousState can tell which of the two
 * ratings was used.
 */
const flashcard = FlashcardFactory.create({ id: 7, studysetIds: [1, 2], state: FeedbackState.GOOD });

describe('FlashcardActionsService', () => {
  // Succeeds by default; a test that needs a failure lets it reject once.
  const deleteFlashcard = vi.fn(async () => undefined);
  const removeFlashcard = vi.fn();
  const getStudyset = vi.fn(() => of(studyset));
  const showDestinations = vi.fn();
  const showToastMessage = vi.fn();
  // One object for every studyset id. Its state update never emits by default, so a test that
  // awaited it would hang.
  const dataService = {
    removeFlashcard,
    updateFlashcardState: vi.fn((): Observable<void> => NEVER),
    unlinkFlashcard: vi.fn(),
  };
  let service: FlashcardActionsService;

  beforeEach(() => {
    // Forgets the recorded calls but keeps the default implementations given to vi.fn, on which
    // the tests rely.
    vi.clearAllMocks();
    // Pairs of token and replacement, turned into useValue providers below. whileLoading runs the
    // work at once, and handlePotentialOfflineError answers false, so that an error toast is not
    // held back.
    const providers = [
      [AnalyticsService, { trackEvent: vi.fn() }],
      [ContentReportMenuService, {}],
      [ContextMenuService, {}],
      [CustomDialogService, { showAlertMessage: vi.fn() }],
      [FlashcardDataServiceDirectory, { getDataServiceForStudysetId: () => dataService }],
      [FlashcardsDestinationSelectionModalService, { showModal: showDestinations }],
      [FlashcardsProxyService, { deleteFlashcard }],
      [FlashcardsStoreFacade, {}],
      [LoadingService, { whileLoading: (work: () => unknown) => work() }],
      [NavigationService, {}],
      [SearchTrackingService, {}],
      [StudysetsService, { getStudyset }],
      [TagInputModalService, {}],
      [UtilsService, { showToastMessage, handlePotentialOfflineError: () => false }],
    ] as const;
    TestBed.configureTestingModule({ providers: providers.map(([provide, useValue]) => ({ provide, useValue })) });
    service = TestBed.inject(FlashcardActionsService);
  });

  it('counts a deleted card under the rating that the screen knows', async () => {
    // Differs from the card's own GOOD. Both the request and the local removal have to carry BAD,
    // or a count would drop under the wrong rating.
    const previousState = FeedbackState.BAD;
    const result = await service.handleContextMenuAction(studyset, flashcard, 'delete', { previousState });
    expect(result).toEqual({ selection: 'delete' });
    expect(deleteFlashcard).toHaveBeenCalledExactlyOnceWith(
      studyset,
      expect.objectContaining({ flashcardId: 7, studysetIds: [1, 2], feedbackState: previousState }),
    );
    expect(removeFlashcard).toHaveBeenCalledExactlyOnceWith(7, FeedbackState.BAD);
    // The studyset is fetched once after the removal, so that its new counts arrive.
    expect(getStudyset).toHaveBeenCalledOnce();
  });

  it.each([
    ['delete', () => deleteFlashcard.mockRejectedValueOnce(new Error('500'))],
    ['move', () => showDestinations.mockReturnValue(of({ wasMovedSuccessfully: false }))],
  ] as const)('leaves everything as it was when "%s" comes to nothing', async (selection, fail) => {
    // Run inside the test, because beforeEach clears the mocks after the table was built.
    fail();
    // The whole answer is undefined, not an object with a selection, which tells the caller to
    // keep the card.
    expect(await service.handleContextMenuAction(studyset, flashcard, selection)).toBeUndefined();
    expect(removeFlashcard).not.toHaveBeenCalled();
  });

  it('does not wait for the server when a card is hidden', async () => {
    // The update is NEVER here, so this line only gets past the await if the action does not wait
    // for it.
    expect(await service.handleContextMenuAction(studyset, flashcard, 'hide')).toEqual({ selection: 'hide' });
    expect(dataService.updateFlashcardState).toHaveBeenCalledWith(studyset, flashcard, FeedbackState.HIDDEN);
    // Without an answer from the update there is no reason yet to fetch the studyset.
    expect(getStudyset).not.toHaveBeenCalled();
  });

  it('keeps the counts of a studyset when the server does not know yet that a card was hidden', async () => {
    // The first update completes without a value, which stands for a change not sent yet. The
    // second emits undefined, which still counts as an answer from the server.
    dataService.updateFlashcardState.mockReturnValueOnce(EMPTY).mockReturnValueOnce(of(undefined));
    await service.handleContextMenuAction(studyset, flashcard, 'hide');
    await service.handleContextMenuAction(studyset, flashcard, 'hide');
    // Two hides lead to one fetch, the one for the second. It is polled for, as the action has
    // answered before its background work is done.
    await vi.waitFor(() => expect(getStudyset).toHaveBeenCalledTimes(1));
  });

  it('gives the copy of a linked card, or tells that there is none', async () => {
    // Gets another id, so that the copy cannot be mistaken for the linked card.
    const copy = { ...flashcard, id: 8 };
    // The first call succeeds and the second fails, so one test sees both toasts in order.
    dataService.unlinkFlashcard.mockReturnValueOnce(of(copy)).mockReturnValueOnce(throwError(() => new Error('500')));
    const unlink = () => service.handleContextMenuAction(studyset, flashcard, 'unlink');
    expect(await unlink()).toEqual({ selection: 'unlink', result: copy });
    // A failed unlink still names the selection, unlike a failed deletion; only the result is
    // undefined.
    expect(await unlink()).toEqual({ selection: 'unlink', result: undefined });
    // Compares the first argument of each toast, which here is the translation key itself.
    expect(showToastMessage.mock.calls.map(([text]) => text)).toEqual([
      'FLASHCARDS.UNLINK_AND_EDIT_SUCCESS',
      'ERROR.ERROR_FLASHCARD_UNLINK',
    ]);
  });
});
