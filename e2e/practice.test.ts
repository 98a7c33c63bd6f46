import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';

const pageOf = (page: Page) => page.locator('app-learn-flashcards-page');
const question = (page: Page) =>
  pageOf(page).getByTestId('swipeable-card').locator('.front').getByTestId('flashcard-body');
const ratings = async (account: Account) =>
  (await account.calls())
    .filter(({ method, path }) => method === 'PATCH' && /flashcards\/\d+\/$/.test(path))
    .map(({ body }) => JSON.parse(body).state);

test('a practice leads through all cards, keeps each rating once, and ends on the studyset', async ({ page }) => {
  // Oldest first, so that the order is known
  const account = await logIn(page, { user: { settings: { flashcard_order: 2 } } });
  const id = await account.addStudyset({ cards: [1, 2, 3, 4, 5].map((n) => `Question ${n} | Answer ${n}`) });
  await page.goto(`/studyset/${id}?selection=flashcards`);
  await page.getByTestId('flashcard-list-item').filter({ hasText: 'Question 1' }).click();
  for (const [index, rating] of ['Got it', 'Unsure', 'Unclear', 'Got it'].entries()) {
    await expect(question(page)).toContainText(`Question ${index + 1}`);
    await pageOf(page).locator('[can-animate-to-next-flashcard=true]').waitFor();
    // The second tap comes while the card is on its way
    await pageOf(page).getByRole('button', { name: rating, exact: true }).dblclick();
  }
  await expect(question(page)).toContainText('Question 5');
  await expect.poll(() => ratings(account)).toEqual([2, 1, 0, 2]);

  await pageOf(page).getByRole('button', { name: 'Previous' }).click();
  await expect(question(page)).toContainText('Question 4');
  await expect(pageOf(page).getByRole('button', { name: 'Got it', exact: true })).toHaveAttribute(
    'aria-pressed',
    'true',
  );
  await pageOf(page).getByRole('button', { name: 'Next' }).click();
  await expect(question(page)).toContainText('Question 5');

  await pageOf(page).getByTestId('swipeable-card').getByRole('button', { name: 'Options' }).click();
  await page.getByTestId('context-menu-option-delete').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(question(page)).toContainText('Question 1');

  await page.getByTestId('practice-back-button').click();
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}\\?`));
  await expect(pageOf(page)).toHaveCount(0);
});
