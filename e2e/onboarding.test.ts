import type { Locator, Page } from '@playwright/test';
import { type Account, logIn } from './log-in.ts';
import { expect, hold, test } from './journey.ts';

/** The step that is open: the one before it stays in the document while it slides away. */
function step(page: Page): Locator {
  return page.locator('ion-content:not([inert]):visible').last();
}
function option(page: Page, name: string): Locator {
  return step(page).getByRole('option', { name, exact: true });
}

test('whose countries do not load at first can still choose one', async ({ page }) => {
  const account = await logIn(page, { like: 'nora' });
  await account.answer({ path: 'countries/', status: 503, times: 1 });
  await page.goto('/');
  await step(page).getByRole('button', { name: 'Get started' }).click();
  await option(page, 'School').click();
  await page.getByRole('dialog', { name: 'Choose your country first.' }).getByRole('button', { name: 'OK' }).click();

  await page.getByRole('button', { name: 'Search countries' }).click();
  await page.getByPlaceholder('Search countries').fill('KING');
  await page.getByRole('button', { name: 'United Kingdom' }).click();
  await option(page, 'School').click();
  await option(page, 'Sixth Form').click();
  expect(await savedAnswers(account)).toEqual([{ country: 381, user_group: 2 }, { school_type: 8 }]);
});

test('a second tap while the next step is on its way does not answer that step', async ({ page }) => {
  await logIn(page, { like: 'nora', user: { country: 382 } });
  await page.goto('/');
  await step(page).getByRole('button', { name: 'Get started' }).click();
  await expect(page.getByRole('button', { name: 'United States' })).toBeVisible();
  const letGo = await hold(page, /\.js/);
  const { x, y } = (await option(page, 'School').boundingBox())!;
  await option(page, 'School').click();
  // Later than a double tap, which the tiles themselves take as one
  await page.waitForTimeout(300);
  await page.mouse.click(x + 50, y + 20);
  letGo();
  await expect(option(page, 'High School')).toBeVisible();
});

/** What the answers changed in the user's record, in their order. */
async function savedAnswers(account: Account): Promise<unknown[]> {
  return (await account.calls())
    .filter(({ method, path }) => method === 'PATCH' && path === `users/${account.id}/`)
    .map(({ body }) => JSON.parse(body))
    .filter((answers) => Object.keys(answers).length);
}
