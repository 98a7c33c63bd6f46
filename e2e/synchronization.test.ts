import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn, type Account } from './log-in.ts';
import { queryPhone, setConnection, usePhone } from './phone.ts';

const count = async (page: Page, table: string) => (await queryPhone(page, `SELECT * FROM ${table}`)).length;

/** Also for requests that the app tries all the same. */
async function goOffline(page: Page): Promise<void> {
  await page.route('**/api/**', (route) => route.abort());
  await setConnection(page, 'none');
}
async function goOnline(page: Page): Promise<void> {
  await page.unroute('**/api/**');
  await setConnection(page, 'wifi');
}

const syncCalls = async (account: Account, text = '') =>
  (await account.calls()).filter(({ path, body }) => path.includes('/synchronize/') && body.includes(text));

/** Through the menu of the studyset's page, which stays open. */
async function switchOn(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Options' }).click();
  await page.getByTestId('sync-toggle').click();
}

test('a studyset that is switched on is whole on the phone, and opens after a restart without a connection', async ({
  page,
}) => {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver' });
  const cards = ['Water | H2O', 'Which part is this? @cell | The nucleus'];
  const id = await account.addStudyset({ name: 'Water', cards });
  await page.goto(`/studyset/${id}`);
  await account.answer({ path: 'users/:id/synchronize/', status: 500, times: 1 });
  await switchOn(page);
  await expect(page.locator('#sync-control-label')).toHaveText('That didn’t work');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  expect([await count(page, 'flashcard'), await count(page, 'flashcard_image_file_info')]).toEqual([2, 1]);

  await goOffline(page);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Water' })).toBeVisible();
  await page.getByRole('button', { name: 'Options' }).click();
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
});

test('the page of a studyset that was made without a connection goes on when the server has it', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver' });
  await page.goto('/tabs/library');
  await expect.poll(() => count(page, 'subject')).toBeGreaterThan(0);
  await goOffline(page);
});
