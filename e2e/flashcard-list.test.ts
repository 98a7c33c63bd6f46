/*
 * Covers the flashcard list of a studyset: loading by scrolling, search, selection of many cards,
 * tags, moving, reporting, linked cards and the empty state. The helpers at the top narrow from
 * the visible page to its list, its cards and one card by its text, and the tests build on these.
 * Tests that change cards mostly add their own studyset, while some use ones that exist already,
 * addressed by a fixed number. Results are checked on the page, in the recorded requests, or after
 * a reload, which shows what the server has kept.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';

const flashcardsTab = (id: number) => `/studyset/${id}?selection=flashcards`;
/**
 * Ionic keeps pages that were left in the outlet and marks them as hidden. Without the exclusion,
 * a list on such a page would match too, and its cards would be counted along.
 */
const listOf = (page: Page) => page.locator('ion-router-outlet > :not(.ion-page-hidden) app-flashcard-list');
const cardsOf = (page: Page) => listOf(page).getByTestId('flashcard-list-item');
/**
 * Matches a part of the text, in either half of the card, so the text has to be unique among the
 * cards shown.
 */
const card = (page: Page, text: string) => cardsOf(page).filter({ hasText: text });
const chooseInMenu = async (page: Page, text: string, key: string) => {
  await card(page, text).getByTestId('flashcard-more-button').click();
  await page.getByTestId(`context-menu-option-${key}`).click();
};
/**
 * The changes come in the order they were sent, so the newest is the last. The const assertion
 * keeps each entry a pair, which lets callers take method and body apart with their own types.
 */
const bulkChanges = async (account: Account) =>
  (await account.calls())
    .filter(({ method, path }) => ['PATCH', 'DELETE'].includes(method) && path.endsWith('/flashcards/bulk/'))
    .map(({ method, body }) => [method, JSON.parse(body)] as const);
/** Numbers that no other number contains. */
const numbered = (count: number) => Array.from({ length: count }, (_, i) => `Question ${i + 101} | Answer ${i + 101}`);

async function scrollToEnd(page: Page, count: number): Promise<void> {
  // Each attempt scrolls to the card that is last at that moment, which brings in more cards and
  // so a new last one. The short timeout makes an attempt give up early and scroll again, instead
  // of waiting for cards that nothing has asked for.
  await expect(async () => {
    await cardsOf(page).last().scrollIntoViewIfNeeded();
    await expect(cardsOf(page)).toHaveCount(count, { timeout: 500 });
  }).toPass();
}

test('scrolling brings every card once, also after one was deleted', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: numbered(31) });
  await page.goto(flashcardsTab(id));
  await expect(cardsOf(page)).toHaveCount(10);
  // Question 129 is among the first ten of 31, so the newest cards come first and the deleted one
  // lies in the part already loaded. The cards behind it move up by one, which is where a list
  // that counts its offset could skip a card.
  await chooseInMenu(page, 'Question 129', 'delete');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(card(page, 'Question 129')).toHaveCount(0);
  await scrollToEnd(page, 30);
  // The number of rows alone would not tell a card shown twice from a full list. Thirty different
  // questions do.
  expect(new Set(await cardsOf(page).getByRole('button', { name: 'Question' }).allTextContents()).size).toBe(30);
  await expect(listOf(page).getByText('30', { exact: true })).toBeVisible();
});

test('a card that was opened up is still open when one comes back to it', async ({ page }) => {
  const account = await logIn(page);
  // The list starts with the newest card, so the long one, added last, is at the top, and there
  // are forty others to scroll through.
  const id = await account.addStudyset({ cards: [...numbered(40), `Long card | ${'many words '.repeat(150)}`] });
  await page.goto(flashcardsTab(id));
  await card(page, 'Long card').getByRole('button', { name: 'Show all' }).click();
  // Scrolls until the long card is out of the document, not just out of view. The opened state
  // then has to come from somewhere other than the element itself.
  await expect(async () => {
    await cardsOf(page).last().scrollIntoViewIfNeeded();
    await expect(card(page, 'Long card')).toHaveCount(0, { timeout: 200 });
  }).toPass();
  await listOf(page).evaluate((list) => list.scrollIntoView());
  await expect(card(page, 'Long card').getByRole('button', { name: 'Show less' })).toBeVisible();
});

test('a search shows only its cards, survives practice, and its notice leads back to all', async ({ page }) => {
  await logIn(page);
  await page.goto(flashcardsTab(20));
  await page.getByRole('button', { name: 'Search flashcards' }).click();
  const field = page.getByRole('searchbox', { name: 'Search flashcards' });
  await expect(field).toBeFocused();
  await field.fill('mitochondri');
  // Waits for a marked word, as count below takes the number at once, without waiting. Before the
  // results arrive it would count the unfiltered cards.
  await expect(cardsOf(page).first().locator('.flashcard-preview-highlight').first()).toHaveText(/mitochondri/i);
  const found = await cardsOf(page).count();
  // Fewer than the ten of a full first batch, so the search has really narrowed the list.
  expect(found).toBeLessThan(10);
  await cardsOf(page).first().click();
  await expect(page).toHaveURL(/flashcards\/learn\/\d+\?trackingSource=studyset_flashcards_list/);
  // Back from practice, both the words in the field and the same number of cards must be there
  // again.
  await page.goBack();
  await expect(field).toHaveValue('mitochondri');
  await expect(cardsOf(page)).toHaveCount(found);

  await field.fill('xyzxyz');
  // This button belongs to the notice shown when nothing is found, so the filter dialog isn’t
  // needed here.
  await page.getByRole('button', { name: 'Reset filters' }).click();
  await expect(cardsOf(page)).toHaveCount(10);
  await expect(field).toHaveValue('');
  await expect(listOf(page).locator('.search ui-spinner')).toHaveCount(0);
});

test('many cards are shared and deleted at once, and a refusal keeps the selection', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: numbered(12) });
  await page.goto(flashcardsTab(id));
  // Without exact, the name would also match Select all, and Playwright refuses a click on two
  // elements.
  await page.getByRole('button', { name: 'Select', exact: true }).click();
  const bar = page.locator('app-flashcard-list-bulk-action-bar');
  await expect(bar.getByRole('button', { name: 'Delete' })).toBeDisabled();
  // While selecting, a tap ticks the card instead of opening it for practice.
  await card(page, 'Question 112').click();
  await expect(page.getByText('1 selected')).toBeVisible();
  await page.getByRole('button', { name: 'Select all' }).click();
  // Twelve is more than the ten that the list begins with, so the selection is not bound to that
  // first batch.
  await expect(page.getByText('12 selected')).toBeVisible();

  await bar.getByRole('button', { name: 'Change visibility' }).click();
  await page.getByRole('dialog').getByText('Only me').click();
  await expect(bar).toHaveCount(0);
  // The bar has gone by now, so the change went through and its request is the last one recorded.
  // Only me is sent as shared 0, along with all twelve ids.
  const [method, { flashcard_ids: ids, shared }] = (await bulkChanges(account)).at(-1)!;
  expect([method, ids.length, shared]).toEqual(['PATCH', 12, 0]);

  // Limited to DELETE and to one time: the first deletion is refused, the second one reaches the
  // server.
  await account.answer({ path: 'studysets/:id/flashcards/bulk/', method: 'DELETE', status: 500, times: 1 });
  const deleteAll = async () => {
    await bar.getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  };
  // The change of visibility has ended the selection, so it has to be started afresh.
  await page.getByRole('button', { name: 'Select', exact: true }).click();
  await page.getByRole('button', { name: 'Select all' }).click();
  await deleteAll();
  await expect(page.locator('ion-toast')).toContainText('weren’t deleted');
  await expect(page.getByText('12 selected')).toBeVisible();
  // Nothing is selected again before this second attempt. It can only empty the studyset because
  // the refusal left the twelve cards ticked.
  await deleteAll();
  await expect(page.getByTestId('no-flashcards')).toBeVisible();
  await expect(bar).toHaveCount(0);
  await expect(page.locator('app-loading-spinner-overlay ui-spinner')).toHaveCount(0);
});

test('cards move to another studyset, and the tags of a card are kept', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: numbered(12) });
  await page.goto(flashcardsTab(id));
  await card(page, 'Question 112').getByTestId('add-tag').click();
  const dialog = page.locator('ion-modal');
  await dialog.getByRole('textbox').fill('Exam');
  await dialog.getByRole('button', { name: 'Done' }).click();
  await expect(card(page, 'Question 112').getByTestId('tag')).toHaveText('Exam');

  // Tagging comes before moving, so that the list has a locally changed card while two others
  // leave it.
  await page.getByRole('button', { name: 'Select', exact: true }).click();
  await card(page, 'Question 111').click();
  await card(page, 'Question 110').click();
  await page.locator('app-flashcard-list-bulk-action-bar').getByRole('button', { name: 'Move' }).click();
  await page.locator('ion-modal').getByText('Mathe-Abitur').first().click();
  await page.locator('.custom-dialog-popover').getByRole('button', { name: 'OK' }).click();
  // Gone from the list without a reload, and the Select button on the next line shows that the
  // selection has ended too.
  await expect(card(page, 'Question 111')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Select', exact: true })).toBeVisible();
  await page.reload();
  // After the reload the tag comes from the server. Twelve cards less the two moved ones make the
  // ten counted below.
  await expect(card(page, 'Question 112').getByTestId('tag')).toHaveText('Exam');
  await expect(listOf(page).getByText('10', { exact: true })).toBeVisible();
});

test('a tag that is still being made when its sheet closes gets onto the card', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: numbered(1) });
  // A delay of 1.5 seconds leaves the request under way while the sheet is closed, so the tag’s id
  // is not known to the sheet before it goes.
  await account.answer({ path: 'studysets/:id/tags/', method: 'POST', delayMs: 1500 });
  await page.goto(flashcardsTab(id));
  await page.getByTestId('add-tag').click();
  const dialog = page.locator('ion-modal');
  await dialog.getByRole('textbox').fill('Exam');
  await dialog.getByRole('textbox').press('Enter');
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect(dialog).toHaveCount(0);
  // First the open list has to show the tag, then the reloaded one. The second check proves that
  // the tag was saved on the card and not merely displayed.
  await expect(page.getByTestId('tag')).toHaveText('Exam');
  await page.reload();
  await expect(page.getByTestId('tag')).toHaveText('Exam');
});

test('somebody’s card is reported, and a report that did not arrive is told', async ({ page }) => {
  const account = await logIn(page);
  await page.goto(flashcardsTab(190));
  // The first report fails. The request is still recorded, which is why its body can be read at
  // the end.
  await account.answer({ path: 'users/:id/feedback/', status: 500, times: 1 });
  await cardsOf(page).first().getByTestId('flashcard-more-button').click();
  await page.getByTestId('context-menu-option-report').click();
  await page.getByRole('button', { name: 'Nonsense or spam' }).click();
  await page.getByRole('button', { name: 'Spam', exact: true }).click();
  const back = page.locator('ion-modal').getByRole('button', { name: 'Back' });
  // Two steps back, from Spam and from its group, to the first choice. The report must then carry
  // the category picked last, not one from the path that was left.
  await back.click();
  await back.click();
  await page.getByRole('button', { name: 'Something else' }).click();
  await page.getByRole('button', { name: 'Send report' }).click();
  // The sheet thanks the user even though the request fails, and the toast is what tells of the
  // failure. Both are expected together.
  await expect(page.getByRole('heading', { name: 'Report sent' })).toBeVisible();
  await expect(page.locator('ion-toast')).toContainText('That didn’t work');
  const { body } = (await account.calls()).find(({ path }) => path.endsWith('/feedback/'))!;
  expect(JSON.parse(body).message).toContain('report_category: other');
});

test('a linked card becomes the user’s own in its place, and a hidden card can be shown again', async ({ page }) => {
  await logIn(page);
  await page.goto(flashcardsTab(20));
  await page.getByRole('button', { name: 'Search flashcards' }).click();
  await page.getByRole('searchbox', { name: 'Search flashcards' }).fill('Wie viel Blut');
  await expect(cardsOf(page)).toHaveCount(1);
  await chooseInMenu(page, 'Wie viel Blut', 'hide');
  // The menu is opened on the same card again, so a hidden card has to stay in the list and offer
  // the way back.
  await chooseInMenu(page, 'Wie viel Blut', 'unhide');
  await expect(cardsOf(page).getByText('From another study set')).toBeVisible();
  await chooseInMenu(page, 'Wie viel Blut', 'unlink');
  // Confirming leads to the editor of the user’s own card. Going back must find the search as it
  // was, with one card in the same place and no longer marked as linked.
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/flashcards\/edit\/\d+/);
  await page.goBack();
  await expect(cardsOf(page)).toHaveCount(1);
  await expect(cardsOf(page).getByText('From another study set')).toHaveCount(0);
});

test('an empty studyset leads to its first card, and shows that the server writes some', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  await page.goto(flashcardsTab(id));
  const empty = page.getByTestId('no-flashcards');
  await expect(empty.getByText('No flashcards yet')).toBeVisible();
  // A frame can reach the page only over an open socket. The account records the connection among
  // its calls, with SOCKET as the method.
  await expect.poll(async () => (await account.calls()).map(({ method }) => method)).toContain('SOCKET');
  const task = { id: 5, type: 'generate_flashcards_topic', studyset_id: id, payload: [] };
  // The two frames differ in status alone: in_progress brings the notice, and ready takes it away.
  // As no cards were made, the studyset must look empty again.
  await account.sendFrame({ type: 'task', data: { ...task, status: 'in_progress' } });
  await expect(empty.getByText('Creating your flashcards…')).toBeVisible();
  await account.sendFrame({ type: 'task', data: { ...task, status: 'ready' } });
  await expect(empty.getByText('No flashcards yet')).toBeVisible();
  await empty.getByRole('button', { name: 'Add flashcards' }).click();
  await page.getByTestId('creation-manually').click();
  await expect(page).toHaveURL(/flashcards\/create/);
  await page.goBack();
  await expect(empty).toBeVisible();
});

test('a tap on an option opens its card, and a card that was moved leaves the overview', async ({ page }) => {
  const account = await logIn(page);
  // Three cards in all, the first with a right and a wrong option to tap on.
  const id = await account.addStudyset({ cards: ['Which is even? | + Four | - Five', ...numbered(2)] });
  await page.goto(`/studyset/${id}`);
  const row = page.locator('app-flashcard-list-carousel').getByTestId('flashcard-list-item');
  await expect(row).toHaveCount(3);
  await row.filter({ hasText: 'Question 102' }).getByTestId('flashcard-more-button').click();
  await page.getByTestId('context-menu-option-move').click();
  await page.locator('ion-modal').getByText('Mathe-Abitur').first().click();
  await page.locator('.custom-dialog-popover').getByRole('button', { name: 'OK' }).click();
  // The overview keeps its own row of cards, which has to drop the moved one without a reload:
  // three become two.
  await expect(row).toHaveCount(2);

  await page.getByRole('tab', { name: 'Flashcards' }).click();
  const option = card(page, 'Which is even?').getByText('Five');
  // The page scrolls to the tab's own place first
  await (await option.elementHandle())!.waitForElementState('stable');
  // As a finger does, wherever the tap ends up
  await option.click({ force: true });
  // The option has no effect of its own in the list. The tap counts as one on the card and starts
  // practice there.
  await expect(page).toHaveURL(/flashcards\/learn/);
});

test('a linked card whose original was deleted says so, and leads nowhere', async ({ page }) => {
  await logIn(page);
  // Has to be set before the page is opened. The pattern takes the list of cards with its query as
  // well as cards fetched by their ids, so neither way brings back the real number.
  await page.route(/\/flashcards\/(\?|by-ids)/, async (route) => {
    const response = await route.fetch();
    // Replaced in the raw text, so it applies wherever the field stands in the answer. Status and
    // headers are kept from the real response.
    const body = (await response.text()).replace(/"original_studyset_id":\d+/g, '"original_studyset_id":null');
    await route.fulfill({ response, body });
  });
  await page.goto(flashcardsTab(180));
  await expect(cardsOf(page).getByText('Original deleted').first()).toBeVisible();
  // The two labels exclude each other: without an original there must be no hint that leads to
  // one.
  await expect(cardsOf(page).getByText('From another study set')).toHaveCount(0);
});
