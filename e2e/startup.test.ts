/*
 * Covers what happens between opening the app and the first usable page: the choice of language
 * and brand, the order of the first requests, the return after a time away, and browsers that
 * refuse storage. Some tests open contexts of their own, because locale and storage belong to a
 * context and cannot be changed in the given page. Others hold requests or move the clock, and
 * count the account's calls to see what the app did by itself.
 */
import { expect, hold, setInBackground, test } from './journey.ts';
import { Account, logIn } from './log-in.ts';
import { Tabs, visiblePage } from './pages/tabs.ts';

test('the first start speaks the language of the system, and later ones that of the last time', async ({ browser }) => {
  const first = await browser.newContext({ locale: 'de-AT' });
  const page = await first.newPage();
  // Nobody is logged in, so each of these addresses ends at the start page, while /change-password
  // below stays open.
  for (const address of ['/', '/profile', '/smart-explain']) {
    await page.goto(address);
    await expect(page).toHaveURL(/\/get-started$/);
  }
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
  expect(await page.evaluate(() => localStorage.getItem('already_used_system_locale'))).toBe('true');
  await page.goto('/change-password');
  await expect(page).toHaveURL(/\/change-password$/);

  // The stored state of the first context is handed to one with a French system. The page stays
  // German, so what was stored outweighs the system.
  const later = await browser.newContext({ locale: 'fr', storageState: await first.storageState() });
  const nextPage = await later.newPage();
  await nextPage.goto('/');
  await expect(nextPage.locator('html')).toHaveAttribute('lang', 'de');
  await Promise.all([first.close(), later.close()]);
});

test('the start page speaks every language', async ({ page }) => {
  await page.goto('/get-started');
  const heading = page.getByRole('heading', { level: 1 });
  // A set drops equal texts: the heading of the first visit and four more make five, and a
  // language that fell back to another's text would leave fewer.
  const headings = new Set([await heading.innerText()]);
  // German and French have journeys of their own
  for (const language of ['es', 'it', 'pt', 'tr']) {
    // The stored language is read when the app starts, hence the reload.
    await page.evaluate((value) => localStorage.setItem('currentLanguage', value), language);
    await page.reload();
    await expect(page.locator('html')).toHaveAttribute('lang', language);
    headings.add(await heading.innerText());
  }
  expect([...headings]).toHaveLength(5);
  // Catches a translation key shown in place of its text: in a key such as START_TITLE, “T_T”
  // would match.
  expect([...headings].join()).not.toMatch(/[A-Z]_[A-Z]/);
});

test('the app bears the brand of the country', async ({ browser }) => {
  for (const [locale, brand] of Object.entries({ 'en-GB': 'Quillora', 'en-US': 'Kelo' })) {
    const page = await browser.newPage({ locale });
    await page.goto('/system-maintenance');
    await expect(page.locator('app-system-maintenance-page')).toContainText(`working on ${brand}`);
    await page.close();
  }
});

test('the first screen waits for no answer, and the library is fetched once the user is known', async ({ page }) => {
  const account = await logIn(page);
  const paths = async () => (await account.calls()).map(({ path }) => path);
  // Holds the user's own data back, so that the start can be watched while the app does not yet
  // know the user.
  const release = await hold(page, /\/users\/\d+\/\?mobile=true$/);
  await page.goto('/');
  await expect(page).toHaveURL(/\/tabs\/feed$/);
  await expect(visiblePage(page).getByRole('heading').first()).toBeVisible();
  await expect(new Tabs(page).button('home').locator('i')).toHaveClass('app-icon-home-fill');
  // Compared as a string with the recorded bodies, so the order of the keys matters.
  const loginFrame = JSON.stringify({ type: 'login', data: { token: account.token } });
  await expect.poll(async () => (await account.calls()).map(({ body }) => body)).toContain(loginFrame);
  // Means something only while the user request is held; after the release the same path has to
  // appear.
  expect(await paths()).not.toContain('studysets/');
  release();
  await expect.poll(paths).toContain('studysets/');
  const user = (await account.calls()).find(({ path }) => path === `users/${account.id}/?mobile=true`);
  expect(user?.headers).toMatchObject({
    accept: 'application/json; version=2.0',
    authorization: `Token ${account.token}`,
    version: expect.stringMatching(/^\d/),
  });
});

test('only after more than half an hour away a new session begins, with a fresh user and feed', async ({ page }) => {
  // Installed before the first page, so that the app measures its time away with the clock that
  // the test moves.
  await page.clock.install();
  const account = await logIn(page);
  const count = async (end: string) => (await account.calls()).filter(({ path }) => path.endsWith(end)).length;
  const userRequests = () => count('?mobile=true');
  const feedRequests = () => count('/dashboard/welcome/');
  const sessions = () => page.evaluate(() => Number(localStorage.getItem('number-of-sessions')));
  // The clock has to jump between the two switches, since the app is to find the time gone when it
  // comes back. Times are minutes and seconds.
  const stayAwayFor = async (time: string) => {
    await setInBackground(page, true);
    await page.clock.fastForward(time);
    await setInBackground(page, false);
  };
  await page.goto('/');
  await expect.poll(userRequests).toBe(1);
  await stayAwayFor('30:00');
  // Nothing is expected to happen here, so the test waits for the network to rest; counting at
  // once would miss a request that comes a little later.
  await page.waitForLoadState('networkidle');
  expect([await userRequests(), await feedRequests(), await sessions()]).toEqual([1, 1, 1]);
  // One second more than before: exactly 30 minutes still belong to the old session, 30:01 starts
  // a new one.
  await stayAwayFor('30:01');
  await expect.poll(userRequests).toBe(2);
  await expect.poll(feedRequests).toBe(2);
  expect(await sessions()).toBe(2);
});

test('who is asked for feedback can give it at once, and comes back as usual', async ({ page }) => {
  await logIn(page, { user: { trigger_review: true } });
  await page.goto('/tabs/search');
  await page.getByRole('dialog').getByRole('button', { name: 'Give feedback' }).click();
  await expect(page).toHaveURL(/\/profile\/feedback$/);
  // The user came from the search page, yet the way back leads over the profile to the feed, as if
  // the feedback page had been opened from there.
  await page.goBack();
  await expect(page).toHaveURL(/\/profile$/);
  await page.goBack();
  await expect(page).toHaveURL(/\/tabs\/feed$/);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a pressed button shows before the next page is built', async ({ page }) => {
  await logIn(page);
  await page.goto('/profile');
  const settings = page.getByTestId('profile-settings-button');
  // The second time no code has to load, which would give the button time, too
  await settings.click();
  await page.getByTestId('profile-settings-back-button').click();
  // The page from the first visit has to be gone, or the look at the first frame would find that
  // one.
  await expect(page.locator('app-profile-settings-page')).toHaveCount(0);
  // Not awaited here, because the promise settles only after the click below; waiting for it now
  // would block the test.
  const isBuiltAtFirstFrame = page.evaluate(
    () =>
      new Promise<boolean>((resolve) => {
        // The callback runs before the browser paints the next frame. A page built within the
        // click itself would already be in the document by then, and the pressed button would have
        // had no frame to show in.
        const lookAtFrame = () =>
          requestAnimationFrame(() => resolve(!!document.querySelector('app-profile-settings-page')));
        document.addEventListener('click', lookAtFrame, { once: true });
      }),
  );
  await settings.click();
  await expect(page.locator('app-profile-settings-page')).toBeVisible();
  expect(await isBuiltAtFirstFrame).toBe(false);
});

for (const kind of ['full', 'blocked']) {
  test(`a browser whose storage is ${kind} runs the app for as long as it is open`, async ({ page }) => {
    const { email, password } = await Account.create(page);
    // Runs before the app's own scripts at each load, so the app meets the refusing storage from
    // its first line on.
    await page.addInitScript((isBlocked) => {
      const refuse = () => {
        throw new DOMException('Refused');
      };
      // Full storage can still be read and fails only on writing. Blocked storage throws as soon
      // as the property is touched, even before a method is called.
      if (!isBlocked) Storage.prototype.setItem = refuse;
      else
        for (const name of ['localStorage', 'sessionStorage'])
          Object.defineProperty(window, name, { get: refuse, configurable: true });
    }, kind === 'blocked');
    await page.goto('/get-started/email-login');
    await page.getByLabel('Email').fill(email);
    await page.getByLabel('Password', { exact: true }).fill(password);
    await page.getByLabel('Password', { exact: true }).press('Enter');
    await expect(page).toHaveURL('/tabs/feed');
    // Goes on by a tab and not by an address: a new load would lose a login that could not be
    // stored.
    await page.getByTestId('tabs-button-studysets').click();
    await expect(visiblePage(page).getByRole('heading').first()).toBeVisible();
  });
}
