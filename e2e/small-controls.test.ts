/*
 * Tries single controls on a kit page, without logging in. beforeEach opens the page afresh, so
 * the logs and toggles start from the same state in each test.
 */
import { expect, test } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await page.goto('/kit/lists-and-pickers');
});

test('nothing around a disabled select button hears a tap on it', async ({ page }) => {
  const log = page.getByTestId('select-button-log');
  await page.locator('app-select-button', { hasText: 'Disabled' }).click();
  await expect(log).toHaveText('0');
  // The other button shows that the log does count: 0 after the disabled one, 1 after this.
  // Without it a dead log would pass.
  await page.getByRole('button', { name: 'Student' }).press('Enter');
  await expect(log).toHaveText('1');
});

test('collapsed content cannot be reached until it is expanded', async ({ page }) => {
  const toggle = page.getByRole('button', { name: 'More or less' });
  const details = page.getByTestId('collapsible').getByRole('button');
  // focus() waits for no visibility and does not fail when an element cannot take the focus, so
  // the expectation after it decides.
  await details.focus();
  await expect(details).not.toBeFocused();
  await toggle.click();
  await expect(page.getByTestId('collapsible')).not.toHaveCSS('height', '0px');
  await details.focus();
  await expect(details).toBeFocused();
  await toggle.click();
  await expect(page.getByTestId('collapsible')).toHaveCSS('height', '0px');
});

test('a colour is chosen from the picker', async ({ page }) => {
  const picker = page.getByTestId('color-picker');
  await picker.getByRole('button', { name: 'Color 2' }).click();
  await expect(page.getByTestId('color-log')).toHaveText('#FFFFFF');
  await expect(picker.getByRole('button', { pressed: true })).toHaveCount(1);
});

test('a spinner out of sight does not keep the phone busy', async ({ page }) => {
  const spinner = page.locator('ui-infinite-scroll svg');
  // With this option checkVisibility is also false where content-visibility: auto skips the
  // drawing, which a plain visibility check would miss.
  const isDrawn = () => spinner.evaluate((svg) => svg.checkVisibility({ contentVisibilityAuto: true }));
  await expect.poll(isDrawn).toBe(false);
  await spinner.scrollIntoViewIfNeeded();
  await expect.poll(isDrawn).toBe(true);
});
