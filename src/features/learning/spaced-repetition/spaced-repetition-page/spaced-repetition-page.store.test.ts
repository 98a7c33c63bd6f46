/*
 * Plays a whole session through the store, with stubs in place of its data sources, and checks the
 * order of the cards and the last progress item. The route stub supplies studyset 5, the
 * repetition stub ten cards, and the ratings stub a failure for card 10 that stands from the
 * beginning. Each turn of the loop takes the presented card, rates it unless it is an
 * advertisement, and moves on until the store reports the end.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NEVER, of } from 'rxjs';
import { rangeArray } from '@/core/util/lists';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { AD_FLASHCARD_ID } from '@/models/flashcard-type';
import { NavigationService } from '@/session/navigation.service';
import { FlashcardDataServiceDirectory } from '../../public/flashcard-data/flashcard-data-service.directory';
import { FlashcardsAdService } from '../../public/session/flashcards-ad.service';
import { FlashcardsTutorialService } from '../../public/session/flashcards-tutorial.service';
import { SpacedRepetitionService } from '../../public/spaced-repetition/spaced-repetition.service';
import { getRatingOutcome } from '../repetition-run';
import { UnsavedRatingsService } from '../unsaved-ratings.service';
import { SpacedRepetitionPageStore } from './spaced-repetition-page.store';

const { SPACED_REPETITION_EASY: easy } = FeedbackState;

it('ends after the advertisements behind the last card, also when its rating was not saved meanwhile', () => {
  const flashcards = rangeArray(10).map((index) => FlashcardFactory.create({ id: index + 1 }));
  // Has the id of the last card. hasError together with an initialPillStatus makes the store show
  // that earlier status instead of the one the run has reached.
  const failed = { id: 10, studysetId: 5, isUpdating: false, hasError: true, initialPillStatus: 'unseen' };
  TestBed.configureTestingModule({
    providers: [
      FlashcardsAdService,
      SpacedRepetitionPageStore,
      {
        provide: ActivatedRoute,
        useValue: { snapshot: { data: {} }, paramMap: of(convertToParamMap({ studysetId: '5' })) },
      },
      { provide: FlashcardDataServiceDirectory, useValue: { getDataServiceForStudysetId: () => ({}) } },
      { provide: FlashcardsStoreFacade, useValue: {} },
      {
        provide: FlashcardsTutorialService,
        useValue: { tutorialStart$: NEVER, getTutorialFlashcard: () => undefined },
      },
      { provide: NavigationService, useValue: {} },
      { provide: SpacedRepetitionService, useValue: { getFlashcardsToLearn: () => of({ flashcards }) } },
      { provide: StudysetsStoreFacade, useValue: { studysetById: () => of({}) } },
      { provide: UnsavedRatingsService, useValue: { flashcardUpdateStates$: of([failed]) } },
      { provide: UserStoreFacade, useValue: { userUnfiltered$: of(undefined) } },
    ],
  });
  // Comes before the store is created, because its constructor already subscribes to the route and
  // may start the run, which is handed the check for a due advertisement.
  TestBed.inject(FlashcardsAdService).setAds([{ id: 1 }]);
  const store = TestBed.inject(SpacedRepetitionPageStore);
  const shown: (number | undefined)[] = [];
  // The limit of 20 only stops a run that would not finish: the expected sequence has 12 entries,
  // ten cards and two advertisements.
  while (!store.isFinished() && shown.length < 20) {
    const { flashcard, ...situation } = store.presented()!;
    shown.push(flashcard.id);
    if (flashcard.id !== AD_FLASHCARD_ID) store.rate(getRatingOutcome(easy, situation)!, {});
    store.goToNextFlashcard();
  }
  expect(shown).toEqual([...rangeArray(10).map((index) => index + 1), AD_FLASHCARD_ID, AD_FLASHCARD_ID]);
  // isCompleted comes from the run and stays true, while the failed save puts the status back to
  // 'unseen'.
  expect(store.progressChunkItems().at(-1)).toMatchObject({ isCompleted: true, hasError: true, status: 'unseen' });
});
