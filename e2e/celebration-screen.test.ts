/*
 * Plays one spaced repetition session to its end and looks at the celebration screen twice: after
 * the due reviews, and again after the new cards. Each pair of ratings has to be given before the
 * screen is read, since its counts follow from them.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { openSession, question, rate } from './pages/spaced-repetition.ts';

const settings = { sr_flashcards_order: 'created', sr_flashcards_per_cycle_quantity: 5 };

test('after the last review the learner goes on with new cards, and then back to the studyset', async ({ page }) => {
  const account = await logIn(page, { user: { settings } });
  // Two are due, one rests, and two are still to be learned
  const id = await account.addStudyset({ cards: 5, ratings: '112--', spacedRepetition: true });
  await openSession(page, id);
  await expect(question(page)).toBeVisible();
  await rate(page, 'Good', 'Easy');

  const celebration = page.locator('app-celebration-screen-template');
  await expect(celebration).toContainText('All reviews done');
  // Five cards less the two dashes in the ratings make three; the card that rests counts as
  // learned, too.
  await expect(celebration).toContainText(/Flashcards learned\s*3\s*\/ 5/);
  await expect(celebration).toContainText(/Study time\s*\d+ s/);
  await page.getByRole('button', { name: 'Give feedback' }).dblclick();
  await page.locator('app-feedback-page').getByRole('button', { name: 'Close' }).click();
  // The 2 is what is left, 5 − 3.
  await page.getByRole('button', { name: 'Learn 2 more' }).dblclick();
  await expect(celebration).toBeHidden();

  await rate(page, 'Easy', 'Easy');
  await expect(celebration).toContainText('You learned 2 flashcards');
  await expect(celebration).toContainText(/5\s*\/ 5/);
  await page.getByRole('button', { name: 'I’m done' }).click();
  // The id has to end there, so that 12 does not pass for 123.
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}(\\?|$)`));
  const newest = page.getByTestId('flashcard-list-item').first();
  await expect(newest).toHaveAttribute('style', /feedback|rate/);
  await page.getByRole('button', { name: 'Back' }).first().click();
  await expect(page).toHaveURL(/\/tabs\/library$/);
});
