/*
 * Follows a learner into spaced repetition from a study set that has not used it yet, through the
 * instruction screen, back out of it, or past a failed start. A test logs in, adds a study set to
 * the account and calls openSession. The outcome is then read from the page and from the calls
 * that the account has recorded. The last test marks the instructions as seen in the local storage
 * before it logs in, so it meets none.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';
import { pressBack, usePhone } from './phone.ts';
import { openSession, question } from './pages/spaced-repetition.ts';

const settings = { sr_flashcards_order: 'created', sr_flashcards_per_cycle_quantity: 6 };
const instructions = (page: Page) => page.locator('app-instruction-screen-modal');
/**
 * Looks for the word in the raw body before parsing, since JSON.parse would throw on an empty one.
 */
const switches = async (account: Account) =>
  (await account.calls()).filter(({ body }) => body.includes('spaced_repetition')).map(({ body }) => JSON.parse(body));

test('who goes back from the instructions starts nothing, and is not told twice', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page, { user: { settings } });
  const id = await account.addStudyset({ cards: 8 });
  await openSession(page, id);
  // Waits for the instructions to be there, or the back button could be pressed before there is
  // anything to go back from.
  await expect(instructions(page).getByRole('heading', { name: 'Remember for longer' })).toBeInViewport();
  await pressBack(page);
  await expect(instructions(page)).toHaveCount(0);
  expect(await switches(account)).toEqual([]);

  await page.locator('app-spaced-repetition-learn-mode-widget').first().click();
  await expect(question(page)).toBeVisible();
  // Comparing the whole list also proves that the mode was switched on just once.
  expect(await switches(account)).toEqual([{ spaced_repetition: true }]);
  const session = (await account.calls()).find(({ path }) => path.includes('sr_mode'));
  expect(session?.headers['accept']).toContain('version=2.1');
  // The recorded path is relative and URL needs a base, so any host will do here. The quantity and
  // the order come from the settings above, as text.
  expect(Object.fromEntries(new URL(session!.path, 'http://server').searchParams)).toEqual({
    sr_mode: 'learn',
    quantity: '6',
    all: 'true',
    order: 'created',
    s_bad: 'true',
    s_medium: 'true',
    s_good: 'true',
    s_unseen: 'true',
  });
});

test('the instructions lead on to the first session, one slide at a time', async ({ page }) => {
  const account = await logIn(page, { user: { settings } });
  await openSession(page, await account.addStudyset({ cards: 8 }));
  // The second tap comes while the slides are moving
  await instructions(page)
    .getByRole('button', { name: 'Next' })
    .evaluate((button: HTMLElement) => {
      // Scroll events of an element do not bubble, so the document hears them only in the capture
      // phase. The listener has to be in place before the first click sets off the scrolling, and
      // once keeps it to a single extra click.
      document.addEventListener('scroll', () => button.click(), { capture: true, once: true });
      button.click();
    });
  await expect(instructions(page).getByRole('heading', { name: 'plans for you' })).toBeInViewport({ ratio: 1 });
  await instructions(page).getByRole('button', { name: 'Start' }).click();
  await expect(question(page)).toBeVisible();
});

test('a start that fails says so, and works at the next tap', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('seen_instruction_screen', '["SPACED_REPETITION"]'));
  const account = await logIn(page, { user: { settings } });
  const id = await account.addStudyset({ cards: 8 });
  // Only the first PATCH fails, so the second tap below finds a backend that works.
  await account.answer({ path: 'studysets/:id/', method: 'PATCH', status: 500, times: 1 });
  await openSession(page, id);
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await page.locator('app-spaced-repetition-learn-mode-widget').click();
  await expect(question(page)).toBeVisible();
});
