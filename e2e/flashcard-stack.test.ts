/*
 * Tests the stack of cards used for learning: swipes, rating buttons, turning, typed answers,
 * multiple choice and long cards. The page under test writes each rating and how it was given into
 * a log, and the tests wait for that log before the next step. The cards come in a fixed order of
 * six and then start over, so a test reaches the card it needs by rating the ones before it.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { drag } from './pages/flashcard-stack.ts';

const card = (page: Page) => page.getByTestId('swipeable-card');
const log = (page: Page) => page.getByTestId('stack-log');
/**
 * Restricted to the front, as the back of the card has a body of its own.
 */
const question = (page: Page) => card(page).locator('.front').getByTestId('flashcard-body');
const rate = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

test.beforeEach(async ({ page }) => {
  await page.goto('/kit/learning');
  // The attribute turns true when the stack has settled. A gesture made before that would meet
  // cards that are still moving.
  await expect(page.locator('[can-animate-to-next-flashcard=true]')).toBeVisible();
});

test('a card that is let go within 100 px comes back, and beyond that gets its rating', async ({ page }) => {
  // The pairs are distances from the start. This drag ends at exactly 100 px and gives no rating,
  // while 101 px further down does: to the right it is a 2, to the left a 0.
  await drag(page, [50, 0], [100, 0]);
  await expect(page.locator('[can-animate-to-next-flashcard=true]')).toBeVisible();
  await expect(question(page)).toContainText('Mitochondrien');
  // Goes 60 px down as well, which must not spoil the swipe, as the sideways distance is what
  // counts.
  await drag(page, [50, 5], [101, 60]);
  await expect(log(page)).toHaveText('2 rate_swipe');
  await expect(question(page)).toContainText('Bilanz');
  await drag(page, [-60, 0], [-101, 0]);
  await expect(log(page)).toHaveText('2 rate_swipe, 0 rate_swipe');
});

test('every swipe counts, however quickly they follow each other', async ({ page }) => {
  const { x, y } = (await card(page).boundingBox())!;
  // Sends touch events through the DevTools protocol, since the mouse of Playwright would not
  // produce a touch with its moves.
  const client = await page.context().newCDPSession(page);
  // The protocol wants no points at the end of a touch, because the finger has been lifted.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', dx = 0) =>
    client.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: x + 100 + dx, y: y + 150 }],
    });
  // Five moves of 35 ms and a pause of 30 ms make about 205 ms for a swipe. The next one starts
  // without asking whether the stack is ready, and all eight must be in the log.
  for (let count = 0; count < 8; count++) {
    await touch('touchStart');
    for (const dx of [30, 60, 90, 120, 150]) {
      await page.waitForTimeout(35);
      await touch('touchMove', dx);
    }
    await touch('touchEnd');
    await page.waitForTimeout(30);
  }
  await expect(log(page)).toHaveText(Array(8).fill('2 rate_swipe').join(', '));
});

test('a card that is rated while the stack still settles cannot be rated again on its way out', async ({ page }) => {
  // Takes effect with the reload below, before the app builds the stack. It therefore watches the
  // whole document, as the stack doesn’t exist yet.
  await page.addInitScript(() => {
    const states: string[] = [];
    Object.assign(window, { states });
    new MutationObserver((changes) => {
      const isReady = (changes[0]!.target as Element).getAttribute('can-animate-to-next-flashcard') === 'true';
      if (!isReady) return;
      // Notes what the log says each time the stack becomes ready, so the list shows both how
      // often that happened and after which rating.
      states.push(document.querySelector('[data-cy=stack-log]')!.textContent.trim());
      // On its way out when the cards behind it come to rest
      const rating = document.querySelector<HTMLElement>('app-feedback-footer button')!;
      // Clicks after the first time only, or each rating would set off another one.
      if (states.length === 1) setTimeout(() => rating.click(), 250);
    }).observe(document, { subtree: true, attributeFilter: ['can-animate-to-next-flashcard'] });
  });
  await page.reload();
  await expect(log(page)).toHaveText('0 rate_button_click');
  await expect(page.locator('[can-animate-to-next-flashcard=true]')).toBeVisible();
  // Ready again only when the card has left
  expect(await page.evaluate(() => (window as unknown as { states: string[] }).states)).toEqual([
    '',
    '0 rate_button_click',
  ]);
});

test('a tap turns the card, and the next one shows its question, however fast it comes', async ({ page }) => {
  await question(page).click();
  await expect(card(page).getByText('ATP')).toBeInViewport();
  await expect(card(page).locator('.flipped')).toBeVisible();
  await card(page).locator('.back').getByTestId('flashcard-body').click();
  await expect(card(page).locator('.flipped')).toHaveCount(0);
  // Turned once more and rated right away, so the turn is still going on when the next card comes.
  await question(page).click();
  await rate(page, 'Unsure');
  await expect(log(page)).toHaveText('1 rate_button_click');
  await expect(question(page)).toContainText('Bilanz');
  // Leaves time for a turn that is late to show itself on the new card.
  await page.waitForTimeout(500);
  await expect(card(page).locator('.flipped')).toHaveCount(0);
  // No transform and the identity matrix look the same: the new card is not turned, not even
  // partly.
  await expect(card(page).locator('.flipper')).toHaveCSS('transform', /^(none|matrix\(1, 0, 0, 1, 0, 0\))$/);
});

test('a card with a formula takes its place without ever showing the source of the formula', async ({ page }) => {
  // The card with the formula is the next one, and it is typeset while it still waits in the
  // background.
  await expect(page.locator('app-background-flashcards mjx-container')).toBeAttached();
  // Starts looking before the rating and repeats with each animation frame, so a source shown for
  // a single frame is caught. The handle keeps the list in the page, where it goes on growing
  // until it is read at the end.
  const sources = await question(page).evaluateHandle((element) => {
    const seen: string[] = [];
    const look = () => {
      if (element.textContent.includes('$$')) seen.push(element.textContent);
      requestAnimationFrame(look);
    };
    look();
    return seen;
  });
  await rate(page, 'Got it');
  await expect(question(page).locator('mjx-container')).toBeVisible();
  expect(await sources.jsonValue()).toEqual([]);
});

test('a typed answer turns the card and is compared, and the next card asks for another one', async ({ page }) => {
  // Three ratings lead to the fourth card. Waiting for the log each time makes sure that no click
  // falls on a card that is leaving.
  for (const count of [1, 2, 3]) {
    await rate(page, 'Got it');
    await expect(log(page)).toHaveText(Array(count).fill('2 rate_button_click').join(', '));
  }
  await card(page).getByRole('button', { name: 'Type your answer' }).click();
  const field = page.getByTestId('answer-field');
  await expect(field).toBeFocused();
  await field.pressSequentially('H2O');
  await page.getByTestId('send-answer').click();
  const comparison = page.getByTestId('answer-compare');
  await expect(comparison).toContainText('Exactly right');
  await expect(card(page).locator('.flipped')).toBeVisible();
  // Once sent, the field makes way for the comparison. With the next card it is back, empty and
  // focused, so one can go on typing without a tap.
  await expect(field).toBeHidden();
  await rate(page, 'Got it');
  await expect(comparison).toBeHidden();
  await expect(field).toBeFocused();
  await expect(field).toHaveValue('');
});

test('one wrong pick decides a multiple choice, and the card comes again with nothing revealed', async ({ page }) => {
  for (const count of [1, 2]) {
    await rate(page, 'Got it');
    await expect(log(page)).toHaveText(Array(count).fill('2 rate_button_click').join(', '));
  }
  const option = (name: string) => card(page).getByTestId('option').filter({ hasText: name }).getByRole('button');
  // One right pick is not enough here: the card has a second right option, and the verdict comes
  // when both are found.
  await option('ATP').click();
  await expect(card(page).getByRole('status')).toHaveCount(0);
  await option('Pyruvat').click();
  await expect(card(page).getByRole('status')).toHaveText('That’s right');
  // Starts with the rating of this card and ends at eight in all. With six cards in a round, two
  // are left over, which is the same card again.
  for (let count = 3; count < 9; count++) {
    await rate(page, 'Got it');
    await expect(log(page)).toHaveText(Array(count).fill('2 rate_button_click').join(', '));
  }
  await expect(card(page).getByRole('status')).toHaveCount(0);
  // A wrong pick gives the verdict at once, although the right options have not been tapped.
  await option('Glukose').click();
  await expect(card(page).getByRole('status')).toHaveText('Not quite');
});

test('a long card scrolls after a drag that came back to its start', async ({ page }) => {
  for (let count = 1; count < 5; count++) {
    await rate(page, 'Got it');
    await expect(log(page)).toHaveText(Array(count).fill('2 rate_button_click').join(', '));
  }
  // Goes 40 px to the side and back to the start. The card must not stay in the state of being
  // swiped, or the upward drag below would not scroll it.
  await drag(page, [40, 0], [0, 0]);
  await expect(page.locator('[can-animate-to-next-flashcard=true]')).toBeVisible();
  await drag(page, [0, -30], [0, -60], [0, -120]);
  // The finger moves up by 120 px. More than 20 px of scrolling is enough to show that the text
  // follows it.
  await expect.poll(() => question(page).evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(20);
});

test('a hostile card runs nothing and stays in its place', async ({ page }) => {
  await page.locator('app-feedback-footer').scrollIntoViewIfNeeded();
  // Five ratings lead to the sixth and last card of the round.
  for (let count = 1; count < 6; count++) {
    await rate(page, 'Got it');
    await expect(log(page)).toHaveText(Array(count).fill('2 rate_button_click').join(', '));
  }
  await expect(question(page)).toContainText('Böse');
  await question(page).getByText('Böse').click();
  // The back must be where the card is, so its content has not moved it out of view.
  await expect(card(page).getByText('Klick')).toBeInViewport();
  await rate(page, 'Got it');
  // The stack goes on as usual, with the first card of the next round.
  await expect(question(page)).toContainText('Mitochondrien');
  // Read last, when both sides have been shown and the card has left, so that a late change of the
  // title would be noticed too.
  expect(await page.title()).not.toBe('hit');
});
