/*
 * Looks at what leaves the app for outside services, from two sides: on a phone by the calls its
 * plugins receive, in the browser by the requests of the page. Both open the problem report from
 * the settings to have something to tell.
 */
import { logIn } from './log-in.ts';
import { expect, test } from './journey.ts';
import { phoneCalls, usePhone } from './phone.ts';

test('a phone tells its outside services who uses the app, what they do and where', async ({ page }) => {
  await usePhone(page, { platform: 'ios' });
  const account = await logIn(page);
  await page.goto('/profile/settings');
  await page.getByRole('button', { name: 'Report a problem' }).click();

  // Polled, as the calls come some time after the click. Exactly one is expected, with the id as
  // text.
  await expect.poll(() => phoneCalls(page, 'FirebaseAnalytics.setUserId')).toEqual([{ userId: String(account.id) }]);
  await expect.poll(() => phoneCalls(page, 'SingularPlugin.setCustomUserId')).toEqual([{ userId: String(account.id) }]);
  await expect
    .poll(() => phoneCalls(page, 'FirebaseAnalytics.setCurrentScreen'))
    .toContainEqual({ screenName: 'ReportIssue' });
  expect(await phoneCalls(page, 'FirebaseAnalytics.logEvent')).toContainEqual({
    name: 'm_feedback_issue_report_open',
    params: expect.objectContaining({ device: 'phone', platform: 'iOS' }),
  });
});

test('without keys nothing is loaded from outside', async ({ page }) => {
  const outside: string[] = [];
  // Listens before the login, so that requests of the very first page load are caught too.
  page.on('request', (request) => new URL(request.url()).hostname === 'localhost' || outside.push(request.url()));
  await logIn(page);
  await page.goto('/profile/settings');
  await page.getByRole('button', { name: 'Report a problem' }).click();
  // The focused field shows that the report is open before the list is judged.
  await expect(page.getByRole('textbox')).toBeFocused();
  expect(outside).toEqual([]);
});
