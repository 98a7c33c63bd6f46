/*
 * Tests the tab bar and the phone's back button. Selecting a tab again scrolls it to its top, and
 * the back button steps through the pages above the tabs before it closes the app. Closing cannot
 * be seen in a browser, so the tests look for the recorded call to App.exitApp.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { phoneCalls, pressBack, usePhone } from './phone.ts';
import { Tabs } from './pages/tabs.ts';

test('tapping the selected tab scrolls it to its top, tapping another one only switches', async ({ page }) => {
  await logIn(page);
  await page.goto('/tabs/feed');
  // The study plan registers nothing to scroll, so the message in the console is the trace that a
  // scroll was asked for. The first tap must leave none.
  const scrolls: string[] = [];
  page.on('console', (message) => {
    if (message.text().includes('scrollToTop')) scrolls.push(message.text());
  });
  const studyplan = page.getByTestId('tabs-button-studyplan');
  await studyplan.click();
  await expect(studyplan).toHaveClass(/tab-selected/);
  expect(scrolls).toEqual([]);
  await studyplan.click();
  await expect.poll(() => scrolls).toEqual(["No content registered for studyplan, can't call scrollToTop"]);
});

test('the back button of a phone closes the app only where nothing lies below', async ({ page }) => {
  await usePhone(page);
  await logIn(page);
  await page.goto('/tabs/feed');
  const exits = () => phoneCalls(page, 'App.exitApp');
  await page.getByTestId('tabs-button-create').click();
  await expect(page).toHaveURL(/\/studyset\/create\?trackingSource=navigation$/);
  await pressBack(page);
  await expect(page).toHaveURL(/\/tabs\/feed$/);
  // The create page lay above the feed, so the first press only removes it. The second finds
  // nothing below.
  expect(await exits()).toEqual([]);
  await pressBack(page);
  await expect.poll(exits).toHaveLength(1);
});

test('without tabs below, the back button of a phone does what the one on the page does, or closes the app', async ({
  page,
}) => {
  await usePhone(page);
  await page.goto('/get-started');
  await expect(page.getByRole('button', { name: 'Log in' })).toBeVisible();
  // The app listens to the button from shortly after its first page on
  await expect(async () => {
    await pressBack(page);
    // Repeated presses may close the app more than once, so the exact number is left open.
    expect((await phoneCalls(page, 'App.exitApp')).length).toBeGreaterThan(0);
  }).toPass();

  await logIn(page);
  await page.goto('/profile');
  await expect(page.getByTestId('profile-name')).toBeVisible();
  await expect(async () => {
    await pressBack(page);
    await expect(page).toHaveURL(/\/tabs\/feed$/, { timeout: 1000 });
  }).toPass();
});

test('the tab bar hides while a page asks for its room', async ({ page }) => {
  await logIn(page);
  await page.goto('/tabs/feed');
  const { bar } = new Tabs(page);
  await expect(bar).toBeVisible();
  // A page asks for the room by setting this property on the root element.
  await page.evaluate(() => document.documentElement.style.setProperty('--app-tabs-display', 'none'));
  await expect(bar).toBeHidden();
});
