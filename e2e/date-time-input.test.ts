/*
 * Tries the date and time inputs on the kit page, without an account. Each test opens a picker,
 * chooses or leaves it, and compares the text of the input with the log of emitted values beside
 * it.
 */
import { expect, test } from './journey.ts';

// Both moments are on 30 June locally: 21:00 in New York, where UTC already has 1 July, and 22:30
// in Berlin, whose midnight is still 29 June in UTC. A date taken by way of UTC could be a day off
// in either.
for (const { timezoneId, now } of [
  { timezoneId: 'America/New_York', now: '2026-07-01T01:00:00Z' },
  { timezoneId: 'Europe/Berlin', now: '2026-06-30T20:30:00Z' },
]) {
  test.describe(`on the evening of 30 June in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('today can be chosen as a date, is shown and can be cleared', async ({ page }) => {
      await page.clock.setFixedTime(now);
      await page.goto('/kit/lists-and-pickers');
      await expect(page.getByTestId('fixed-date-input')).toHaveText('September 30, 2025');

      const input = page.getByTestId('date-input');
      await input.press('Enter');
      await page.getByRole('button', { name: 'Tuesday, June 30' }).click();
      await page.getByRole('button', { name: 'Done' }).click();
      await expect(input).toHaveText('June 30, 2026');
      await expect(page.getByTestId('date-log')).toContainText('2026-06-30T');

      await expect(page.locator('ion-datetime')).toHaveCount(0);
      await input.locator('.clear-icon-wrapper').click();
      await expect(input).toHaveText('Choose a date');
      await expect(page.getByTestId('date-log')).toHaveText('');
      // Clearing lies inside the input, and must not open the calendar as well.
      await expect(page.locator('ion-datetime')).toHaveCount(0);
    });
  });
}

test('a calendar that is closed without a chosen day changes nothing', async ({ page }) => {
  await page.goto('/kit/lists-and-pickers');
  const input = page.getByTestId('date-input');
  await input.click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(page.locator('ion-datetime')).toHaveCount(0);
  await expect(input).toHaveText('Choose a date');
});

test('a time is chosen on wheels that open where they were left', async ({ page }) => {
  await page.goto('/kit/lists-and-pickers');
  const input = page.getByTestId('time-input');
  await expect(input).toHaveText('7:05 AM');
  await input.click();
  await page.locator('ion-picker-column').first().getByRole('button', { name: '9', exact: true }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(input).toHaveText(/^9:/);
  // The log pads the hour, 9 to 09, while the input does not.
  await expect(page.getByTestId('time-log')).toHaveText(/^09:/);
});
