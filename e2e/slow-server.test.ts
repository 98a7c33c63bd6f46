/*
 * These journeys make the server late or lose its answer, and check that the app neither hangs,
 * nor mixes up two users, nor creates something twice. Each one sets the odd answer on an account,
 * acts in the page, and then reads that account's recorded calls to see what was really sent.
 */
import { expect, test } from './journey.ts';
import { Account, logIn } from './log-in.ts';

test('a change that the server never answers is told after half a minute, and the next one is saved', async ({
  page,
}) => {
  // The clock has to be in place before the app loads, so that the app's timers are the ones that
  // fastForward moves.
  await page.clock.install();
  const account = await logIn(page);
  await page.goto('/profile');
  await account.answer({ path: 'users/:id/', method: 'PATCH', delayMs: 300_000, times: 1 });
  const name = page.getByLabel('First name');
  await name.fill('Lea');
  await name.blur();
  const changes = async () => (await account.calls()).filter(({ method }) => method === 'PATCH');
  // The request must be on its way before the clock jumps; a time limit that starts after the jump
  // would not run out.
  await expect.poll(changes).toHaveLength(1);
  // 31 seconds are just past the half minute and far below the delay of 300, so the dialog can
  // only come from the app's own limit.
  await page.clock.fastForward(31_000);
  await page.getByTestId('custom-dialog').getByRole('button').click();
  await expect(page.getByTestId('custom-dialog')).toHaveCount(0);
  await name.fill('Mara');
  await name.blur();
  await expect.poll(changes).toHaveLength(2);
});

test('the library of the next user does not wait for what the former one had asked', async ({ page }) => {
  const former = await logIn(page);
  const next = await Account.create(page, { like: 'oliver' });
  await former.answer({ path: 'studysets/', method: 'GET', delayMs: 60_000 });
  await page.goto('/profile/settings');
  // Logging out before this request is under way would leave nothing for the next user to be held
  // up by.
  await expect.poll(async () => (await former.calls()).some(({ path }) => path === 'studysets/')).toBe(true);
  await page.getByTestId('profile-actions-logout-button').click();
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByRole('button', { name: 'Log in with email' }).click();
  const form = page.locator('app-email-login');
  await form.getByLabel('Email').fill(next.email);
  await form.getByLabel('Password', { exact: true }).fill(next.password);
  await form.getByLabel('Password', { exact: true }).press('Enter');
  await expect(page).toHaveURL('/tabs/feed');
  await expect.poll(async () => (await next.calls()).some(({ path }) => path === 'studysets/')).toBe(true);
});

test('a studyset whose answer was lost is there once when it is made again', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/tabs/library');
  await page.getByTestId('tabs-button-create').click();
  await page.getByLabel('Name').fill('Cell biology');
  // The server carries the creation out but reports 504, so the page believes that it failed.
  await account.answer({ path: 'studysets/', method: 'POST', status: 504, times: 1, takesEffect: true });
  const create = page.locator('#create_new_studyset_button');
  await create.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await create.click();
  await expect(page).toHaveURL(/\/studyset\/\d+/);
  const isCreation = ({ method, path }: { method: string; path: string }) => method === 'POST' && path === 'studysets/';
  // Two clicks may leave only one POST, so the second has to lead to the studyset that the first
  // one made.
  expect((await account.calls()).filter(isCreation)).toHaveLength(1);
});
