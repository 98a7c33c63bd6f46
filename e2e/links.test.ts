import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { emitOnPhone, usePhone } from './phone.ts';

const WEB = 'https://app.quillora.example';
const openLink = (page: Page, link: string) => emitOnPhone(page, 'App.appUrlOpen', { url: WEB + link });

test('links open what they name, also the one that has started the app', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page);
  const id = await account.addStudyset({ name: 'Photosynthesis', cards: 3 });
  await page.goto('/', { waitUntil: 'commit' });
  await openLink(page, `/studysets/${id}/`);
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}\\?`));

  // A sheet that is open does not lie above the page to which the next link leads
  await openLink(page, `/quiz?studysetid=${id}`);
  const sheet = page.getByRole('dialog');
  await expect(sheet).toBeVisible();
  await openLink(page, '/studysets/110/');
  await expect(page).toHaveURL(/studyset\/110\?/);
  await expect(sheet).toBeHidden();

  await account.answer({
    path: 'studysets/:id/join-studygroup/',
    method: 'POST',
    status: 400,
    body: { error_code: 5 },
    times: 1,
  });
  await openLink(page, '/contribute?studyset_id=7&amp;token=old');
  await page.getByRole('dialog').getByRole('button').click();
  await expect(page).toHaveURL(/tabs\/library/);

  // Where the tap is counted
  let resolved = 0;
  await page.route('**/resolve_url/', async (route) => {
    resolved++;
    await route.fulfill({ json: { url: `${WEB}/uni/click?n=${resolved}` } });
  });
  await openLink(page, '/uni/click?n=0');
  await expect(page.getByText('This link didn’t open')).toBeVisible();
  expect(resolved).toBe(1);
});

test('a login link logs in, and one that was used already says so', async ({ page }) => {
  await usePhone(page);
  await page.goto('/');
  await expect(page).toHaveURL(/get-started/);
  await openLink(page, '/magic-link?token=used&uid=oliver@example.org');
  await page.getByRole('dialog').getByRole('button').click();
  await openLink(page, '/magic-link?token=valid&uid=oliver@example.org');
  await expect(page).toHaveURL(/tabs\/library/);
});
