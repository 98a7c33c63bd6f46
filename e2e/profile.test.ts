/*
 * Edits the profile as a user would and watches the PATCH requests that result. In the tests about
 * what is sent, userChanges starts recording once the page is open, so requests from login and
 * loading stay out of the list. Names and class levels are saved when their field is left or
 * confirmed, a role only after a question. Late and refused answers are arranged to show that
 * typed text survives them.
 */
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { button, choose, savedAnswers } from './pages/onboarding.ts';

/** What the app sends to change the user, from now on. */
function userChanges(page: Page): unknown[] {
  const bodies: unknown[] = [];
  // Recording happens on sending, so refused and delayed requests count too. The caller gets the
  // array itself, which keeps growing; a poll on it therefore sees later requests.
  page.on('request', (request) => request.method() === 'PATCH' && bodies.push(request.postDataJSON()));
  return bodies;
}

test('the name is saved on leaving its field, also when that leaves the page', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile');
  const changes = userChanges(page);
  const name = page.getByLabel('First name');
  await name.fill('Mara');
  await name.press('Enter');
  await expect.poll(() => changes).toEqual([{ user: { first_name: 'Mara' } }]);
  await page.getByTestId('profile-settings-button').click();
  await page.getByTestId('profile-settings-back-button').click();
  await name.fill('Lea');
  // Like the phone's back button it leaves the focus where it is
  await page.goBack();
  // The second name must be sent although the field never lost the focus before the page went
  // away.
  await expect.poll(() => changes).toHaveLength(2);
});

test('a late answer leaves the name alone that is being typed, and blanks are no part of it', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile');
  const changes = userChanges(page);
  const name = page.getByLabel('First name');
  // Keeps the traffic for the user back until letGo() is called, which leaves time to type on
  // while the first save is still open.
  const letGo = await hold(page, /\/api\/users\/\d+\/$/);
  await name.fill(' Mar ');
  await name.press('Enter');
  await name.fill('Mara');
  // Starts to listen before the request is let go; an answer that came in between would otherwise
  // be missed.
  const answer = page.waitForResponse(/\/api\/users\/\d+\/$/);
  letGo();
  await answer;
  // The app needs a moment to deal with the answer. Checked at once, the field could still look
  // right and be overwritten just after.
  await page.waitForTimeout(100);
  await expect(name).toHaveValue('Mara');
  await name.fill('   ');
  await name.press('Enter');
  await expect(name).toHaveValue('');
  // " Mar " is sent without its blanks, and three blanks become an empty name. "Mara" was never
  // confirmed, so it is not in the list.
  await expect.poll(() => changes).toEqual(['Mar', ''].map((first_name) => ({ user: { first_name } })));
});

test('a class level stays between 1 and 13, and an emptied one returns unsent', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile');
  const changes = userChanges(page);
  await page.getByRole('button', { name: 'Show more' }).click();
  const classLevel = page.getByLabel('Grade');
  // The rounds build on each other: 14 is cut to 13, the emptied field returns to that 13, and 0
  // is raised to 1. That makes two requests, as the second round changes nothing.
  for (const [typed, shown] of [
    ['14', '13'],
    ['', '13'],
    ['0', '1'],
  ] as const) {
    await classLevel.fill(typed);
    await classLevel.blur();
    await expect(classLevel).toHaveValue(shown);
  }
  await expect.poll(() => changes).toEqual([{ class_level: 13 }, { class_level: 1 }]);
});

test('another role is sent alone once it is confirmed, and leads to the questions that it brings', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile');
  const changes = userChanges(page);
  const role = page.getByTestId('profile-status').getByRole('button');
  // Within this test it takes the place of the imported choose, which answers onboarding
  // questions. It waits for the list to close, since a dialog is tapped next.
  const choose = async (name: string) => {
    await role.click();
    await page.getByTestId('select-modal-option').filter({ hasText: name }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  await choose('Teacher');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(role).toHaveText('School student');
  await choose('University student');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL(/\/onboarding\/user-group$/);
  // The first request recorded is the confirmed role, which shows that "Teacher", cancelled
  // before, sent nothing. Its body must hold the role alone.
  expect(changes[0]).toEqual({ user_group: 1 });
});

test('who moves up a class keeps the subjects so far', async ({ page }) => {
  const account = await logIn(page, { user: { subjects: [2, 10] } });
  await page.goto('/profile');
  await page.getByRole('button', { name: 'Show more' }).click();
  await page.getByRole('button', { name: 'Update details' }).click();
  await choose(page, 'School', 'Gymnasium', '10.');
  // The 2 in the button counts the subjects already chosen, so both were carried over to the new
  // class.
  await button(page, 'Continue (2)').click();
  await expect(page).toHaveURL(/\/profile$/);
  expect(await savedAnswers(account)).toContainEqual({ subjects: [2, 10] });
});

test('a change that the server refuses is not lost without a word', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/profile');
  // Only one change is refused, so the second attempt further down can succeed.
  await account.answer({ path: 'users/:id/', method: 'PATCH', status: 500, times: 1 });
  const name = page.getByLabel('First name');
  await name.fill('Lea');
  await name.blur();
  const alert = page.getByTestId('custom-dialog');
  await expect(alert).toContainText('aren’t saved');
  await alert.getByRole('button').click();
  await expect(name).toHaveValue('Lea');
  // Leaving the field once more tries again
  await name.focus();
  await name.blur();
  // Before the reload the field would show the typed name in any case; afterwards it must come
  // from what was saved.
  await page.reload();
  await expect(name).toHaveValue('Lea');
});
