/*
 * Plays through spaced repetition sessions: the order of cards, ratings that are refused or
 * delayed, and the ways out of a session. learn sets up a studyset with numbered questions and
 * returns once the first is on screen; rate then presses the answers, pills shows the state of
 * each card in the session, and getRatings reads what reached the server. Most journeys compare
 * the last two, since the app moves on to the next card without waiting for a rating to be saved.
 */
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';
import { pressBack, usePhone } from './phone.ts';
import { getRatings, openSession, pills, question, rate, sessionPage } from './pages/spaced-repetition.ts';

/**
 * Cards come in the order of creation, five to a session, which lets the tests name the question
 * that has to follow.
 */
const settings = { sr_flashcards_order: 'created', sr_flashcards_per_cycle_quantity: 5 };

/**
 * Numbers the cards from 1, so that the text of a question tells its place. The returned id also
 * yields card ids: the first card has id * 1000, the next one more.
 */
async function learn(page: Page, account: Account, count: number): Promise<number> {
  const cards = Array.from({ length: count }, (_, index) => `Question ${index + 1} | Answer ${index + 1}`);
  const id = await account.addStudyset({ cards, record: { spaced_repetition: true } });
  await openSession(page, id);
  await expect(question(page)).toContainText('Question 1');
  return id;
}

test('a card that was not known comes back until it is, and the next cards follow in the same page', async ({
  page,
}) => {
  const account = await logIn(page, { user: { settings } });
  const id = await learn(page, account, 8);
  await rate(page, 'No');
  await expect(question(page)).toContainText('Question 2');
  // The unknown card goes back in behind three others: the order is now 2, 3, 4, 1, 5. Three times
  // “Easy” therefore leads to question 1 again.
  expect(await pills(page)).toEqual(['current unseen', 'unseen', 'unseen', 'wrong', 'unseen']);
  await rate(page, 'Easy', 'Easy', 'Easy');
  await expect(question(page)).toContainText('Question 1');
  // “Easy” falls to question 5, the three “Good” to question 1. With the “No” before, that makes
  // the four ratings of the first card below, and only the last of them counts as learned.
  await rate(page, 'Good', 'Easy', 'Good', 'Good');

  await expect(page.getByText('You learned 5 flashcards')).toBeVisible();
  expect(await getRatings(account, id * 1000)).toEqual([
    { state: 4, time_to_answer: '00:00:01', first_learned: false },
    { state: 7, time_to_answer: '00:00:01', first_learned: false },
    { state: 7, time_to_answer: '00:00:01', first_learned: false },
    { state: 7, time_to_answer: '00:00:01', first_learned: true },
  ]);
  // Eight cards less the five of the first round leave three.
  await page.getByRole('button', { name: 'Learn 3 more' }).click();
  await expect(question(page)).toContainText('Question 6');
  expect(await pills(page)).toEqual(['current unseen', 'unseen', 'unseen']);
});

test('a rating that the server refuses stops nobody, and is named in the end', async ({ page }) => {
  const account = await logIn(page, { user: { settings } });
  // Six refusals are just what the app uses up on one rating before it gives up. A seventh try
  // would succeed, so the count of six below proves that it stopped; the second card's rating then
  // gets through.
  await account.answer({ path: 'studysets/:id/flashcards/:card/', method: 'PATCH', status: 500, times: 6 });
  await learn(page, account, 2);
  await rate(page, 'Easy');
  await expect.poll(() => pills(page), { timeout: 20_000 }).toEqual(['completed failed unseen', 'current unseen']);
  expect(await getRatings(account)).toHaveLength(6);
  await rate(page, 'Easy');
  await expect(page.getByText('1 rating wasn’t saved')).toBeVisible();
});

test('who leaves a session hears of ratings that were lost, and can swipe back again', async ({ page }) => {
  const account = await logIn(page, { user: { settings } });
  // Without a number of times this answer holds for every rating of the session.
  await account.answer({ path: 'studysets/:id/flashcards/:card/', method: 'PATCH', status: 0 });
  await learn(page, account, 3);
  const canSwipeBack = () =>
    page
      .locator('ion-router-outlet')
      .first()
      .evaluate((outlet: HTMLElement & { swipeGesture?: boolean }) => outlet.swipeGesture);
  // Swiping back is switched off on the outlet during a session, and has to be switched on again
  // by leaving it.
  await expect.poll(canSwipeBack).toBe(false);
  await rate(page, 'Easy', 'Good');
  // A double click asks to leave twice, and both ratings must still be reported afterwards, on the
  // page behind.
  await sessionPage(page).getByTestId('session-back-button').dblclick();
  await expect.poll(canSwipeBack).toBe(true);
  await expect(page.getByText('2 ratings weren’t saved')).toBeVisible({ timeout: 20_000 });
});

test('the phone’s own way back ends the session and nothing else, also when it is pressed twice', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page, { user: { settings } });
  const id = await learn(page, account, 3);
  await sessionPage(page).locator('[can-animate-to-next-flashcard=true]').waitFor();
  await pressBack(page);
  // The short pause makes the second press a separate one that comes soon after the first. It must
  // not lead on from the studyset, whose address is checked at the end.
  await page.waitForTimeout(100);
  await pressBack(page);
  await expect(sessionPage(page)).toHaveCount(0);
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}(\\?|$)`));
});

test('after a session the studyset says what is left to learn, also when it did not load at first', async ({
  page,
}) => {
  const account = await logIn(page, { user: { settings } });
  const id = await learn(page, account, 3);
  await rate(page, 'Easy');
  await expect(question(page)).toContainText('Question 2');
  // The first reload of the studyset after the session fails, so the count can only be right if
  // the app copes with that. Three cards less the one learned give +2.
  await account.answer({ path: `studysets/${id}/`, method: 'GET', status: 500, times: 1 });
  await sessionPage(page).getByTestId('session-back-button').click();
  await expect(page.locator('app-spaced-repetition-learn-mode-widget')).toContainText('+2');
});

test('a session ends after the advertisements behind its last card, though its rating was not saved', async ({
  page,
}) => {
  const account = await logIn(page, { user: { settings: { ...settings, flashcard_ad_offset: 2 } }, seesAds: true });
  const id = await learn(page, account, 2);
  // The ids start at id * 1000, so the ending 001 is the second card, which is the last one here.
  await account.answer({ path: `studysets/${id}/flashcards/${id}001/`, method: 'PATCH', status: 500 });
  await rate(page, 'Easy', 'Easy');
  await expect.poll(() => pills(page), { timeout: 20_000 }).toEqual(['completed perfect', 'completed failed unseen']);
  // rate presses buttons by their name, so it serves for the two advertisements as well.
  await rate(page, 'Continue', 'Continue');
  await expect(page.getByText('1 rating wasn’t saved')).toBeVisible();
});

test('a rating that was given without a connection arrives also when the app was closed meanwhile', async ({
  page,
}) => {
  const account = await logIn(page, { user: { settings } });
  await learn(page, account, 3);
  const letThrough = await hold(page, /flashcards\/\d+\/$/);
  await rate(page, 'Easy');
  await expect(question(page)).toContainText('Question 2');
  // A full load drops whatever the app held in memory, so the rating has to come from what was
  // stored on the device.
  await page.goto('/tabs/library');
  expect(await getRatings(account)).toEqual([]);
  letThrough();
  // The whole list is compared, so a rating that arrived twice would fail too.
  await expect.poll(() => getRatings(account)).toEqual([expect.objectContaining({ state: 6, first_learned: true })]);
});
