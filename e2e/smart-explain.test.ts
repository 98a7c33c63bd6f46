/*
 * Follows explanations from the search page to their own page and on to flashcards or related
 * topics. Answers are made to fail, to come late or to carry an error, and after each the text on
 * screen must still belong to the term last searched. In the first journey the steps build on each
 * other: the simpler explanation made early is what the later failure and the way back are
 * measured against.
 */
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { logIn } from './log-in.ts';

/**
 * Recorded paths carry a query behind this, which is why they are searched for it and not compared
 * with it.
 */
const PATH = 'ai/chat/search-term-explanation/';

async function search(page: Page, text: string): Promise<void> {
  const field = page.getByRole('searchbox', { name: 'study sets' });
  await field.fill(text);
  await field.press('Enter');
}

test('explanations stand under the words that they explain, whatever comes late or fails', async ({ page }) => {
  const account = await logIn(page);
  const plants = await account.addStudyset({ name: 'Plants' });
  // Compares the decoded parameter. Were the text put into the address as it is, “R&D #1” would
  // arrive as “R”, since & ends the parameter. The base is there only because URL does not parse a
  // relative path alone.
  const searchesFor = async (text: string) =>
    (await account.calls()).some(
      ({ path }) => path.includes(PATH) && new URL(path, 'http://x').searchParams.get('search') === text,
    );
  // Only the first request fails, so the same text succeeds on “Explain again”.
  await account.answer({ path: PATH, status: 503, times: 1 });
  await page.goto('/tabs/search');
  await search(page, 'R&D #1');
  const preview = page.getByTestId('explanation-preview');
  await expect(preview).toContainText('No explanation yet');
  await preview.getByRole('button', { name: 'Explain again' }).click();
  await expect(preview).toContainText('“R&D #1” is easier');
  expect(await searchesFor('R&D #1')).toBe(true);

  await preview.getByRole('button', { name: 'Read more' }).click();
  const explanations = page.getByTestId('explanations').locator('article');
  // Several articles can be in the page at once; the one that is not inert is the one in use.
  // Locators are looked up anew at each use, so this one follows a change of article.
  const explanation = explanations.and(page.locator(':not([inert])'));
  const addFlashcards = explanation.getByRole('button', { name: 'Create flashcards' });
  await expect(addFlashcards).toBeVisible();
  await page.getByRole('button', { name: 'Simpler' }).click();
  await expect(explanation).toContainText('In short: “R&D #1”');
  await expect(addFlashcards).toBeHidden();

  // What cannot be had leaves what is there
  await account.answer({ path: PATH, status: 500, times: 1 });
  await page.getByTestId('explanation-menu').click();
  await page.getByRole('button', { name: 'Explain again' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(explanation).toContainText('In short: “R&D #1”');

  // Holds back the detailed explanation so that it is still open when the user goes back and
  // searches for something else.
  const letGo = await hold(page, /template=elaborate/);
  await page.getByRole('button', { name: 'In detail' }).click();
  await expect(page.getByText('Writing a new explanation…')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(preview).toContainText('In short: “R&D #1”');
  await search(page, 'osmosis');
  await expect(preview).toContainText('“osmosis” is easier');
  // Let go only after the new term has its explanation: the late answer now has the chance to land
  // under the wrong words, and the count of one article below shows that it did not.
  letGo();
  await preview.getByRole('button', { name: 'Read more' }).click();
  await expect(explanations).toHaveCount(1);
  await expect(explanation).toContainText('“osmosis” is easier');

  await explanation.getByRole('button', { name: 'Create flashcards' }).click();
  await page.getByRole('button', { name: 'Plants' }).click();
  await page.getByRole('button', { name: 'Show', exact: true }).click();
  // The word boundary keeps a longer number that begins with the same digits from matching.
  await expect(page).toHaveURL(new RegExp(`/studyset/${plants}\\b`));
  await expect(page.getByText('15 flashcards created')).toBeVisible();

  // goto loads the app anew, so no search stands behind this address and it leads back to the
  // search page.
  await page.goto('/smart-explain');
  await expect(page).toHaveURL(/\/tabs\/search$/);
});

test('topics lead from one explanation to the next, and from a subject to its own', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/tabs/search');
  await expect(page.getByRole('button', { name: 'Explain working memory' })).toBeVisible();
  await page.getByRole('searchbox', { name: 'study sets' }).fill('histo');
  await page.locator('app-search-suggestions-list').getByRole('button', { name: 'History', exact: true }).click();
  const topic = page.getByRole('button', { name: 'Explain history of History' });
  await expect(topic).toBeVisible();

  // The status is 200 although the body holds an error, so the app has to look at the content to
  // notice the failure.
  await account.answer({
    path: 'ai/chat/related-topics/',
    status: 200,
    body: { error: 'Too many questions' },
  });
  await topic.click();
  await expect(page.getByTestId('explanation-preview')).toContainText('“history of History” is easier');
  await expect(page.locator('app-search-breadcrumbs').getByRole('button')).toHaveText([
    '',
    'History',
    'history of History',
  ]);
  await expect(page.getByText('The topics didn’t load.')).toBeVisible();
  // Set for the same path, this takes the place of the error body, so that trying again gets real
  // topics.
  await account.answer({ path: 'ai/chat/related-topics/', delayMs: 0 });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: 'Explain criticism of history of History' })).toBeVisible();
});
