import { expect, setInBackground, test } from './journey.ts';
import { logIn } from './log-in.ts';

const HOUR = 60 * 60 * 1000;

test('a maintenance is announced, holds the app on its page, and ends with a restart', async ({ page }) => {
  const start = new Date(Date.now() + HOUR).toISOString();
  const end = new Date(Date.now() + 2 * HOUR).toISOString();
  const announced = { planned_maintenance_start: start, planned_maintenance_end: end };
  let status: object = announced;
  await page.route('**/maintenance.json?*', (route) => route.fulfill({ json: status }));
  const resumeWith = async (next: object) => {
    status = next;
    await setInBackground(page, true);
    await setInBackground(page, false);
  };
  const shown = (date: string) =>
    page.evaluate((value) => new Date(value).toLocaleString([], { dateStyle: 'medium', timeStyle: 'short' }), date);

  await logIn(page);
  await page.goto('/tabs/feed');
  const banner = page.locator('app-system-maintenance-banner');
  await expect(banner).toContainText(`${await shown(start)} to ${await shown(end)}`);
  // The app begins where the banner ends
  await expect
    .poll(async () => (await page.locator('ion-app').boundingBox())?.y)
    .toBe((await banner.boundingBox())?.height);
  await banner.getByRole('status').click();
  await expect(banner).toBeEmpty();

  await resumeWith({ ...announced, maintenance_ongoing: true });
  const heading = page.getByRole('heading', { name: 'We’ll be back' });
  await expect(heading).toContainText(await shown(end));
  const requests: string[] = [];
  page.on('request', (request) => request.url().includes('/api/') && requests.push(request.url()));
  await page.goBack();
  await expect(page).toHaveURL(/\/system-maintenance$/);
  expect(requests.filter((url) => !url.includes('maintenance'))).toEqual([]);

  const dialog = page.getByRole('dialog');
  await page.reload();
  await expect(heading).toBeVisible();
  await expect(dialog).toBeHidden();
  await resumeWith({});
  await expect(dialog).toContainText('We’re back.');
  await page.mouse.click(10, 10);
  await Promise.all([page.waitForEvent('load'), dialog.getByRole('button').click()]);
  await expect(page).toHaveURL(/\/tabs\/feed$/);
});

test('during a maintenance nobody is asked anything, neither at the start nor on the way back', async ({ page }) => {
  await page.clock.install();
  const account = await logIn(page);
  const dialog = page.getByRole('dialog');
  let status = {};
  await page.route('**/maintenance.json?*', async (route) => {
    // The backend's failures come first
    await new Promise((resolve) => setTimeout(resolve, 1000));
    await route.fulfill({ json: status });
  });
  const heading = page.getByRole('heading', { name: 'We’ll be back' });
  const beginMaintenance = async () => {
    status = { maintenance_ongoing: true };
    await account.answer({ path: 'users/:id/', method: 'GET', status: 503 });
  };

  await page.goto('/profile/settings');
  await page.getByTestId('profile-actions-delete-account-button').click();
  await expect(dialog).toBeVisible();
  await beginMaintenance();
  await setInBackground(page, true);
  await page.clock.fastForward('31:00');
  await setInBackground(page, false);
  await expect(heading).toBeVisible();
  await expect(dialog).toHaveCount(0);

  await page.reload();
  const hasAsked = dialog.waitFor({ timeout: 3000 }).then(
    () => true,
    () => false,
  );
  await expect(heading).toBeVisible();
  expect(await hasAsked).toBe(false);
});
