/*
 * Takes newcomers through signing up by email and, on an imitated iPhone, with Apple, until the
 * welcome page appears. The email form is tested for its password rules, for a refusal after
 * sending, and for going back before and during the request. Each run uses a fresh address or
 * token made from the current time.
 */
import { expect, hold, test } from './journey.ts';
import { phoneCalls, usePhone } from './phone.ts';

test('a newcomer signs up with a password that keeps the rules, and is welcomed', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Sign up for free' }).click();
  // A browser has no such dialog, and nothing happens
  await page.getByRole('button', { name: 'Continue with Google' }).click();
  await page.getByRole('button', { name: 'Sign up with email' }).click();

  const form = page.locator('app-email-signup');
  const password = form.getByLabel('Password', { exact: true });
  const repetition = form.getByLabel('Repeat password');
  const submit = form.getByRole('button', { name: 'Sign up' });
  // Journeys run side by side, and each needs an address of its own
  await form.getByLabel('Email').fill(`lea-${Date.now()}@example.org`);
  await password.fill('abcdefgh');
  // The locator has to match exactly one element, so this also shows that “abcdefgh” meets the
  // other rules.
  await expect(form.getByRole('checkbox', { checked: false })).toHaveText('A number or symbol');
  await expect(submit).toBeDisabled();

  await password.fill('password1');
  await repetition.fill('password2');
  await repetition.blur();
  await expect(form.getByText('The passwords don’t match yet.')).toBeVisible();
  await repetition.fill('password1');
  // “password1” meets the rules in the form, so the button can be pressed; that it is easy to
  // guess is only said after sending. The button then stays disabled until the password changes.
  await submit.click();
  await expect(form.getByText('This password is easy to guess.')).toBeVisible();
  await expect(submit).toBeDisabled();

  await password.fill('flashcards1');
  await repetition.fill('flashcards1');
  await submit.click();
  await expect(page).toHaveURL('/onboarding/welcome');
});

test('who goes back from a sign-up finds the address again, and an account that is being made is not lost', async ({
  page,
}) => {
  await page.goto('/get-started/signup');
  const form = page.locator('app-email-signup');
  const email = `lea-${Date.now()}@example.org`;
  await page.getByRole('button', { name: 'Sign up with email' }).click();
  await form.getByLabel('Email').fill(email);
  await form.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Sign up with email' }).click();
  await expect(form.getByLabel('Email')).toHaveValue(email);

  await form.getByLabel('Password', { exact: true }).fill('flashcards1');
  await form.getByLabel('Repeat password').fill('flashcards1');
  // Keeps the request open so that the person can go back while the account is still being made.
  const letGo = await hold(page, '**/api/users/');
  await form.getByRole('button', { name: 'Sign up' }).click();
  await expect(page.getByText('Loading…')).toBeVisible();
  await page.goBack();
  // The form must be gone before the answer is let through, since the welcome page has to come
  // even without it.
  await expect(form).toHaveCount(0);
  letGo();
  await expect(page).toHaveURL('/onboarding/welcome');
});

test('on an iPhone people sign up with Apple', async ({ page }) => {
  // Set up before the page opens, so that the app finds itself on iOS and the login dialog has its
  // answer ready.
  await usePhone(page, {
    platform: 'ios',
    answers: { 'SocialLogin.login': { provider: 'apple', result: { idToken: `apple-${Date.now()}` } } },
  });
  await page.goto('/get-started/signup');
  await page.getByRole('button', { name: 'Continue with Apple' }).click();
  await expect(page).toHaveURL('/onboarding/welcome');
  // Comparing the whole list also proves that the dialog was asked for once.
  expect(await phoneCalls(page, 'SocialLogin.login')).toEqual([
    { provider: 'apple', options: { scopes: ['email', 'name'] } },
  ]);
});
