/*
 * Makes a studyset through the form that a flag in localStorage switches on, while the first POST
 * is answered with an error. The flag and the failing answer are in place before the page opens.
 * The calls recorded for the account then show what the second attempt sent.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

test('the new form makes a studyset in the colour and subject that were chosen, and keeps what was refused', async ({
  page,
}) => {
  const account = await logIn(page);
  // An init script runs before the page's own scripts, so the flag is already stored when the app
  // starts.
  await page.addInitScript(() => localStorage.setItem('isRedesign', 'true'));
  await account.answer({ path: 'studysets/', method: 'POST', status: 500, times: 1 });
  await page.goto('/studyset/create');
  const form = page.locator('app-studyset-creation-form');
  await form.getByLabel('Name').fill('Waves');
  await form.getByRole('button', { name: 'All subjects' }).click();
  await page.getByRole('searchbox').fill('phys');
  await page.locator('app-maintopic-selection-modal').getByRole('button', { name: 'Physics' }).click();
  await expect(form.getByRole('button', { name: 'Physics' })).toBeVisible();
  await form.getByRole('button', { name: 'Color 3' }).click();
  const create = form.getByRole('button', { name: 'Create study set' });
  await create.click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(form.getByLabel('Name')).toHaveValue('Waves');
  // The failing answer was good for one call, so the same button now gets through without anything
  // being filled in again.
  await create.click();
  await expect(page.getByRole('heading', { level: 1, name: 'Waves' })).toBeVisible();
  const bodies = (await account.calls()).filter(({ method, path }) => method === 'POST' && path === 'studysets/');
  // The last POST is the one after the refusal. The colour is sent counting from zero: “Color 3”
  // becomes 2.
  expect(JSON.parse(bodies.at(-1)?.body ?? '')).toMatchObject({ name: 'Waves', colorId: 2, shared: false });

  await page.getByRole('button', { name: 'Options' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(page.locator('app-edit-studyset-page').getByRole('button', { name: 'Save' })).toBeVisible();
});
