import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn, type Account } from './log-in.ts';
import { countOnPhone, goOffline, goOnline, queryPhone, usePhone } from './phone.ts';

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
  await account.answer({ path: 'users/:id/synchronize/', status: 500 });
  await switchOn(page);
  await expect(page.locator('#sync-control-label')).toHaveText('That didn’t work');
  await account.answer({ path: 'users/:id/synchronize/' });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  expect([await countOnPhone(page, 'flashcard'), await countOnPhone(page, 'flashcard_image_file_info')]).toEqual([
    2, 1,
  ]);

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
  await expect.poll(() => countOnPhone(page, 'subject')).toBeGreaterThan(0);
  await goOffline(page);
  await page.getByTestId('tabs-button-create').click();
  await page.getByLabel('Name').fill('Made on the bus');
  // The library behind it has one, too
  await page.getByRole('button', { name: 'Create study set' }).last().click();
  await expect(page).toHaveURL(/\/studyset\/-1/);

  await goOnline(page);
  await expect.poll(() => syncCalls(account, '"studyset_id":-1')).toHaveLength(1);
  await expect.poll(() => countOnPhone(page, 'subject_offline_action')).toBe(0);
  expect(await queryPhone(page, 'SELECT id FROM subject WHERE id < 0')).toEqual([]);
  await page.getByRole('button', { name: 'Options' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Name').fill('Made on the train');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'Made on the train' })).toBeVisible();
  await page.goto('/tabs/library');
  await expect(page.getByText('Made on the')).toHaveText('Made on the train');
});
