/*
 * Builds the prompts of an exam, sends them to the chat and turns the replies into questions and
 * reviewed answers. A caller first creates an introduction and then hands it to both other public
 * methods, which extend copies of it and leave the original as it is. Questions are written one
 * after the other in a growing conversation, while each review starts from the introduction again.
 * All requests go through ask(), which retries and rejects empty replies.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  concatMap,
  defer,
  map,
  of,
  range,
  retry,
  switchMap,
  throwIfEmpty,
  timer,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studyset } from '@/models/studyset';
import { ChatContentMessage, ChatTemplateMessage } from '../chat-messages';
import { PromptTemplateKey } from '../prompt-templates';
import { ChatGptPromptService } from '../public/chat-gpt-prompt.service';
import { GenericChatGptService } from '../public/generic-chat-gpt.service';
import {
  AiSuitableFlashcard,
  ExamConversation,
  ExamQuestionEntry,
  parseScoreFromText,
  formatChatQuestion,
} from './smart-exam';

type ExamTemplate =
  'system_intro' | 'question_from_flashcards' | 'next_question' | 'review' | 'review_empty_answer' | 'review_score';

/** Of others the AI is only told in English which it has to speak. */
const ExamTemplateLanguages: readonly string[] = ['de', 'fr', 'es'];

/**
 * These come on top of the first try, so a question costs at most three requests.
 */
const RETRIES = 2;
/** In milliseconds. */
const RETRY_DELAY = 2000;
/** Lets developers try out their own prompts. */
const LOCAL_PROMPTS_KEY = 'smartExam-shouldTransformPromptsLocally';

/** Has the AI write the questions of an exam, and review the answers. */
@Injectable({ providedIn: 'root' })
export class LocalSmartExamService {
  private readonly chatGptPromptService = inject(ChatGptPromptService);
  private readonly genericChatGptService = inject(GenericChatGptService);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);
  /**
   * Read once, when the service is created, so a changed key takes effect after a reload.
   */
  private readonly options = { shouldTransformToContent: localStorage.getItem(LOCAL_PROMPTS_KEY) === 'true' };

  /** What the AI has to know before it writes so many questions. */
  createIntroduction(
    { name }: Studyset,
    flashcards: readonly AiSuitableFlashcard[],
    examQuantity: number,
  ): ExamConversation {
    // Twice as many as questions, so that it has a choice
    const texts = flashcards.slice(0, 2 * examQuantity).map(({ combinedTextContent }) => combinedTextContent);
    // getExamQuestions$() compares this array by identity to see whether a question has been
    // written yet. For 3 questions it names at most 6 cards.
    return [
      this.createMessage('system_intro', {}, 'system'),
      this.createMessage('question_from_flashcards', { studyset_name: name, flashcard_content: texts.join('\n') }),
    ];
  }

  /** Emits each question once it is written, and leaves out one that fails. */
  getExamQuestions$(introduction: ExamConversation, examQuantity: number): Observable<string> {
    // Gives each subscriber a conversation of its own, which starts at the introduction.
    return defer(() => {
      let conversation = introduction;
      // concatMap() waits for one question before it requests the next, because each request
      // contains the previous reply.
      return range(examQuantity).pipe(
        concatMap(() => {
          // As long as no question has succeeded, the introduction is sent again by itself: a
          // request for the next question would make no sense without a first one.
          const messages =
            conversation === introduction ? introduction : [...conversation, this.createMessage('next_question')];
          return this.ask(messages, { retries: RETRIES }).pipe(
            map((reply) => {
              // Keeps the reply as the AI wrote it, and only after success, so a failed question
              // leaves no trace in the conversation.
              conversation = [...messages, reply];
              return formatChatQuestion(reply.content);
            }),
            catchError((error: unknown) => {
              // Caught within the inner stream, so the range goes on. The lost question is not
              // made up for: of 3 with one failure, 2 are emitted.
              this.loggerService.error('getExamQuestions$() error, will skip this question', error);
              return EMPTY;
            }),
          );
        }),
      );
    });
  }

  /** Whoever has no answer gets an example of one, and no score. */
  reviewUserAnswer(introduction: ExamConversation, question: string, answer: string): Observable<ExamQuestionEntry> {
    return defer(() => {
      const conversation: ExamConversation = [
        ...introduction,
        // As if it had been the first one: the others do not matter
        { role: 'assistant', content: question },
        answer ? this.createMessage('review', { user_answer: answer }) : this.createMessage('review_empty_answer'),
      ];
      // Sent without retries, so a failure of the review itself reaches the caller.
      return this.ask(conversation).pipe(
        switchMap((review) => {
          const entry: ExamQuestionEntry = { question, answer, review: review.content };
          if (!answer) return of(entry);
          return this.ask([...conversation, review, this.createMessage('review_score')]).pipe(
            map(({ content }) => ({ ...entry, score: parseScoreFromText(content), scoreResponseMessage: content })),
            catchError((error: unknown) => {
              // The review is worth showing without its score, so the entry is emitted with the
              // score left undefined.
              this.loggerService.error('reviewUserAnswer() failed to fetch review score', error);
              return of(entry);
            }),
          );
        }),
      );
    });
  }

  private ask(messages: ExamConversation, { retries = 0 } = {}): Observable<ChatContentMessage> {
    return this.genericChatGptService.getChatCompletions({ messages, feature: 'exam' }).pipe(
      retry({
        count: retries,
        // Too many requests (429) are retried at once, other errors after RETRY_DELAY.
        delay: (error: unknown) =>
          error instanceof HttpErrorResponse && error.status === 429 ? of(true) : timer(RETRY_DELAY),
      }),
      throwIfEmpty(),
      map(([reply]) => {
        // Thrown below retry(), so an empty reply is not requested again.
        if (!reply?.content) throw new Error('The AI has said nothing');
        return reply;
      }),
    );
  }

  private createMessage(
    name: ExamTemplate,
    values: ChatTemplateMessage['values'] = {},
    role: ChatTemplateMessage['role'] = 'user',
  ): ChatTemplateMessage | ChatContentMessage {
    const language = this.translationService.currentLanguage;
    // With 'de' the name 'review' becomes exam_review_de, with 'it' it stays exam_review.
    const ending = ExamTemplateLanguages.includes(language) ? `_${language}` : '';
    const template = `exam_${name}${ending}` as PromptTemplateKey;
    // The language parameter is spread last and wins over a value of the same name.
    const message = { role, template, values: { ...values, ...this.chatGptPromptService.getLanguageParam() } };
    return this.chatGptPromptService.getChatGptInput(message, this.options);
  }
}
