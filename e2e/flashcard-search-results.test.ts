/*
 * Opens the third flashcard among the search results and moves on card by card, while the request
 * for more results fails once and has to be repeated. A reload of this view leads back to the
 * search.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

test('found cards are looked through one by one, and more come before the last one', async ({ page }) => {
  const account = await logIn(page, { like: 'mia' });
  const address = 'flashcards/flashcard_recommendations/';
  await page.goto('/tabs/search');
  await page.getByRole('tab', { name: 'Flashcards' }).click();
  await page.getByTestId('search-result-flashcard').nth(2).click();
  // The slides out of view are inert, so the one without that attribute is the current one. Its
  // place among its siblings gives the index.
  const current = page.locator('.slide:not([inert])');
  const carousel = page.getByTestId('flashcard-search-carousel');
  const index = () => current.evaluate((slide) => [...slide.parentElement!.children].indexOf(slide));
  await expect.poll(index).toBe(2);

  // The page that does not come is asked for again at the next card
  await account.answer({ path: address, status: 500, times: 1 });
  for (const expected of [3, 4, 5, 6]) {
    // One width of the carousel is one card. Waiting for the index before the next step keeps the
    // scrolls from running together.
    await carousel.evaluate((element) => element.scrollBy({ left: element.clientWidth }));
    await expect.poll(index).toBe(expected);
  }
  // Twenty slides can be there only if the failed request was made again.
  await expect(carousel.locator('.slide')).toHaveCount(20);

  await page.getByTestId('flashcard-details-report').click();
  await expect(page.locator('ion-modal, ion-popover').last()).toBeVisible();
  await page.reload();
  await expect(page).toHaveURL(/tabs\/search/);
});
