/*
 * Works the controls of the kit's form page with taps and keys, and checks what they show as well
 * as what a screen reader would be told. Every test starts on a freshly loaded page, so the
 * controls are untouched and no test depends on another. The messages hang on whether a field was
 * left, which is why the steps go in the order of entering, leaving and only then filling in.
 */
import { expect, test } from './journey.ts';
import { pressBack, usePhone } from './phone.ts';

test.beforeEach(async ({ page }) => {
  await usePhone(page);
  await page.goto('/kit/form-controls');
});

test('a field asks for its value once it was left, and is content as soon as it has one', async ({ page }) => {
  const field = page.getByTestId('form-field');
  const name = page.getByLabel('Name', { exact: true });
  await name.click();
  await expect(field.getByText('Give it a name')).toBeHidden();
  await name.blur();
  // Reads the text through the accessible description, so it fails if the message is merely near
  // the input and not tied to it.
  await expect(name).toHaveAccessibleDescription('Give it a name');
  await name.fill('Analysis');
  await expect(name).toHaveAccessibleDescription('As in your timetable');
});

test('a tap anywhere on a slide toggle switches it, and so does the space bar', async ({ page }) => {
  const toggle = page.getByRole('checkbox', { name: 'In a form' }).last();
  // Hits the toggle 3 px from its upper left corner, where a plain click would go for the centre.
  await toggle.click({ position: { x: 3, y: 3 } });
  await expect(toggle).toBeChecked();
  await toggle.press('Space');
  await expect(toggle).not.toBeChecked();
});

test('a select can be used with keys alone, and asks for a choice only once it was left', async ({ page }) => {
  const select = page.getByRole('combobox', { name: 'Subject' });
  await select.press('Enter');
  await expect(page.getByRole('option', { name: 'Biology' })).toBeFocused();
  await expect(page.getByText('Choose a subject')).toBeHidden();
  // Escape leaves the list without a choice, and that already counts as having left the field.
  await page.keyboard.press('Escape');
  await expect(select).toBeFocused();
  await expect(select).toHaveAccessibleDescription('Choose a subject');
  await select.press('Space');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(select).toBeFocused();
  await expect(select).toHaveText(/Hypothesentests/);
  await expect(page.getByRole('listbox', { name: 'Subject' })).toBeHidden();
});

test("the phone's back button closes an open select and nothing else", async ({ page }) => {
  const select = page.getByRole('combobox', { name: 'Subject' });
  await select.click();
  await expect(page.getByRole('option', { name: 'Biology' })).toBeFocused();
  await pressBack(page);
  // The focus on the select also shows that going back did not leave the page.
  await expect(select).toBeFocused();
  await expect(select).toHaveAttribute('aria-expanded', 'false');
});
