/*
 * Opens the kit page for content and checks what foreign HTML and formulas may do there: ask no
 * other host, run nothing, and stay within their own box. Most tests write into the html field and
 * look at what the formula element makes of it.
 */
import { expect, test } from '@playwright/test';

test('formulas show after a cold start, without asking another host', async ({ page, baseURL }) => {
  const otherHosts: string[] = [];
  // Has to listen before the page is opened, or the first requests would be missed.
  page.on('request', (request) => {
    if (!request.url().startsWith(baseURL!)) otherHosts.push(request.url());
  });
  await page.goto('/kit/content-and-media');
  await expect(page.getByTestId('formula').locator('svg').first()).toBeVisible();
  expect(otherHosts).toEqual([]);
});

test('a hostile formula runs nothing and does not change those of other cards', async ({ page }) => {
  await page.goto('/kit/content-and-media');
  const html = page.getByTestId('html');
  const formula = page.getByTestId('formula');
  // HTML decodes &#9; to a tab, and browsers drop tabs from an address, so the link would still
  // read as a script. \gdef defines \frac globally, which could reach formulas rendered later.
  await html.fill('\\(\\href{java&#9;script:alert(1)}{link} \\gdef\\frac#1#2{0}\\)');
  await expect(formula.locator('mjx-container')).toContainText('link');
  await expect(formula.locator('a')).toHaveCount(0);
  await html.fill('\\(\\frac{3}{4}\\)');
  // The text is numerator and denominator joined, 3 and 4. Had the definition above survived,
  // there would be a 0 and no fraction.
  await expect(formula.locator('mfrac')).toHaveText('34');
});

test('a formula that cannot break ends where the text does', async ({ page }) => {
  await page.goto('/kit/content-and-media');
  const text = page.getByTestId('rich-text');
  await expect(text.locator('svg').first()).toBeVisible();
  // scrollWidth exceeds clientWidth as soon as something sticks out, so a difference of 0 means
  // that the formula fits.
  expect(await text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
});

for (const [trick, html] of Object.entries({
  'grows over it': '<p style="transform: scale(40)">Log in again</p>',
  'claims to be a page': '<div class="ion-page" style="z-index: 9">Log in again</div>',
  'claims to be a dialog': '<dialog open style="width: 200vw; height: 200vh">Log in again</dialog>',
})) {
  test(`a card that ${trick} leaves what stands beside it within reach`, async ({ page }) => {
    await page.goto('/kit/content-and-media');
    await page.getByTestId('html').fill(html);
    await expect(page.getByTestId('formula')).toContainText('Log in again');
    // A trial click does all checks but does not click. It fails when another element would
    // receive the tap, so a card lying over the field or the link runs into the timeout.
    await page.getByTestId('html').click({ trial: true, timeout: 2000 });
    await page.getByRole('link', { name: 'content-and-media' }).click({ trial: true, timeout: 2000 });
  });
}
