/*
 * Opens a picture of the kit with a double click and closes it with a single one.
 */
import { expect, test } from '@playwright/test';

test('a picture opens in full, once for a double tap, and a tap closes it', async ({ page }) => {
  await page.goto('/kit/content-and-media');
  const popover = page.locator('app-image-popover');
  await page.getByTestId('with-picture').getByText('Tap the picture').click();
  await page.getByAltText('Learners with a card').dblclick();
  await expect(page.locator('ion-modal:focus-within')).toBeVisible();
  // A double click is two clicks, and one popover for each would make this 2.
  await expect(popover).toHaveCount(1);
  await popover.click();
  await expect(popover).toHaveCount(0);
});
