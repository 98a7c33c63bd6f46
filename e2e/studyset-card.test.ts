/*
 * Separates the gestures on one card of the kit page: opening it by tap or Enter, ticking its
 * heart, and pressing it without letting go.
 */
import { expect, test } from './journey.ts';

test('a tap opens the card, one on its heart does not, and a card that is held shows it', async ({ page }) => {
  await page.goto('/kit/study-material');
  const card = page.getByTestId('favorite-card');
  const taps = page.getByTestId('card-taps');

  await card.getByText('Statistik').click();
  await expect(taps).toHaveText('1');
  await card.getByRole('checkbox').click();
  await expect(card.getByRole('checkbox')).toBeChecked();
  await expect(taps).toHaveText('1');
  await card.getByRole('button').press('Enter');
  await expect(taps).toHaveText('2');

  await card.getByText('Statistik').hover();
  await page.mouse.down();
  await expect(card).toContainClass('ui-activated');
  // The mouse button is still down: moving off the card is what ends the pressed look.
  await page.mouse.move(10, 10);
  await expect(card).not.toContainClass('ui-activated');
});
