/*
 * Turns the steps of a learning session into analytics events. The methods build the properties
 * from the card or studyset they are given and pass them to AnalyticsService. Nothing is
 * remembered between calls, so a caller has to supply whatever was true before a change.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsEvent, EventPriority, EventProperties } from '@/core/analytics/analytics-event';
import { FeedbackState, FeedbackStateInteractTrackingValues } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardType, getFlashcardType, isAdFlashcard } from '@/models/flashcard-type';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { FlashcardTransitionRequest, SpacedRepetitionMode } from '../learning.types';

export interface FlashcardInteraction {
  readonly flashcard: Flashcard;
  /** Absent when the learner moves on without a rating. */
  readonly newState?: FlashcardTransitionRequest['feedbackState'];
  /** The card's own unless given. */
  readonly previousState?: FeedbackState;
  readonly mode: string;
  readonly action: string;
  /**
   * When undefined, the property is missing from the event altogether; false is sent as an answer
   * that was wrong.
   */
  readonly isGivenAnswerCorrect?: boolean;
}

export interface SpacedRepetitionStart {
  /** Where the learner came from. */
  readonly source: string | undefined;
  readonly mode: SpacedRepetitionMode;
  /** What the learner is about to do; follows from the mode unless given. */
  readonly intent?: string;
}

/**
 * Gives null for a state that has no tracking value, so a card without a rating is still reported.
 */
const toTrackingValue = (state: FeedbackState) => FeedbackStateInteractTrackingValues[state] ?? null;

/** Tells how people learn their flashcards. */
@Injectable({ providedIn: 'root' })
export class FlashcardsAnalyticsService {
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Reports the rating before and after one interaction. The rating before defaults to the card's
   * current state, so a caller that has already written the new rating to the card must pass
   * previousState, or both values come out the same.
   */
  trackStudyFlashcardInteractEvent({
    flashcard,
    newState,
    previousState = flashcard.state,
    mode,
    action,
    isGivenAnswerCorrect,
  }: FlashcardInteraction): void {
    // Advertisements travel through a session as cards too, but are no study material.
    if (isAdFlashcard(flashcard)) return;
    // Moving on without a rating and stepping back both leave the rating as it was. A card rated
    // GOOD that gets 'previous' is sent as 'good' before and 'good' after.
    const state = newState === undefined || newState === 'previous' ? previousState : newState;
    this.analyticsService.trackEvent({
      action: 'study_flashcard_interact',
      priority: EventPriority.LOW,
      properties: {
        action,
        flashcardRatingBefore: toTrackingValue(previousState),
        flashcardId: flashcard.id,
        flashcardRating: toTrackingValue(state),
        flashcardHasMultipleChoice: getFlashcardType(flashcard) === FlashcardType.MULTIPLE_CHOICE,
        flashcardHasImage: flashcard.flashcardImages.length > 0,
        flashcardHasMultipleCorrectAnswers:
          flashcard.answerFlashcardEntries.filter(({ isCorrect }) => isCorrect).length > 1,
        isFreeAnswer: !!flashcard.isExamAiQuestion,
        mode,
        flashcardAiGenSource: flashcard.aiGeneratedSource,
        ...(isGivenAnswerCorrect === undefined ? {} : { isGivenAnswerCorrect }),
      },
    });
  }

  trackPracticeStartEvent(source: string | undefined): void {
    this.analyticsService.trackEvent({ action: 'flashcards_practice_start', properties: { source } });
  }
  /**
   * Takes a record of counts by name, the shape that
   * getStudiedFlashcardsCountPerGenerationSource() returns.
   */
  trackPracticeQuitEvent(flashcardsStudied: Readonly<Record<string, number>>): void {
    this.analyticsService.trackEvent({ action: 'flashcards_practice_quit', properties: { flashcardsStudied } });
  }

  /**
   * An intent that is given wins; otherwise review mode yields 'review' and learn mode
   * 'learn_more'. The number of due cards and the last session are added only for a review, as
   * spreading false adds no properties.
   */
  trackSpacedRepetitionStartEvent(studyset: Studyset, { source, mode, intent }: SpacedRepetitionStart): void {
    const isReview = mode === SpacedRepetitionMode.REVIEW;
    this.analyticsService.trackEvent({
      action: AnalyticsEvent.SPACED_REPETITION_SESSION_START,
      properties: {
        createTime: studyset.created,
        flashcardCount: studyset.flashcardCount,
        intent: intent ?? (isReview ? 'review' : 'learn_more'),
        source,
        mode,
        ...(isReview && {
          flashcardsDueForReview: studyset.repetitionCount,
          lastRepetitionSession: studyset.lastRepetitionSession,
        }),
      },
    });
  }
  /**
   * The caller decides on the properties; they are sent unchanged.
   */
  trackSpacedRepetitionQuitEvent(properties: EventProperties): void {
    this.analyticsService.trackEvent({ action: AnalyticsEvent.SPACED_REPETITION_QUIT, properties });
  }
  trackPauseSpacedRepetitionEvent(): void {
    this.analyticsService.trackEvent({ action: 'spaced-repetition_settings_pause' });
  }
  /**
   * Describes the studyset as it is handed in, so to report what was due before the reset, pass
   * the object from before it.
   */
  trackResetSpacedRepetitionEvent(studyset: Studyset): void {
    this.analyticsService.trackEvent({
      action: 'spaced-repetition_settings_reset',
      properties: {
        flashcards_count: studyset.flashcardCount,
        flashcards_due_for_review: studyset.repetitionCount,
        age_of_set: studyset.created,
        lastRepetitionSession: studyset.lastRepetitionSession,
      },
    });
  }
}
