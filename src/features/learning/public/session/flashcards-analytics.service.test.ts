/*
 * Checks which properties reach AnalyticsService by putting a fake in its place and reading the
 * latest call. The fake is shared by all the cases, while the service under test is fetched anew
 * for each; since only the last call is read, earlier ones do not disturb.
 */
import { TestBed } from '@angular/core/testing';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { AnalyticsService } from '@/session/analytics.service';
import { SpacedRepetitionMode } from '../learning.types';
import { FlashcardsAnalyticsService } from './flashcards-analytics.service';

const { GOOD, SPACED_REPETITION_EASY } = FeedbackState;

describe('FlashcardsAnalyticsService', () => {
  const analytics = new FakeAnalytics();
  let service: FlashcardsAnalyticsService;
  // A function, because the call to look at changes within a test; gives undefined before the
  // first call.
  const lastProperties = () => analytics.trackEvent.mock.lastCall?.[0].properties;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [{ provide: AnalyticsService, useValue: analytics }] });
    service = TestBed.inject(FlashcardsAnalyticsService);
  });

  it.each([
    ['a step back keeps the rating', { state: GOOD }, 'previous' as const, 'good', 'good'],
    ['a card without a rating had none', {}, SPACED_REPETITION_EASY, null, 'perfect'],
  ])('tells how a card was rated: %s', (_case, flashcard, newState, before, after) => {
    // No previousState is passed, so the rating before comes from the card itself. For 'previous'
    // the card's GOOD must therefore appear on both sides.
    service.trackStudyFlashcardInteractEvent({
      flashcard: FlashcardFactory.create(flashcard),
      newState,
      mode: 'quiz',
      action: 'tap',
    });
    expect(lastProperties()).toMatchObject({ flashcardRatingBefore: before, flashcardRating: after });
    // Needed in addition, since toMatchObject() accepts properties it was not told about.
    expect(lastProperties()).not.toHaveProperty('isGivenAnswerCorrect');
  });

  it('tells what the learner is about to do, and of a review how much is due', () => {
    const studyset = StudysetFactory.create({ id: 5, created: '2026', flashcardCount: 9, repetitionCount: 3 });
    const start = { source: 'feed' };
    const common = { createTime: '2026', flashcardCount: 9, source: 'feed' };
    service.trackSpacedRepetitionStartEvent(studyset, { ...start, mode: SpacedRepetitionMode.LEARN });
    // Matches the whole object, so it also proves that the due count of 3 stays out when learning.
    expect(lastProperties()).toEqual({ ...common, mode: 'learn', intent: 'learn_more' });
    service.trackSpacedRepetitionStartEvent(studyset, { ...start, mode: SpacedRepetitionMode.REVIEW });
    expect(lastProperties()).toEqual({ ...common, mode: 'review', intent: 'review', flashcardsDueForReview: 3 });
  });
});
