/*
 * Tests the preview of a flashcard and its options on a page made for trying out components. That
 * page counts the taps that reach the card, which tells whether a control inside it kept a tap to
 * itself. A fresh load before each test sets this count and the marked options back.
 */
import { expect, test } from './journey.ts';

test.beforeEach(async ({ page }) => {
  await page.goto('/kit/study-material');
});

test('a long card opens up and closes again, without a tap on the card itself', async ({ page }) => {
  const card = page.getByTestId('long-preview');
  const height = async () => (await card.boundingBox())!.height;
  const closed = await height();
  await card.getByRole('button', { expanded: false }).click();
  await expect.poll(height).toBeGreaterThan(closed + 50);
  await card.getByRole('button', { expanded: true }).click();
  // Exactly the height from before, not just a smaller one.
  await expect.poll(height).toBe(closed);
  // Two taps on the button have been made, and neither may have reached the card.
  await expect(page.getByTestId('preview-taps')).toHaveText('0');
  // Its options are only to be read
  await page.getByText('Im Zellplasma').first().click({ force: true });
  await expect(page.getByTestId('preview-taps')).toHaveText('1');
});

test('searched words are marked, and the formula beside them is typeset all the same', async ({ page }) => {
  const card = page.getByTestId('long-preview');
  // A single letter matches in many places, which makes it likely to disturb more than plain
  // words.
  await page.getByTestId('preview-search').fill('o');
  await expect(card.locator('.flashcard-preview-highlight').first()).toHaveText('o');
  await expect(card.locator('mjx-container svg')).toBeVisible();
});

test('an option tells at once whether it was right, once for each round', async ({ page }) => {
  const options = page.getByTestId('option');
  const [wrong, right] = [options.first(), options.nth(1)];
  await wrong.click();
  await expect(wrong.getByRole('img', { name: 'Wrong' })).toBeVisible();
  // Tapping the same wrong option again changes nothing, and the right one is still not given
  // away.
  await wrong.click();
  await expect(right.getByRole('img')).toHaveCount(0);
  await right.click();
  // Two options were tapped but three marks are there, so the right pick also reveals what was not
  // tapped.
  await expect(options.getByRole('img')).toHaveCount(3);
  await page.getByRole('button', { name: 'Next round' }).click();
  await expect(options.getByRole('img')).toHaveCount(0);
});

test('a tap on the mark of AI explains it, and the next tap does nothing but close that', async ({ page }) => {
  const mark = page.getByTestId('long-preview').getByRole('button', { name: 'Created with AI' });
  // Room for the explanation above it, and for a tap on the card below
  await mark.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await mark.click();
  const explanation = page.getByRole('tooltip');
  await expect(explanation).toContainText('AI can make mistakes');
  const { x, y, height } = (await mark.boundingBox())!;
  // Lands 40 px below the mark, on the card. The count stays at zero because this tap is used up
  // by closing the explanation.
  await page.mouse.click(x, y + height + 40);
  await expect(explanation).toHaveCount(0);
  await expect(page.getByTestId('preview-taps')).toHaveText('0');
});
