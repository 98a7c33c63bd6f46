/*
 * Calls the page's confetti trigger twice in a row and checks which of the two calls settles
 * first.
 */
import { expect, test } from '@playwright/test';

test('while confetti falls, a second burst is refused at once', async ({ page }) => {
  await page.goto('/kit/content-and-media');
  await page.waitForFunction(() => 'triggerConfetti' in window);
  const isStillFalling = await page.evaluate(async () => {
    const trigger = (window as unknown as { triggerConfetti: () => Promise<void> }).triggerConfetti;
    const first = trigger().then(() => false);
    const second = trigger().then(() => true);
    // Gives true if the second promise settles before the first.
    return Promise.race([first, second]);
  });
  expect(isStillFalling).toBe(true);
});
