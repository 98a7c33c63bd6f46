/*
 * Follows the start page through a visit: what it loads, what it shows from the phone's own copy,
 * where its buttons lead and which partner views it reports. The tests compare the screen with the
 * calls that the account or the phone has recorded. Many of them count requests, so they poll
 * until a number is reached before they check that another one has not grown. Where the order of
 * answers matters, hold keeps matching requests back until release is called.
 */
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';
import { FlashcardEditor } from './pages/flashcard-editor.ts';
import { question } from './pages/spaced-repetition.ts';

import { Tabs } from './pages/tabs.ts';
import { goOffline, goOnline, phoneCalls, usePhone, waitForLibraryOnPhone } from './phone.ts';

/**
 * The partner test keeps only these names, so events about other companies do not disturb its
 * counts.
 */
const COMPANIES = ['Werkhof Nord', 'Lindenklinik', 'Kranich Logistik', 'Sternwarte Talheim'];

const feed = (page: Page) => page.locator('app-feed-page');
const nextStep = (page: Page) => page.getByTestId('feed-conditional-button');

/** How often the app has asked for something; only the end of the path counts. */
async function count(account: Account, path: string): Promise<number> {
  return (await account.calls()).filter((call) => call.path.split('?')[0]?.endsWith(path)).length;
}
/**
 * Gives the first word of the campaign name for each reported view, in the order of the calls, so
 * a repeated view shows up as a repeated word.
 */
async function impressions(account: Account): Promise<unknown[]> {
  const events = (await account.calls()).filter(({ path }) => path.startsWith('adevents/'));
  return events.map(({ body }) => (JSON.parse(body) as { campaign_name: string }).campaign_name.split(' ')[0]);
}

test('the feed stands without its partners, and is asked anew on the way back and by a pull', async ({ page }) => {
  // High enough that nobody has to scroll before the pull
  await page.setViewportSize({ width: 390, height: 1100 });
  const account = await logIn(page, { seesAds: true });
  // Both requests keep failing. The feed must still show its other parts, and no dialog may tell
  // of the failure.
  for (const path of ['polls/', 'companies/']) await account.answer({ path, status: 500 });
  await page.goto('/');
  // The word after "Good" depends on the time of day, so the pattern leaves it open.
  await expect(feed(page).getByRole('heading', { level: 1 })).toContainText(/^Good .*, Mia/);
  await expect(feed(page)).toContainText('5 days in a row');
  await expect(nextStep(page)).toHaveText(/Review \d+ flashcards/);
  await expect(page.locator('app-feed-item-joboffer')).toHaveCount(2);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect.poll(() => impressions(account)).toEqual(['Werkhof']);

  await page.locator('app-recent-studyset-card').first().click();
  await expect(page).toHaveURL(/\/studyset\/\d+/);
  await page.goBack();
  // Coming back asks again for what may have changed meanwhile: the recent studysets and the next
  // step. The welcome is not part of that and stays at one request until the pull below.
  await expect.poll(() => count(account, 'last-used-studysets/')).toBe(2);
  await expect.poll(() => count(account, 'conditional-action-button/')).toBe(2);
  await expect.poll(() => impressions(account)).toEqual(['Werkhof', 'Werkhof']);
  expect(await count(account, 'dashboard/welcome/')).toBe(1);

  // A page that still moves cannot be pulled
  await expect(page.locator('app-studyset-detail-page')).toHaveCount(0);
  await page.mouse.move(200, 300);
  await page.mouse.down();
  // The path of 300 pixels is split into ten moves, as a gesture has to see the pointer travel and
  // not just jump to its end.
  await page.mouse.move(200, 600, { steps: 10 });
  await page.mouse.up();
  await expect.poll(() => count(account, 'dashboard/welcome/')).toBe(2);
  await expect.poll(() => count(account, 'flashcards_progress/')).toBe(2);
  await expect.poll(() => impressions(account)).toEqual(['Werkhof', 'Werkhof', 'Werkhof']);
});

test('what the phone knows is there at once, and without a connection it is all there is', async ({ page }) => {
  await usePhone(page);
  await logIn(page);
  await page.goto('/');
  await expect(nextStep(page)).toBeVisible();
  const studyset = page.locator('app-recent-studyset-card').first();
  const name = await studyset.getByRole('heading').innerText();

  // The phone's copy has to be complete before the API is held back, or the reload would have
  // nothing to show.
  await waitForLibraryOnPhone(page);
  // From here until release, no answer of the API arrives, so what the reloaded feed shows comes
  // from the phone.
  const release = await hold(page, /\/api\//);
  await page.reload();
  await expect(feed(page).getByRole('heading', { level: 1 })).toContainText(', Mia');
  await expect(feed(page)).toContainText('5 days in a row');
  await expect(studyset).toContainText(name);
  release();
  await expect(nextStep(page)).toBeVisible();

  await goOffline(page);
  await expect(page.locator('app-feed-page app-offline-disclaimer')).toBeVisible();
  await expect(feed(page).getByRole('heading', { level: 1 })).toContainText(', Mia');
  // Unlike the greeting, the next step is not offered without a connection, and it returns with
  // it.
  await expect(nextStep(page)).toHaveCount(0);
  await goOnline(page);
  await expect(nextStep(page)).toBeVisible();
});

test('the next step opens its session above its studyset', async ({ page }) => {
  const account = await logIn(page);
  const cards = Array.from({ length: 40 }, (_, i) => `Question ${i + 1} | Answer`);
  const id = await account.addStudyset({ name: 'Planets', cards, record: { spaced_repetition: true } });
  const data = { count: 40, studyset_id: id, studyset_name: 'Planets' };
  const path = 'users/:id/dashboard/conditional-action-button/';
  // A fixed answer takes the place of the real one. It names 40 cards, while the button is
  // expected to offer 20.
  await account.answer({ path, status: 200, body: { action: 'spaced_repetition_learn', data } });
  await page.goto('/');
  // A session brings no more
  await expect(nextStep(page)).toHaveText(/Learn 20 flashcards/);
  await nextStep(page).click();
  await expect(question(page)).toContainText('Question');
  // The session was opened from the feed, yet going back leads to the studyset, which has to lie
  // beneath it in the history.
  await page.goBack();
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}`));
});

test('a newcomer is led through the first steps, which then leave for good', async ({ page }) => {
  const user = { onboarding_completed: true, used_platforms: ['web'] };
  const account = await logIn(page, { like: 'nora', user, isNewToDevice: true });
  await page.goto('/');
  const steps = page.locator('app-feed-item-first-steps');
  const step = (name: string) => steps.getByRole('button', { name });
  await expect(steps).toContainText('1 / 4');
  // A card needs a studyset to go into. Without one, the step explains this and the feed stays
  // open.
  await step('Create your first flashcard').click();
  await expect(page.getByText('Create a study set first.')).toBeVisible();
  await expect(page).toHaveURL(/\/tabs\/feed$/);

  const id = await account.addStudyset({ name: 'Planets', cards: [] });
  // The studyset was added behind the app's back, so the feed learns of it only by loading again.
  // Later steps are done in the app itself.
  await page.reload();
  await expect(steps).toContainText('2 / 4');
  await step('Create your first flashcard').click();
  await expect(page).toHaveURL(new RegExp(`/studyset/${id}/flashcards/create`));
  const editor = new FlashcardEditor(page);
  await editor.type('Question', 'The largest planet');
  await editor.type('Answer', 'Jupiter');
  await editor.save.click();
  await page.goBack();
  await expect(steps).toContainText('3 / 4');

  await step('Invite friends').click();
  const group = page.locator('app-studygroup-modal');
  await group.getByRole('textbox').fill('ada@example.org');
  await group.getByRole('textbox').press('Enter');
  await expect(group.getByText('ada@example.org (invited)')).toBeVisible();
  await page.goto('/tabs/feed');
  // The message stands in for the list just once; after the reload below, the feed shows its usual
  // prompt instead.
  await expect(page.getByText('All done. You’re ready to learn.')).toBeVisible();
  await expect(steps).toHaveCount(0);
  await page.reload();
  await expect(feed(page).getByText('Is an exam coming up?')).toBeVisible();
});

test('a chart keeps to the tab that was tapped last', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/');
  const card = page.locator('app-learning-time-stats');
  await card.scrollIntoViewIfNeeded();
  await expect(card.getByRole('heading')).toHaveText('Study time in minutes');
  // Keeps the weekly figures back, so that Months is tapped while they are still pending. Their
  // late arrival must not replace the monthly chart.
  const release = await hold(page, /type=weekly/);
  await card.getByRole('tab', { name: 'Weeks' }).click();
  await card.getByRole('tab', { name: 'Months' }).click();
  await expect(card.getByRole('img')).toHaveAttribute('aria-label', /^Jan|Feb|Mar/);
  release();
  await card.getByRole('tab', { name: 'Months' }).click();
  // Gives a late weekly answer the time to do harm; without the wait, the check that it is absent
  // could pass too early.
  await page.waitForLoadState('networkidle');
  await expect(card.getByRole('img')).not.toHaveAttribute('aria-label', /W\d/);
  // Only the query of a statistics call follows this separator. Other paths give undefined, which
  // the filter drops.
  const asked = (await account.calls()).map(({ path }) => path.split('/app-statistics/?')[1]).filter(Boolean);
  // Months was tapped twice but is asked for once, and the held weekly request must not turn up at
  // all.
  expect(asked).toEqual(['type=daily&data_points=7', 'type=monthly&data_points=12']);
});

test('a partner counts as seen once for every visit, and only on screen', async ({ page }) => {
  await usePhone(page);
  await logIn(page);
  await page.goto('/');
  const seen = async () => {
    const events = (await phoneCalls(page, 'FirebaseAnalytics.logEvent')) as { params?: { companyName?: string } }[];
    // Events without a company add nothing to the list. The names are sorted at the end because
    // partners may come into view in any order.
    const names = events.flatMap(({ params }) => params?.companyName ?? []);
    return names.filter((name) => COMPANIES.includes(name)).toSorted();
  };
  const companies = page.locator('app-company-profiles-carousel', { hasText: 'Partner companies' });
  const charts = page.locator('app-flashcard-progress-stats');
  // What is still to come would move it
  await page.waitForLoadState('networkidle');
  await companies.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await expect.poll(seen).toEqual(['Lindenklinik', 'Werkhof Nord']);
  // Scrolls away and back within the same visit, which must not count the partners a second time.
  await charts.evaluate((element) => element.scrollIntoView());
  await companies.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await companies.getByRole('link', { name: 'Show more' }).scrollIntoViewIfNeeded();
  await expect.poll(seen).toContain('Sternwarte Talheim');

  const tabs = new Tabs(page);
  const once = await seen();
  // A set drops repeated names, so equal sizes mean that nobody was reported twice.
  expect(new Set(once).size).toBe(once.length);
  await tabs.select('studysets');
  // The feed must really be gone before the return, or the two taps might not amount to a new
  // visit.
  await expect(feed(page)).toBeHidden();
  await tabs.select('home');
  // The last partner is counted again without any scrolling, as the feed comes back the way it was
  // left.
  await expect.poll(async () => (await seen()).filter((name) => name === 'Sternwarte Talheim')).toHaveLength(2);
});
