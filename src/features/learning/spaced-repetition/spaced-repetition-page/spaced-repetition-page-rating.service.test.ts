import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { BehaviorSubject, NEVER, Observable, of } from 'rxjs';
import { rangeArray } from '@/core/util/lists';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AdsBaseService } from '@/features/feed/public/ads.service';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { AD_FLASHCARD_ID, isTutorialFlashcardId } from '@/models/flashcard-type';
import { SpacedRepetitionState } from '@/models/spaced-repetition-data';
import { NavigationService } from '@/session/navigation.service';
import { FlashcardDataServiceDirectory } from '../../public/flashcard-data/flashcard-data-service.directory';
import { SpacedRepetitionMode } from '../../public/learning.types';
import { FlashcardsAdService } from '../../public/session/flashcards-ad.service';
import { FlashcardsAnalyticsAccumulatorService } from '../../public/session/flashcards-analytics-accumulator.service';
import { FlashcardsAnalyticsService } from '../../public/session/flashcards-analytics.service';
import { FlashcardsTutorialService } from '../../public/session/flashcards-tutorial.service';
import { SpacedRepetitionService } from '../../public/spaced-repetition.service';
import { FlashcardUpdateState, RepetitionRating, UnsavedRatingsService } from '../../ratings/unsaved-ratings.service';
import { SpacedRepetitionPageRatingService } from './spaced-repetition-page-rating.service';
import { SpacedRepetitionPageStore } from './spaced-repetition-page.store';

const { BAD, GOOD, SPACED_REPETITION_EASY: easy } = FeedbackState;

/** A session of so many cards that were learned before. */
function openSession(mode: SpacedRepetitionMode, count: number, tutorialStart$: Observable<unknown> = NEVER) {
  const flashcards = rangeArray(count).map((index) =>
    FlashcardFactory.create({ id: index + 1, spacedRepetitionData: { state: SpacedRepetitionState.LEARNED } }),
  );
  const chunk$ = of({ flashcards });
  const flashcardUpdateStates$ = new BehaviorSubject<readonly FlashcardUpdateState[]>([]);
  const saved: RepetitionRating[] = [];
  TestBed.configureTestingModule({
    providers: [
      FlashcardsAdService,
      FlashcardsAnalyticsAccumulatorService,
      SpacedRepetitionPageRatingService,
      SpacedRepetitionPageStore,
      {
        provide: ActivatedRoute,
        useValue: { snapshot: { data: { mode } }, paramMap: of(convertToParamMap({ studysetId: '5' })) },
      },
      { provide: AdsBaseService, useValue: { getAds: () => of([{ id: 1 }]) } },
      { provide: FlashcardDataServiceDirectory, useValue: { getDataServiceForStudysetId: () => ({}) } },
      { provide: FlashcardsAnalyticsService, useValue: { trackStudyFlashcardInteractEvent: () => undefined } },
      { provide: FlashcardsStoreFacade, useValue: {} },
      {
        provide: FlashcardsTutorialService,
        useValue: {
          tutorialStart$,
          markCompleted: () => undefined,
          getTutorialFlashcard: (id: number) =>
            isTutorialFlashcardId(id) ? FlashcardFactory.create({ id }) : undefined,
        },
      },
      { provide: NavigationService, useValue: {} },
      {
        provide: SpacedRepetitionService,
        useValue: { getFlashcardsToLearn: () => chunk$, getFlashcardsToReview: () => chunk$ },
      },
      { provide: StudysetsStoreFacade, useValue: { studysetById: () => of({}) } },
      {
        provide: UnsavedRatingsService,
        useValue: { flashcardUpdateStates$, save: (rating: RepetitionRating) => saved.push(rating) },
      },
      { provide: UserStoreFacade, useValue: { userUnfiltered$: of(undefined) } },
    ],
  });
  const store = TestBed.inject(SpacedRepetitionPageStore);
  const service = TestBed.inject(SpacedRepetitionPageRatingService);
  return {
    store,
    saved,
    flashcardUpdateStates$,
    rate: (feedbackState: FeedbackState) => {
      const id = store.currentFlashcard()?.id;
      service.rate({ feedbackState, eventTrackingAction: 'rate_swipe' });
      store.goToNextFlashcard();
      return id;
    },
  };
}

describe('SpacedRepetitionPageRatingService', () => {
  it('lets a forgotten card be learned anew in the middle of a review', () => {
    const { store, saved, rate } = openSession(SpacedRepetitionMode.REVIEW, 2);
    expect([BAD, GOOD, GOOD, GOOD, GOOD].map(rate)).toEqual([1, 2, 1, 1, 1]);
    expect(store.isFinished()).toBe(true);
    expect(saved.map(({ flashcardId, state, isFirstLearned }) => [flashcardId, state, !!isFirstLearned])).toEqual([
      [1, 4, false],
      [2, 7, false],
      [1, 7, false],
      [1, 7, false],
      [1, 7, true],
    ]);
  });

  it('ends after the advertisements behind the last card, also when its rating was not saved meanwhile', () => {
    const { store, flashcardUpdateStates$, rate } = openSession(SpacedRepetitionMode.LEARN, 10);
    expect(rangeArray(10).map(() => rate(easy))).toEqual(rangeArray(10).map((index) => index + 1));
    flashcardUpdateStates$.next([
      { id: 10, studysetId: 5, isUpdating: false, hasError: true, initialPillStatus: 'unseen' },
    ]);
    expect([rate(GOOD), store.isFinished(), rate(GOOD), store.isFinished()]).toEqual([
      AD_FLASHCARD_ID,
      false,
      AD_FLASHCARD_ID,
      true,
    ]);
    expect(store.progressChunkItems().at(-1)).toMatchObject({ isCompleted: true, hasError: true, status: 'unseen' });
  });

  it('begins with the cards of the tutorial when its turn has come, and sends nothing of them', () => {
    const { saved, rate } = openSession(SpacedRepetitionMode.LEARN, 1, of('start'));
    TestBed.tick();
    expect([GOOD, BAD, easy].map(rate)).toEqual([-2000, -2001, 1]);
    expect(saved.map(({ flashcardId }) => flashcardId)).toEqual([1]);
  });
});
