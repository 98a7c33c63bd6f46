/*
 * Checks that a back button is first a matter for its own screen, and otherwise goes back in the
 * history.
 */
import { expect, test } from '@playwright/test';

test('the back button of a full-screen step leaves the page only when its screen does not take over', async ({
  page,
}) => {
  // Gives the history an entry for the last step to return to.
  await page.goto('/kit/buttons');
  await page.goto('/kit/display');
  const back = page.locator('app-fullscreen').getByRole('button', { name: 'Back' });
  await back.first().click();
  await expect(page.getByText('Was that too fast?')).toBeVisible();
  await back.last().click();
  await expect(page).toHaveURL('/kit/buttons');
});
