/*
 * Takes quizzes from their settings to the result, with typed, chosen and AI-reviewed answers.
 * Studysets are added through the account, and the helpers for the quiz pages do the tapping and
 * typing. Requests to the AI or for cards can be held back, refused or given a fixed reply, which
 * makes slow and failing cases repeatable. Where the app acts after a delay, the test installs
 * Playwright's clock and moves time on itself.
 */
import { expect, hold, test } from './journey.ts';
import { logIn } from './log-in.ts';
import {
  chooseQuestionTypes,
  goOn,
  openQuizSettings,
  quizCard,
  quizPage,
  quizResult,
  quizSettings,
  startQuiz,
  typeAnswer,
} from './pages/quiz.ts';

const CHAT = { path: 'ai/chat/generic/', method: 'POST' };
const ANSWERS = { 'Capital of France': 'Paris', 'Author of Faust': 'Goethe', 'Colour of the sky': 'Blue' };
/**
 * Builds cards such as "Capital of France | Paris" from the same table that the tests later use to
 * look up the answer to whichever question comes.
 */
const CARDS = Object.entries(ANSWERS).map(([question, answer]) => `${question} | ${answer}`);

test('the cards of a quiz are there before it starts, and a changed number needs no others', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: 40, ratings: '02-2' });
  // The random order marks requests for quiz cards, so other calls about the studyset stay out of
  // the count.
  const requests = async () =>
    (await account.calls()).filter(({ path }) => path.includes('order=random')).map(({ path }) => path);
  await openQuizSettings(page, id);
  const start = quizSettings(page).getByRole('button', { name: 'Start' });
  const count = quizSettings(page).getByRole('spinbutton');
  await expect(start).toBeEnabled();
  for (const quantity of ['10', '30']) {
    await count.fill(quantity);
    await count.press('Enter');
  }
  await expect(start).toBeEnabled();
  // One request for 30 cards has to serve both 10 and 30; a second entry would mean that a changed
  // number loaded cards again.
  expect(await requests()).toEqual([
    expect.stringMatching(/quantity=30&.*auto_generated_mcs=true&type_the_answer=true&mcs_only=true/),
  ]);

  // A number that is chosen while other cards are on their way
  const letThrough = await hold(page, /order=random/);
  await quizSettings(page)
    .getByRole('button', { name: /^Rating/ })
    .click();
  await quizSettings(page).getByRole('button', { name: 'Got it', exact: true }).click();
  await quizSettings(page).getByRole('button', { name: 'Back' }).last().click();
  await expect(start).toBeDisabled();
  // The number changes while the filtered cards are still on their way. When they arrive they must
  // not put the old number back.
  await count.fill('15');
  await count.press('Enter');
  letThrough();
  await expect(start).toBeEnabled();
  await expect(count).toHaveValue('15');

  await chooseQuestionTypes(page, ['Free answer']);
  // Changing to free answers brings the number down from 15 to 10, so the 5 has to be typed after
  // that choice.
  await expect(count).toHaveValue('10');
  await count.fill('5');
  await count.press('Enter');
  await expect(start).toBeEnabled();
  await start.click();
  await expect(quizPage(page).getByTestId('quiz-progress')).toHaveText('1/5');
});

test('typed and chosen answers are judged, and the studyset shows the score', async ({ page }) => {
  const account = await logIn(page);
  // On the last card + marks the right choice and - the wrong one, which makes it the
  // multiple-choice question among three typed ones.
  const id = await account.addStudyset({ cards: [...CARDS, 'Prime number | + 7 | - 9'] });
  await startQuiz(page, id, ['Short answer', 'Multiple choice']);
  let typed = 0;
  for (let place = 1; place <= 4; place++) {
    await expect(quizPage(page).getByTestId('quiz-progress')).toHaveText(`${place}/4`);
    const question = await quizCard(page).getByTestId('flashcard-body').innerText();
    if (question.startsWith('Prime')) {
      await quizCard(page).getByRole('button', { name: '9' }).click();
      await expect(quizPage(page)).toContainText('Not quite');
    } else if (typed++) {
      await typeAnswer(page, ANSWERS[question.trim() as keyof typeof ANSWERS].toLowerCase());
      await expect(quizPage(page)).toContainText('That’s right');
    } else {
      await typeAnswer(page, '');
      await expect(quizPage(page)).toContainText(`Correct answer${ANSWERS[question.trim() as keyof typeof ANSWERS]}`);
    }
    await goOn(page);
  }
  await expect(quizResult(page)).toContainText('2 / 4 answered correctly');
  const [saved] = (await account.calls()).filter(({ method, path }) => method === 'POST' && path.includes('histories'));
  // Two typed answers are right, the empty one and the 9 are wrong: 2 of 4, a score of 50.
  expect(JSON.parse(saved!.body)).toMatchObject({
    score: 50,
    settings_data: { number_of_flashcards: 4, question_types: ['type_answer', 'multiple_choice'], created_by: 'all' },
  });
  await quizResult(page).getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('app-ai-learn-mode-widget')).toContainText('Last exam: just now');
});

test('an exam by the AI ends with the questions that it could write', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: CARDS });
  const letThrough = await hold(page, /ai\/chat\/generic/);
  // Playwright asks the route registered last first, so this one sees each AI request before
  // earlier routes do. fallback() hands on what it doesn't answer itself.
  await page.route(/ai\/chat\/generic/, async (route) => {
    const { messages } = route.request().postDataJSON();
    // Recognises the request for the third question by the length of the conversation and its last
    // template. Refusing just that one leaves an exam of two questions instead of three.
    const isThirdQuestion = messages.length === 6 && messages.at(-1).template === 'exam_next_question';
    await (isThirdQuestion ? route.fulfill({ status: 429, json: {} }) : route.fallback());
  });
  await startQuiz(page, id, ['Free answer']);
  await expect(quizPage(page)).toContainText('Writing your questions');
  letThrough();
  await expect(quizPage(page).getByTestId('answer-field')).toBeFocused();
  // Names all three answers at once, which must not pass as knowing the right one.
  await typeAnswer(page, 'paris, goethe, blue');
  await expect(quizPage(page)).toContainText('Not quite');
  await expect(quizCard(page)).toContainText('paris, goethe, blue');
  await goOn(page);
  // Either of the two remaining questions may be here, so the answer is looked up by its text.
  const question = (await quizCard(page).getByTestId('flashcard-body').innerText()).trim();
  await typeAnswer(page, ANSWERS[question as keyof typeof ANSWERS]);
  await expect(quizPage(page)).toContainText('You have named the most important point');
  await goOn(page);
  await expect(quizResult(page)).toContainText('1 / 2 answered correctly');
});

test('who cannot be examined by the AI hears why and is back at the studyset', async ({ page }) => {
  const account = await logIn(page);
  // Almost nothing is left of these cards without their pictures, so the app must decline before
  // an exam begins.
  const pictures = await account.addStudyset({
    cards: ['A <img alt=""> | 1', 'B <img alt=""> | 2', '<img alt=""> | 3'],
  });
  await startQuiz(page, pictures, ['Free answer']);
  await page.getByRole('dialog', { name: 'too little text' }).getByRole('button').click();
  await expect(page).toHaveURL(new RegExp(`/studyset/${pictures}(\\?|$)`));

  const id = await account.addStudyset({ cards: CARDS });
  await account.answer({ ...CHAT, status: 429 });
  await startQuiz(page, id, ['Free answer']);
  await page.getByRole('dialog', { name: 'couldn’t write your questions' }).getByRole('button').click();
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}(\\?|$)`));
});

test('nobody waits for a slow review, and an answer without a grade does not count', async ({ page }) => {
  await page.clock.install();
  const account = await logIn(page);
  await startQuiz(page, await account.addStudyset({ cards: CARDS }), ['Free answer']);
  const place = quizPage(page).getByTestId('quiz-progress');
  await quizPage(page).getByTestId('answer-field').waitFor();
  // The hold comes after the first question is on screen; any earlier and it would stop the
  // writing of the questions instead of the review.
  const letThrough = await hold(page, /ai\/chat\/generic/);
  await typeAnswer(page, 'Paris');
  await expect(quizPage(page)).toContainText('Checking your answer');
  await page.clock.runFor(5000);
  await quizPage(page).getByRole('button', { name: 'Skip' }).click();
  await expect(place).toHaveText('2/3');
  // The review of the skipped question arrives when the second one is already open, and must not
  // disturb it.
  letThrough();

  await expect(quizPage(page).getByTestId('answer-field')).toBeFocused();
  // A reply in words but without a grade: the app has to say that the answer doesn't count, rather
  // than mark it wrong.
  await account.answer({
    ...CHAT,
    status: 200,
    body: { choices: [{ message: { role: 'assistant', content: 'Well done' } }] },
  });
  await typeAnswer(page, 'Paris');
  await expect(quizPage(page)).toContainText('it doesn’t count');
  await goOn(page);
  await account.answer({
    ...CHAT,
    status: 200,
    body: { choices: [{ message: { role: 'assistant', content: '[9]' } }] },
  });
  await typeAnswer(page, 'Paris');
  await goOn(page);
  // Of three questions one was skipped and one got no grade, so both drop out of the total. Only
  // the last, graded [9], remains.
  await expect(quizResult(page)).toContainText('1 / 1 answered correctly');
});

test('who writes about a question comes back to it, and the space bar goes on only from there', async ({ page }) => {
  await page.clock.install();
  const account = await logIn(page);
  const id = await account.addStudyset({
    cards: Array.from({ length: 3 }, (_, i) => `Question ${i} | + Right | - Wrong`),
  });
  await startQuiz(page, id, ['Multiple choice']);
  const place = quizPage(page).getByTestId('quiz-progress');
  const choose = (name: string) => quizCard(page).getByRole('button', { name }).click();
  await choose('Right');
  await quizPage(page).getByRole('button', { name: 'Give feedback' }).click();
  const feedback = page.locator('app-feedback-page');
  // The text contains blanks on purpose: typed here, they must not move the quiz on behind the
  // feedback.
  await feedback.getByRole('textbox').pressSequentially('too hard for me');
  // Lets time pass while the feedback is open. The right choice would otherwise go on by itself,
  // yet the place must still be 1/3 afterwards.
  await page.clock.runFor(1500);
  await feedback.getByRole('button', { name: 'Close' }).click();
  await expect(feedback).toHaveCount(0);
  await expect(place).toHaveText('1/3');
  await page.keyboard.press('Space');
  await expect(place).toHaveText('2/3');

  // A right choice goes on by itself, and only once
  await choose('Right');
  // Goes on by hand before the automatic step is due. If that step still came, it would strike the
  // third question, so time is moved on there and the place checked again.
  await goOn(page);
  await choose('Wrong');
  await page.clock.runFor(1600);
  await expect(place).toHaveText('3/3');
  await goOn(page);
  // The first two choices were right and the third wrong.
  await expect(quizResult(page)).toContainText('2 / 3 answered correctly');

  // Makes the cards of the next exam fail to load once, so that "Try again" has something to
  // repair.
  await account.answer({ path: `studysets/${id}/flashcards/`, method: 'GET', status: 500, times: 1 });
  await quizResult(page).getByRole('button', { name: 'New exam' }).press('Space');
  await quizPage(page).getByRole('button', { name: 'Try again' }).click();
  await expect(place).toHaveText('1/3');
  await quizPage(page).getByTestId('session-back-button').click();
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}(\\?|$)`));
});
