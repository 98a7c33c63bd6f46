/*
 * Checks which requests the exam service sends to the chat and what it makes of the replies.
 * setUp() takes a list of prepared answers, and each request uses up the next one in turn, retries
 * included. The requests are recorded, so that the tests can compare the length of the
 * conversation and the template of its last message.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Observable, defer, firstValueFrom, of, throwError } from 'rxjs';
import { provideTexts } from '@/core/i18n/texts.testing';
import { StudysetFactory } from '@/models/studyset.factory';
import { ChatRequest } from '../chat-messages';
import { GenericChatGptService } from '../public/generic-chat-gpt.service';
import { LocalSmartExamService } from './local-smart-exam.service';
import { getFilteredFlashcardsSuitableForAi } from './smart-exam';
import { FlashcardFactory } from '@/models/flashcard.factory';

/**
 * Retried without a pause, unlike the status 500 below, which costs a wait of 2000 ms.
 */
const busy = throwError(() => new HttpErrorResponse({ status: 429 }));
const broken = throwError(() => new HttpErrorResponse({ status: 500 }));
const reply = (content: string) => of([{ role: 'assistant', content }]);

let requests: ChatRequest[];
function setUp(answers: readonly Observable<unknown>[], language: 'de' | 'it' = 'it') {
  requests = [];
  // push() returns the new length, so the first request gets answers[0] and the second answers[1].
  // Thanks to defer() this happens on subscription: a retry subscribes again and takes the next
  // answer.
  const getChatCompletions = (request: ChatRequest) => defer(() => answers[requests.push(request) - 1]!);
  TestBed.configureTestingModule({
    providers: [
      provideTexts({ currentLanguage: language }),
      { provide: GenericChatGptService, useValue: { getChatCompletions } },
    ],
  });
  const service = TestBed.inject(LocalSmartExamService);
  const flashcards = getFilteredFlashcardsSuitableForAi([
    FlashcardFactory.create({
      questionFlashcardEntry: { text: 'Capital of France', isCorrect: true },
      answerFlashcardEntries: [{ text: 'Paris', isCorrect: true }],
    }),
  ]);
  return {
    service,
    introduction: service.createIntroduction(StudysetFactory.create({ name: 'Cities' }), flashcards, 1),
  };
}
const lastTemplates = () => requests.map(({ messages }) => (messages.at(-1) as { template?: string }).template);

// The pause before a retry is a timer, which the tests step over.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('questions follow one another in one conversation, and one that fails three times is left out', async () => {
  // The first question takes two requests, the second uses up three busy ones and is dropped, and
  // the third gets its reply at the first try.
  const { service, introduction } = setUp([broken, reply('Question: A'), busy, busy, busy, reply('Question: B')]);
  const questions: string[] = [];
  service.getExamQuestions$(introduction, 3).subscribe((question) => questions.push(question));
  expect(requests).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(2000);
  expect(questions).toEqual(['A', 'B']);
  // The introduction has two messages. A reply and the request for another question make it four,
  // and it stays at four for the third question because the failed second one added nothing.
  expect(requests.map(({ messages }) => messages.length)).toEqual([2, 2, 4, 4, 4, 4]);
  expect(lastTemplates().slice(1, 3)).toEqual(['exam_question_from_flashcards', 'exam_next_question']);
  expect(introduction[1]).toMatchObject({
    values: { studyset_name: 'Cities', flashcard_content: 'Q: Capital of France; A: Paris', language: 'Italian' },
  });
});

test('an answer is reviewed and graded in the learner’s language', async () => {
  const { service, introduction } = setUp([reply('Gut'), reply('[9]')], 'de');
  const entry = await firstValueFrom(service.reviewUserAnswer(introduction, 'Warum?', 'Darum'));
  expect(entry).toMatchObject({ answer: 'Darum', review: 'Gut', score: 9 });
  expect(lastTemplates()).toEqual(['exam_review_de', 'exam_review_score_de']);
});

test('who has no answer gets an example and no grade', async () => {
  // One answer is enough, as no score is requested when the learner wrote nothing.
  const { service, introduction } = setUp([reply('It could be: so')]);
  expect(await firstValueFrom(service.reviewUserAnswer(introduction, 'Why?', ''))).toEqual({
    question: 'Why?',
    answer: '',
    review: 'It could be: so',
  });
  expect(lastTemplates()).toEqual(['exam_review_empty_answer']);
});
