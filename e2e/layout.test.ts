import { expect, test } from '@playwright/test';

test.beforeEach(async ({ page }) => {
  await page.goto('/kit/layout');
});

test('cards stand below each other on a phone and side by side on a tablet, also after it was turned', async ({
  page,
}) => {
  const cards = page.getByTestId('grid').locator('ui-info-card');
  const firstRow = () =>
    cards.evaluateAll((all) => {
      const tops = all.map((card) => card.getBoundingClientRect().top);
      return tops.filter((top) => top === tops[0]).length;
    });
  for (const [width, height, count] of [
    [599, 900, 1],
    [600, 900, 2],
    [900, 1200, 2],
    [900, 700, 3],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect.poll(firstRow).toBe(count);
  }
});

test('a tooltip comes for a mouse that stays, not for one that passes nor for a finger', async ({ page }) => {
  const button = page.getByRole('button', { name: 'On the bottom' });
  const tooltip = page.getByRole('tooltip').filter({ hasText: 'On the bottom' });
  const passWithMouse = async () => {
    await button.hover();
    await page.mouse.move(0, 0);
  };
  for (const touch of [() => button.tap(), passWithMouse]) {
    await touch();
    await page.waitForTimeout(400);
    await expect(tooltip).toBeHidden();
  }
  await button.hover();
  await expect(tooltip).toBeVisible();
  await page.mouse.move(0, 0);
  await expect(tooltip).toBeHidden();
});
