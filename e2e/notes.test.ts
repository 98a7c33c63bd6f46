import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

const BULK_UPDATE = 'studysets/:id/summaries/:note/bulk-elements-update/';
const text = (page: Page) => page.getByTestId('summary-editor').locator('[contenteditable=true]');
const view = (page: Page) => page.locator('app-summary-view');
const back = (page: Page) => page.locator('app-summary-page ion-back-button').getByRole('button');

/** A note of the user's own, open to be read. */
async function openNote(page: Page, elements: readonly string[]) {
  const account = await logIn(page);
  const studysetId = await account.addStudyset({ notes: [{ name: 'Cells', elements }] });
  const path = `studysets/${studysetId}/summaries/${studysetId * 10}/`;
  interface Note {
    readonly summary_elements: readonly { readonly id: number; readonly text: string }[];
  }
  const read = async () => ((await account.doElsewhere('GET', path)) as Note).summary_elements;
  await page.goto(`/studyset/${studysetId}/summaries/${studysetId * 10}`);
  return {
    account,
    studysetId,
    /** The texts on the server. */
    saved: async () => (await read()).map((element) => element.text),
    /** What another device saves in the first part. */
    writeElsewhere: async (html: string) => {
      const [first] = await read();
      await account.doElsewhere('POST', `${path}bulk-elements-update/`, [{ id: first!.id, text: html }]);
    },
    /** The texts that were sent, request by request. */
    sent: async () =>
      (await account.calls())
        .filter(({ path: called }) => called.includes('bulk-elements-update'))
        .map(({ body }) => (JSON.parse(body) as { text: string }[]).map((element) => element.text)),
  };
}

/** At the end of the line that holds the words. */
async function write(page: Page, line: string, words: string) {
  if (!(await text(page).isVisible())) await page.getByTestId('summary-edit').click();
  await text(page).getByText(line).click();
  await page.keyboard.press('End');
  await page.keyboard.type(words);
}

test('what is written is saved by itself, and only where something was written', async ({ page }) => {
  const { sent } = await openNote(page, ['<h2>Cell</h2><p>A cell <b>lives</b>.</p>', '<p>Second&nbsp;part</p>']);
  await write(page, 'A cell', ' It grows.');
  expect(await sent()).toEqual([]);
  await expect.poll(sent).toEqual([['<h2>Cell</h2><p>A cell <b>lives</b>. It grows.</p>']]);
  await page.getByTestId('summary-done').click();
  await expect(view(page)).toContainText('It grows.');
  await page.reload();
  await expect(view(page)).toContainText('A cell lives. It grows.');
  expect(await sent()).toHaveLength(1);
});

test('the page waits for a save, and what is typed meanwhile is saved too', async ({ page }) => {
  const { account, saved } = await openNote(page, ['<p>One</p>']);
  await account.answer({ path: BULK_UPDATE, delayMs: 1500, times: 1 });
  await write(page, 'One', ' two');
  await expect.poll(async () => (await account.calls()).at(-1)?.path).toContain('bulk');
  await page.keyboard.type(' three');
  await expect(back(page)).toBeDisabled();
  await expect(back(page)).toBeEnabled();
  expect(await saved()).toEqual(['<p>One two three</p>']);
});

test('a text that the server refuses can be sent again, and taken back before', async ({ page }) => {
  const { account, saved, sent } = await openNote(page, ['<p>One</p>']);
  await account.answer({ path: BULK_UPDATE, status: 500, takesEffect: true, times: 1 });
  await write(page, 'One', ' two');
  await expect(page.getByTestId('summary-retry')).toBeVisible();
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(text(page)).toHaveText('One');
  await expect(page.getByTestId('summary-retry')).toBeHidden();
  await expect.poll(saved).toEqual(['<p>One</p>']);
  expect(await sent()).toHaveLength(2);
});

test('an app that is closed while the server is silent loses nothing, and saves it once', async ({ page }) => {
  const { account, saved } = await openNote(page, ['<p>One</p>']);
  await account.answer({ path: BULK_UPDATE, status: 503, takesEffect: true, times: 1 });
  await write(page, 'One', ' two');
  await expect(page.getByTestId('summary-retry')).toBeVisible();
  await account.answer({ path: BULK_UPDATE, delayMs: 60_000, times: 1 });
  await page.keyboard.type(' three');
  await page.waitForTimeout(1000);
  await page.reload();
  await expect(view(page)).toHaveText('One two three');
  await expect.poll(saved).toEqual(['<p>One two three</p>']);
});

test('who types a name and goes back at once finds it in the list, and the text when they come again', async ({
  page,
}) => {
  const { account, studysetId } = await openNote(page, ['<p>One</p>']);
  await page.goto(`/studyset/${studysetId}?selection=summaries`);
  const card = page.getByTestId('summary-card').filter({ visible: true });
  await card.getByRole('button', { name: 'Cells' }).click();
  await write(page, 'One', ' two');
  await expect(back(page)).toBeEnabled();
  await account.answer({ path: 'studysets/:id/summaries/:note/', method: 'PATCH', delayMs: 1000, times: 1 });
  await page.getByTestId('summary-title').fill('Plants');
  await back(page).click();
  await expect(card).toContainText('Plants');
  await expect(card).toContainText('One two');
  await card.getByRole('button', { name: 'Plants' }).click();
  await expect(view(page)).toHaveText('One two');
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Plants' })).toBeVisible();
});

test('two devices write in one note, and both see it all', async ({ page }) => {
  const { saved, writeElsewhere } = await openNote(page, ['<p>One</p><p>Two</p><p>Three</p>']);
  await write(page, 'One', ' here');
  await expect.poll(saved).toEqual(['<p>One here</p><p>Two</p><p>Three</p>']);
  await writeElsewhere('<p>One here</p><p>Two there</p><p>Three</p><p>Four</p>');
  await page.keyboard.type(', too');
  await expect.poll(saved).toEqual(['<p>One here, too</p><p>Two there</p><p>Three</p><p>Four</p>']);
  await expect(text(page)).toHaveText('One here, tooTwo thereThreeFour');
  await page.keyboard.type('!');
  await expect(text(page)).toContainText('One here, too!');
});

test('a picture that is pasted is uploaded, stored by its id alone, and there again later', async ({ page }) => {
  const { saved } = await openNote(page, ['<p>One</p>']);
  await write(page, 'One', ':');
  // Copied from a page that names it, too
  await text(page).evaluate((element) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData(
      'text/html',
      '<p elementid="9">Two <img id="7" src="/assets/icons/image_placeholder.svg"></p>',
    );
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  await expect.poll(saved).toEqual([expect.stringMatching(/^<p>One:<\/p><p>Two <\/p><p> <img id="\d+" alt=""> <\/p>/)]);
  await page.reload();
  await expect(view(page).locator('img')).toHaveJSProperty('complete', true);
  expect(
    await view(page)
      .locator('img')
      .evaluate((image: HTMLImageElement) => image.naturalWidth),
  ).toBeGreaterThan(0);
});

test('a note made from a template goes again when nothing was written, and stays with the first letter', async ({
  page,
}) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  await page.goto(`/studyset/${id}?selection=summaries`);
  const cards = page.locator('app-summary-overview').getByTestId('summary-card');
  for (const words of ['', 'Maths']) {
    await page.getByRole('button', { name: 'Weekly planner' }).click();
    if (words) {
      await page.getByTestId('summary-edit').click();
      await text(page).locator('th').first().click();
      await page.keyboard.type(words);
    }
    await expect(back(page)).toBeEnabled();
    await back(page).click();
    await expect(cards).toHaveCount(words ? 1 : 0);
  }
});

test('other people’s notes run nothing, and their links ask before they leave the app', async ({ page }) => {
  const account = await logIn(page);
  const html =
    '<p><img src="x" onerror="document.title = 1"><a href="javascript:document.title = 1">A</a>' +
    '<a href="https://example.org/a"><b>B</b></a>' +
    '<a data-studyset-id="10" data-summary-id="101" href="https://example.org/c"><b>C</b></a></p>';
  const id = await account.addStudyset({ notes: [{ name: 'Hers', elements: [html], author: 'lea' }] });
  await page.goto(`/studyset/${id}/summaries/${id}0`);
  await view(page).getByText('A').click();
  await view(page).getByText('B').click();
  await expect(page.getByRole('dialog')).toContainText('https://example.org/a');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await view(page).getByText('C').click();
  await expect(page.getByRole('heading', { name: 'Ableitungsregeln' })).toBeVisible();
  expect(await page.title()).not.toBe('1');
});

test('a row of the contents leads to its own heading, also where others are called the same', async ({ page }) => {
  const account = await logIn(page);
  const elements = ['Example', 'Example', 'Where \\(x = 1\\)'].map(
    (name) => `<h2>${name}</h2>${'<p>Text</p>'.repeat(40)}`,
  );
  const id = await account.addStudyset({ owner: 'quillora', notes: [{ name: 'Tangents', elements }] });
  await page.goto(`/studyset/${id}/summaries/${id}0`);
  for (const row of [1, 2]) {
    await page.getByTestId('summary-outline-button').click();
    await page.getByTestId('outline-row').nth(row).click();
    await expect(view(page).getByRole('heading').nth(row)).toBeInViewport();
    await expect(
      view(page)
        .getByRole('heading')
        .nth(row - 1),
    ).not.toBeInViewport();
  }
});

test('a note is renamed, shared and deleted in the list, and one of others reported', async ({ page }) => {
  const account = await logIn(page);
  const note = { elements: ['<p>Text</p>'] };
  const id = await account.addStudyset({
    notes: [
      { name: 'Mine', ...note },
      { name: 'Hers', ...note, author: 'lea' },
    ],
  });
  await page.goto(`/studyset/${id}?selection=summaries`);
  const cards = page.locator('app-summary-overview').getByTestId('summary-card');
  const dialog = page.getByRole('dialog');
  const choose = async (card: number, option: string) => {
    await expect(dialog).toHaveCount(0);
    await cards.nth(card).getByTestId('summary-more-button').click();
    await page.getByTestId(`context-menu-option-${option}`).click();
  };
  await choose(0, 'edit');
  await dialog.getByRole('textbox').fill('Cells');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(cards.nth(0)).toContainText('Cells');
  await choose(0, 'change_privacy');
  await dialog.getByText('Everyone').click();
  await expect(cards.nth(0)).toContainText('Everyone');
  await choose(1, 'report');
  await expect(page.getByRole('heading', { name: 'Report content' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await choose(0, 'delete');
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(cards).toHaveCount(1);
  const changes = (await account.calls()).filter(({ method, path }) => method !== 'GET' && path.includes('summaries'));
  expect(changes.map(({ method, body }) => method + body)).toEqual([
    'PATCH{"name":"Cells"}',
    'PATCH{"shared":2}',
    expect.stringContaining('DELETE'),
  ]);
});
