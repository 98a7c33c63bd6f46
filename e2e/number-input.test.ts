/*
 * Steps and types into a number field on the kit page, and compares what the field shows with the
 * log of values it has reported.
 */
import { expect, test } from './journey.ts';

test('a number is stepped and typed, and a step counts at once when something else is tapped', async ({ page }) => {
  await page.goto('/kit/lists-and-pickers');
  const input = page.getByTestId('number-input');
  const field = input.getByRole('spinbutton');
  const log = page.getByTestId('number-log');
  await input.getByRole('button', { name: 'More' }).click();
  await expect(field).toHaveValue('16');
  await page.getByRole('heading', { name: 'Number input' }).click();
  // The short timeout is the point: a step that is reported later than 250 ms after the tap fails.
  await expect(log).toHaveText('16', { timeout: 250 });

  await field.click();
  await page.keyboard.type('1.8');
  await page.keyboard.press('Enter');
  await expect(field).not.toBeFocused();
  // Typing replaces the 16, and the point is dropped, not rounded: 1.8 becomes 18.
  await expect(log).toHaveText('16, 18');
  await field.fill('30');
  await field.press('Tab');
  // 30 is pulled back to the upper limit of 20, where no further step is possible.
  await expect(field).toHaveValue('20');
  await expect(input.getByRole('button', { name: 'More' })).toBeDisabled();
});
