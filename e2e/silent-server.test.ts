/*
 * Each journey keeps a studyset on the phone, silences the API, uses the app without it, and then
 * looks at what the server hears once requests pass again. keepWater prepares the studyset and
 * blocks the API last, because a block set any earlier would also stop the download. leaveTrain
 * undoes the block and returns the bodies of the synchronisation calls as one string. Between the
 * two, work waits in the flashcard_offline_action table on the phone.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';
import { FlashcardEditor } from './pages/flashcard-editor.ts';
import { countOnPhone, usePhone } from './phone.ts';

// On a train: the phone reports a connection, and no request gets an answer. The app waits for one first.
test.slow();

async function keepWater(page: Page): Promise<Account> {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver', user: { settings: { flashcard_order: 2 } } });
  const id = await account.addStudyset({ name: 'Water', cards: ['Water | H2O', 'Salt | NaCl'] });
  await page.goto(`/studyset/${id}?selection=flashcards`);
  await page.getByTestId('studyset-more-button').click();
  await page.getByTestId('sync-toggle').click();
  // The label is the sign that the download has finished; blocking the API before it appears would
  // leave a studyset kept only in part.
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  await page.keyboard.press('Escape');
  // The handler neither answers, continues nor aborts, so Playwright leaves the request pending:
  // the app gets no error to react to.
  await page.route('**/api/**', () => undefined);
  return account;
}

/** Gives what the server was told once it answers again. */
async function leaveTrain(page: Page, account: Account): Promise<string> {
  await page.unroute('**/api/**');
  // An empty queue means that the phone has handed everything over, so the calls read next are
  // complete.
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action'), { timeout: 30_000 }).toBe(0);
  const calls = (await account.calls()).filter(({ path }) => path.includes('/synchronize/'));
  return calls.map(({ body }) => body).join();
}

test('a kept studyset opens and is learned while nothing gets through', async ({ page }) => {
  const account = await keepWater(page);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Water' })).toBeVisible({ timeout: 30_000 });
  await page.locator('app-study-flashcards-button').getByRole('button').click();
  await page.locator('ion-modal.show-modal app-practice-learn-mode-widget').click();
  const practice = page.locator('app-learn-flashcards-page');
  for (const card of ['Water', 'Salt']) {
    await expect(practice.getByTestId('swipeable-card').locator('.front')).toContainText(card);
    await practice.locator('[can-animate-to-next-flashcard=true]').waitFor();
    await practice.getByRole('button', { name: 'Got it', exact: true }).click();
  }
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action')).toBe(2);
  // The bodies are joined before counting, so two ratings are found whether they travel in one
  // call or in two.
  expect((await leaveTrain(page, account)).match(/"new_state":2/g)).toHaveLength(2);
});

test('a card is saved while nothing gets through, and made once', async ({ page }) => {
  const account = await keepWater(page);
  const editor = new FlashcardEditor(page);
  await page.getByRole('button', { name: 'Add flashcards' }).click();
  await page.getByTestId('creation-manually').click();
  await editor.type('Question', 'Stem');
  await editor.type('Answer', 'long');
  await editor.save.click();
  // The emptied field shows that the editor has taken the card over; only then may the block be
  // lifted.
  await expect(editor.field('Answer')).toHaveText('');
  expect(await leaveTrain(page, account)).toContain('Stem');
  // The card has already arrived by synchronisation, so a single direct POST beside it would mean
  // a second creation, and one match fails this check.
  expect((await account.calls()).filter(({ path }) => path.endsWith('/flashcards/'))).not.toContainEqual(
    expect.objectContaining({ method: 'POST' }),
  );
});
