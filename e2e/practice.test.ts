/*
 * Drives flashcard practice in a real browser and compares what the learner sees with what the app
 * sends. A test logs in, gives the account a studyset, enters practice from the studyset's page
 * and then rates cards by button or swipe. The screen is read through locators, while ratings are
 * read from the account's list of server calls, so both sides of a tap can be checked. Cards come
 * in a foreseeable order, which lets a test name the question it expects next. Rating requests may
 * lag behind the cards, so most checks on them poll.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';
import { drag, waitForRest } from './pages/flashcard-stack.ts';

const pageOf = (page: Page) => page.locator('app-learn-flashcards-page');
const question = (page: Page) =>
  pageOf(page).getByTestId('swipeable-card').locator('.front').getByTestId('flashcard-body');
/**
 * Gives the rating states in the order they were sent, including those the server refused. The
 * pattern admits a PATCH to a single card, so changes to the user or the studyset don't mix in. In
 * these tests 2 stands for "Got it", 1 for "Unsure" and 0 for "Unclear".
 */
const ratings = async (account: Account) =>
  (await account.calls())
    .filter(({ method, path }) => method === 'PATCH' && /flashcards\/\d+\/$/.test(path))
    .map(({ body }) => JSON.parse(body).state);

/**
 * Numbers start at 1: questions(2) gives "Question 1 | Answer 1" and "Question 2 | Answer 2". The
 * bar divides front from back, and no two fronts are alike, which rate() relies on.
 */
const questions = (count: number) => Array.from({ length: count }, (_, i) => `Question ${i + 1} | Answer ${i + 1}`);
/**
 * With this setting the cards appear as they were added, so "Question 1" can be expected first.
 * Without it the numbered expectations below would have nothing to stand on.
 */
const OLDEST_FIRST = { settings: { flashcard_order: 2 } };

async function practise(page: Page, studysetId: number): Promise<void> {
  await page.goto(`/studyset/${studysetId}`);
  await startPractice(page);
}
/**
 * Needs the studyset's page to be open already. It is separate from practise() so that a test can
 * start a second practice, or start one after a redirect, without loading the page anew.
 */
async function startPractice(page: Page): Promise<void> {
  await page.locator('app-study-flashcards-button').getByRole('button').click();
  await page.locator('ion-modal.show-modal app-practice-learn-mode-widget').click();
  // The stack reports here that it can move on to another card; a rating given earlier might be
  // ignored.
  await pageOf(page).locator('[can-animate-to-next-flashcard=true]').waitFor();
  // While it moves out, the menu takes every touch
  await expect(page.locator('ion-modal')).toHaveCount(0);
}
/**
 * Rates the card on top and returns once it has given way to another, so that calls can follow one
 * another. It reads the text before the tap, as afterwards there would be nothing to compare with.
 */
async function rate(page: Page, rating: string, times = 1): Promise<void> {
  for (let time = 0; time < times; time++) {
    const shown = await question(page).innerText();
    await waitForRest(pageOf(page));
    await pageOf(page).getByRole('button', { name: rating, exact: true }).click();
    // Runs inside the browser and looks once per frame, which is why the old text is handed over
    // as an argument. It ends when the element has left the page or shows another text. Two
    // neighbouring cards with the same text in the same element would keep it waiting until the
    // test times out.
    await question(page).evaluate(async (element: HTMLElement, text) => {
      while (element.isConnected && element.innerText === text) await new Promise(requestAnimationFrame);
    }, shown);
  }
}

test('a practice leads through all cards, keeps each rating once, and ends on the studyset', async ({ page }) => {
  const account = await logIn(page, { user: OLDEST_FIRST });
  const id = await account.addStudyset({ cards: questions(5) });
  await practise(page, id);
  // Four of the five cards are rated, each with a double tap. A second tap that counted would
  // either skip a question or add a fifth entry to the list below.
  for (const [index, rating] of ['Got it', 'Unsure', 'Unclear', 'Got it'].entries()) {
    await expect(question(page)).toContainText(`Question ${index + 1}`);
    await pageOf(page).locator('[can-animate-to-next-flashcard=true]').waitFor();
    // The second tap comes while the card is on its way
    await pageOf(page).getByRole('button', { name: rating, exact: true }).dblclick();
  }
  await expect(question(page)).toContainText('Question 5');
  // The requests may go out after the next card is already visible, hence the poll. Exactly four
  // states must arrive, in the order of the taps.
  await expect.poll(() => ratings(account)).toEqual([2, 1, 0, 2]);

  await pageOf(page).getByRole('button', { name: 'Previous' }).click();
  await expect(question(page)).toContainText('Question 4');
  // Going back must show the rating given before, not an unrated card.
  await expect(pageOf(page).getByRole('button', { name: 'Got it', exact: true })).toHaveAttribute(
    'aria-pressed',
    'true',
  );
  await pageOf(page).getByRole('button', { name: 'Next' }).click();
  await expect(question(page)).toContainText('Question 5');

  // Question 5 is the last card, so nothing follows it once it is deleted. The practice is then
  // expected to begin again with Question 1 rather than stay empty.
  await pageOf(page).getByTestId('swipeable-card').getByRole('button', { name: 'Options' }).click();
  await page.getByTestId('context-menu-option-delete').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(question(page)).toContainText('Question 1');

  await page.getByTestId('session-back-button').click();
  // The end of the pattern admits a query but no further path or digit: for 12 it matches
  // "/studyset/12?x" but neither "/studyset/123" nor "/studyset/12/flashcards".
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}(\\?|$)`));
  await expect(pageOf(page)).toHaveCount(0);
});

test('the first practice begins with two cards that teach turning and swiping, and only the first', async ({
  page,
}) => {
  const account = await logIn(page, { user: OLDEST_FIRST, isNewToDevice: true });
  const id = await account.addStudyset({ cards: questions(3) });
  await practise(page, id);
  await expect(question(page)).toContainText('Tap the card');
  // The picture shows a finger on a card, so that is where people tap; forced, a tap waits for nothing
  await (await question(page).elementHandle())!.waitForElementState('stable');
  await question(page).locator('img').click({ force: true });
  await expect(pageOf(page).locator('.flipped')).toContainText('Swipe right');
  // The card is turned by now, and a move of 80 to the right does what its text teaches. The
  // second teaching card must follow.
  await drag(page, [60, 0], [140, 0]);
  await expect(question(page)).toContainText('Swipe left');
  // Leaves while the second teaching card is still unswiped. Even so, the next practice must begin
  // with a real card.
  await page.getByTestId('session-back-button').click();

  await startPractice(page);
  await expect(question(page)).toContainText('Question 1');
  // Swiping the teaching card must not have sent a rating. This has to be checked before the next
  // swipe, which does send one.
  expect(await ratings(account)).toEqual([]);
  await drag(page, [-60, 0], [-140, 0]);
  // A swipe to the left counts the same as the "Unclear" button.
  await expect.poll(() => ratings(account)).toEqual([0]);
});

test('after ten cards the app asks for the exam, once, and at the end says how much is known', async ({ page }) => {
  const account = await logIn(page, { user: OLDEST_FIRST, isNewToDevice: true });
  // An init script runs before the page's own scripts on each load, so the app finds this entry
  // from its very start.
  await page.addInitScript(() => localStorage.setItem('contextual_tutorial_e2e', 'true'));
  const id = await account.addStudyset({ cards: questions(20), ratings: '-0' });
  await practise(page, id);
  await rate(page, 'Got it', 5);
  await expect(pageOf(page).getByText('5 in a row')).toBeVisible();
  // These five bring the total to ten, after which the question about the exam date appears. It
  // has to be closed before the buttons are tapped again.
  await rate(page, 'Unsure', 5);
  await page.locator('app-exam-date-popover').getByRole('button', { name: 'Close' }).click();
  await rate(page, 'Unclear');

  // The second tap must neither show it twice nor leave the studyset
  await page.getByTestId('session-back-button').dblclick();
  const result = page.getByTestId('practice-result');
  // 5 known, 5 unsure and 1 unclear card make 11.
  await expect(result).toContainText('11');
  // 5 known ones and half of the 5 unsure ones, of 20
  await expect(result.getByRole('progressbar')).toContainText('38%');
  // 5 + 2.5 of 20 is 37.5%, shown as 38%; the unclear card adds nothing. The gain equals the
  // total, so the count began at 0.
  await expect(result).toContainText('+38%');
  await result.getByRole('button', { name: 'Done' }).click();
  await expect(result).toHaveCount(0);
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}(\\?|$)`));
});

test('a filter in the middle of a practice brings each remaining card once, and is kept', async ({ page }) => {
  const account = await logIn(page, { user: OLDEST_FIRST });
  const id = await account.addStudyset({ cards: questions(25) });
  await practise(page, id);
  // 12 of the 25 cards become "Got it". The filter set next takes those out, which leaves 13:
  // Question 13 to Question 25.
  await rate(page, 'Got it', 12);
  await page.getByTestId('practice-filter-button').click();
  const dialog = page.locator('ion-modal.show-modal');
  await dialog.getByRole('button', { name: 'Rating' }).click();
  await dialog.locator('.sub-page.open').getByRole('button', { name: 'Got it' }).click();
  await dialog.locator('.sub-page.open').getByRole('button', { name: 'Back' }).click();
  await dialog.getByRole('button', { name: 'Save' }).click();

  const shown: string[] = [];
  await expect(question(page)).toContainText('Question 13');
  // The text is noted before the rating, since rate() returns with the next card already on top. A
  // card that came twice or was left out would show up in the comparison of the whole list.
  for (let count = 0; count < 13; count++) {
    shown.push(await question(page).innerText());
    await rate(page, 'Unsure');
  }
  expect(shown.map((text) => text.trim())).toEqual(
    questions(25)
      .slice(12)
      .map((card) => card.split(' | ')[0]),
  );
  // The pattern is anchored at the start, so that only changes to the user remain and the many
  // card ratings drop out. The last of them must carry the filter.
  const saved = (await account.calls()).filter(({ method, path }) => method === 'PATCH' && /^users\/\d+\/$/.test(path));
  expect(JSON.parse(saved.at(-1)!.body)).toMatchObject({ settings: { flashcard_filter: expect.anything() } });
});

test('ratings that the server refuses are told once, and arrive also when the app was closed meanwhile', async ({
  page,
}) => {
  const account = await logIn(page, { user: OLDEST_FIRST });
  const id = await account.addStudyset({ cards: questions(5) });
  // Twelve refusals are shared between two ratings, so the app has to try each of them repeatedly
  // before anything gets through.
  await account.answer({ path: 'studysets/:id/flashcards/:card/', method: 'PATCH', status: 500, times: 12 });
  await practise(page, id);
  await rate(page, 'Got it');
  await rate(page, 'Unsure');
  const toast = page.locator('ion-toast');
  await expect(toast).toContainText('sent later', { timeout: 20_000 });
  const ratingButton = pageOf(page).getByRole('button', { name: 'Got it', exact: true });
  // Compares the upper edges: the message has to begin more than 100 pixels above the rating
  // button, so that it doesn't cover what people tap.
  expect((await toast.locator('.toast-wrapper').boundingBox())!.y).toBeLessThan(
    (await ratingButton.boundingBox())!.y - 100,
  );
  await expect.poll(() => ratings(account)).toHaveLength(12);
  // A full page load starts the app afresh, so whatever is sent now must have outlived the
  // practice page.
  await page.goto('/tabs/library');
  // The first twelve entries are the refused attempts. What follows must be one request per
  // rating; sorting allows them to arrive in either order.
  await expect.poll(async () => (await ratings(account)).slice(12).sort()).toEqual([1, 2]);
});

test('the last rating of a card counts, also when the one before it takes its time', async ({ page }) => {
  const account = await logIn(page, { user: OLDEST_FIRST });
  const id = await account.addStudyset({ cards: questions(3) });
  await practise(page, id);
  // Only the first rating is slow. The second one, for the same card, is given while the first is
  // still unanswered.
  await account.answer({ path: 'studysets/:id/flashcards/:card/', method: 'PATCH', delayMs: 5000, times: 1 });
  await rate(page, 'Unclear');
  await pageOf(page).getByRole('button', { name: 'Previous' }).click();
  await expect(question(page)).toContainText('Question 1');
  await rate(page, 'Got it');
  // The second one would be overtaken by the first
  expect(await ratings(account)).toEqual([0]);
  // Once the first is answered the second follows, so the server ends up with 2, the later choice.
  await expect.poll(() => ratings(account)).toEqual([0, 2]);
});

test('an advertisement between the cards can be passed by, and is never rated', async ({ page }) => {
  // Spreads the order setting as well, because a user with settings of its own would otherwise
  // replace it.
  const user = { settings: { ...OLDEST_FIRST.settings, flashcard_ad_offset: 2 } };
  const account = await logIn(page, { user, seesAds: true });
  const id = await account.addStudyset({ cards: questions(5) });
  await practise(page, id);
  await rate(page, 'Got it', 2);
  const ad = question(page).getByRole('link', { name: 'Open the Advertisement' });
  // The advertisement is expected before both taps, and Question 3 only after the second. The
  // ratings differ so that either would stand out in the list at the end.
  for (const rating of ['Unclear', 'Unsure']) {
    await expect(ad).toBeVisible();
    await pageOf(page).locator('[can-animate-to-next-flashcard=true]').waitFor();
    await pageOf(page).getByRole('button', { name: rating, exact: true }).click();
    // Waits until the stack has begun to move. Otherwise the next round could find it still ready
    // from before this tap, and tap too early.
    await pageOf(page).locator('[can-animate-to-next-flashcard=false]').waitFor();
  }
  await expect(question(page)).toContainText('Question 3');
  // Two real cards were rated, so two states are expected; the taps on the advertisement add none.
  expect(await ratings(account)).toEqual([2, 2]);
});

test('a practice that was opened by its address leads to the studyset, and starts from there', async ({ page }) => {
  const account = await logIn(page, { user: OLDEST_FIRST });
  const id = await account.addStudyset({ cards: questions(3) });
  // Opens the practice without passing through the studyset. The app is expected to lead back
  // there, from where a practice can be started as usual.
  await page.goto(`/studyset/${id}/flashcards/learn`);
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}(\\?|$)`));
  await startPractice(page);
  await expect(question(page)).toContainText('Question 1');
});
