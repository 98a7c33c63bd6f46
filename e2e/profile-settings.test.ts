/*
 * Checks the settings page: what a change shows, what it stores on the device and what it sends to
 * the server. Tests that concern the phone call usePhone before the first page load, and
 * phoneCalls then tells what the app asked of the phone. Failures are arranged through
 * account.answer, after which the page has to return to the state the server last accepted.
 * Requests are read from the account's list of calls, which also holds refused ones.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { phoneCalls, usePhone } from './phone.ts';

/**
 * A text given as a string matches anywhere in the option and regardless of case, so a name
 * contained in another would find both.
 */
const option = (page: Page, name: string) => page.getByTestId('select-modal-option').filter({ hasText: name });

test('a theme is stored once another one is chosen, and stays after a reload', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile/settings');
  const theme = page.getByRole('button', { name: 'Appearance' });
  await theme.click();
  await expect(page.getByRole('button', { name: 'Same as device' })).toHaveAttribute('aria-current', 'true');
  await option(page, 'Same as device').click();
  // The list has to be gone before the next tap, as it lies over the page while it moves out.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // Choosing what already applies must write nothing: a missing entry reads as null.
  expect(await page.evaluate(() => localStorage.getItem('colorTheme'))).toBeNull();

  await theme.click();
  await option(page, 'Dark').click();
  await expect(page.locator('body')).toHaveClass(/dark-theme/);
  // After a reload nothing but stored data can bring the dark theme back.
  await page.reload();
  await expect(theme).toContainText('Dark');
  await expect(page.locator('body')).toHaveClass(/dark-theme/);
});

test('another language changes the texts at once, and the account', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/profile/settings');
  await page.getByRole('button', { name: 'App language' }).click();
  await option(page, 'Français').click();
  await expect(page.locator('ion-title').getByText('Réglages')).toBeVisible();
  // Looks at the body rather than the path, so an unrelated change to the user wouldn't disturb
  // the comparison. The list must hold exactly one request, with the language and nothing else.
  const changes = async () =>
    (await account.calls()).filter(({ method, body }) => method === 'PATCH' && /lang/.test(body));
  await expect.poll(async () => (await changes()).map(({ body }) => JSON.parse(body))).toEqual([{ language: 'fr' }]);
});

test('only the red button deletes the account, and then nobody is logged in any more', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile/settings');
  const deletions: string[] = [];
  // Notes a request when it is sent, whatever the answer. The listener is in place before the
  // first dialog opens, so that a deletion by a wrong key or tap would be caught.
  page.on('request', (request) => request.url().endsWith('/delete/') && deletions.push(request.url()));
  const dialog = page.getByTestId('custom-dialog');
  // Opens the dialog and waits until it holds the focus. Without that wait the Tab below could
  // still move the focus on the page behind it.
  const ask = async () => {
    await page.getByTestId('profile-actions-delete-account-button').click();
    await expect(page.locator('ion-popover:focus-within')).toBeVisible();
  };

  await ask();
  await page.keyboard.press('Tab');
  // The first Tab must land on "Cancel", so Enter at this point closes the dialog without
  // deleting.
  await expect(page.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(dialog).toHaveCount(0);
  await ask();
  // The corner of the window lies outside the dialog; a tap there must count as a refusal.
  await page.mouse.click(10, 10);
  await expect(dialog).toHaveCount(0);
  expect(deletions).toEqual([]);

  await ask();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(dialog).toContainText('Your account has been deleted.');
  // Exactly one deletion after three dialogs: the first two, which were dismissed, sent nothing.
  expect(deletions).toHaveLength(1);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL(/\/get-started$/);
  // A direct visit to the profile must be turned away too, which shows that the login itself is
  // gone and not merely the page.
  await page.goto('/profile');
  await expect(page).toHaveURL(/\/get-started$/);
});

test('a deletion that fails leaves the user logged in', async ({ page }) => {
  const account = await logIn(page);
  await account.answer({ path: 'users/:id/delete/', status: 500 });
  await page.goto('/profile/settings');
  await page.getByTestId('profile-actions-delete-account-button').click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await page.getByTestId('custom-dialog').filter({ hasText: 'wasn’t deleted' }).getByRole('button').click();
  await expect(page).toHaveURL(/\/profile\/settings$/);
  // The address alone could be left over from a session already ended; a reload makes the app
  // prove that the login still holds.
  await page.reload();
  await expect(page).toHaveURL(/\/profile\/settings$/);
});

test('somebody who came with another account is signed out there first', async ({ page }) => {
  await usePhone(page);
  await logIn(page);
  await page.goto('/profile/settings');
  // The inner quotes belong to the value, which is stored as JSON. The app has to turn
  // "google-oauth2" into the name "google" that the phone's plugin is called with.
  await page.evaluate(() => localStorage.setItem('social_login_provider', '"google-oauth2"'));
  await page.getByTestId('profile-actions-logout-button').click();
  await expect(page).toHaveURL(/\/get-started$/);
  expect(await phoneCalls(page, 'SocialLogin.logout')).toEqual([{ provider: 'google' }]);
});

// A refusal can come at two points: when the app looks up the permission, or when it asks for it.
// Each pair makes a test of its own, and the outcome must be the same.
for (const [method, receive] of [
  ['checkPermissions', 'denied'],
  ['requestPermissions', 'prompt-with-rationale'],
] as const)
  test(`notifications that the phone refuses as "${receive}" go off again, with the way to allow them`, async ({
    page,
  }) => {
    await usePhone(page, { answers: { [`PushNotifications.${method}`]: { receive } } });
    await logIn(page);
    await page.goto('/profile/settings');
    const notifications = page.getByRole('checkbox', { name: 'Notifications' });
    await notifications.check();
    await page.getByTestId('custom-dialog-close').click();
    await expect(notifications).not.toBeChecked();
    // Local storage holds strings, hence 'false' in quotes; a missing entry would read as null and
    // fail here.
    expect(await page.evaluate(() => localStorage.getItem('has_user_declined_notifications'))).toBe('false');
  });

test('study reminders ask for notifications first, and keep only what the server has taken', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page, { user: { notification_time_slot: '18:00' } });
  await page.goto('/profile/settings');
  const reminders = page.getByRole('checkbox', { name: 'Remind me to study' });
  // Lists attempts rather than successes: a change that the server refuses is in it as well. The
  // lengths and indexes below count on that.
  const saved = async () =>
    (await account.calls()).filter(({ method }) => method === 'PATCH').map(({ body }) => JSON.parse(body));

  await reminders.click();
  await page.getByRole('button', { name: 'Not now' }).click();
  await expect(page.getByTestId('custom-dialog')).toHaveCount(0);
  await expect(reminders).not.toBeChecked();
  // Declining must leave the server alone; the switch goes back without a request.
  expect(await saved()).toEqual([]);

  await account.answer({ path: 'users/:id/', method: 'PATCH', status: 500, times: 1 });
  await reminders.click();
  await page.getByRole('button', { name: 'Turn on' }).click();
  // The refused attempt is counted, so one entry is there although the switch returns to off.
  await expect.poll(saved).toHaveLength(1);
  await expect(reminders).not.toBeChecked();

  // Now that notifications are allowed, the tap takes effect without another question.
  await reminders.click();
  await expect(page.getByRole('button', { name: 'Every day at' })).toContainText('6:00');
  await expect(reminders).toBeChecked();
  // Index 1 is the second attempt, the one that was accepted. It carries only the switch, not the
  // time.
  expect((await saved())[1]).toEqual({ settings: { learning_plan_enabled: true } });
});

test('study reminders lead to the settings of a phone that has refused notifications', async ({ page }) => {
  await usePhone(page, { answers: { 'PushNotifications.checkPermissions': { receive: 'denied' } } });
  await logIn(page);
  await page.goto('/profile/settings');
  const reminders = page.getByRole('checkbox', { name: 'Remind me to study' });
  await reminders.click();
  await page.getByRole('button', { name: 'Turn on' }).click();
  await expect(page.getByText('Notifications are off')).toBeVisible();
  // The hint has to replace the question before it, not lie on top of it.
  await expect(page.getByTestId('custom-dialog')).toHaveCount(1);
  await page.getByRole('button', { name: 'Open settings' }).click();
  await expect.poll(() => phoneCalls(page, 'NativeSettings.openAndroid')).toHaveLength(1);
  await expect(reminders).not.toBeChecked();
});

test('the first visit saves a time for reminders; one that the server refuses is taken back', async ({ page }) => {
  const account = await logIn(page, {
    user: { notification_time_slot: null, settings: { learning_plan_enabled: true } },
  });
  // Sets the time before the page loads, so that the app reads 09:52:10 on its first visit. The
  // saved time must be 10:00, the next full hour here.
  await page.clock.install({ time: '2026-07-01T09:52:10' });
  await page.goto('/profile/settings');
  const saved = async () =>
    (await account.calls()).filter(({ method }) => method === 'PATCH').map(({ body }) => JSON.parse(body));
  await expect.poll(saved).toEqual([{ notification_time_slot: '10:00' }]);

  await account.answer({ path: 'users/:id/', method: 'PATCH', status: 500, times: 1 });
  const time = page.getByRole('button', { name: 'Every day at' });
  await time.click();
  // The first column holds the hours. Moving it from 10 to 11 leaves the minutes alone, which
  // gives 11:00.
  await page.locator('ion-picker-column').first().getByRole('button', { name: '11', exact: true }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect.poll(saved).toHaveLength(2);
  expect((await saved())[1]).toEqual({ notification_time_slot: '11:00' });
  // The attempt with 11:00 was sent but refused, so the button must show 10:00 again, the last
  // time that was accepted.
  await expect(time).toContainText('10:00');
});

test('downloads with mobile data are allowed on this device at once, and by a tap on the text, too', async ({
  page,
}) => {
  const account = await logIn(page);
  // With changes to the user refused, the switch can stay on after the reload only if it is kept
  // on the device.
  await account.answer({ path: 'users/:id/', method: 'PATCH', status: 500 });
  await page.goto('/profile/settings');
  await page.getByText('Download with mobile data').click();
  await expect(page.getByRole('checkbox', { name: 'Download with mobile data' })).toBeChecked();
  await page.reload();
  await expect(page.getByRole('checkbox', { name: 'Download with mobile data' })).toBeChecked();
});
