/*
 * Checks the search field with its suggestions and breadcrumbs, and the dialog for filters with
 * its preview of how many results are left. Both keep a draft apart from what applies: leaving the
 * suggestions brings back the last search, and closing the dialog drops the filters just chosen.
 * Delayed and failing answers show that neither depends on the server to go on.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

const fieldOf = (page: Page) => page.getByRole('searchbox', { name: 'study sets' });
const suggestionsOf = (page: Page) => page.locator('app-search-suggestions-list');

test('who types is offered searches, and comes back to the one before when none is chosen', async ({ page }) => {
  const account = await logIn(page, { like: 'mia' });
  await page.goto('/tabs/search');
  const [field, suggestions] = [fieldOf(page), suggestionsOf(page)];
  // As a keyboard writes it that offers words
  await field.fill('cells ');
  await field.press('Enter');
  await expect(suggestions).toBeHidden();

  await field.fill('history ');
  const subject = suggestions.getByRole('button', { name: 'History', exact: true });
  await expect(subject).toBeVisible();
  // Cancel drops “history ” and brings back the last search that was sent, without the space it
  // was typed with.
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(field).toHaveValue('cells');

  await field.fill('histo');
  // A chosen subject is not a text to search for: it empties the field, becomes a breadcrumb and
  // counts as one filter.
  await subject.click();
  await expect(field).toHaveValue('');
  const breadcrumbs = page.locator('app-search-breadcrumbs');
  await expect(breadcrumbs.getByRole('button')).toHaveText(['', 'History']);
  await page.getByRole('tab', { name: 'Study sets' }).click();
  await expect(page.getByTestId('search-filter-button')).toContainText('1');

  // The server is silent: what was typed can be searched for all the same
  await account.answer({ path: 'studysets/completion-suggestions/', delayMs: 60_000 });
  await field.fill('<b>quince</b>');
  await suggestions.getByRole('button', { name: 'Search for “<b>quince</b>”' }).click();
  await expect(breadcrumbs.getByRole('button')).toHaveText(['', '<b>quince</b>']);
  await breadcrumbs.getByRole('button', { name: 'Search' }).click();
  await expect(field).toHaveValue('');
  await expect(breadcrumbs).toBeHidden();
});

test('the filters tell how much they leave before they apply, and forget what was not applied', async ({ page }) => {
  const account = await logIn(page, { like: 'mia' });
  // Three studysets, of which the filter for the state leaves two, as the button in the dialog
  // announces.
  for (const owner of ['lea', 'lea', 'jonas'] as const) await account.addStudyset({ name: 'Quince bread', owner });
  await page.goto('/tabs/search?subjectId=2');
  // The subject is taken from the address into the filters and then removed from it; the 1 on the
  // button shows that it arrived.
  await expect(page).toHaveURL(/\/tabs\/search$/);
  await page.getByRole('tab', { name: 'Study sets' }).click();
  const button = page.getByTestId('search-filter-button');
  await expect(button).toContainText('1');
  await page.getByRole('button', { name: 'Reset filters' }).click();
  await expect(button).not.toContainText('1');

  await fieldOf(page).fill('quince');
  await fieldOf(page).press('Enter');
  const dialog = page.locator('ion-modal.show-modal');
  const state = dialog.getByText('Only my state');
  await button.click();
  await state.click();
  await expect(dialog.getByRole('button', { name: 'Show 2 results' })).toBeVisible();
  // Closing is not applying: when the dialog is opened again, the box must be empty.
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect(dialog).toBeHidden();

  await button.click();
  await expect(dialog.getByRole('checkbox', { name: 'Only my state' })).not.toBeChecked();
  // A count that does not come is not "nothing found"
  await account.answer({ path: 'studysets/search/', status: 500, times: 1 });
  await state.click();
  // Without a count the button says just “Apply”. The failure was for one call, so choosing a
  // language afterwards brings a number again.
  const apply = dialog.getByRole('button', { name: 'Apply', exact: true });
  await expect(apply).toBeVisible();
  await dialog.getByRole('button', { name: 'Languages' }).click();
  await dialog.getByRole('button', { name: 'French' }).click();
  // The page of languages has its own “Apply”, which returns to the dialog; the filters take
  // effect with the button after it.
  await dialog.locator('.sub-page').getByRole('button', { name: 'Apply' }).click();
  await dialog.getByRole('button', { name: 'Show 2 results' }).click();
  // State and language count as two filters.
  await expect(button).toContainText('2');
});
