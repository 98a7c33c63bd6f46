import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

/** Of what exists in a library like Mia's. */
const ADDRESSES = [
  '/tabs/library',
  '/tabs/studyplan',
  '/studyset/20',
  '/studyset/20/documents/200',
  '/textbooks/2/chapters/21',
];

/** As a link does it in the running app. */
async function open(page: Page, address: string): Promise<void> {
  await page.evaluate((path) => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate', { state: null }));
  }, address);
}

for (const status of [404, 500])
  test(`no page stays empty, waits for ever or complains twice when everything is answered with ${status}`, async ({
    page,
  }) => {
    await logIn(page);
    await page.emulateMedia({ reducedMotion: 'reduce' });
    // All but the account, without which nothing goes on
    await page.route(/\/api\/(?!users\/\d+\/\?)/, (route) => route.fulfill({ status, json: {} }));
    await page.goto('/tabs/feed');
    await page.locator('app-feed-page').waitFor();
    const dialog = page.getByTestId('custom-dialog');
    let told: string[] = [];
    await page.addLocatorHandler(dialog.first(), async () => {
      told.push(await dialog.last().innerText());
      await dialog.last().getByRole('button').first().click();
    });
    for (const address of ADDRESSES)
      await test.step(address, async () => {
        told = [];
        await open(page, address);
        // What fails at once is told by then
        await page.waitForTimeout(300);
        await expect(page.locator('ion-router-outlet > .ion-page:not(.ion-page-hidden)').last()).toHaveText(/\w{3}/);
        await expect(page.locator('ui-spinner:visible')).toHaveCount(0);
        expect(told.length, told.join()).toBeLessThan(2);
      });
  });
