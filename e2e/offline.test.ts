/*
 * Cuts an emulated phone off from the network and checks what its own database and pages still
 * hold after a reload, which stands in for a crash. The tests wait for the library on the phone
 * before they go offline or log out, since there is nothing to keep or to clear before that. Table
 * counts show what is stored, and the pages show that the app reads it again.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { countOnPhone, goOffline, queryPhone, usePhone, waitForLibraryOnPhone } from './phone.ts';

test('a phone without a connection knows whose it is, and what they have changed, also after a crash', async ({
  page,
}) => {
  await usePhone(page);
  await logIn(page);
  await page.goto('/profile/settings');
  await waitForLibraryOnPhone(page);

  await goOffline(page);
  await page.getByRole('button', { name: 'App language' }).click();
  await page.getByTestId('select-modal-option').filter({ hasText: 'Français' }).click();
  // The change has to be in the database before the reload, or the reload could overtake the
  // write.
  await expect.poll(() => countOnPhone(page, 'global_offline_action')).toBe(1);
  await page.reload();
  await expect(page.locator('ion-title').getByText('Réglages')).toBeVisible();
  // Starting without a connection must not greet people with a dialog.
  await expect(page.getByTestId('custom-dialog')).toHaveCount(0);
  await page.goto('/profile');
  await expect(page.getByLabel('Prénom')).not.toHaveValue('');
});

test('a studyset that was made without a connection is there after a crash', async ({ page }) => {
  await usePhone(page);
  await logIn(page);
  await page.goto('/tabs/library');
  await waitForLibraryOnPhone(page);
  await goOffline(page);
  await page.getByTestId('tabs-button-create').click();
  await page.getByLabel('Name').fill('Made on the bus');
  // The library behind it has one, too
  await page.getByRole('button', { name: 'Create study set' }).last().click();
  // Without a backend to give out an id, the studyset gets a negative one. The same -1 is the
  // subject_id of the action that waits in the database.
  await expect(page).toHaveURL(/\/studyset\/-1/);
  await page.reload();
  await expect(page.getByText('Made on the bus').first()).toBeVisible();
  expect(await queryPhone(page, 'SELECT subject_id FROM subject_offline_action WHERE type = 100')).toEqual([
    { subject_id: -1 },
  ]);

  // Nobody loses it without a word
  await page.goto('/profile/settings');
  await page.getByTestId('profile-actions-logout-button').click();
  const question = page.getByTestId('custom-dialog').filter({ hasText: 'Log out anyway?' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  // Cancelling must leave the waiting actions where they are.
  expect(await countOnPhone(page, 'subject_offline_action')).toBeGreaterThan(0);
});

test('who logs out leaves nothing on the phone, also when it closes the app at that moment', async ({ page }) => {
  await usePhone(page);
  await logIn(page);
  await page.goto('/profile/settings');
  await waitForLibraryOnPhone(page);
  await page.getByTestId('profile-actions-logout-button').click();
  // Nothing is awaited between the tap and the reload, so the page may go away while the logout is
  // still at work. The tables have to end up empty all the same.
  await page.reload();
  for (const table of ['user', 'subject']) await expect.poll(() => countOnPhone(page, table)).toBe(0);
});
