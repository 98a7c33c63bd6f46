import { type Account, logIn } from './log-in.ts';
import { expect, test } from './journey.ts';
import { Onboarding, savedAnswers } from './pages/onboarding.ts';

test('a pupil in the United States ends up with the right subjects and a filled library', async ({ page }) => {
  const account = await logIn(page, { like: 'nora', user: { country: 382 } });
  const onboarding = new Onboarding(page);
  await page.goto('/');
  await onboarding.step.getByRole('button', { name: 'Get started' }).click();
  await onboarding.choose('School', 'High School', '10.');

  // "None of these" and the exams exclude each other, in any order
  await onboarding.choose('None of these', 'AP', 'SAT', 'None of these');
  await expect(onboarding.continueButton).toHaveText('Continue (1)');
  await onboarding.choose('AP');
  await expect(onboarding.option('None of these')).toHaveAttribute('aria-selected', 'false');
  await account.answer({ path: 'countries/:id/subjects/', status: 503, times: 1 });
  await onboarding.continue();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await onboarding.continue();

  await onboarding.choose('AP Biology', 'AP Calculus');
  await onboarding.continue();
  await expect(onboarding.step.getByRole('heading', { name: 'Almost there' })).toBeVisible();
  await onboarding.back();
  await expect(onboarding.continueButton).toHaveText('Continue (2)');
  await onboarding.choose('AP Biology', 'AP Psychology');
  await onboarding.continue();
  await onboarding.continue();

  // The subjects that most have are chosen already
  await expect(onboarding.continueButton).toHaveText('Continue (5)');
  await onboarding.choose('Chemistry', 'English', 'Mathematics', 'Physics');
  await onboarding.step.getByPlaceholder('Search subjects').fill('STORY');
  await expect(onboarding.option('Biology')).toBeHidden();
  await onboarding.choose('History');
  await expect(onboarding.step.getByRole('option').nth(1)).toHaveAccessibleName('History');
  await onboarding.continue();

  await onboarding.choose('Yes');
  await account.answer({ path: 'users/:id/', method: 'PATCH', status: 503, times: 1 });
  await onboarding.continue();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await onboarding.continue();
  await expect(page).toHaveURL('/tabs/library');
  expect(await savedAnswers(account)).toEqual([
    { country: 382, user_group: 2 },
    { school_type: 10 },
    { class_level: 10 },
    { exams: [1] },
    { subjects: [201, 202] },
    { subjects: [202, 204] },
    { subjects: [2, 10, 202, 204] },
    { onboarding_completed: true },
    { onboarding_completed: true },
  ]);
  expect((await favoured(account)).length).toBeGreaterThan(0);
  await page.reload();
  await expect(page).toHaveURL('/tabs/library');
});

test('a student in Germany finds university, course and field, also when they are not listed', async ({ page }) => {
  const account = await logIn(page, { like: 'nora', user: { country: 227 } });
  const onboarding = new Onboarding(page);
  await page.goto('/');
  await onboarding.step.getByRole('button', { name: 'Get started' }).click();
  await onboarding.choose('University');

  // They come 50 at a time
  const other = onboarding.option('My university isn’t listed');
  await expect(onboarding.step.getByRole('option')).toHaveCount(50);
  await onboarding.step.getByRole('option').last().scrollIntoViewIfNeeded();
  await other.scrollIntoViewIfNeeded();
  // By another name that it has
  await onboarding.step.getByPlaceholder('Search universities').fill('lmum');
  await expect(onboarding.step.getByRole('option')).toHaveCount(2);
  await onboarding.back();
  await onboarding.choose('University', 'Freie Universität Berlin', 'Bachelor’s');
  await expect(onboarding.option('Law')).toBeHidden();
  await onboarding.choose('My major isn’t listed', 'Psychology');
  await onboarding.continue();
  await expect(onboarding.step.getByRole('heading', { name: 'all set' })).toBeVisible();
  const group = { country: 227, user_group: 1 };
  expect(await savedAnswers(account)).toEqual([
    group,
    group,
    { university: 227000 },
    { degree: 2 },
    { subjects: [101] },
    { study_start_year: expect.any(Number) },
  ]);
});

async function favoured(account: Account): Promise<number[]> {
  const call = (await account.calls()).find(({ path }) => path === 'studysets/auto-favorize-sets/');
  return JSON.parse(call?.body ?? '{}').studyset_ids;
}

test('the back button of the browser leads through the questions and never out of them', async ({ page }) => {
  await logIn(page, { like: 'nora', user: { country: 382 } });
  const onboarding = new Onboarding(page);
  await page.goto('/');
  await onboarding.step.getByRole('button', { name: 'Get started' }).click();
  await onboarding.choose('School', 'High School');
  await expect(onboarding.option('10.')).toBeVisible();
  for (const step of ['school-type', 'user-group', 'welcome', 'welcome']) {
    await page.goBack();
    await expect(page).toHaveURL(`/onboarding/${step}`);
  }
  await onboarding.step.getByRole('button', { name: 'Get started' }).click();
  await onboarding.choose('School', 'High School');
});
