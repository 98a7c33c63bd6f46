/*
 * Checks in the running app when a tutorial appears, what it lets through and when it counts as
 * done. Each test signs in, then lets start() mark the named tutorials as pending in local storage
 * and open an address, and from there acts as a user would. The explanation bubble and the
 * darkened canvas are looked at together, because both have to go when a tutorial ends or is
 * interrupted. The last test follows the tutorial cards that come before the real ones in a
 * learning session.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { getRatings, pills, question, rate } from './pages/spaced-repetition.ts';
import { visiblePage } from './pages/tabs.ts';

/**
 * Opens the app as on a device where somebody has signed up and has seen all other tutorials. They wait for the next
 * page: the app starts without them.
 */
async function start(page: Page, address: string, ...ids: readonly string[]): Promise<void> {
  // An init script runs before the app's own scripts on each load of a document, so the app finds
  // these entries at its very first look.
  await page.addInitScript((pending) => {
    // On a later load the app's own record stands; writing again would make a finished tutorial
    // pending once more.
    if (localStorage.getItem('contextual_tutorials')) return;
    localStorage.setItem('contextual_tutorial_feature_group', 'true');
    // The id studyset-library alone gives {"studyset-library":false}.
    localStorage.setItem('contextual_tutorials', JSON.stringify(Object.fromEntries(pending.map((id) => [id, false]))));
  }, ids);
  // Asked for when the tutorials have begun to listen
  const status = page.waitForRequest('**/status/');
  await page.goto(address);
  await status;
}

const bubble = (page: Page) => page.getByTestId('explanation-overlay');
const layer = (page: Page) => page.getByTestId('highlight-layer-canvas');

/** How dark the screen is at a place, from 0 to 255. */
function darknessAt(page: Page, x: number, y: number): Promise<number> {
  // A pixel is four bytes, red, green, blue and opacity, so index 3 is the opacity of the layer: 0
  // leaves the app fully visible, 255 would hide it.
  return layer(page).evaluate(
    (canvas: HTMLCanvasElement, [left, top]) => canvas.getContext('2d')!.getImageData(left, top, 1, 1).data[3]!,
    [x, y] as const,
  );
}

test('the library is explained once, step by step, and a tap on the last thing explained opens it', async ({
  page,
}) => {
  await logIn(page);
  await start(page, '/tabs/search', 'studyset-library');
  await page.getByTestId('tabs-button-studysets').click();
  const next = bubble(page).getByTestId('explanation-overlay-continue-button');
  const back = bubble(page).getByTestId('explanation-overlay-back-button');
  await expect(bubble(page)).toContainText('1 / 3');
  await expect(back).toHaveCount(0);

  const card = (await page.locator('app-studyset-card').first().boundingBox())!;
  // Asked repeatedly, as the layer may still be changing after the bubble has its text. The point
  // lies 60 to the right of and 30 below the card's corner, inside the card.
  await expect.poll(() => darknessAt(page, Math.round(card.x + 60), Math.round(card.y + 30))).toBe(0);
  // 102 of 255 is an opacity of 40 percent, here near the corner of the screen, outside the card.
  expect(await darknessAt(page, 2, 2)).toBe(102);
  // Neither what is bright nor what is dark hears of taps yet
  await page.mouse.click(card.x + 60, card.y + 30);
  await page.mouse.click(60, 20);

  // Reaching step 2 from here also shows that the two taps before neither moved the tutorial on
  // nor left the page.
  await next.click();
  await expect(bubble(page)).toContainText('2 / 3');
  await back.click();
  await expect(bubble(page)).toContainText('1 / 3');
  await next.click();
  await next.click();
  await expect(next).toHaveText('Done');
  const tile = (await page.locator('#create-studyset-button').boundingBox())!;
  // Clicks at a place on the screen, since a click on the locator would first wait until nothing
  // else takes the pointer there.
  await page.mouse.click(tile.x + tile.width / 2, tile.y + tile.height / 2);
  await expect(page).toHaveURL(/studyset\/create/);
  await expect(bubble(page).or(layer(page))).toHaveCount(0);

  await page.goBack();
  await page.getByTestId('tabs-button-search').click();
  await page.getByTestId('tabs-button-studysets').click();
  // An ordinary click waits until the card itself receives the pointer, so arriving at the
  // studyset shows that no layer has come back over it.
  await visiblePage(page).locator('app-studyset-card').first().click();
  await expect(page).toHaveURL(/studyset\/\d+/);
});

test('a tutorial that is left or covered comes back; one that is scrolled away does not, and makes room for the next', async ({
  page,
}) => {
  await logIn(page, { user: { created_flashcard_count: 2 } });
  await page.addInitScript(() => localStorage.setItem('number-of-sessions', '2'));
  await start(page, '/tabs/library', 'create-flashcards-existing-user', 'learn-flashcards');
  const openStudyset = () => page.locator('app-studyset-card', { hasText: 'Mathe-Abitur' }).click();
  await openStudyset();
  await expect(bubble(page)).toContainText('Create flashcards');
  await page.goBack();
  await expect(bubble(page).or(layer(page))).toHaveCount(0);

  await openStudyset();
  await expect(bubble(page)).toContainText('Create flashcards');
  // Ionic sends this event just before a modal appears. Sending it by hand gives the tutorial the
  // signal without a real modal that would have to be closed again.
  await page.evaluate(() => document.dispatchEvent(new Event('ionModalWillPresent')));
  await expect(bubble(page).or(layer(page))).toHaveCount(0);
  await page.goBack();

  await openStudyset();
  await expect(bubble(page)).toContainText('Create flashcards');
  // An ion-content scrolls an element inside itself, which it hands out through a promise;
  // scrolling the host would move nothing.
  await visiblePage(page)
    .locator('ion-content')
    .evaluate(async (content: HTMLIonContentElement) => (await content.getScrollElement()).scrollTo(0, 0));
  await expect(bubble(page).or(layer(page))).toHaveCount(0);

  // Its parent's page, with a button of the same id, stays in the document
  await page.getByTestId('subtopic-card').first().click();
  await expect(bubble(page)).toContainText('Ready to learn?');
  const button = (await visiblePage(page).locator('#learn-flashcards-button').boundingBox())!;
  const { y, height } = (await bubble(page).boundingBox())!;
  // The bubble sits directly on top of the button: with y 400 and height 120 its lower edge is at
  // 520, and a button that begins at 521 is within the tolerance.
  expect(Math.abs(y + height - button.y)).toBeLessThan(2);
  await page.mouse.click(button.x + button.width / 2, button.y + button.height / 2);
  await expect(page.locator('ion-modal.show-modal')).toBeVisible();
  await expect(bubble(page).or(layer(page))).toHaveCount(0);
});

test('the first repetition on a device begins with two cards on how to learn, which nobody rates', async ({ page }) => {
  const account = await logIn(page);
  const cards = ['Question 1 | Answer 1', 'Question 2 | Answer 2'];
  const id = await account.addStudyset({ cards, record: { spaced_repetition: true } });
  await start(page, `/studyset/${id}`, 'study-flashcards');
  await page.locator('app-spaced-repetition-learn-mode-widget').click();
  await expect(question(page)).toContainText('Tap the card');
  expect(await pills(page)).toHaveLength(2);
  await rate(page, 'No', 'No');
  await expect(question(page)).toContainText('Question');
  // Both real cards are still unseen, so the two answers before went to the tutorial cards and
  // used up none of the studyset.
  expect(await pills(page)).toEqual(['current unseen', 'unseen']);
  // Empty although "No" was given twice.
  expect(await getRatings(account, id * 1000)).toEqual([]);
});
