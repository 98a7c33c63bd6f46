/*
 * Walks through the onboarding as different people: pupils and students from several countries,
 * someone who changes school later, and an iPhone in the browser and in the app. The tests answer
 * on the open step, then compare the saved answers, the address and, for the app, the calls to the
 * phone. Several answers are preselected, so a tap can also take one away. Where timing matters,
 * requests are held or failed until the test lets them through.
 */
import { devices, type Page } from '@playwright/test';
import { type Account, logIn } from './log-in.ts';
import { expect, hold, test } from './journey.ts';
import { button, option, savedAnswers, step } from './pages/onboarding.ts';
import { phoneCalls, usePhone } from './phone.ts';

test('a high-school pupil in the United States finds a library filled by their answers', async ({ page }) => {
  const account = await logIn(page, { like: 'nora', user: { country: null } });
  await page.goto('/');
  await button(page, 'Get started').click();
  // The user has no country yet, but one is already suggested. It is saved as 382 together with
  // the first answer.
  await expect(button(page, 'United States')).toBeVisible();
  await option(page, 'School').click();
  await option(page, 'High School').click();
  await option(page, '11.').click();

  // Looked up anew at each use, so the same locator serves the exams and later the subjects.
  const chosen = step(page).locator('[role=option][aria-selected=true]');
  await option(page, 'AP').click();
  // "None of these" and an exam exclude each other, in both directions: the later tap wins.
  await option(page, 'None of these').click();
  await expect(chosen).toHaveText('None of these');
  await option(page, 'AP').click();
  await expect(chosen).toHaveText('AP');
  await button(page, 'Continue').click();

  await option(page, 'AP Biology').click();
  await option(page, 'AP Calculus').click();
  await button(page, /Continue.*2/).click();
  await expect(page.getByText('Those were your AP exams.')).toBeVisible();
  await button(page, 'Continue').click();

  await expect(chosen).toHaveText(['Biology', 'Chemistry', 'English', 'Mathematics', 'Physics']);
  await page.getByPlaceholder('Search subjects').fill('hist');
  await option(page, 'History').click();
  // Five subjects are preselected, and History makes six. The two AP subjects are not counted
  // here.
  await button(page, /Continue.*6/).click();
  await option(page, 'Yes').click();

  await expect(step(page).getByRole('listitem')).toHaveText([/Flashcards/, /Explanations/, /Textbook solutions/]);
  await button(page, 'Continue').click();
  await expect(page).toHaveURL('/tabs/library');

  const answers = await savedAnswers(account);
  expect(answers.slice(0, -2)).toEqual([
    { country: 382, user_group: 2 },
    { school_type: 10 },
    { class_level: 11 },
    { exams: [1] },
    { subjects: [201, 202] },
  ]);
  const { subjects } = answers.at(-2) as { subjects: number[] };
  // The first six are compared without regard to their order. The comparator is needed because a
  // plain sort compares as text and would put 10 before 2. The AP subjects 201 and 202 follow at
  // the end.
  expect(subjects.slice(0, 6).toSorted((a, b) => a - b)).toEqual([1, 2, 3, 4, 5, 10]);
  expect(subjects.slice(6)).toEqual([201, 202]);
  expect(answers.at(-1)).toEqual({ onboarding_completed: true });
  const recommended = (await account.calls()).find(({ path }) => path === 'studysets/auto-favorize-sets/');
  expect(JSON.parse(recommended!.body).studyset_ids).toHaveLength(3);

  await page.reload();
  // The address is already right just after the reload, so it is checked once the tabs are up; a
  // redirect to the onboarding would otherwise go unnoticed.
  await expect(page.getByRole('tab').first()).toBeVisible();
  await expect(page).toHaveURL('/tabs/library');
});

test('a student in the United Kingdom turns the wheel to the year in which they began', async ({ page }) => {
  const account = await logIn(page, { like: 'nora', user: { country: 381 } });
  await page.goto('/');
  await button(page, 'Get started').click();
  await option(page, 'University').click();
  await option(page, 'University of Leeds').click();
  await option(page, 'Master’s').click();
  await option(page, 'Psychology').click();

  // The years depend on the clock: in 2030 the wheel would start at 2026, and 2028 would be tapped
  // and saved.
  const year = new Date().getFullYear();
  const chosen = step(page).locator('[role=option][aria-selected=true]');
  await expect(chosen).toHaveText(String(year - 4));
  await option(page, String(year - 2)).click();
  await expect(chosen).toHaveText(String(year - 2));
  await button(page, 'Continue').click();
  await expect(page.getByText('You’re all set')).toBeVisible();
  await expect.poll(() => savedAnswers(account)).toContainEqual({ study_start_year: year - 2 });
});

test('whose countries do not load at first can still choose one', async ({ page }) => {
  const account = await logIn(page, { like: 'nora' });
  let isDown = true;
  // The handler reads the flag at each request, so the test can bring the countries back without a
  // new route. Until then School cannot be answered, and a dialog asks for the country.
  await page.route('**/countries/', (route) => (isDown ? route.fulfill({ status: 503 }) : route.fallback()));
  await page.goto('/');
  await button(page, 'Get started').click();
  await option(page, 'School').click();
  const dialog = page.getByRole('dialog', { name: 'Choose your country first.' });
  await dialog.waitFor();
  // Switched while the dialog is still open, so that a request started by its OK button already
  // succeeds.
  isDown = false;
  await dialog.getByRole('button', { name: 'OK' }).click();

  await button(page, 'Search countries').click();
  await page.getByPlaceholder('Search countries').fill('KING');
  await page.getByRole('button', { name: 'United Kingdom' }).click();
  await option(page, 'School').click();
  await option(page, 'Sixth Form').click();
  await expect(option(page, '12.')).toBeVisible();
  // The list is compared in full: the tap on School that ended in the dialog must not have saved
  // anything.
  await expect.poll(() => savedAnswers(account)).toEqual([{ country: 381, user_group: 2 }, { school_type: 8 }]);
});

test('a second tap while the next step is on its way does not answer that step', async ({ page }) => {
  await logIn(page, { like: 'nora', user: { country: 382 } });
  await page.goto('/');
  await button(page, 'Get started').click();
  await expect(button(page, 'United States')).toBeVisible();
  // Holding the scripts keeps the next step from opening, which leaves time for a second tap.
  const letGo = await hold(page, /\.js/);
  // Measured before the first tap, because the second one goes to a point on the screen. A click
  // on the option itself would wait for it and follow it.
  const { x, y } = (await option(page, 'School').boundingBox())!;
  await option(page, 'School').click();
  // Later than a double tap, which the tiles themselves take as one
  await page.waitForTimeout(300);
  await page.mouse.click(x + 50, y + 20);
  letGo();
  // Had the second tap counted as an answer, this question would already be passed.
  await expect(option(page, 'High School')).toBeVisible();
});

test('who changes their school can stop at any question, and comes back to the profile', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile');
  // Starts on the profile and stops one question deep, at the school types. Each of the three ways
  // out below therefore has to end on the profile before it is called again.
  const changeSchool = async () => {
    await page.getByRole('button', { name: 'Show more' }).click();
    await page.getByTestId('profile-update-profile-button').click();
    await option(page, 'School').click();
    await expect(option(page, 'Gymnasium')).toBeVisible();
  };
  await changeSchool();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL('/profile');

  await changeSchool();
  // The first Back returns to the previous question, the second leaves the questions.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(option(page, 'University')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/profile');

  await changeSchool();
  await option(page, 'Other').click();
  await button(page, /Continue/).click();
  await expect(page).toHaveURL('/profile');
});

/**
 * Ends with the tap that leaves the subjects and does not wait for what follows, as that differs:
 * tracking in a browser, notifications in the app. It opens the page itself, so a phone has to be
 * set up before the call.
 */
async function answerAsGermanPupil(page: Page): Promise<Account> {
  const account = await logIn(page, { like: 'nora', user: { country: 227 } });
  await page.goto('/');
  await button(page, 'Get started').click();
  await option(page, 'School').click();
  // One state is preselected, and the button with its name opens the choice. Hessen is later
  // expected as state 22706, saved in one body with the school type.
  await button(page, 'Baden-Württemberg').click();
  await page.getByRole('button', { name: 'Hessen' }).click();
  await option(page, 'Gymnasium').click();
  await option(page, '10.').click();
  await button(page, /Continue/).click();
  return account;
}

test.describe('on an iPhone', () => {
  test.use({ userAgent: devices['iPhone 15'].userAgent });

  test('a browser passes over the question for notifications in both directions', async ({ page }) => {
    await answerAsGermanPupil(page);
    await expect(page.getByText('Is tracking okay with you?')).toBeVisible();
    // Back from tracking lands on the subjects, not on the notifications that were skipped on the
    // way there.
    await page.goBack();
    await expect(page.getByText('What are your subjects?')).toBeVisible();
    await button(page, /Continue/).click();
    await button(page, 'Not now').click();
    await expect(page.getByText('You’re all set')).toBeVisible();
  });

  test('the app lets the phone ask for both permissions', async ({ page }) => {
    await usePhone(page, { platform: 'ios' });
    const account = await answerAsGermanPupil(page);
    await button(page, 'Turn on notifications').click();
    await expect(page.getByText('Is tracking okay with you?')).toBeVisible();
    // One tap on the app's own button must lead to exactly one question by the phone. The device
    // then has to reach the backend.
    expect(await phoneCalls(page, 'PushNotifications.requestPermissions')).toHaveLength(1);
    await expect
      .poll(async () => (await account.calls()).map(({ method, path }) => `${method} ${path}`))
      .toContain('POST devices/');
    await button(page, 'Continue').click();
    await expect(page.getByText('You’re all set')).toBeVisible();
    expect(await phoneCalls(page, 'AdvertisingId.requestTracking')).toHaveLength(1);
    // Storage holds text, so the id of the account is compared as a string.
    const attributedUser = page.evaluate(() => localStorage.getItem('att_singular_event_sent_for_user_with_id'));
    expect(await attributedUser).toBe(String(account.id));
    await expect.poll(() => savedAnswers(account)).toContainEqual({ state: 22706, school_type: 1 });
  });
});
