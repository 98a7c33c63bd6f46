/*
 * Follows advertisements from the list the server gives to the data a form sends back. Both
 * journeys log in as somebody who sees ads, put fixed answers in place of the server's own, and
 * read the recorded calls at the end to learn what was really posted. In the first the form is
 * closed unsent, in the second it is sent until it arrives.
 */
import type { Page } from '@playwright/test';
import type { Json } from '../dev/backend/api.ts';
import { expect, setInBackground, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';

const form = (page: Page) => page.locator('app-lead-gen-ad-modal');

/** Advertises only what the journey needs, in this order. */
async function advertise(account: Account, ...ads: ('picture' | 'external' | 'form')[]): Promise<void> {
  // The list is read before its answer is replaced, as the chosen ads are taken from it. Their
  // kind is known by position alone: "picture" is the first, "external" the second, "form" the
  // third, so 'picture', 'form' picks results 0 and 2.
  const path = `users/${account.id}/joboffers/`;
  const { results } = (await account.doElsewhere('GET', path)) as { results: Json[] };
  const chosen = ads.map((ad) => results[['picture', 'external', 'form'].indexOf(ad)]);
  await account.answer({ path, status: 200, body: { results: chosen } });
}
/**
 * Gives the bodies sent to addresses that contain the path, failed attempts included.
 */
async function posts(account: Account, path: string): Promise<Json[]> {
  const calls = (await account.calls()).filter((call) => call.method === 'POST' && call.path.includes(path));
  return calls.map(({ body }) => JSON.parse(body) as Json);
}
async function startPractice(page: Page): Promise<void> {
  await page.locator('app-study-flashcards-button').getByRole('button').click();
  await page.locator('ion-modal.show-modal app-practice-learn-mode-widget').click();
}

test('watching advertisements earns a while without, and the form of one of them is nobody’s to close', async ({
  page,
}) => {
  // Set before the app's own scripts run, on each page load. Two seconds for an ad keep the wait
  // below short.
  await page.addInitScript(() => {
    localStorage.setItem('test_rewarded_ad_before_learning_modes', '1');
    localStorage.setItem('ad_duration_in_seconds', '2');
  });
  const account = await logIn(page, { seesAds: true });
  await advertise(account, 'picture', 'form');
  await page.goto(`/studyset/${await account.addStudyset({ cards: 3 })}`);
  await startPractice(page);
  await page.getByRole('button', { name: 'Watch ads' }).click();
  await expect(page.getByText('Ad 2 of 2')).toBeVisible();
  await page.getByRole('button', { name: 'Learn more about this ad' }).click();
  await form(page).getByRole('button', { name: 'Next' }).click();
  await form(page).getByLabel('Phone number').fill('0151');
  // Leaving the app and coming back must neither close the form nor empty it, and the same goes
  // for the end of the ad's time.
  await setInBackground(page, true);
  await setInBackground(page, false);
  // Longer than the advertisement takes
  await page.waitForTimeout(2500);
  await expect(form(page).getByLabel('Phone number')).toHaveValue('0151');
  await form(page).getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Start studying' }).click();
  await expect(page.locator('app-learn-flashcards-page')).toBeVisible();
  // A phone number was typed but never sent, so closing the form must not pass it on.
  expect(await posts(account, 'lead-gen-ad-data')).toEqual([]);

  await page.getByTestId('session-back-button').click();
  await expect(page.locator('app-learn-flashcards-page')).toHaveCount(0);
  // This time nobody clicks "Watch ads": the cards must come at once, because the ads seen before
  // still count.
  await startPractice(page);
  await expect(page.locator('app-learn-flashcards-page [can-animate-to-next-flashcard=true]')).toBeVisible();
});

test('a partner gets an address once, and what did not arrive stands in the next form', async ({ page }) => {
  const account = await logIn(page, { seesAds: true });
  const { results } = (await account.doElsewhere('GET', `users/${account.id}/joboffers/`)) as { results: Json[] };
  // The third result is the one with a form. Tags in the company name must appear as plain text,
  // which the expectations below check letter by letter.
  const ad = { ...results[2], description: '', company_name: '<i>Stars</i>' };
  await account.answer({ path: 'feed/', status: 200, body: [{ id: 1, category: 'joboffer', ads: [ad] }] });
  // Fails once only, so the first complete form is lost and the second one gets through.
  await account.answer({ path: 'users/:id/joboffers/:ad/lead-gen-ad-data/', status: 500, times: 1 });
  await page.goto('/tabs/feed');
  await page.locator('app-feed-item-joboffer').getByRole('link').click();
  await form(page).getByLabel('Email').fill('');
  await form(page).getByRole('button', { name: 'Send' }).click();
  await expect(form(page)).toContainText('Enter your email address.');
  await form(page).getByLabel('Email').fill('stars@example.org');
  await expect(form(page).getByText('to <i>Stars</i>, who')).toBeVisible();
  await form(page).getByRole('button', { name: 'Send' }).click();
  await page.getByRole('button', { name: 'OK' }).click();

  await page.locator('app-feed-item-joboffer').getByRole('link').click();
  await expect(form(page).getByLabel('Email')).toHaveValue('stars@example.org');
  // A double click must send a single time.
  await form(page).getByRole('button', { name: 'Send' }).dblclick();
  await expect(page.getByRole('heading', { name: 'Sent to <i>Stars</i>' })).toBeVisible();
  const lead = { email: 'stars@example.org', name: 'Mia', phone_number: '' };
  // One post failed and one arrived. A third would mean that the empty address was sent or that
  // the double click counted twice.
  expect(await posts(account, 'lead-gen-ad-data')).toEqual([lead, lead]);
});
