/*
 * Tries both ways of being without the camera when the web app is opened from the settings page:
 * refused just now, and refused earlier. The phone's answers are fixed beforehand, and both tests
 * end on the settings page they began on.
 */
import { expect, setInBackground, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { phoneCalls, usePhone } from './phone.ts';

test('who refuses the camera now is back where they came from', async ({ page }) => {
  await logIn(page);
  const answers = {
    'Camera.checkPermissions': { camera: 'prompt' },
    'Camera.requestPermissions': { camera: 'denied' },
  };
  await usePhone(page, { answers });
  await page.goto('/profile/settings');
  await page.getByRole('button', { name: 'Open web app' }).click();
  // One request and no more: after a refusal the app must not ask again.
  await expect.poll(() => phoneCalls(page, 'Camera.requestPermissions')).toEqual([{ permissions: ['camera'] }]);
  await expect(page).toHaveURL('/profile/settings');
  await expect(page.locator('app-custom-dialog')).toHaveCount(0);
});

test('who has refused the camera before is led to the settings until it is allowed, or leaves', async ({ page }) => {
  await logIn(page);
  await usePhone(page, { answers: { 'Camera.checkPermissions': { camera: 'denied' } } });
  await page.goto('/profile/settings');
  await page.getByRole('button', { name: 'Open web app' }).click();
  await page.getByRole('button', { name: 'Open settings' }).click();
  await expect.poll(() => phoneCalls(page, 'NativeSettings.openAndroid')).toHaveLength(1);

  // Stands for the way to the phone's settings and back. The permission is still answered with
  // "denied", so the question has to return.
  await setInBackground(page, true);
  await setInBackground(page, false);
  // The question comes back in place of the first one
  await expect(page.getByText('No camera access yet')).toHaveCount(1);
  await page.locator('app-custom-dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL('/profile/settings');
});
