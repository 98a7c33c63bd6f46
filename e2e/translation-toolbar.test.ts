import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

test('translators see keys, another language and the newest texts in the running app', async ({ page }) => {
  await logIn(page);
  await page.goto('/tabs/search');
  const heading = page.getByRole('heading', { level: 1 });
  await expect(heading).toHaveText('Search');
  await page.evaluate('activateTranslationMode()');
  const showKeys = page.getByText('Show Keys');
  await showKeys.click();
  await expect(heading).toHaveText('TABS.SEARCH');
  await showKeys.click();
  await page.getByLabel('Language').selectOption('de');
  await expect(heading).toHaveText('Suche');
  const download = page.waitForResponse(/action=download/);
  await page.getByRole('button', { name: 'Lokalise' }).click();
  expect(new URL((await download).url()).searchParams.get('languages')).toBe('de,de-school');
  await expect(page.getByRole('button', { name: 'Lokalise' })).toBeEnabled();
  await expect(page.getByLabel('The download failed')).toBeHidden();
});
