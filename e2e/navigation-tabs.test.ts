import type { Locator, Page } from '@playwright/test';
import { expect, test } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await page.goto('/kit/layout');
});

async function swipeLeft(page: Page, body: Locator): Promise<void> {
  await body.scrollIntoViewIfNeeded();
  const { x, y, width } = (await body.boundingBox())!;
  await page.mouse.move(x + width - 20, y + 20);
  await page.mouse.down();
  await page.mouse.move(x + 40, y + 24, { steps: 5 });
  await page.mouse.up();
}

test('a swipe and a tap change the tab, and the bar keeps the selected one in view', async ({ page }) => {
  const tabs = page.getByTestId('swipeable-tabs');
  const changes = page.getByTestId('tab-changes');
  await expect(tabs.getByRole('tab', { selected: true })).toHaveText('All');

  await swipeLeft(page, tabs.getByRole('tabpanel'));
  await expect(changes).toHaveText('flashcards');
  await expect(tabs.getByRole('tab', { selected: true })).toHaveText('Flashcards');
  await expect(tabs.getByRole('tabpanel')).toContainText('Flashcards');

  const last = tabs.getByRole('tab').last();
  await last.dispatchEvent('click');
  await expect(changes).toHaveText('flashcards exercises');
  await expect(last).toBeInViewport({ ratio: 0.99 });
  await expect(tabs.getByText('Exercises Remove')).toBeInViewport({ ratio: 0.99 });
  await last.click();
  await expect(changes).toHaveText('flashcards exercises');
});

test('the next body takes the place of a tab that is gone', async ({ page }) => {
  const tabs = page.getByTestId('swipeable-tabs');
  await tabs.getByRole('tab', { name: 'Documents' }).click();
  await expect(tabs.getByRole('tabpanel')).toContainText('Documents');
  await tabs.getByRole('button', { name: 'Remove' }).click();
  await expect(tabs.getByRole('tab', { selected: true })).toHaveText('Notes');
  await expect(tabs.getByRole('tabpanel')).toContainText('Notes');
  await tabs.getByRole('tabpanel').scrollIntoViewIfNeeded();
  await expect(tabs.getByText('Notes Remove')).toBeInViewport({ ratio: 0.99 });
  await expect(page.getByTestId('tab-changes')).toHaveText('documents notes');
});

test('the line lies below the selected tab, whatever its width', async ({ page }) => {
  const tabs = page.getByTestId('tabs');
  const tab = tabs.getByRole('tab', { name: 'Notizen' });
  await tab.click();
  const isBelowTab = async () => {
    const [line, box] = [await tabs.locator('.underline').boundingBox(), await tab.boundingBox()];
    // Fonts and browsers round in other ways
    expect(Math.abs(line!.x - (box!.x + 8))).toBeLessThanOrEqual(1);
    expect(Math.abs(line!.width - (box!.width - 16))).toBeLessThanOrEqual(1);
  };
  await expect(isBelowTab).toPass();
  // Turned, the phone moves tabs that keep their size
  await page.setViewportSize({ width: 844, height: 390 });
  await expect(isBelowTab).toPass();
});
