/*
 * Checks the ways to new flashcards: from a text, from topics, by hand, from pages of a document,
 * and from a task that the server finished while no page was open. Each test adds its own
 * studyset, and account.answer makes chosen requests fail or lose their answer before the tap that
 * sends them. The outcome is read from the message with the number of cards and, where repetition
 * matters, from the requests that the account has recorded.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

/** On the sheets that lead to new flashcards. */
async function choose(page: Page, option: string): Promise<void> {
  await page.getByTestId(`creation-${option}`).click();
  // Waits until the sheet has gone, so that the next tap can't land on one that is still closing.
  await expect(page.getByTestId(`creation-${option}`)).toHaveCount(0);
}

test('flashcards come from a text, which stays until they are there', async ({ page }) => {
  const account = await logIn(page, { like: 'oliver' });
  const id = await account.addStudyset({ name: 'Memory', cards: ['Recall | To remember'] });
  await page.goto(`/studyset/${id}`);
  await page.locator('#create-flashcards-button:visible').click();
  await choose(page, 'topic_select');
  await choose(page, 'generate_from_text');

  const text = page.getByTestId('generation-text');
  const generate = page.getByTestId('generate-flashcards');
  // 150 characters and 3001 both keep the button disabled, while the real text further down, 52
  // characters taken 4 times and so 208, is accepted.
  await text.fill('x'.repeat(150));
  await expect(generate).toBeDisabled();
  await text.fill('x'.repeat(3001));
  await expect(page.getByText('That’s too long.')).toBeVisible();
  await expect(generate).toBeDisabled();
  await text.fill('Working memory holds a few things for a short time. '.repeat(4));

  // Fails a single time. The second tap on the button comes without filling in the text again, so
  // it works only if the text outlived the error.
  await account.answer({ path: 'studysets/:id/flashcards/bulk-generate/', status: 500, times: 1 });
  await generate.click();
  await page.getByText('We couldn’t create your flashcards.').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await generate.click();
  await expect(text).toHaveCount(0);
  await expect(page.getByText('5 flashcards created')).toBeVisible();

  // A topic each, and one message for all of them
  await page.locator('#create-flashcards-button:visible').click();
  await choose(page, 'topic_select');
  await choose(page, 'generate_from_topic');
  // Nothing is typed here, the topics are already chosen. The double tap must still end in one
  // message with the total of 25.
  await generate.dblclick();
  await expect(page.getByText('25 flashcards created')).toBeVisible();

  await page.locator('#create-flashcards-button:visible').click();
  await choose(page, 'manually');
  // The question mark is escaped twice, once for the string and once for the expression, or it
  // would make the e before it optional.
  await expect(page).toHaveURL(new RegExp(`studyset/${id}/flashcards/create\\?source=flashcards-tab`));
});

test('flashcards come from the chosen pages of a document, once', async ({ page }) => {
  const account = await logIn(page);
  // An init script runs before the scripts of the page on each load, so the value is in place when
  // the app first reads it. It has to be added before goto.
  await page.addInitScript(() => localStorage.setItem('test_m_generateai_flashcards_by_document', 'treatment'));
  const id = await account.addStudyset({ cards: ['Recall | To remember'], documents: ['revision', 'biologie'] });
  await page.goto(`/studyset/${id}`);
  await page.locator('#create-flashcards-button:visible').click();
  await choose(page, 'topic_select');
  await choose(page, 'generate_from_document');
  const documents = page.locator('app-document-selection-modal');
  const dialog = page.getByRole('dialog');

  // The download itself succeeds, and only reading the content fails. That is a different path
  // from a refused request.
  await account.answer({ path: 'files/:owner/:name', status: 200, body: 'This is no PDF' });
  await documents.getByRole('button', { name: 'Skript Biologie' }).click();
  await expect(dialog.getByText('This document can’t be read.')).toBeVisible();
  await dialog.getByRole('button', { name: 'OK' }).click();
  // Takes the place of the answer above, so that the next document arrives with its real content.
  await account.answer({ path: 'files/:owner/:name', delayMs: 0 });
  await documents.getByRole('button', { name: 'Revision pack' }).click();

  const pages = page.locator('app-document-preview').getByRole('checkbox');
  await expect(pages).toHaveCount(12);
  // Eleven taps for a limit of ten: the last one is refused with the message and leaves ten boxes
  // checked.
  for (let i = 0; i < 11; i++) await pages.nth(i).click();
  await expect(page.getByText('You can choose up to 10 pages.')).toBeVisible();
  await expect(page.locator('app-document-preview').getByRole('checkbox', { checked: true })).toHaveCount(10);
  await page.getByRole('button', { name: 'Deselect all' }).click();
  // Page 3 is ticked before page 1, yet the request further down says 1,3. The pages are sent in
  // their own order, not in that of the taps, and counted from one.
  await pages.nth(2).click();
  await pages.nth(0).click();

  // The server makes them, but its answer gets lost
  const path = 'studysets/:id/slidesets/:document/flashcards/bulk-generate/';
  await account.answer({ path, takesEffect: true, status: 504, times: 1 });
  const generate = page.getByTestId('generate-flashcards');
  await generate.click();
  await dialog.getByRole('button', { name: 'OK' }).click();
  // To the app the first attempt looks failed, so the user taps again. The cards exist by then,
  // and this tap must find them instead of making five more.
  await generate.click();
  await expect(generate).toHaveCount(0);
  await expect(page.getByText('5 flashcards created')).toBeVisible();
  // Two taps but one entry: a second request would show up here as another element, even if the
  // message were right.
  const requests = (await account.calls()).filter((call) => call.path.endsWith('bulk-generate/'));
  expect(requests.map(({ body }) => JSON.parse(body))).toEqual([
    { feature: 'studyset_flow_document_ai', pages: '1,3' },
  ]);
});

test('flashcards that were made while the app was closed are told of, and are there', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: ['Recall | To remember'] });
  const body = { feature: 'studyset_flow_text_ai', text: 'Working memory', create_tag: false };
  const headers = { Authorization: `Token ${account.token}`, Version: '1', Accept: 'application/json; version=2.1' };
  // Sent past the app, with the account’s own token, as no page of the studyset is open yet.
  await page.request.post(`/api/studysets/${id}/flashcards/bulk-generate/`, { headers, data: body });
  const count = async () =>
    ((await account.doElsewhere('GET', `studysets/${id}/`)) as { flashcard_count: number }).flashcard_count;
  // One card of its own and five generated ones. Without this wait the page could open while the
  // task still runs, which would be a different case.
  await expect.poll(count).toBe(6);
  await page.goto(`/studyset/${id}`);
  await expect(page.getByText('5 flashcards created')).toBeVisible();
  // The acknowledgement is what keeps the message from coming again, so it must have gone out
  // before the reload.
  await expect.poll(async () => (await account.calls()).filter((c) => c.body.includes('task_ack')).length).toBe(1);
  await page.reload();
  // The button shows that the page is there again. Without it the next line would also pass on a
  // page that is still empty.
  await expect(page.locator('#create-flashcards-button:visible')).toBeVisible();
  await expect(page.getByText('5 flashcards created')).toBeHidden();
});
