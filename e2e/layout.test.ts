/*
 * Checks what depends on size, time or scroll position on the kit's layout page: a grid of cards,
 * a tooltip, the title of a page and an answer that unfolds. Positions are measured in the browser
 * where text alone would not tell. Since layout and scrolling settle with a delay, most
 * expectations wait for a state, and fixed pauses stand only where there is nothing to wait for.
 */
import { expect, test } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await page.goto('/kit/layout');
});

test('cards stand below each other on a phone and side by side on a tablet, also after it was turned', async ({
  page,
}) => {
  const cards = page.getByTestId('grid').locator('ui-info-card');
  const firstRow = () =>
    cards.evaluateAll((all) => {
      // Cards in one row share their top edge, so tops of 10, 10 and 200 count as a row of two.
      const tops = all.map((card) => card.getBoundingClientRect().top);
      return tops.filter((top) => top === tops[0]).length;
    });
  // Width, height and the expected cards in a row. The second column comes exactly at 600 px, and
  // at a width of 900 px the height decides: two when upright, three when lying on its side. The
  // page is not reloaded in between, so it has to follow the turn.
  for (const [width, height, count] of [
    [599, 900, 1],
    [600, 900, 2],
    [900, 1200, 2],
    [900, 700, 3],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect.poll(firstRow).toBe(count);
  }
});

test('a tooltip comes for a mouse that stays, until the page scrolls, not for one that passes nor for a finger', async ({
  page,
}) => {
  const button = page.getByRole('button', { name: 'On the bottom' });
  const tooltip = page.getByRole('tooltip').filter({ hasText: 'On the bottom' });
  const passWithMouse = async () => {
    await button.hover();
    await page.mouse.move(0, 0);
  };
  for (const touch of [() => button.tap(), passWithMouse]) {
    await touch();
    // toBeHidden passes at once while a tooltip is still on its way, so this gives a wrong one
    // time to appear.
    await page.waitForTimeout(400);
    await expect(tooltip).toBeHidden();
  }
  await button.hover();
  await expect(tooltip).toBeVisible();
  await page.mouse.move(0, 0);
  await expect(tooltip).toBeHidden();
  await button.hover();
  await expect(tooltip).toBeVisible();
  await page.mouse.wheel(0, 5);
  await expect(tooltip).toBeHidden();
});

test('the title of a page names what its heading said, as long as that is scrolled away', async ({ page }) => {
  const title = page.getByTestId('animated-header');
  const scrollPage = (distance: number) =>
    page
      .locator('ion-content')
      .first()
      .evaluate(async (content: HTMLIonContentElement, y) => {
        // ion-content does not scroll itself but an element inside it, which it hands out
        // asynchronously.
        (await content.getScrollElement()).scrollBy(0, y);
      }, distance);
  await title.scrollIntoViewIfNeeded();
  await expect(title).toHaveText('Study set');
  const { y } = (await title.boundingBox())!;
  // y is the distance of the title from the top of the viewport. At 300, scrolling by 450 takes it
  // 150 px beyond the edge, and the 150 px back bring it to the edge again.
  await scrollPage(y + 150);
  await expect(title).toHaveText('Wahrscheinlichkeitsverteilungen');
  await scrollPage(-150);
  await expect(title).toHaveText('Study set');
});

test('an answer that opens at the lower edge comes into view whole', async ({ page }) => {
  const answer = page.getByText('Answer', { exact: true });
  await expect(page.getByText('px high, hidden')).toBeAttached();
  // Puts the summary at the lower edge, so that what unfolds below it has no room unless the page
  // scrolls.
  await answer.evaluate((summary) => summary.scrollIntoView({ block: 'end' }));
  await expect(page.getByText('px high, visible')).toBeAttached();
  // In its first second a page is still building itself up
  await page.waitForTimeout(1000);
  await answer.click();
  await expect(page.getByText('The end of the answer')).toBeInViewport({ ratio: 1 });
});
