/*
 * Checks on a kit page that the rating buttons act as one choice: tapping the first takes the mark
 * from the third, which was set from the start.
 */
import { expect, test } from './journey.ts';

test('a tap on a rating tells it, and the rating that the screen keeps is marked', async ({ page }) => {
  await page.goto('/kit/lists-and-pickers');
  const buttons = page.getByTestId('feedback-footer').getByRole('button');
  await expect(buttons).toHaveText(['Unclear', 'Unsure', 'Got it', 'Hide']);
  await expect(buttons.nth(2)).toHaveAttribute('aria-pressed', 'true');
  await buttons.nth(0).click();
  await expect(buttons.nth(0)).toHaveAttribute('aria-pressed', 'true');
  await expect(buttons.nth(2)).toHaveAttribute('aria-pressed', 'false');
});
