import type { Locator, Page } from '@playwright/test';

/**
 * Waits until the card in front can be rated. Looks at every frame: an expectation looks only twice a second, which adds
 * up over many cards.
 */
export async function waitForRest(stack: Locator): Promise<void> {
  await stack.getByTestId('swipeable-card').evaluate(async (card) => {
    while (card.isConnected && !card.closest('[can-animate-to-next-flashcard=true]'))
      await new Promise(requestAnimationFrame);
  });
}

/** Draws one finger over the card, by these steps in px from where it was put down. */
export async function drag(page: Page, ...steps: readonly (readonly [x: number, y: number])[]): Promise<void> {
  const card = page.getByTestId('swipeable-card');
  // Its page may still be sliding in
  await (await card.elementHandle())!.waitForElementState('stable');
  const { x, y } = (await card.boundingBox())!;
  const client = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', [dx, dy]: readonly [number, number]) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: x + 150 + dx, y: y + 150 + dy }] });
  await touch('touchStart', [0, 0]);
  for (const step of steps) await touch('touchMove', step);
  await client.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}
