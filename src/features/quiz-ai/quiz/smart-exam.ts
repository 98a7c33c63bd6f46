import { textToHtml } from '@/core/util/html';
import { getAnswerText } from '@/features/learning/public/typed-answer/answer-matcher';
import { Flashcard } from '@/models/flashcard';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { ChatContentMessage, ChatTemplateMessage } from '../chat-messages';

/** A question of the AI, and what came of it. All plain text. */
export interface ExamQuestionEntry {
  readonly question: string;
  /** Undefined until it is given. */
  readonly answer?: string;
  readonly review?: string;
  /** From 1 to 10. Undefined when the AI gave none. */
  readonly score?: number;
  /** In which the score was looked for. */
  readonly scoreResponseMessage?: string;
}

export type ExamConversation = readonly (ChatContentMessage | ChatTemplateMessage)[];

export interface SmartExam {
  /** What the AI was told before its first question: reviews go on from there. */
  readonly introduction: ExamConversation;
  /** In the order in which they were written. */
  readonly questionEntries: readonly ExamQuestionEntry[];
}

/** What a card says, as text. */
export interface AiSuitableFlashcard extends Flashcard {
  readonly combinedTextContent: string;
}

const MIN_CORRECT_SCORE = 7;

export function isCorrectScore(score: number | undefined): boolean {
  return score !== undefined && score >= MIN_CORRECT_SCORE;
}

/** The AI sees no pictures and reads no formulas: cards that need them are left out. */
export function getFilteredFlashcardsSuitableForAi(flashcards: readonly Flashcard[]): AiSuitableFlashcard[] {
  return flashcards.flatMap((flashcard) => {
    const { questionFlashcardEntry, answerFlashcardEntries } = flashcard;
    const texts = [questionFlashcardEntry, ...answerFlashcardEntries.filter(({ isCorrect }) => isCorrect)];
    if (texts.some(({ text }) => /<img|Wirisformula|data-mathml/.test(text))) return [];
    const [question, ...answers] = texts.map(({ text }) => getAnswerText(text));
    return question && answers.some(Boolean)
      ? { ...flashcard, combinedTextContent: `Q: ${question}; A: ${answers.join(', ')}` }
      : [];
  });
}

/** The AI is asked to begin with such a label. */
export function formatChatQuestion(reply: string): string {
  return reply.replace(/(?:Question|Frage|Pregunta)\s*: */, '').trim();
}

/** The smallest number counts: the AI may name the best possible one, too. */
export function parseScoreFromText(text = '', min = 1, max = 10): number | undefined {
  // One character joins two numbers, as in 7.5 and 7/10, of which the first counts
  const numbers = [...text.matchAll(/(-?\d+)(?:[^]\d+)?/g)].map((match) => Number(match[1]));
  if (!numbers.length) return undefined;
  const score = Math.max(Math.min(...numbers), min);
  return score > max ? undefined : score;
}

/** The card on which the question is asked. */
export function createFlashcardFromExamEntry({ question, answer = '', score }: ExamQuestionEntry): Flashcard {
  const lines = question.split('\n').map((line) => `<p>${textToHtml(line) || '&nbsp;'}</p>`);
  return FlashcardFactory.create({
    isExamAiQuestion: true,
    isTypeAnswer: true,
    questionFlashcardEntry: { text: lines.join(''), isCorrect: true },
    answerFlashcardEntries: [{ text: textToHtml(answer), isCorrect: isCorrectScore(score) }],
  });
}
