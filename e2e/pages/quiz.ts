/*
 * Opens the quiz settings of a studyset, narrows down the question types, starts the quiz and
 * answers its questions. startQuiz joins the first three steps; typeAnswer and goOn then work on
 * the quiz page it leads to. Lookups stay within the settings or the quiz page, so that buttons of
 * the page behind do not get in the way.
 */
import type { Page } from '@playwright/test';

export const quizSettings = (page: Page) => page.locator('app-flashcard-filter');
export const quizPage = (page: Page) => page.locator('app-quiz-page');
/** The one that is asked, not the one that slides out. */
export const quizCard = (page: Page) => quizPage(page).getByTestId('quiz-card').last();
export const quizResult = (page: Page) => page.locator('app-flashcard-quiz-result');

/**
 * Patterns for the button names. The generated choice is told by its ending, which the closing
 * anchor of "Multiple choice" keeps apart.
 */
const QuestionTypes = {
  'Free answer': /^Free answer/,
  'Short answer': /^Short answer$/,
  'Multiple choice': /^Multiple choice$/,
  'Generated choice': /\(generated\)$/,
};
type QuestionType = keyof typeof QuestionTypes;

export async function openQuizSettings(page: Page, studysetId: number): Promise<void> {
  await page.goto(`/studyset/${studysetId}`);
  await page.locator('app-ai-learn-mode-widget').getByRole('button', { name: 'AI exam' }).click();
}

export async function chooseQuestionTypes(page: Page, types: readonly QuestionType[]): Promise<void> {
  await quizSettings(page).getByRole('button', { name: 'Question types' }).click();
  const options = quizSettings(page).locator('app-filter-question-type-selection');
  // The taps switch off what is not wanted, so this relies on the types being selected at the
  // start. With ['Short answer'], the other three are tapped.
  for (const [type, name] of Object.entries(QuestionTypes))
    if (!types.includes(type as QuestionType)) await options.getByRole('button', { name }).click();
  await options.getByRole('button', { name: 'Back' }).click();
}

/**
 * Without types the selection stays as the settings offer it.
 */
export async function startQuiz(page: Page, studysetId: number, types?: readonly QuestionType[]): Promise<void> {
  await openQuizSettings(page, studysetId);
  if (types) await chooseQuestionTypes(page, types);
  await quizSettings(page).getByRole('button', { name: 'Start' }).click();
}

export async function typeAnswer(page: Page, answer: string): Promise<void> {
  await quizPage(page).getByTestId('answer-field').fill(answer);
  await quizPage(page).getByTestId('send-answer').click();
}
export const goOn = (page: Page): Promise<void> => quizPage(page).getByTestId('next-question').click();
