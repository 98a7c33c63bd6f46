/*
 * Follows documents through the documents tab: uploading, converting, scanning, renaming, sharing,
 * deleting and saving. An upload takes two requests, first one that registers the document under
 * the studyset and then one that sends the file to the storage. The tests hold back or refuse
 * either of them to see what the card shows and what remains after a reload. The cards on screen
 * give the result, and the recorded requests show how it came about.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { phoneCalls, usePhone } from './phone.ts';

/**
 * Read once, and sent for each chosen file whatever its name and type; the presentation below
 * therefore has the bytes of a PDF.
 */
const STREAMS = readFileSync(new URL('../dev/backend/content/files/streams.pdf', import.meta.url));
const SLIDES = 'application/vnd.openxmlformats-officedocument.presentationml.presentation';

/** In the tab on screen. */
const cards = (page: Page) => page.locator('app-document-overview').getByTestId('slideset-card');

async function upload(page: Page, name: string, mimeType = 'application/pdf'): Promise<void> {
  await page.locator('app-document-overview').getByRole('button', { name: 'Upload or scan' }).click();
  // The waiting has to begin before the click, or the event could pass unseen. It is awaited
  // afterwards, as awaiting it here would block the click that causes it.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Upload document' }).click();
  await (await chooser).setFiles({ name, mimeType, buffer: STREAMS });
}

test('a chosen document is there at once, shows how much of it has been sent, and stays', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: ['biologie'] });
  await page.goto(`/studyset/${id}?selection=documents`);
  await expect(cards(page)).toHaveCount(1);
  // Matches the request that sends the file, not the one that registers the document. The card
  // thus stays in the middle of its upload until letGo is called.
  const letGo = await hold(page, /\/api\/files\/\d+\/$/);
  await upload(page, 'Lecture 3.pdf');
  const card = cards(page).first();
  // The ending is taken off for the name, while the request keeps it in filename.
  await expect(card.getByRole('heading')).toHaveText('Lecture 3');
  await expect(card.getByRole('progressbar')).toBeVisible();
  // Until the file has been sent there is nothing to open.
  await expect(card.getByRole('button', { name: 'Lecture 3' })).toBeDisabled();
  letGo();
  // The choice of who may see it takes the place of the progress once the upload is done.
  await expect(card.getByRole('button', { name: 'Only me' })).toBeVisible();
  await page.reload();
  // The new document stands before the older one, also after the reload.
  await expect(cards(page).getByRole('heading')).toHaveText(['Lecture 3', 'Skript Biologie, 2. Halbjahr']);
  // The first POST is the registration. Were there none, parsing the empty string would throw and
  // fail the test.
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
  // The file has been sent but is not yet converted; the next line waits for the end of that.
  await expect(cards(page).getByText('Preparing…')).toBeVisible();
  await expect(cards(page).getByText('Only me')).toBeVisible();
});

test('a failed upload says so once, and can be tried again with the same file', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  const path = `studysets/${id}/slidesets/`;
  // Here the registration fails, so no document is left behind and the message needs nothing but
  // OK.
  await account.answer({ path, method: 'POST', status: 500, times: 1 });
  await page.goto(`/studyset/${id}?selection=documents`);
  await upload(page, 'a.pdf');
  await page.getByRole('dialog').getByText('The upload didn’t work').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  // Now the registration succeeds and the file is refused. That leaves a document without a file,
  // which is why this dialog offers to delete it.
  await account.answer({ path: 'files/:owner/', method: 'POST', status: 403, times: 1 });
  await upload(page, 'a.pdf');
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByText('“a” didn’t upload completely')).toBeVisible();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(cards(page)).toHaveCount(0);
  const calls = (await account.calls()).filter((call) => call.path.startsWith(path) && call.method !== 'GET');
  // The refused registration, the accepted one and the removal of the latter. The file itself goes
  // to another path and is not counted.
  expect(calls.map(({ method }) => method)).toEqual(['POST', 'POST', 'DELETE']);
});

test('a document whose file never came because the app was closed can be deleted', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  const file = { filename: 'a.pdf', name: 'a', stored_file_size: 9, slides_count: 1, md5: 'a', is_converted: true };
  // Registers the document without sending its file, which is the state an app closed in between
  // leaves behind.
  await account.doElsewhere('POST', `studysets/${id}/slidesets/`, file);
  await page.goto(`/studyset/${id}?selection=documents`);
  await cards(page).getByRole('button', { name: 'a' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(cards(page)).toHaveCount(0);
});

test('a document whose file was on its way when the app was closed arrives all the same', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  await page.goto(`/studyset/${id}?selection=documents`);
  // The way to release the request is not kept, as this upload is never meant to finish.
  await hold(page, /\/api\/files\/\d+\/$/);
  await upload(page, 'a.pdf');
  await expect(cards(page).getByRole('progressbar')).toBeVisible();
  // Takes the hold away for later requests, so that the upload can go through after the reload.
  await page.unrouteAll();
  // The storage does not wait for ever
  await account.answer({ path: 'files/:owner/', method: 'POST', status: 403, times: 1 });
  await page.reload();
  await expect(cards(page).getByRole('button', { name: 'Only me' })).toBeVisible();
  // Resuming must go on with the registered document, not add a second one.
  await expect(cards(page)).toHaveCount(1);
});

test('documents that did not load are not called missing, and come with another try', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: ['biologie'] });
  const path = `studysets/${id}/slidesets/`;
  // Without a number of times the refusal lasts until another answer is set for the path.
  await account.answer({ path, status: 500 });
  await page.goto(`/studyset/${id}`);
  const widget = page.locator('app-document-content-widget');
  await expect(widget.getByText('The documents didn’t load')).toBeVisible();
  // A list that failed to load must not look like an empty one.
  await expect(page.getByText('No documents yet')).toHaveCount(0);
  // Replaces the refusal: this answer has no status, just a delay of 1 ms.
  await account.answer({ path, delayMs: 1 });
  await widget.getByRole('button', { name: 'Try again' }).click();
  await expect(widget.getByTestId('slideset-card')).toBeVisible();
});

test('the owner renames, shares and deletes a document', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: ['biologie'] });
  await page.goto(`/studyset/${id}?selection=documents`);
  // Not narrowed to the first card, which works as long as the studyset has one document. The
  // locator is evaluated at each use, so it still fits after the renaming.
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

test('a scan is asked for a name, and its pages are not lost when the upload fails', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page);
  const id = await account.addStudyset({});
  // Refuses the registration once, so the first attempt fails after the pages were scanned and
  // named.
  await account.answer({ path: `studysets/${id}/slidesets/`, method: 'POST', status: 500, times: 1 });
  await page.goto(`/studyset/${id}?selection=documents`);
  await page.locator('app-document-overview').getByRole('button', { name: 'Upload or scan' }).click();
  await page.getByRole('button', { name: 'Scan pages' }).click();
  const name = page.getByRole('dialog').getByRole('textbox');
  await expect(name).toHaveValue('Scan 01');
  await name.fill('Blackboard');
  await name.press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  // The dialog comes back with the name that was typed, not with the suggestion Scan 01.
  await expect(name).toHaveValue('Blackboard');
  await name.press('Enter');
  await expect(cards(page).getByRole('heading')).toHaveText('Blackboard');
  // Nothing was scanned again, so the two pages are those of the first attempt.
  await expect(cards(page).getByText('2 pages')).toBeVisible();
});

test('a document is saved with what was drawn on it: by the browser, or by the phone', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ documents: ['locked'] });
  // Stores the password beforehand, so that saving does not have to ask for it. The slash in the
  // name cannot be part of a file name and becomes an underscore: A/B is saved as A_B.pdf.
  await account.doElsewhere('PATCH', `studysets/${id}/slidesets/${id}0/`, { name: 'A/B', password: 'geheim' });
  const square =
    '<square page="0" rect="100,100,200,200" name="a" color="#FF0000" width="4" subject="Rectangle" flags="print"/>';
  // The slide's id is the document's id followed by 001 for the first page, which the annotation
  // itself calls page 0.
  await account.doElsewhere('POST', `studysets/${id}/slidesets/${id}0/slides/${id}0001/annotations/`, {
    xfdfString: square,
    tronID: 'a',
  });
  const save = async () => {
    await cards(page).getByRole('button', { name: 'Options' }).click();
    await page.getByTestId('context-menu-option-download').click();
  };
  await page.goto(`/studyset/${id}?selection=documents`);
  // Begun before the menu is opened, so that the download cannot be missed.
  const download = page.waitForEvent('download');
  await save();
  expect((await download).suggestedFilename()).toBe('A_B.pdf');
  // latin1 turns each byte into one character, which lets binary data be searched as text. The
  // entry shows that the square is in the file as an annotation of its own.
  expect(readFileSync(await (await download).path(), 'latin1')).toContain('/Subtype/Square');

  await usePhone(page);
  // The app has to start again to find itself on a phone.
  await page.reload();
  await save();
  await page.getByRole('button', { name: 'Open', exact: true }).click();
  const uri = 'file:///data/quillora/A_B.pdf';
  // The file that is opened has to be the one that was written, under the same cleaned name.
  await expect.poll(() => phoneCalls(page, 'FileOpener.open')).toMatchObject([{ filePath: uri }]);
  // The whole file was appended in one piece.
  expect(await phoneCalls(page, 'Filesystem.appendFile')).toHaveLength(1);
});
