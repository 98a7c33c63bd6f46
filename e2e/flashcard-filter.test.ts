/*
 * Walks one account with four cards through a tag, an order, a rating and a search, and then
 * through the reset that undoes them together. The choices add up across the sub-pages of the
 * dialog, and the list is checked after the dialog has been left. The locators are looked up anew
 * at each use, so the same few names serve both visits to the dialog.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

test('the filter dialog decides which cards the list shows, and resets also what was searched', async ({ page }) => {
  const account = await logIn(page);
  const cards = [
    'Mitosis | Two cells | # Cells',
    'Osmosis | Water moves | # Cells',
    'Mole | 6.022e23',
    'Ion | Charged',
  ];
  const id = await account.addStudyset({ cards, ratings: '02-3' });
  await page.goto(`/studyset/${id}?selection=flashcards`);
  const list = page.locator('ion-router-outlet > :not(.ion-page-hidden) app-flashcard-list');
  const shown = list.getByTestId('flashcard-list-item');
  const dialog = page.locator('ion-modal.show-modal');
  const subPage = dialog.locator('.sub-page.open');
  await expect(shown).toHaveCount(4);

  await list.getByRole('button', { name: 'Filter flashcards' }).click();
  await dialog.getByRole('button', { name: 'Tags' }).click();
  await subPage.getByRole('button', { name: 'Cells (2)' }).click();
  await subPage.getByRole('button', { name: 'Back' }).click();
  await dialog.getByRole('button', { name: 'Order' }).click();
  // The second tap must not open what lies below the page
  await subPage.getByRole('button', { name: 'Oldest first' }).dblclick();
  // No Back is needed after the order: picking one closes its sub-page, unlike tags and ratings,
  // where several can be picked.
  await dialog.getByRole('button', { name: 'Rating' }).click();
  // Cells has left Mitosis and Osmosis. Mitosis is the one that remains, so this tap takes the
  // cards with that rating out.
  await subPage.getByRole('button', { name: 'Got it' }).click();
  await subPage.getByRole('button', { name: 'Back' }).click();
  await dialog.getByRole('button', { name: 'Show flashcards' }).click();
  await expect(shown).toHaveCount(1);
  await expect(shown).toContainText('Mitosis');

  await list.getByRole('button', { name: 'Search flashcards' }).click();
  const field = list.getByRole('searchbox');
  await field.fill('osm');
  // Osmosis has these letters but is filtered out, so the search works within the filter.
  await expect(shown).toHaveCount(0);
  await list.getByRole('button', { name: 'Filter flashcards' }).click();
  await dialog.getByRole('button', { name: 'Reset filters' }).click();
  await dialog.getByRole('button', { name: 'Show flashcards' }).click();
  await expect(shown).toHaveCount(4);
  await expect(field).toHaveValue('');
});
