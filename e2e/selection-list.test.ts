/*
 * Chooses weekdays with Enter, Space and a tap, and reads the values from the page.
 */
import { expect, test } from './journey.ts';

test('keys choose in a selection list as taps do, also on options that are native buttons', async ({ page }) => {
  await page.goto('/kit');
  const weekdays = page.getByTestId('multiple-list');
  await weekdays.getByText('M').press('Enter');
  await weekdays.getByText('W').press('Space');
  await weekdays.getByText('F').click();
  // 7 was chosen from the start. New values are added at the end, and a second M removes the 1.
  await expect(page.getByTestId('weekdays')).toHaveText('7,1,3,5');
  await weekdays.getByText('M').press('Enter');
  await expect(page.getByTestId('weekdays')).toHaveText('7,3,5');
});
