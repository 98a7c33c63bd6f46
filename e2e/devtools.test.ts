/*
 * Takes the developer tools through one long visit: dragging their button, changing settings, the
 * restart this causes, and closing them by keyboard. The steps build on each other, as the values
 * set before the restart are read after it.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

test('the developer tools open from either edge of the screen, and what is set there counts after a restart', async ({
  page,
}) => {
  await logIn(page);
  await page.goto('/profile');
  // The added style is lost when the page loads anew, so this is called again after the restart.
  const showDevtools = () => page.addStyleTag({ content: 'app-devtools { display: block !important }' });
  await showDevtools();
  const open = page.getByRole('button', { name: 'Open devtools' });
  // Let go above the screen, the button rests at 0; let go below it, at 794. In both cases it
  // returns to x 346, although it was dropped at 250.
  for (const [dropped, rest] of [
    [-30, 0],
    [900, 794],
  ] as const) {
    await open.hover();
    await page.mouse.down();
    await page.mouse.move(250, dropped, { steps: 5 });
    await page.mouse.up();
    await expect.poll(() => open.boundingBox()).toMatchObject({ x: 346, y: rest });
  }

  await open.click();
  const panel = page.getByRole('dialog', { name: 'Quillora Dev Tools' });
  await panel.getByLabel('dark_theme').selectOption('TRUE');
  await panel.getByLabel('Theming').selectOption('Dark');
  await panel.getByLabel('Simulate safe areas').check();
  await expect(panel.getByText('Target market: core')).toBeVisible();
  await panel.getByRole('button', { name: 'Toggle target market' }).click();
  await expect(panel.getByText('Target market: us')).toBeVisible();
  // Comes last because it restarts the app.
  await panel.getByLabel('Environment').selectOption('PROD');

  // The app has loaded anew
  await expect(panel).toBeHidden();
  await showDevtools();
  await expect(panel).toContainText('Environment: PROD');
  // The option labelled TRUE has the value 1.
  await expect(panel.getByLabel('dark_theme')).toHaveValue('1');
  await expect(page.locator('body')).toHaveClass(/dark-theme.*simulate-safe-areas/);
  await panel.getByLabel('Environment').press('Escape');
  await expect(panel).toBeHidden();
  await open.press('Enter');
  await expect(panel).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(open).toBeFocused();

  await page.getByRole('button', { name: 'School student' }).click();
  const option = page.getByRole('button', { name: 'University student' });
  await expect(option).toBeVisible();
  await open.click();
  await expect(panel.getByRole('heading', { name: 'Quillora Dev Tools' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  // Escape has closed the panel alone, not the list beneath it.
  await expect(option).toBeVisible();
});
