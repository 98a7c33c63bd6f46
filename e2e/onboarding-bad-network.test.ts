/*
 * Lets the lists of the onboarding fail once, and the student's first saves three times, to see
 * that the questions can still be finished. The failures are set up on the account before the page
 * is opened, so the first request for a list meets them. After that, tryAgain checks the message
 * and fetches the list anew.
 */
import type { Page } from '@playwright/test';
import { logIn } from './log-in.ts';
import { expect, test } from './journey.ts';
import { button, choose, option, savedAnswers } from './pages/onboarding.ts';

/** The step does not pretend that there is nothing to choose from. */
async function tryAgain(page: Page): Promise<void> {
  await expect(page.getByText('The list didn’t load.')).toBeVisible();
  await button(page, 'Try again').click();
}

test('a student gets every list at the second try, and answers that were refused are there in the end', async ({
  page,
}) => {
  const account = await logIn(page, { like: 'nora', user: { country: 227 } });
  // Three lists fail, so tryAgain is needed three times below: for universities, for courses, and
  // for the subjects behind "My major isn’t listed".
  for (const path of ['countries/:id/universities/', 'universities/:id/courses/', 'countries/:id/subjects/'])
    await account.answer({ path, status: 503, times: 1 });
  await account.answer({ path: 'users/:id/', method: 'PATCH', status: 503, times: 3 });
  await page.goto('/');
  await button(page, 'Get started').click();
  await choose(page, 'University');
  // The way out for unlisted universities is there even while the list is missing.
  await expect(option(page, 'My university isn’t listed')).toBeVisible();
  await tryAgain(page);
  await choose(page, 'Freie Universität Berlin', 'Bachelor’s');
  await tryAgain(page);
  await expect(option(page, 'Computer Science')).toBeVisible();
  await choose(page, 'My major isn’t listed');
  await tryAgain(page);
  await choose(page, 'Psychology');
  await button(page, 'Continue').click();
  await button(page, 'Continue').click();
  await expect(page).toHaveURL('/tabs/library');
  // Refused requests are on record too, so just the end is compared. Country, user group and
  // university arrive together in one body, ahead of the completion.
  expect((await savedAnswers(account)).slice(-2)).toEqual([
    { country: 227, user_group: 1, university: 227000 },
    { onboarding_completed: true },
  ]);
});

test('a pupil gets schools and exams at the second try', async ({ page }) => {
  const account = await logIn(page, { like: 'nora', user: { country: 381 } });
  for (const path of ['countries/:id/school-types/', 'countries/:id/exams/'])
    await account.answer({ path, status: 503, times: 1 });
  await page.goto('/');
  await button(page, 'Get started').click();
  await choose(page, 'School');
  await tryAgain(page);
  await choose(page, 'Sixth Form', '12.');
  await tryAgain(page);
  await choose(page, 'A-Levels');
});
