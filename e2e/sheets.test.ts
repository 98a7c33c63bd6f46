/*
 * Opens sheets and dialogs on the kit page and checks what they answer and how they close, also
 * when two open or close at once. Answers are read from a log on the page, so an answer too many
 * would show there as well.
 */
import { expect, test } from './journey.ts';

test('an action with a question counts only once it is confirmed', async ({ page }) => {
  await page.goto('/kit/dialogs');
  const log = page.getByTestId('sheets-log');
  await page.getByRole('button', { name: 'Actions' }).click();
  await page.getByTestId('context-menu-option-delete').click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByTestId('custom-dialog')).toHaveCount(0);
  await expect(log).toBeEmpty();
  // Cancel closed the question only. The sheet beneath is still open, so its option can be tapped
  // again.
  await page.getByTestId('context-menu-option-delete').click();
  await page.getByTestId('custom-dialog-danger-gradient-button').click();
  await expect(log).toHaveText('delete');
});

test('a choice is answered, also one whose value is zero; what was chosen already is not', async ({ page }) => {
  await page.goto('/kit/dialogs');
  // Returns only after the sheet has gone, so that it cannot cover the button for the next
  // question.
  const choose = async (question: string, option: string) => {
    await page.getByRole('button', { name: question }).click();
    await page.getByTestId('select-modal-option').filter({ hasText: option }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  };
  await choose('Language', 'English (US)');
  await choose('Language', 'Deutsch');
  await choose('Picture', 'Take photo');
  // “English (US)” was the choice already and gives undefined, “Deutsch” gives de. The photo has
  // the value 0, which a plain truth check would mistake for no answer.
  await expect(page.getByTestId('sheets-log')).toHaveText('undefined, de, 0');
});

test('two quick taps open one sheet or dialog', async ({ page }) => {
  await page.goto('/kit/dialogs');
  for (const [name, overlay] of [
    ['Actions', 'ion-modal'],
    ['Question', 'ion-popover'],
  ] as const) {
    await page.getByRole('button', { name, exact: true }).dblclick();
    // Escape goes to what has the focus, so the overlay must have it before the key is pressed.
    await expect(page.locator(`${overlay}:focus-within`)).toBeVisible();
    await expect(page.locator(overlay)).toHaveCount(1);
    await page.keyboard.press('Escape');
    await expect(page.locator(overlay)).toHaveCount(0);
  }
});

test('the page is there for screen readers again after a sheet and the dialog above it closed together', async ({
  page,
}) => {
  await page.goto('/kit/dialogs');
  await page.getByRole('button', { name: 'Actions' }).click();
  await page.getByTestId('context-menu-option-delete').click();
  await expect(page.getByTestId('custom-dialog')).toBeVisible();
  // Both are dismissed without waiting for one another, so their closing overlaps.
  await page.evaluate(() =>
    Promise.all(['ion-modal', 'ion-popover'].map((tag) => document.querySelector<HTMLIonModalElement>(tag)?.dismiss())),
  );
  // getByRole passes over what is hidden from screen readers, so the button is found only when the
  // page is open to them again.
  await expect(page.getByRole('button', { name: 'Actions' })).toBeVisible();
});
