import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { logIn } from './log-in.ts';

const STREAMS = readFileSync(new URL('../dev/backend/content/files/streams.pdf', import.meta.url));
const SLIDES = 'application/vnd.openxmlformats-officedocument.presentationml.presentation';

/** In the tab on screen. */
const cards = (page: Page) => page.locator('app-document-overview').getByTestId('slideset-card');

async function upload(page: Page, name: string, mimeType = 'application/pdf'): Promise<void> {
  await page.locator('app-document-overview').getByRole('button', { name: 'Upload or scan' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Upload document' }).click();
  await (await chooser).setFiles({ name, mimeType, buffer: STREAMS });
}

test('a chosen document is there at once, shows how much of it has been sent, and stays', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: ['biologie'] });
  await page.goto(`/studyset/${id}?selection=documents`);
  await expect(cards(page)).toHaveCount(1);
  const letGo = await hold(page, /\/api\/files\/\d+\/$/);
  await upload(page, 'Lecture 3.pdf');
  const card = cards(page).first();
  await expect(card.getByRole('heading')).toHaveText('Lecture 3');
  await expect(card.getByRole('progressbar')).toBeVisible();
  await expect(card.getByRole('button', { name: 'Lecture 3' })).toBeDisabled();
  letGo();
  await expect(card.getByRole('button', { name: 'Only me' })).toBeVisible();
  await page.reload();
  await expect(cards(page).getByRole('heading')).toHaveText(['Lecture 3', 'Skript Biologie, 2. Halbjahr']);
  const [registered] = (await account.calls()).filter(({ method }) => method === 'POST');
  expect(JSON.parse(registered?.body ?? '')).toMatchObject({
    filename: 'Lecture 3.pdf',
    name: 'Lecture 3',
    stored_file_size: STREAMS.length,
    is_converted: true,
  });
});

test('a document that has to be converted can be opened once that is done', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  await page.goto(`/studyset/${id}?selection=documents`);
  await upload(page, 'Slides.pptx', SLIDES);
  await expect(cards(page).getByText('Preparing…')).toBeVisible();
  await expect(cards(page).getByText('Only me')).toBeVisible();
});

test('a failed upload says so once, and can be tried again with the same file', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  const path = `studysets/${id}/slidesets/`;
  await account.answer({ path, method: 'POST', status: 500, times: 1 });
  await page.goto(`/studyset/${id}?selection=documents`);
  await upload(page, 'a.pdf');
  await page.getByRole('dialog').getByText('The upload didn’t work').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await account.answer({ path: 'files/:owner/', method: 'POST', status: 403, times: 1 });
  await upload(page, 'a.pdf');
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByText('“a” didn’t upload completely')).toBeVisible();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(cards(page)).toHaveCount(0);
  const calls = (await account.calls()).filter((call) => call.path.startsWith(path) && call.method !== 'GET');
  expect(calls.map(({ method }) => method)).toEqual(['POST', 'POST', 'DELETE']);
});

test('the owner renames, shares and deletes a document', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: ['biologie'] });
  await page.goto(`/studyset/${id}?selection=documents`);
  const card = cards(page);
  await card.getByRole('button', { name: 'Options' }).click();
  await page.getByTestId('context-menu-option-edit').click();
  await page.getByRole('dialog').getByRole('textbox').fill('Biology');
  await page.getByRole('dialog').getByRole('textbox').press('Enter');
  await expect(card.getByRole('heading')).toHaveText('Biology');
  await card.getByRole('button', { name: 'Only me' }).click();
  await page.getByRole('dialog').getByText('Everyone').click();
  await expect(card.getByRole('button', { name: 'Everyone' })).toBeVisible();
  await card.getByRole('button', { name: 'Options' }).click();
  await page.getByTestId('context-menu-option-delete').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('No documents yet').first()).toBeVisible();
});
