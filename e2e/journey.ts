import { test as base, type Page } from '@playwright/test';

export { expect } from '@playwright/test';

/**
 * Playwright's test, which also fails when the app called the backend in a way that it never should, or when an error
 * reached the page uncaught.
 */
export const test = base.extend({
  page: async ({ page }, use) => {
    const faults: string[] = [];
    page.on('pageerror', (error) => faults.push(error.stack ?? error.message));
    page.on('console', (message) => {
      // Angular has caught it, and names it so
      if (message.type() === 'error' && String(message.args()[0]) === 'ERROR') faults.push(message.text());
    });
    page.on('response', (response) => {
      const mistake = response.headers()['client-mistake'];
      if (mistake) faults.push(`${response.request().method()} ${response.url()}: ${decodeURIComponent(mistake)}`);
    });
    await page.addInitScript(() => {
      // The button of the developer tools lies above whatever a journey wants to tap there
      const styles = new CSSStyleSheet();
      styles.replaceSync('app-devtools { display: none }');
      document.adoptedStyleSheets.push(styles);
    });
    await use(page);
    if (faults.length) throw new Error(faults.join('\n'));
  },
});

/** Holds requests back until the returned function lets them go on. */
export async function hold(page: Page, address: string | RegExp): Promise<() => void> {
  const { promise, resolve } = Promise.withResolvers<void>();
  await page.route(address, async (route) => {
    await promise;
    // The app may have given up meanwhile
    await route.fallback().catch(() => undefined);
  });
  return resolve;
}

/** Another app comes to the front, or this one returns. */
export async function setInBackground(page: Page, isHidden: boolean): Promise<void> {
  await page.evaluate((hidden) => {
    Object.defineProperty(document, 'hidden', { configurable: true, value: hidden });
    Object.defineProperty(document, 'visibilityState', { configurable: true, value: hidden ? 'hidden' : 'visible' });
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  }, isHidden);
}
