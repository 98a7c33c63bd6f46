/*
 * Plays a new installation and then an update on the same simulated phone. The first start has to
 * record the news as seen without showing it; afterwards the stored version and the list of seen
 * ids are changed and the page is loaded again, so that the app believes it has been updated.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { queryPhone, usePhone, waitForLibraryOnPhone } from './phone.ts';

const news = (page: Page) => page.locator('app-whats-new-modal');
const seenIds = (page: Page) => page.evaluate(() => localStorage.getItem('seen_whats_new_ids'));

test('an update tells once what is new, and a new installation does not', async ({ page }) => {
  await usePhone(page, { answers: { 'AppNamePlugin.getAppName': { appName: 'Kelo' } } });
  await logIn(page);
  await page.goto('/tabs/feed');
  await waitForLibraryOnPhone(page);
  // Once the ids are stored the decision has been made, which gives the check for no modal its
  // meaning.
  await expect.poll(() => seenIds(page)).toBe('["KELO","MERGE_EXAM_AND_QUIZ"]');
  await expect(news(page)).toHaveCount(0);

  await queryPhone(page, `UPDATE current_version SET version = '0.0.9'`);
  // Not valid JSON: an unreadable list must neither stop the start nor hide the news.
  await page.evaluate(() => localStorage.setItem('seen_whats_new_ids', 'no list'));
  await page.reload();
  await expect(news(page).getByRole('heading', { name: 'We’re now Kelo' })).toBeInViewport();
  await news(page).getByRole('button', { name: 'Next' }).click();
  // A tap while the slides move is ignored
  await expect(news(page).locator('section', { hasText: 'Quiz and AI exam' })).toBeInViewport({ ratio: 1 });
  await news(page).getByRole('button', { name: 'Got it' }).click();
  await expect(news(page)).toHaveCount(0);
  expect(await seenIds(page)).toBe('["KELO","MERGE_EXAM_AND_QUIZ"]');
});
