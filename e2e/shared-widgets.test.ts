/*
 * Taps a selection mark on and off, and checks that a disabled one keeps its state.
 */
import { expect, test } from './journey.ts';

test('a selection mark changes with each tap, unless it is disabled', async ({ page }) => {
  await page.goto('/kit/study-material');
  const mark = page.getByTestId('mark');
  await mark.click();
  await expect(mark).toBeChecked();
  await mark.click();
  await expect(mark).not.toBeChecked();
  await expect(page.getByTestId('mark-changes')).toHaveText('2');
  const disabled = page.locator('ui-card-selection-indicator.disabled');
  // force skips Playwright's own checks, so the click is sent regardless.
  await disabled.click({ force: true });
  await expect(disabled).toBeChecked();
});
