import type { Route } from '@playwright/test';
import { expect, test } from './journey.ts';
import { Account } from './log-in.ts';
import { pressBack, usePhone } from './phone.ts';

test('somebody who is known lands on the feed, in their own language', async ({ page }) => {
  const { email, password } = await Account.create(page, { user: { language: 'fr' } });
  await page.goto('/profile');
  await expect(page).toHaveURL('/get-started');
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByRole('button', { name: 'Log in with email' }).click();

  const form = page.locator('app-email-login');
  await form.getByLabel('Email').fill(email);
  // Else password managers offer to make up a new one
  await expect(form.getByLabel('Password', { exact: true })).toHaveAttribute('autocomplete', 'current-password');
  await form.getByLabel('Password', { exact: true }).fill('wrong');
  await form.getByRole('button', { name: 'Log in' }).click();
  await expect(page.getByText('Email and password don’t match.')).toBeVisible();
  await expect(page.getByText('Loading…')).toHaveCount(0);
  await page.getByRole('button', { name: 'OK' }).click();
  // Until it is gone it keeps the focus
  await expect(page.locator('ion-popover')).toHaveCount(0);

  await form.getByLabel('Password', { exact: true }).fill(password);
  await form.getByLabel('Password', { exact: true }).press('Enter');
  await expect(page).toHaveURL('/tabs/feed');
  await expect(page.locator('html')).toHaveAttribute('lang', 'fr');
});

test('a login says so when it gets no answer, or the page of a hotel in its place', async ({ page }) => {
  await page.goto('/get-started');
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByRole('button', { name: 'Log in with email' }).click();
  const form = page.locator('app-email-login');
  await form.getByLabel('Email').fill('lea@example.org');
  await form.getByLabel('Password', { exact: true }).fill('flashcards1');
  const answers: ((route: Route) => Promise<void>)[] = [
    (route) => route.abort(),
    (route) => route.fulfill({ contentType: 'text/html', body: '<h1>Welcome to our Wi-Fi</h1>' }),
  ];
  for (const answer of answers) {
    await page.route('**/api-token-auth/', answer, { times: 1 });
    await form.getByRole('button', { name: 'Log in' }).click();
    await page.getByTestId('custom-dialog').getByRole('button', { name: 'OK' }).click();
    await expect(page.locator('ion-popover')).toHaveCount(0);
  }
});

test('the way back from the e-mail screens leads to the choice before them, also with the phone’s button', async ({
  page,
}) => {
  await usePhone(page);
  await page.goto('/');
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByRole('button', { name: 'Log in with email' }).click();
  await page.locator('app-email-login').getByRole('button', { name: 'Back' }).dblclick();
  await page.getByRole('button', { name: 'Log in with email' }).click();
  await expect(page.locator('app-email-login').getByLabel('Email')).toBeVisible();
  await pressBack(page);
  await expect(page).toHaveURL('/get-started/login');
  // A press while the page is still leaving counts for that one
  await expect(page.locator('app-email-login')).toHaveCount(0);
  await pressBack(page);
  await expect(page).toHaveURL('/get-started');
});

test('the language of the first screen can be chosen', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'English (US)' }).click();
  await page.getByRole('button', { name: 'Türkçe' }).click();
  await expect(page.getByRole('heading')).toHaveText('Bugün anla, yarın hatırla');
  await page.reload();
  await expect(page.getByRole('button', { name: 'Türkçe' })).toBeVisible();
});
