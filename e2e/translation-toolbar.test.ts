/*
 * Follows the page title through one signed-in session: the English text, its key, the English
 * text again and then the German one. The steps build on each other, since the language chosen
 * halfway decides which texts the download asks for and which ones the sheet shows at the end.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

test('translators see keys, another language and the newest texts in the running app', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile');
  const title = page.locator('ion-title');
  await expect(title).toHaveText('Profile');
  await page.evaluate('activateTranslationMode()');
  const showKeys = page.getByText('Show Keys');
  await showKeys.click();
  await expect(title).toHaveText('PROFILE.TITLE');
  await showKeys.click();
  await page.getByLabel('Language').selectOption('de');
  await expect(title).toHaveText('Profil');
  // Waiting begins before the click; a quick response could otherwise arrive unnoticed.
  const download = page.waitForResponse(/action=download/);
  await page.getByRole('button', { name: 'Lokalise' }).click();
  expect(new URL((await download).url()).searchParams.get('languages')).toBe('de,de-school');
  await expect(page.getByRole('button', { name: 'Lokalise' })).toBeEnabled();
  await expect(page.getByLabel('The download failed')).toBeHidden();

  // Also while a sheet is open, which would keep the focus to itself
  await page.getByRole('button', { name: 'Schule' }).click();
  const option = page.getByRole('button', { name: 'Studium' });
  await expect(option).toBeVisible();
  await page.getByLabel('Length of all texts').click();
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.type('2');
  // A length of 2 shows the text twice.
  await expect(option).toHaveText('Studium Studium');
});
