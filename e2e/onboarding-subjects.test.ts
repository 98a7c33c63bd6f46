/*
 * Goes through the onboarding with detours: changed answers, refused requests, searches and the
 * browser's back button. The pages show whether a step can be left or repeated, and savedAnswers
 * shows what was sent to the user's record, in order. The country given at the login decides which
 * questions come up, so the expected ids belong to that country.
 */
import { logIn } from './log-in.ts';
import { expect, test } from './journey.ts';
import { button, choose, option, savedAnswers, step } from './pages/onboarding.ts';

test('who changes an answer or loses the connection can go on, and no subject stays that was taken back', async ({
  page,
}) => {
  const account = await logIn(page, { like: 'nora', user: { country: 382 } });
  const closeAlert = () => page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await page.goto('/');
  await button(page, 'Get started').click();
  await choose(page, 'School', 'High School', '10.', 'None of these', 'AP');
  // The first Continue fails on this list and raises an alert. The step stays open, so the same
  // button works the second time.
  await account.answer({ path: 'countries/:id/subjects/', status: 503, times: 1 });
  await button(page, 'Continue').click();
  await closeAlert();
  await button(page, 'Continue').click();

  await choose(page, 'AP Biology', 'AP Calculus');
  await button(page, /Continue.*2/).click();
  await expect(page.getByText('Those were your AP exams.')).toBeVisible();
  await page.goBack();
  // The earlier choice is still selected after going back, so tapping AP Biology takes it away.
  // With AP Psychology added, [201, 202] turns into [202, 204].
  await choose(page, 'AP Biology', 'AP Psychology');
  await button(page, /Continue.*2/).click();
  await button(page, 'Continue').click();

  // These are selected beforehand, and the taps remove them. Biology stays, and with History the
  // button counts 2; the AP subjects are not part of that number.
  await choose(page, 'Chemistry', 'English', 'Mathematics', 'Physics');
  // With the blank that keyboards put after a word
  await step(page).getByPlaceholder('Search subjects').fill('STORY ');
  await expect(option(page, 'Biology')).toBeHidden();
  await choose(page, 'History');
  // Biology was hidden by the search, and now there are at least two options again, with History
  // in second place.
  await expect(step(page).getByRole('option').nth(1)).toHaveAccessibleName('History');
  await button(page, /Continue.*2/).click();
  await choose(page, 'Yes');

  await account.answer({ path: 'users/:id/', method: 'PATCH', status: 503, times: 1 });
  await button(page, 'Continue').click();
  await closeAlert();
  await button(page, 'Continue').click();
  await expect(page).toHaveURL('/tabs/library');
  // The first three saves, up to the class level, are skipped. In the last list 2 and 10 are
  // Biology and History, while 202 and 204 are carried over from the AP step; 201 must not come
  // back. The completion appears twice because the refused request is recorded as well.
  expect((await savedAnswers(account)).slice(3)).toEqual([
    { exams: [1] },
    { subjects: [201, 202] },
    { subjects: [202, 204] },
    { subjects: [2, 10, 202, 204] },
    { onboarding_completed: true },
    { onboarding_completed: true },
  ]);
});

test('a student in Germany finds university, course and field, also when they are not listed', async ({ page }) => {
  const account = await logIn(page, { like: 'nora', user: { country: 227 } });
  await page.goto('/');
  await button(page, 'Get started').click();
  await choose(page, 'University');

  // They come 50 at a time
  const universities = step(page).getByRole('option');
  await expect(universities).toHaveCount(50);
  // Reaching the end of the first 50 must not block the way to the option for unlisted
  // universities.
  await universities.last().scrollIntoViewIfNeeded();
  await option(page, 'My university isn’t listed').scrollIntoViewIfNeeded();
  // By another name that it has
  await step(page).getByPlaceholder('Search universities').fill('lmum');
  await expect(universities).toHaveText(['Ludwig-Maximilians-Universität München', 'My university isn’t listed']);
  await step(page).getByPlaceholder('Search universities').fill('freie');
  await choose(page, 'Freie Universität Berlin', 'Bachelor’s');
  await expect(option(page, 'Computer Science')).toBeVisible();
  await expect(option(page, 'Law')).toBeHidden();
  // A major that is not listed leads on to the fields, so the answer is saved as a subject and not
  // as a course.
  await choose(page, 'My major isn’t listed', 'Psychology');
  await button(page, 'Continue').click();
  await expect(page.getByText('You’re all set')).toBeVisible();
  expect((await savedAnswers(account)).slice(1, -1)).toEqual([
    { university: 227000 },
    { degree: 2 },
    { subjects: [101] },
  ]);
});

test('the back button of the browser leads through the questions and never out of them', async ({ page }) => {
  await logIn(page, { like: 'nora', user: { country: 382 } });
  await page.goto('/');
  await button(page, 'Get started').click();
  await choose(page, 'School', 'High School');
  await expect(option(page, '10.')).toBeVisible();
  // Three steps back lead from the class level to the welcome page. The fourth has nowhere further
  // to go and must stay there.
  for (const id of ['school-type', 'user-group', 'welcome', 'welcome']) {
    await page.goBack();
    await expect(page).toHaveURL(`/onboarding/${id}`);
  }
  // The questions have to work again after all that going back.
  await button(page, 'Get started').click();
  await choose(page, 'School', 'High School');
});
