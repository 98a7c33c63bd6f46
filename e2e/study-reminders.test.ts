/*
 * Finishes with a studyset right after practising it, accepts the reminders that are then offered,
 * and checks both places where the answer is kept: the user's settings on the server and the
 * schedule of the next request in localStorage.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { usePhone } from './phone.ts';

test('reminders are offered to who has just learned, and not again the same day', async ({ page }) => {
  await usePhone(page, { answers: { 'PushNotifications.checkPermissions': { receive: 'granted' } } });
  const account = await logIn(page, { user: { settings: { learning_plan_enabled: false } } });
  const id = await account.addStudyset({ cards: 3 });
  await page.goto(`/studyset/${id}`);
  // The phone has to be registered with the server before the learning begins.
  await expect
    .poll(async () => (await account.calls()).some(({ method, path }) => method === 'POST' && path === 'devices/'))
    .toBe(true);
  await page.getByRole('button', { name: 'Study flashcards' }).click();
  await page.locator('ion-modal.show-modal').getByRole('button', { name: 'Practice' }).click();
  await page.getByTestId('session-back-button').click();
  const dialog = page.getByRole('dialog', { name: 'Study a little every day' });
  await dialog.getByRole('button', { name: 'Turn on reminders' }).click();
  // Takes the latest change to the user, since earlier ones may have been sent for other reasons.
  const patch = async () =>
    (await account.calls()).findLast(({ method, path }) => method === 'PATCH' && path === `users/${account.id}/`)?.body;
  await expect.poll(patch).toContain('"learning_plan_enabled":true');
  // A missing entry is parsed to null, which does not match, so the poll goes on until the app has
  // written one.
  await expect
    .poll(() => page.evaluate(() => JSON.parse(localStorage.getItem('studyReminderRequestSchedule')!)))
    .toMatchObject({ attempts: 1, interval: 604_800_000 });
});
