/*
 * Opens the study group of one studyset and plays its admin, a plain member, and a user whose
 * group fails to load. openGroup returns the modal only after a member is listed, so tests that
 * use it start from a loaded group. Single refusals by the server are set just before the step
 * they should hit, and the same step is then repeated to show that it works afterwards.
 */
import type { Page } from '@playwright/test';
import { logIn } from './log-in.ts';
import { expect, test } from './journey.ts';

async function openGroup(page: Page) {
  await page.goto('/studyset/20?selection=studygroup');
  const group = page.locator('app-studygroup-modal');
  await expect(group.getByText('jonas@example.org')).toBeVisible();
  return group;
}

test('the admin invites by typing and by a suggestion, and removes who is not wanted', async ({ page }) => {
  const account = await logIn(page);
  const group = await openGroup(page);
  const field = group.getByRole('textbox');

  // An address without its ending is stopped with a message. The complete one is invited, and only
  // then is the field checked to be empty.
  await field.fill('ada@example');
  await field.press('Enter');
  await expect(group.getByText('Enter a complete email address.')).toBeVisible();
  await field.fill('ada@example.org');
  await field.press('Enter');
  await expect(group.getByText('ada@example.org (invited)')).toBeVisible();
  await expect(field).toHaveValue('');

  // Taking the invitation back is what makes this address available as a suggestion in the next
  // steps.
  await group.getByRole('button', { name: 'Take back the invitation to zoe@example.org?' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(group.getByText('zoe@example.org (invited)')).toHaveCount(0);
  await field.click();
  await group.getByRole('button', { name: 'zoe@example.org', exact: true }).click();
  await expect(group.getByText('zoe@example.org (invited)')).toBeVisible();
  await expect(group.getByText('Suggestions')).toHaveCount(0);

  // Refuses one removal only: the first try ends in an alert, the second succeeds.
  await account.answer({ path: 'studysets/:id/studygroup/:group/members/:member/', status: 500, times: 1 });
  const remove = group.getByRole('button', { name: 'Remove jonas@example.org' });
  // The same name fits the button of the question and that of the alert. The locator is looked up
  // at each click, so it presses whichever is open.
  const confirm = page.getByRole('button', { name: 'OK' });
  await remove.click();
  await confirm.click();
  const alert = page.getByText('That didn’t work');
  await expect(alert).toBeVisible();
  await confirm.click();
  // The alert must be gone before the next removal, or “OK” could still mean the old dialog.
  await expect(alert).toHaveCount(0);
  await remove.click();
  await confirm.click();
  await expect(group.getByText('jonas@example.org')).toHaveCount(0);
});

test('a rule that the server refuses stays as it was for everybody', async ({ page }) => {
  const account = await logIn(page);
  const group = await openGroup(page);
  const share = group.getByRole('button', { name: 'Share invite link' });
  const settings = page.locator('app-studygroup-settings');
  const joining = settings.locator('ui-slide-toggle').first();

  // With this refusal used up by the first tap, the link to share has to stay; the second tap is
  // accepted and takes it away.
  await account.answer({ path: 'studysets/:id/studygroup/:group/', method: 'PATCH', status: 500, times: 1 });
  await group.getByRole('button', { name: 'Settings' }).click();
  await joining.click();
  await page.getByRole('button', { name: 'OK' }).click();
  await settings.getByRole('button', { name: 'Close' }).click();
  await expect(share).toBeVisible();

  await group.getByRole('button', { name: 'Settings' }).click();
  await joining.click();
  await expect(share).toHaveCount(0);
});

test('who neither leads the group nor may invite only sees who is in it', async ({ page }) => {
  const account = await logIn(page);
  // Changes two fields of the group's usual answer. Both are needed, since leading the group or a
  // free right to invite would each bring the controls back.
  await account.answer({ path: 'studysets/:id/studygroup/:group/', changes: { admin: 1, allow_inviting: false } });
  const group = await openGroup(page);
  await expect(group.getByRole('textbox')).toHaveCount(0);
  // A list given to toHaveText also fixes the number, so exactly two buttons may remain.
  await expect(group.getByRole('button')).toHaveText(['', '']);
});

test('a group that did not load comes when it is asked for again', async ({ page }) => {
  const account = await logIn(page);
  await account.answer({ path: 'studysets/:id/studygroup/:group/', status: 500, times: 2 });
  await page.goto('/studyset/20');
  // One of the two refusals is used up while the studyset loads. Waiting for that request makes
  // sure the group is opened after the failure has begun, not before it was asked for.
  await expect
    .poll(async () => (await account.calls()).map(({ path }) => path))
    .toContain('studysets/20/studygroup/20/');
  await page.getByRole('button', { name: 'Study group' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-studygroup-modal').getByText('jonas@example.org')).toBeVisible();
});
