/*
 * Opens examples on the kit's dialogs page and checks focus, dismissal, stacking and the words on
 * the buttons. The tests begin with open, which returns only when the newest dialog has the focus,
 * so that the keys pressed next go there. What a dialog was closed with is read from a log on the
 * page, which lists the results in the order of closing.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';

async function open(page: Page, example: string): Promise<void> {
  await page.goto('/kit/dialogs');
  // Without exact, "Confirm" would match "Confirm a danger" as well, and Playwright refuses to
  // click when a locator finds two elements.
  await page.getByRole('button', { name: example, exact: true }).click();
  await expect(page.getByTestId('dialog-container').last()).toBeFocused();
}

const log = (page: Page) => page.getByTestId('kit-dialog-log');

test('the rest of the app takes no input until the last of two dialogs has closed', async ({ page }) => {
  await open(page, 'Own content');
  await page.getByRole('button', { name: 'Ask more' }).click();
  await expect(page.getByTestId('dialog-container')).toHaveCount(2);
  await page.getByTestId('dialog-container').last().getByRole('button', { name: 'Confirm' }).click();
  await expect(log(page)).toHaveText('true');
  // One dialog has closed but the other is still open, so the app must not take input yet.
  await expect(page.locator('app-root')).toHaveAttribute('inert');
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(log(page)).toHaveText('true, "done"');
  await expect(page.locator('app-root')).not.toHaveAttribute('inert');
  // The focus has to return to the button that opened the first dialog.
  await expect(page.getByRole('button', { name: 'Own content' })).toBeFocused();
});

test('over a sheet the focus stays in the dialog, and Escape closes only the dialog', async ({ page }) => {
  await open(page, 'Over a sheet');
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(page.getByTestId('dialog-container')).toHaveCount(0);
  await expect(page.locator('ion-modal')).toBeVisible();
});

test('a dialog that may not be dismissed closes only by its own buttons', async ({ page }) => {
  await open(page, 'Confirm a danger');
  // If Escape or the click in the corner closed the dialog, the button below would be gone and the
  // click on it would time out.
  await page.keyboard.press('Escape');
  await page.mouse.click(10, 10);
  await page.getByTestId('dialog-container').getByRole('button', { name: 'Abbrechen' }).click();
  await expect(log(page)).toHaveText('""');
});

test.describe(() => {
  // Applies to the whole describe block, which is there to keep the German locale away from the
  // other tests.
  test.use({ locale: 'de-DE' });

  test('a question without words for its buttons takes those of the language', async ({ page }) => {
    await open(page, 'Confirm');
    await expect(page.getByRole('dialog').getByRole('button')).toHaveText(['Abbrechen', 'Bestätigen']);
  });
});
