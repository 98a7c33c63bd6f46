/*
 * Covers the ways to a new password: by a link from the login, by the link of an e-mail, and from
 * the profile. The tests look at the messages and the address that follow, and at the request
 * bodies where it matters what was sent. Dialogs are closed before the address is checked, since
 * the OK button can be what leads on.
 */
import { expect, hold, test } from './journey.ts';
import { Account, logIn } from './log-in.ts';

test('who has forgotten the password gets a link, for the address typed before', async ({ page }) => {
  const bodies: string[] = [];
  // Listens before the first page is opened and notes the bodies of the two kinds of help in their
  // order. A request without a body would add an empty string, which JSON.parse below rejects.
  page.on('request', (request) => /reset|magic/.test(request.url()) && bodies.push(request.postData() ?? ''));
  await page.goto('/get-started/login');
  await page.getByRole('button', { name: 'Log in with email' }).click();
  await page.getByLabel('Email').fill('lea@example.org');
  await page.getByRole('button', { name: 'Forgot password?' }).click();

  // Narrowed to this page because the login page, with an Email field of its own, can still be in
  // the document.
  const help = page.locator('app-forgot-password-page');
  await expect(help.getByLabel('Email')).toHaveValue('lea@example.org');
  await help.getByRole('button', { name: 'Send login link' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  // After the login link people stay here, and so can still ask for a reset. The reset is what
  // leads back to the login.
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(page).toHaveURL('/get-started/forgot-password');

  await help.getByRole('button', { name: 'Reset password' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL('/get-started/email-login');
  expect(bodies.map((body) => JSON.parse(body))).toEqual([
    { email: 'lea@example.org', source: 'mobile', target: 'mobile' },
    { email: 'lea@example.org' },
  ]);
});

test('the link of an e-mail sets a new password, unless it has expired', async ({ page }) => {
  const { email } = await Account.create(page);
  const setPassword = async (token: string) => {
    // The address is encoded because characters such as + or & would otherwise change their
    // meaning in a query.
    await page.goto(`/change-password?token=${token}&uid=${encodeURIComponent(email)}`);
    // Without exact, "Password" would also match "Repeat password".
    await page.getByLabel('Password', { exact: true }).fill('new-cards-2');
    await page.getByLabel('Repeat password').fill('new-cards-2');
    await page.getByRole('button', { name: 'Continue' }).click();
  };
  await setPassword('expired');
  await expect(page.getByText('request a new link if yours has expired')).toBeVisible();
  await setPassword('valid');
  await expect(page.getByText('Your new password is saved.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL('/get-started/login');
  await page.goBack();
  // Going back must lead neither to the login nor to the link that has just been used.
  await expect(page).not.toHaveURL(/login|token=valid/);
});

test('the profile leads to a new password and back', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/profile/settings');
  await page.getByRole('button', { name: 'Change password' }).click();
  await page.getByLabel('Password', { exact: true }).fill('new-cards-2');
  await page.getByLabel('Repeat password').fill('new-cards-2');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL('/profile/settings');
  const bodies = (await account.calls()).filter(({ method }) => method === 'PATCH').map(({ body }) => body);
  // Compared as text, so the nesting under user has to match exactly.
  expect(bodies).toContain(JSON.stringify({ user: { password: 'new-cards-2' } }));
});

test('who leaves before the new password is saved is told, and stays where they are', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile/settings');
  await page.getByRole('button', { name: 'Change password' }).click();
  await page.getByLabel('Password', { exact: true }).fill('new-cards-2');
  await page.getByLabel('Repeat password').fill('new-cards-2');
  // Set before Continue, so that the save stays open while the page is left.
  const letGo = await hold(page, /\/api\/users\/\d+\/$/);
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Loading…')).toBeVisible();
  await page.goBack();
  // The page has to be gone before the request is let go; the message then shows that the result
  // is told without it.
  await expect(page.locator('app-change-password-page')).toHaveCount(0);
  letGo();
  await expect(page.getByText('Your new password is saved.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  // Closing the message must not move people away from the settings they went back to.
  await expect(page).toHaveURL('/profile/settings');
});
