import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { logIn, type Account } from './log-in.ts';

const PATH = 'studysets/:id/summaries/:note/';
const title = (page: Page) => page.getByTestId('summary-title');
const text = (page: Page) => page.getByTestId('summary-editor').locator('[contenteditable=true]');

/** A note of the user's own, open to be written in. */
async function openNote(page: Page, elements: readonly string[], account?: Account) {
  account ??= await logIn(page);
  const studysetId = await account.addStudyset({ notes: [{ name: 'Cells', elements }] });
  const path = `studysets/${studysetId}/summaries/${studysetId * 10}/`;
  await page.goto(`/studyset/${studysetId}/summaries/${studysetId * 10}`);
  const sent = async () =>
    (await account.calls())
      .filter(({ path: called }) => called.includes('bulk-elements-update'))
      .map(({ body }) => (JSON.parse(body) as { text: string }[]).map((element) => element.text));
  return { account, path, sent };
}

test('what is written is saved by itself, and only where something was written', async ({ page }) => {
  const { sent } = await openNote(page, ['<h2>Cell</h2><p>A cell <b>lives</b>.</p>', '<p>Second&nbsp;part</p>']);
  await page.getByTestId('summary-edit').click();
  await text(page).getByText('A cell').click();
  await page.keyboard.press('End');
  await page.keyboard.type(' It grows.');
  expect(await sent()).toEqual([]);
  await expect.poll(sent).toEqual([['<h2>Cell</h2><p>A cell <b>lives</b>. It grows.</p>']]);
  await page.getByTestId('summary-done').click();
  await expect(page.locator('app-summary-view')).toContainText('It grows.');
  await page.reload();
  await expect(page.locator('app-summary-view')).toContainText('A cell lives. It grows.');
  expect(await sent()).toHaveLength(1);
});
