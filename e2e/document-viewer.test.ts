/*
 * Opens documents in the viewer and checks paging, search, ratings, drawing, passwords, filters
 * and failures. Most tests go in through the documents tab with openDocument, and some leave and
 * come back with back and reopen to see what was kept. What the viewer saved is read from the
 * requests the account recorded, which changes turns into short lines. As saving goes on in the
 * background, those lines are polled before they are compared.
 */
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { logIn, type Account } from './log-in.ts';

/** Opens the one document of a new studyset. */
async function openDocument(page: Page, file: string): Promise<{ account: Account; path: string }> {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: [file] });
  await page.goto(`/studyset/${id}?selection=documents`);
  await page.locator('app-document-overview').getByTestId('slideset-card').getByRole('button').first().click();
  return { account, path: `studysets/${id}/slidesets/` };
}

const pageField = (page: Page) => page.getByRole('group', { name: 'Page' }).getByRole('spinbutton');
const back = (page: Page) => page.locator('app-document-viewer-page').getByRole('button', { name: 'Back' }).click();
const reopen = (page: Page) =>
  page.locator('app-document-overview').getByTestId('slideset-card').getByRole('button').first().click();

/** From the left to the right, in the upper part of the screen. */
async function draw(page: Page): Promise<void> {
  await expect(page.locator('.pdf-page canvas').first()).toBeVisible();
  // Waits until the page has come to rest
  await page.locator('.pdf-frame').hover();
  // Coordinates of the window, not of the page in the document. The line dips from 400 to 440 and
  // rises again, in small steps so that the stroke gets several points.
  await page.mouse.move(120, 400);
  await page.mouse.down();
  await page.mouse.move(200, 440, { steps: 5 });
  await page.mouse.move(300, 400, { steps: 5 });
  await page.mouse.up();
}

async function changes(account: Account): Promise<string[]> {
  // Keeps what was written to single pages; loading them is left out.
  const sent = (await account.calls()).filter(({ method, path }) => method !== 'GET' && path.includes('/slides/'));
  // Gives the method, the path after "/slides/" and the raw body, such as PATCH 120005/
  // {"state":2}.
  return sent.map(({ method, path, body }) => `${method} ${path.split('/slides/')[1]} ${body}`);
}

test('a document opens at the page where it was left, and text in it is found', async ({ page }) => {
  await openDocument(page, 'biologie');
  await pageField(page).fill('3');
  await pageField(page).press('Enter');
  // Does not rely on which element scrolls: one div moved down inside the frame is enough.
  const hasScrolled = (frame: Element) => [...frame.querySelectorAll('div')].some(({ scrollTop }) => scrollTop > 0);
  // Waits until the jump has happened, since leaving sooner might store the old page.
  await expect.poll(() => page.locator('.pdf-frame').evaluate(hasScrolled)).toBe(true);
  await back(page);
  await reopen(page);
  await expect(pageField(page)).toHaveValue('3');
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await page.getByRole('searchbox').fill('Osmose');
  await expect(page.getByText('1/1')).toBeVisible();
  // The only hit is on page 1, so the search has moved the viewer there from page 3.
  await expect(pageField(page)).toHaveValue('1');
});

test('a document whose pages the app could not count shows all, and each can be rated and drawn on', async ({
  page,
}) => {
  const { account } = await openDocument(page, 'streams');
  await pageField(page).fill('5');
  await pageField(page).press('Enter');
  await expect(pageField(page)).toHaveValue('5');
  await page.getByRole('button', { name: 'Got it' }).click();
  await page.getByRole('button', { name: 'Draw and write' }).click();
  await draw(page);
  // The rating was given first and has to arrive first, as the two are told apart by their order.
  await expect.poll(() => changes(account)).toHaveLength(2);
  const [rating, stroke] = await changes(account);
  // The id of a slide ends in its page number with three digits, so 005 is page 5.
  expect(rating).toMatch(/^PATCH \d+005\/ {"state":2}/);
  // Pages inside the annotation count from zero, so page 5 is 4 here. The quotes are escaped
  // because the XML is a string within JSON.
  expect(stroke).toMatch(/^POST \d+005\/annotations\/ .*<ink page=\\"4\\"/);
});

test('a stroke arrives although the document is left at once, and is there when the app was closed', async ({
  page,
}) => {
  const { account } = await openDocument(page, 'biologie');
  await page.getByRole('button', { name: 'Draw and write' }).click();
  // Has to be in place before the stroke, so that its request is still stuck when the document is
  // left and the app reloads.
  const letGo = await hold(page, '**/annotations/');
  await draw(page);
  await back(page);
  await expect(page).toHaveURL(/selection=documents/);
  await page.reload();
  letGo();
  // Polled, as the stroke arrives some time after the reload.
  await expect.poll(async () => (await changes(account)).length).toBe(1);
  await reopen(page);
  await expect(page.locator('.pdf-page svg path').first()).toBeVisible();
  // Counted again after reopening: the stroke must not have been sent a second time.
  expect(await changes(account)).toHaveLength(1);
});

test('a locked document asks for its password once and for all', async ({ page }) => {
  await openDocument(page, 'locked');
  const dialog = page.getByRole('dialog');
  const password = dialog.getByPlaceholder('Password');
  await password.fill('wrong');
  await password.press('Enter');
  await expect(dialog.getByText('That password didn’t work')).toBeVisible();
  // Tried in the same dialog, which stays open after a wrong password.
  await password.fill('geheim');
  await password.press('Enter');
  await expect(page.getByText('/ 1')).toBeVisible();
  await back(page);
  await reopen(page);
  // Pages can be seen without the password being typed again.
  await expect(page.getByText('/ 1')).toBeVisible();
});

test('a document that does not load says so, and comes with another try', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: ['biologie'] });
  // Two requests are refused before the file comes, and a single click on "Try again" has to be
  // enough after that.
  await account.answer({ path: 'files/:owner/:name', status: 403, times: 2 });
  // The id of the first document is that of the studyset with a 0 added: 12 becomes 120.
  await page.goto(`/studyset/${id}/documents/${id}0`);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('/ 4')).toBeVisible();
});

test('a document that was deleted on another device is taken out of the list', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: ['biologie'] });
  await page.goto(`/studyset/${id}?selection=documents`);
  await expect(page.locator('app-document-overview').getByTestId('slideset-card')).toBeVisible();
  // The open page is not told, so its list still shows the card that is then clicked.
  await account.doElsewhere('DELETE', `studysets/${id}/slidesets/${id}0/`);
  await reopen(page);
  await expect(page.getByRole('dialog').getByText('This document is no longer there')).toBeVisible();
  await expect(page.locator('app-document-overview').getByText('No documents yet')).toBeVisible();
});

test('pages that the filter hides go, and the way back stays', async ({ page }) => {
  const { account } = await openDocument(page, 'streams');
  await page.getByRole('button', { name: 'Filter pages' }).click();
  await page.getByRole('button', { name: 'Not rated' }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByText('No pages match your filter.')).toBeVisible();
  // Searched within the main area, where the empty state offers the way back.
  await page.getByRole('main').getByRole('button', { name: 'Reset filters' }).click();
  await expect(pageField(page)).toBeVisible();
  const settings = (await account.calls()).filter(({ body }) => body.includes('slides_filter'));
  // One change for applying the filter and one for resetting it.
  expect(settings).toHaveLength(2);
});
