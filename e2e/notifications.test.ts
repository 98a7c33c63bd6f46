/*
 * Flips the notification switch in the settings of an emulated phone and checks what follows on
 * both sides: the calls that reach the phone's plugins and the device requests that reach the
 * backend. The phone is set up before the login in both tests. Requests leave in the background,
 * so the backend side is polled through deviceChanges, which reads the account's calls afresh at
 * each try.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn, type Account } from './log-in.ts';
import { emitOnPhone, phoneCalls, setConnection, usePhone } from './phone.ts';

const notifications = (page: Page) => page.getByRole('checkbox', { name: 'Notifications' });

/** What the backend was asked to change about the phone. */
async function deviceChanges(account: Account): Promise<string[]> {
  // Method and body are joined without a separator, so a request without a body reads just
  // "DELETE". Reads are left out because they change nothing.
  return (await account.calls())
    .filter(({ method, path }) => path.startsWith('devices/') && method !== 'GET')
    .map(({ method, body }) => method + body);
}

test('notifications are on after a restart, and end with the logout', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page);
  await page.goto('/profile/settings');
  await notifications(page).check();
  const registration = 'POST{"registration_id":"phone-mode","type":"android"}';
  await expect.poll(() => deviceChanges(account)).toEqual([registration]);
  await page.reload();
  await expect(notifications(page)).toBeChecked();

  // The tap below is emitted once a registration with the phone is on record, so it does not run
  // ahead of the app's start.
  await expect.poll(() => phoneCalls(page, 'PushNotifications.register')).toHaveLength(1);
  const notification = { title: 'Biology', body: '20 cards are due', data: { notification_name: 'due_cards' } };
  await emitOnPhone(page, 'PushNotifications.pushNotificationActionPerformed', { notification });
  const click = {
    notificationName: 'due_cards',
    notificationTitle: 'Biology',
    notificationMessage: '20 cards are due',
  };
  await expect
    .poll(() => phoneCalls(page, 'FirebaseAnalytics.logEvent'))
    .toContainEqual({ name: 'm_notification_click', params: expect.objectContaining(click) });

  await page.getByTestId('profile-actions-logout-button').click();
  // The full list is compared: a second registration after the reload would fail here, just like a
  // missing DELETE.
  await expect.poll(() => deviceChanges(account)).toEqual([registration, 'DELETE']);
});

test('notifications that are switched off without a connection stay off, and end once it is back', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page);
  await page.goto('/profile/settings');
  await notifications(page).check();
  await expect.poll(() => deviceChanges(account)).toHaveLength(1);

  // Aborting the requests as well as reporting no connection makes sure that no DELETE gets
  // through early. Both are undone below before it is expected.
  await page.route('**/devices/**', (route) => route.abort());
  await setConnection(page, 'none');
  await notifications(page).uncheck();
  // Leaving and reopening the settings shows that the switch kept its state beyond the click.
  await page.getByTestId('profile-settings-back-button').click();
  await page.getByTestId('profile-settings-button').click();
  await expect(notifications(page)).not.toBeChecked();

  await page.unroute('**/devices/**');
  await setConnection(page, 'wifi');
  await expect.poll(() => deviceChanges(account)).toContain('DELETE');
});
