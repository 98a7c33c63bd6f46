/*
 * Tests the filter sheet of a kit page, whose log shows what was applied. The first test uses
 * keyboard and pointer, the second the phone's back button; both check where the focus goes when a
 * filter's page opens and closes.
 */
import { expect, test } from './journey.ts';
import { pressBack, usePhone } from './phone.ts';

test('a filter is chosen on a page that slides in, can be reset, and counts once it is applied', async ({ page }) => {
  await page.goto('/kit/lists-and-pickers');
  await page.getByRole('button', { name: 'Filters in a sheet' }).click();
  const sheet = page.locator('ion-modal');
  const reset = sheet.getByRole('button', { name: 'Reset filters' });
  const order = sheet.getByRole('button', { name: 'Order' }).first();
  await expect(sheet.getByRole('button', { name: 'Apply' })).toBeVisible();
  // Nothing differs from the defaults yet, so there is nothing to reset.
  await expect(reset).toHaveCount(0);

  await order.press('Enter');
  // What the page covers cannot be reached
  await expect(sheet.locator('.sub-page')).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(sheet.getByRole('button', { name: 'Back' })).toBeFocused();
  await page.keyboard.press('Enter');
  // Closing the page returns the focus to the button that opened it, so keyboard users keep their
  // place.
  await expect(order).toBeFocused();
  await expect(order).toContainText('Newest first');

  await order.click();
  await sheet.getByRole('button', { name: 'Random' }).click();
  await expect(order).toContainText('Random');
  // Back to the default order, which also makes the reset button disappear.
  await reset.click();
  await expect(order).toContainText('Newest first');
  await expect(reset).toHaveCount(0);

  await order.click();
  await sheet.getByRole('button', { name: 'Oldest first' }).click();
  await sheet.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByTestId('filter-log')).toHaveText('FILTER.ORDER_OLDEST_FIRST');
});

test("the phone's back button leaves the page of one filter before it closes the sheet", async ({ page }) => {
  await usePhone(page);
  await page.goto('/kit/lists-and-pickers');
  await page.getByRole('button', { name: 'Filters in a sheet' }).click();
  const sheet = page.locator('ion-modal:focus-within');
  await sheet.getByRole('button', { name: 'Order' }).first().click();
  await expect(sheet.locator('.sub-page')).toBeFocused();
  // The first press closes only the filter's page, the second the whole sheet. Leaving this way
  // applies nothing, as the log confirms.
  await pressBack(page);
  await expect(sheet.getByRole('button', { name: 'Order' }).first()).toBeFocused();
  await pressBack(page);
  await expect(page.getByTestId('filter-log')).toHaveText('Nothing applied');
});
