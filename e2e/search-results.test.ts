/*
 * Searches for studysets and flashcards as a logged-in account and checks the list of results:
 * paging, failures, likes, filters and selecting several cards. Studysets that a test counts on
 * are added through the account before the search. Failing or held answers are arranged before the
 * step that asks for them, so that the order of events is certain.
 */
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { logIn } from './log-in.ts';

async function search(page: Page, text: string): Promise<void> {
  const field = page.getByRole('searchbox', { name: 'study sets' });
  await field.fill(text);
  await field.press('Enter');
}

/**
 * ion-content scrolls an element inside itself, so its own method is called in the page instead of
 * scrolling the window.
 */
const scrollDown = (page: Page) =>
  page
    .locator('app-studyset-search ion-content')
    .evaluate(async (content: HTMLIonContentElement) => content.scrollToBottom());

test('results come page after page, each once, whatever lies between', async ({ page }) => {
  const account = await logIn(page, { like: 'mia' });
  // 25 studysets make two full pages of ten and a third with five.
  for (let number = 1; number <= 25; number++) await account.addStudyset({ name: `Quince ${number}.`, owner: 'lea' });
  await page.goto('/tabs/search');
  await page.getByRole('tab', { name: 'Study sets' }).click();
  // Fails the first search only, so that “Try again” gets a real answer.
  await account.answer({ path: 'studysets/search/', status: 500, times: 1 });
  await search(page, 'Quince');
  await page.getByRole('button', { name: 'Try again' }).click();
  const cards = page.getByTestId('search-result-studyset');
  // Counting starts at zero: the offer to create a studyset is the ninth item, among the results.
  await expect(page.locator('app-long-list .item').nth(8)).toContainText('Create “Quince” as your own study set.');

  // The third page does not come at first
  await page.route('**/studysets/search/*page=3*', (route) => route.fulfill({ status: 500 }), { times: 1 });
  await scrollDown(page);
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.scrollIntoViewIfNeeded();
  // The two pages that did arrive stay in the list while the third is missing.
  await expect(cards).toHaveCount(20);
  await retry.click();
  await expect(cards).toHaveCount(25);
  // Who looks at the suggestions comes back to the same place
  await scrollDown(page);
  // The wait has to begin before the taps that cause the request, or a quick answer could be
  // missed. It also makes sure that the place in the list is checked after the page was loaded
  // anew.
  const repeated = page.waitForResponse('**/studysets/search/*page=3*');
  await page.getByRole('searchbox').click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await repeated;
  await expect(cards.last()).toBeInViewport();
  // A Set drops duplicates, so a card that came twice would make it smaller than 25.
  expect(new Set(await cards.getByRole('heading').allInnerTexts()).size).toBe(25);

  // Holds back the answer for “Quince 2” so that it arrives after the one for “Quince 1”. The
  // pattern fits “Quince 25.” as well, which is why it is released before that search.
  const release = await hold(page, '**/studysets/search/?search=Quince%202*');
  await search(page, 'Quince 2');
  await search(page, 'Quince 1');
  // “Quince 1” finds 1 and 10 to 19, which makes 11.
  await expect(cards).toHaveCount(11);
  release();
  await search(page, 'Quince 25.');
  await expect(cards).toHaveCount(1);
});

test('a heart stays full when its studyset is found again, and who finds nothing can make it', async ({ page }) => {
  await logIn(page, { like: 'mia' });
  await page.goto('/tabs/search');
  await page.getByRole('tab', { name: 'Study sets' }).click();
  const recommended = page.getByTestId('search-result-studyset');
  // Locators are evaluated anew at each use. One that asks for an empty heart would move on to
  // another card after the tap, so the name is read once and the card is found by it.
  const name = await recommended
    .filter({ has: page.locator('[aria-checked=false]') })
    .first()
    .getByRole('heading')
    .innerText();
  const card = recommended.filter({ has: page.getByRole('heading', { name, exact: true }) });
  const heart = card.getByRole('checkbox');
  await heart.click();
  await expect(heart).toBeChecked();

  await search(page, 'Marmalade');
  await expect(page.getByRole('heading', { name: 'No results for “Marmalade”' })).toBeVisible();
  // Nobody is recommended what they have
  await expect(recommended.first()).toBeVisible();
  await expect(card).toBeHidden();
  await search(page, '');
  await expect(heart).toBeChecked();

  await search(page, 'Marmalade');
  await page.getByRole('button', { name: 'Create study set' }).click();
  await expect(page).toHaveURL(/studyset\/\d+/);
  await expect(page.getByRole('heading', { name: 'Marmalade', level: 1 })).toBeVisible();
});

test('filters that leave little do not hide what there is without them', async ({ page }) => {
  const account = await logIn(page, { like: 'mia' });
  // One studyset belongs to subject 1 and two belong to subject 2, so the filter from the address
  // leaves one of three.
  for (const subject of [1, 2, 2]) await account.addStudyset({ name: 'Quince bread', owner: 'lea', subject });
  await page.goto('/tabs/search?subjectId=1');
  await page.getByRole('tab', { name: 'Study sets' }).click();
  await search(page, 'Quince');
  const cards = page.getByTestId('search-result-studyset');
  await expect(page.getByRole('heading', { name: 'Results without filters' })).toBeVisible();
  // The one result that passes the filter, then all three without filters; that one is shown
  // twice. After “Show all results” only the three remain.
  await expect(cards).toHaveCount(1 + 3);
  await page.getByRole('button', { name: 'Show all results' }).click();
  await expect(cards).toHaveCount(3);
});

test('found flashcards are opened with a tap, and after a long press put into a studyset together', async ({
  page,
}) => {
  const account = await logIn(page, { like: 'mia' });
  await account.addStudyset({ name: 'Preserves' });
  await page.goto('/tabs/search');
  await page.getByRole('tab', { name: 'Flashcards' }).click();
  const cards = page.getByTestId('search-result-flashcard');
  // The button is held down for 400 ms, which counts as a long press. It starts the selection but
  // selects nothing yet, so the button for adding stays disabled.
  await cards.nth(1).click({ delay: 400 });
  const add = page.getByRole('button', { name: 'Add to study set' });
  await expect(add).toBeDisabled();
  await expect(page.getByTestId('tabs-button-home')).toBeHidden();
  await cards.nth(0).click();
  // The third card is tapped twice, on and off again. With the first card and the fourth, which a
  // long press selects as well, that makes 2.
  await cards.nth(2).click();
  await cards.nth(2).click();
  await cards.nth(3).click({ delay: 400 });
  await expect(page.getByText('2 flashcards selected')).toBeVisible();
  await add.click();
  await page.locator('ion-modal.show-modal').getByText('Preserves').click();
  await expect(add).toBeHidden();
  const { body } = (await account.calls()).find(({ path }) => path.includes('add-by-reference'))!;
  expect(JSON.parse(body).flashcard_ids).toHaveLength(2);
  await page.reload();
  await page.getByRole('tab', { name: 'Flashcards' }).click();
  // Waits for the results first. Otherwise the hint would count as hidden simply because nothing
  // had loaded.
  await expect(cards.first()).toBeVisible();
  await expect(page.getByText('Press and hold a flashcard')).toBeHidden();
});

test('the first studyset of our own that is found is explained, once', async ({ page }) => {
  // The explanation appears once, so this account has to be new to the device.
  await logIn(page, { like: 'oliver', isNewToDevice: true });
  const explanation = page.getByText('Our own team writes these study sets.');
  const layer = page.getByTestId('highlight-layer-canvas');
  await page.goto('/tabs/search');
  await page.getByRole('tab', { name: 'Study sets' }).click();
  await expect(explanation).toBeVisible();
  await expect(layer).toBeVisible();
  await page.locator('ion-modal').getByRole('button', { name: 'Close' }).click();
  await expect(explanation).toBeHidden();
  await expect(layer).toBeHidden();
  await page.reload();
  await page.getByRole('tab', { name: 'Study sets' }).click();
  // Seeing the studyset in view proves that the explanation had its occasion; only then does its
  // absence mean anything.
  await expect(page.getByTestId('search-result-studyset').filter({ hasText: 'by Quillora' }).first()).toBeInViewport();
  await expect(explanation).toBeHidden();
});
