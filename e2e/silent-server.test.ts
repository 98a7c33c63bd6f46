import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { countOnPhone, usePhone } from './phone.ts';

test('on a train, where the phone reports a connection, a kept studyset opens and is learned', async ({ page }) => {
  // The phone waits for an answer first
  test.slow();
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver', user: { settings: { flashcard_order: 2 } } });
  const id = await account.addStudyset({ name: 'Water', cards: ['Water | H2O', 'Salt | NaCl'] });
  await page.goto(`/studyset/${id}`);
  await page.getByTestId('studyset-more-button').click();
  await page.getByTestId('sync-toggle').click();
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  await page.keyboard.press('Escape');

  // Neither an answer nor a failure
  await page.route('**/api/**', () => undefined);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Water' })).toBeVisible({ timeout: 30_000 });
  await page.locator('app-study-flashcards-button').getByRole('button').click();
  await page.locator('ion-modal.show-modal app-practice-learn-mode-widget').click();
  const practice = page.locator('app-learn-flashcards-page');
  for (const card of ['Water', 'Salt']) {
    await expect(practice.getByTestId('swipeable-card').locator('.front')).toContainText(card);
    await practice.locator('[can-animate-to-next-flashcard=true]').waitFor();
    await practice.getByRole('button', { name: 'Got it', exact: true }).click();
  }
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action')).toBe(2);
  expect(await account.calls()).not.toContainEqual(expect.objectContaining({ method: 'PATCH' }));

  await page.unroute('**/api/**');
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action'), { timeout: 30_000 }).toBe(0);
  const told = (await account.calls()).filter(({ path }) => path.includes('/synchronize/')).map(({ body }) => body);
  expect(told.join().match(/"new_state":2/g)).toHaveLength(2);
});
