/*
 * Keeps the current card, the submitted answer and the mode, and derives from them what the view
 * shows and how both answers compare. Card and mode are set first, then an answer is submitted.
 * Setting another card does not clear the old answer, so resetUserAnswer has to be called between
 * cards. The comparison is not stored but computed from a state, for the view as well as for
 * analytics. Equal texts take a short path, and others are compared word by word.
 */
import { Injectable, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { AnalyticsEvent, EventPriority, EventProperties } from '@/core/analytics/analytics-event';
import { textToHtml } from '@/core/util/html';
import { Flashcard } from '@/models/flashcard';
import { FlashcardType, getFlashcardType } from '@/models/flashcard-type';
import { AnalyticsService } from '@/session/analytics.service';
import { TypedAnswerMode } from '../learning.types';
import {
  AnswerHighlightClass,
  DefaultAnswerSimilarityThreshold,
  QuizAnswerSimilarityThreshold,
  compareAnswerWords,
  getAnswerText,
  highlightOccurrences,
  normalizeAnswerText,
} from './answer-matcher';

interface TypedAnswerState {
  /** The learner wants to type, also on the cards to come. */
  readonly isActive: boolean;
  readonly currentFlashcard: Flashcard | undefined;
  /** HTML. */
  readonly currentCorrectAnswer: string | undefined;
  /**
   * As typed, not normalised. Undefined until an answer is submitted.
   */
  readonly currentUserAnswer: string | undefined;
  readonly isUserAnswerSubmitted: boolean;
  readonly swapQuestionAnswer: boolean;
  readonly mode: TypedAnswerMode | undefined;
}

/** Both answers as HTML in which the words that agree are marked. */
export interface TypedAnswerEvaluation {
  readonly highlightedUserAnswer: string;
  readonly highlightedCorrectAnswer: string;
  readonly isSuperMatch: boolean;
  /** From 0 to 1. */
  readonly overallSimilarity: number;
}

/**
 * The evaluation's fields are absent as long as one of the two answers is missing or empty.
 */
export interface TypedAnswerViewModel extends Partial<TypedAnswerEvaluation> {
  readonly showActivateButton: boolean;
  readonly showAnswerInput: boolean;
  readonly isUserAnswerSubmitted: boolean;
}

/** Lets learners type an answer before they see the right one, and compares both. One for the whole app. */
@Injectable({ providedIn: 'root' })
export class TypedAnswerStore extends ComponentStore<TypedAnswerState> {
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Button and input exclude each other, and a card that is not a normal one gets neither.
   * Submitting hides the input while isActive stays true, so it returns after resetUserAnswer.
   * Spreading an undefined evaluation adds nothing.
   */
  readonly vm$ = this.select((state): TypedAnswerViewModel => {
    const { isActive, isUserAnswerSubmitted } = state;
    const isNormal = isNormalFlashcard(state.currentFlashcard);
    return {
      showActivateButton: isNormal && !isActive,
      showAnswerInput: isNormal && isActive && !isUserAnswerSubmitted,
      isUserAnswerSubmitted,
      ...this.getEvaluatedAnswerWithHighlighting(state),
    };
  });

  constructor() {
    // Runs before the field initializers, so vm$ finds a state when it is built.
    super({
      isActive: false,
      currentFlashcard: undefined,
      currentCorrectAnswer: undefined,
      currentUserAnswer: undefined,
      isUserAnswerSubmitted: false,
      swapQuestionAnswer: false,
      mode: undefined,
    });
  }

  setActive(isActive: boolean): void {
    // Opening is tracked even when already active, closing just when it was active before.
    if (isActive) this.track(EventPriority.MEDIUM, { action: 'open' });
    else if (this.get().isActive) this.track(EventPriority.LOW, { action: 'close' });
    this.patchState({ isActive });
  }
  setCurrentFlashcard(currentFlashcard: Flashcard | undefined): void {
    // Of several answer entries the first one counts. Without a card or an entry the text becomes
    // undefined, which switches the comparison off.
    this.patchState(({ swapQuestionAnswer }) => ({
      currentFlashcard,
      currentCorrectAnswer: (swapQuestionAnswer
        ? currentFlashcard?.questionFlashcardEntry
        : currentFlashcard?.answerFlashcardEntries[0]
      )?.text,
    }));
  }
  /** Holds from the next card that is set. */
  setSwapQuestionAnswer(swapQuestionAnswer: boolean): void {
    this.patchState({ swapQuestionAnswer });
  }
  setMode(mode: TypedAnswerMode): void {
    this.patchState({ mode });
  }
  submitUserAnswer(currentUserAnswer: string): void {
    const answer = { currentUserAnswer, isUserAnswerSubmitted: true };
    // The state does not hold the answer yet, so it is merged in here for the event.
    this.track(EventPriority.LOW, { action: 'send', ...this.getEventProperties({ ...this.get(), ...answer }) });
    this.patchState(answer);
  }
  resetUserAnswer(): void {
    this.patchState({ currentUserAnswer: undefined, isUserAnswerSubmitted: false });
  }

  getEvaluatedAnswerWithHighlighting(state: TypedAnswerState): TypedAnswerEvaluation | undefined {
    const { currentCorrectAnswer, currentUserAnswer, mode } = state;
    // An empty string counts as missing too: such an answer is submitted, but neither compared nor
    // described in the event.
    if (!currentUserAnswer || !currentCorrectAnswer) return undefined;
    const answerText = getAnswerText(currentCorrectAnswer);
    // Compares texts, not HTML: a typed "H2O" equals the stored "H<sub>2</sub>O".
    return normalizeAnswerText(currentUserAnswer).trim() === answerText
      ? highlightSuperMatch(currentUserAnswer, currentCorrectAnswer, answerText)
      : highlightPartialMatch(currentUserAnswer, currentCorrectAnswer, answerText, mode);
  }

  /**
   * Takes a state so that submitUserAnswer can pass one that is not stored yet. Without a
   * comparison, or for a card that is not a normal one, no properties are added.
   */
  getEventProperties(state: TypedAnswerState = this.get()): EventProperties {
    const evaluation = this.getEvaluatedAnswerWithHighlighting(state);
    if (!evaluation || !isNormalFlashcard(state.currentFlashcard)) return {};
    return {
      givenAnswer: state.currentUserAnswer?.toLowerCase(),
      answerMatch: evaluation.overallSimilarity,
      flashcardId: state.currentFlashcard?.id,
      mode: state.mode,
    };
  }

  private track(priority: EventPriority, properties: EventProperties): void {
    this.analyticsService.trackEvent({
      action: AnalyticsEvent.FLASHCARD_TYPE_THE_ANSWER_INTERACT,
      priority,
      properties,
    });
  }
}

function isNormalFlashcard(flashcard: Flashcard | undefined): boolean {
  return !!flashcard && getFlashcardType(flashcard) === FlashcardType.NORMAL;
}

function highlightSuperMatch(userAnswer: string, correctAnswer: string, answerText: string): TypedAnswerEvaluation {
  // The typed text is escaped before it goes into HTML, so "R&D" becomes "R&amp;D". In the correct
  // answer an occurrence that is split by tags stays unmarked.
  return {
    highlightedUserAnswer: `<span class="${AnswerHighlightClass.SUCCESS}">${textToHtml(userAnswer)}</span>`,
    highlightedCorrectAnswer: highlightOccurrences(correctAnswer, answerText),
    isSuperMatch: true,
    overallSimilarity: 1,
  };
}

function highlightPartialMatch(
  userAnswer: string,
  correctAnswer: string,
  answerText: string,
  mode: TypedAnswerMode | undefined,
): TypedAnswerEvaluation {
  // The mode decides how similar a word must be to be marked: "celebration" for "celebrate" is
  // marked in practice but not in a quiz.
  const { matchedWords, partiallyMatchedWords, overallSimilarity } = compareAnswerWords(
    userAnswer,
    answerText,
    mode === TypedAnswerMode.QUIZ ? QuizAnswerSimilarityThreshold : DefaultAnswerSimilarityThreshold,
  );
  const highlight = (html: string) => {
    const { SUCCESS, PARTIAL_SUCCESS } = AnswerHighlightClass;
    // Exact words are marked first, and the partial ones are then looked for in the HTML that
    // already holds those marks.
    const exact = longestFirst(matchedWords).reduce((text, word) => highlightOccurrences(text, word, SUCCESS), html);
    return longestFirst(partiallyMatchedWords).reduce(
      (text, word) => highlightOccurrences(text, word, PARTIAL_SUCCESS),
      exact,
    );
  };
  // The typed answer is plain text and must be escaped first. The correct one is HTML already, and
  // escaping it would show its tags.
  return {
    highlightedUserAnswer: highlight(textToHtml(userAnswer)),
    highlightedCorrectAnswer: highlight(correctAnswer),
    isSuperMatch: false,
    overallSimilarity,
  };
}

/** Both spellings of a word mark the same places. */
function longestFirst(words: readonly string[]): string[] {
  // For example, "in", "Paris" and "paris" become "paris" and "in". Longer words are thus marked
  // before shorter ones.
  return [...new Set(words.map((word) => word.toLowerCase()))].sort((first, second) => second.length - first.length);
}
