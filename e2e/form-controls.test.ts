import { expect, test } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await page.goto('/kit/form-controls');
});

test('a field asks for its value once it was left, and is content as soon as it has one', async ({ page }) => {
  const field = page.getByTestId('form-field');
  const name = page.getByLabel('Name', { exact: true });
  await name.click();
  await expect(field.getByText('Give it a name')).toBeHidden();
  await name.blur();
  await expect(name).toHaveAccessibleDescription('Give it a name');
  await name.fill('Analysis');
  await expect(name).toHaveAccessibleDescription('As in your timetable');
});

test('a tap anywhere on a slide toggle switches it, and so does the space bar', async ({ page }) => {
  const toggle = page.getByRole('checkbox', { name: 'In a form' }).last();
  await toggle.click({ position: { x: 3, y: 3 } });
  await expect(toggle).toBeChecked();
  await toggle.press('Space');
  await expect(toggle).not.toBeChecked();
});
