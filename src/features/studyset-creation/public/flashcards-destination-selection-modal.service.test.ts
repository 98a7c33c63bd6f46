import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { StudysetFactory } from '@/models/studyset.factory';
import { createFakeModal } from '@/ui/overlays/fake-modal.testing';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { UtilsService } from '@/ui/overlays/utils.service';
import type { ContentDestinationClosing } from '../content-destination/content-destination.service';
import {
  ContentDestinationRequest,
  FlashcardsDestinationSelectionModalService,
} from './flashcards-destination-selection-modal.service';

const root = StudysetFactory.create({ id: 1 });

const card = (flashcardId: number): FlashcardSelectionInfo => ({
  flashcardId,
  studysetIds: [root.id],
  feedbackState: FeedbackState.GOOD,
  tagIds: [],
  communityAppliedTagIds: [],
});

describe('FlashcardsDestinationSelectionModalService', () => {
  const showOfflineErrorAlert = vi.fn();
  let isConnected: boolean;
  let closing: ContentDestinationClosing | undefined;

  beforeEach(() => {
    isConnected = true;
    const create = async () => createFakeModal({ willDismiss: Promise.resolve({ data: closing }) });
    TestBed.configureTestingModule({
      providers: [
        { provide: ModalController, useValue: { create } },
        { provide: NetworkService, useValue: { isConnected: () => isConnected } },
        { provide: TranslationService, useValue: { get: (key: string) => key } },
        { provide: UtilsService, useValue: { showOfflineErrorAlert } },
      ],
    });
  });

  const show = (request: ContentDestinationRequest) =>
    firstValueFrom(TestBed.inject(FlashcardsDestinationSelectionModalService).showModal(request));

  it('names the cards that have gone to the chosen studyset', async () => {
    closing = { wasMovedSuccessfully: true, destination: { studysetId: 3, name: 'Optics' } };
    expect(await show({ mode: 'move', selectionInfos: [card(7), card(8)], sourceStudyset: root })).toEqual({
      ...closing,
      flashcardIds: [7, 8],
    });
  });

  it('tells that nothing was moved when the user goes back, or has no connection', async () => {
    const request: ContentDestinationRequest = { mode: 'move', selectionInfos: [card(7)], sourceStudyset: root };
    closing = { wasCancelled: true };
    expect(await show(request)).toEqual({ wasMovedSuccessfully: false, destination: undefined, flashcardIds: [7] });
    closing = undefined;
    expect(await show(request)).toEqual({ wasMovedSuccessfully: false });
    isConnected = false;
    expect(await show(request)).toEqual({ wasMovedSuccessfully: false });
    expect(showOfflineErrorAlert).toHaveBeenCalledExactlyOnceWith('OFFLINE_MODE.ERROR.FLASHCARD_MOVING_UNSUPPORTED');
  });
});
