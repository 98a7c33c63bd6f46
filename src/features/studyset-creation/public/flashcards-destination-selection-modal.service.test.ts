import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { createFakeModal } from '@/ui/overlays/fake-modal.testing';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { UtilsService } from '@/ui/overlays/utils.service';
import type { ContentDestinationClosing } from '../content-destination/content-destination.service';
import {
  ContentDestinationRequest,
  FlashcardsDestinationSelectionModalService,
} from './flashcards-destination-selection-modal.service';

const root = StudysetFactory.create({ id: 1, flashcardCount: 10 });
const subtopic = StudysetFactory.create({ id: 2, parentId: 1, flashcardCount: 10 });
const other = StudysetFactory.create({ id: 3, flashcardCount: 10 });

const card = (flashcardId: number, { id }: Studyset): FlashcardSelectionInfo => ({
  flashcardId,
  studysetIds: [id],
  sourceStudysetId: id,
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
        provideStore({ [studysetsFeature.name]: studysetsFeature.reducer }),
        { provide: EnvironmentBase, useValue: environment },
        { provide: ModalController, useValue: { create } },
        { provide: NetworkService, useValue: { isConnected: () => isConnected } },
        { provide: TranslationService, useValue: { get: (key: string) => key } },
        { provide: UtilsService, useValue: { showOfflineErrorAlert } },
      ],
    });
    for (const studyset of [root, subtopic, other]) TestBed.inject(StudysetsStoreFacade).setStudyset(studyset);
  });

  const show = (request: ContentDestinationRequest) =>
    firstValueFrom(TestBed.inject(FlashcardsDestinationSelectionModalService).showModal(request));
  const countOf = async ({ id }: Studyset) =>
    (await firstValueFrom(TestBed.inject(StudysetsStoreFacade).studysetById(id))).flashcardCount;

  it.each<[ContentDestinationRequest['mode'], string, Studyset, Studyset, number[]]>([
    ['add', 'from elsewhere into a subtopic', other, subtopic, [12, 12, 10]],
    ['add', 'into a subtopic of their own studyset', root, subtopic, [10, 12, 10]],
    ['move', 'to elsewhere', root, other, [8, 10, 12]],
    ['move', 'from a subtopic up to its parent', subtopic, root, [10, 8, 10]],
    ['move', 'down into a subtopic', root, subtopic, [10, 12, 10]],
  ])('to %s two cards %s keeps the counts right', async (mode, _, source, { id, name, parentId }, counts) => {
    closing = { wasMovedSuccessfully: true, destination: { studysetId: id, name, parentStudysetId: parentId } };
    const selectionInfos = [card(7, source), card(8, source)];
    expect(await show({ mode, selectionInfos, sourceStudyset: source })).toMatchObject({ flashcardIds: [7, 8] });
    expect(await Promise.all([root, subtopic, other].map(countOf))).toEqual(counts);
  });

  it('counts cards of a search by where each one comes from', async () => {
    closing = { wasMovedSuccessfully: true, destination: { studysetId: 2, name: '', parentStudysetId: 1 } };
    await show({ mode: 'add', selectionInfos: [card(7, root), card(8, other)], isMultiSelectionAdd: true });
    expect(await Promise.all([root, subtopic, other].map(countOf))).toEqual([11, 12, 10]);
  });

  it('changes nothing when the user goes back, or has no connection', async () => {
    const request: ContentDestinationRequest = { mode: 'move', selectionInfos: [card(7, root)], sourceStudyset: root };
    closing = { wasCancelled: true };
    expect(await show(request)).toEqual({ wasMovedSuccessfully: false, destination: undefined, flashcardIds: [7] });
    closing = undefined;
    expect(await show(request)).toEqual({ wasMovedSuccessfully: false });
    isConnected = false;
    expect(await show(request)).toEqual({ wasMovedSuccessfully: false });
    expect(showOfflineErrorAlert).toHaveBeenCalledExactlyOnceWith('OFFLINE_MODE.ERROR.FLASHCARD_MOVING_UNSUPPORTED');
    expect(await countOf(root)).toBe(10);
  });
});
