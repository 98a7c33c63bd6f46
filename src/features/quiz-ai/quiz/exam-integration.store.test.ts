/*
 * Drives the exam store through two subjects, one for the questions and one for the reviews, so
 * that a test decides in which order they arrive. setUp() puts a stub in place of the service and
 * plans an exam-only run of three cards before it hands the store back. The tests then check that
 * a question and a review do not overwrite each other, and when a card counts as waiting.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { ComponentStoreDevToolsService } from '@/core/component-store/component-store-dev-tools.service';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { ExamIntegrationStore } from './exam-integration.store';
import { LocalSmartExamService } from './local-smart-exam.service';
import { ExamQuestionEntry } from './smart-exam';

const cards = [1, 2, 3].map((id) =>
  FlashcardFactory.create({
    id,
    questionFlashcardEntry: { text: `Question ${id}`, isCorrect: true },
    answerFlashcardEntries: [{ text: 'Answer', isCorrect: true }],
  }),
);

function setUp() {
  // A Subject does not replay, so a test has to emit after setUp(), where the store has
  // subscribed.
  const questions$ = new Subject<string>();
  const review$ = new Subject<ExamQuestionEntry>();
  const service: Partial<LocalSmartExamService> = {
    createIntroduction: () => [],
    getExamQuestions$: () => questions$,
    reviewUserAnswer: () => review$,
  };
  TestBed.configureTestingModule({
    providers: [
      ExamIntegrationStore,
      { provide: ComponentStoreDevToolsService, useValue: { linkComponentStoreToGlobalState: () => undefined } },
      { provide: LocalSmartExamService, useValue: service },
    ],
  });
  const store = TestBed.inject(ExamIntegrationStore);
  store.setupExamQuestionCandidatesAndReturnAdaptedFlashcardList(StudysetFactory.create(), cards, {
    isOnlyExamType: true,
    targetTotalCount: 3,
  });
  return { store, questions$, review$ };
}

test('a question that comes during a review, and the review itself, both stay', () => {
  const { store, questions$, review$ } = setUp();
  questions$.next('First?');
  const shown = store.getExamQuestionIfApplicable(cards[0]!);
  store.answerReview$('So').subscribe();
  // Appended as entry 1 while entry 0 already holds the answer 'So'. The review then replaces
  // entry 0, because answerReview$() keeps the index from the time of its call.
  questions$.next('Second?');
  review$.next({ question: 'First?', answer: 'So', review: 'Yes', score: 9 });
  expect(store.currentExamEntry()).toMatchObject({ answer: 'So', score: 9 });
  // The card on screen must not begin anew
  expect(store.getExamQuestionIfApplicable(cards[0]!)).toBe(shown);
  store.incrementIndex();
  expect(store.currentExamEntry()).toEqual({ question: 'Second?' });
});

test('a card is only waited for while questions are written', () => {
  const { store, questions$ } = setUp();
  expect(store.isWaitingForQuestion(cards[0]!)).toBe(true);
  questions$.next('First?');
  expect(store.isWaitingForQuestion(cards[0]!)).toBe(false);
  store.incrementIndex();
  // Only one question has come, so index 1 has no entry yet, and writing still goes on.
  expect(store.isWaitingForQuestion(cards[1]!)).toBe(true);
  // Ends the stream, which turns loading off at once, so the card stands for itself again.
  store.stopWriting();
  expect(store.isWaitingForQuestion(cards[1]!)).toBe(false);
  expect(store.getExamQuestionIfApplicable(cards[1]!)).toBe(cards[1]);
});
