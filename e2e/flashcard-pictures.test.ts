/*
 * Tests pictures in the flashcard editor, pasted from the clipboard or drawn by hand. The helpers
 * produce the input inside the browser, a paste event or a stroke of the mouse, and measure reads
 * the resulting image pixel by pixel. After saving, the recorded uploads and the saved card show
 * which text holds the picture and how many belong to the card.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { pressBack, usePhone } from './phone.ts';
import { FlashcardEditor, savedFlashcards } from './pages/flashcard-editor.ts';

const PIXEL = 'R0lGODlhAQABAAAAACw=';
const thumbnails = (page: Page) => page.getByTestId('flashcard-image-thumbnail');

async function pastePicture(field: Locator): Promise<void> {
  await field.click();
  // The function runs in the page and can’t see the constants of the test, so the picture is
  // handed over as an argument.
  await field.evaluate((element, pixel) => {
    const clipboardData = new DataTransfer();
    const data = Uint8Array.from(atob(pixel), (letter) => letter.charCodeAt(0));
    clipboardData.items.add(new File([data], 'image.gif', { type: 'image/gif' }));
    // It bubbles so that a listener on an element around the field gets it too, and it can be
    // cancelled so that the editor can handle the paste itself.
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }, PIXEL);
}

/** From the middle of the paper to the right. */
async function drawLine(paper: Locator): Promise<void> {
  const sheet = paper.locator('canvas').first();
  // It comes from below
  await (await sheet.elementHandle())!.waitForElementState('stable');
  const { x, y, width, height } = (await sheet.boundingBox())!;
  const { mouse } = paper.page();
  await mouse.move(x + width / 2, y + height / 2);
  await mouse.down();
  // Ends a quarter of the width further right and 20 px lower. The five steps produce moves in
  // between, as a single jump would give hardly any stroke.
  await mouse.move(x + width * 0.75, y + height / 2 + 20, { steps: 5 });
  await mouse.up();
}

/** Its size, and how much of it is not white. */
const measure = (picture: Locator) =>
  picture.evaluate(async (image: HTMLImageElement) => {
    const bitmap = await createImageBitmap(await (await fetch(image.src)).blob());
    const { width, height } = bitmap;
    const context = new OffscreenCanvas(width, height).getContext('2d')!;
    context.drawImage(bitmap, 0, 0);
    // Each pixel has four values, red, green, blue and alpha, so index 1, 5, 9 and so on are the
    // greens. White has 255 there, and whatever is below 200 counts as drawn.
    const greens = context.getImageData(0, 0, width, height).data.filter((_, index) => index % 4 === 1);
    return { width, height, drawn: greens.filter((green) => green < 200).length };
  });

test('a picture is pasted into one text alone, also after one that could not be sent', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  await account.answer({ path: 'studysets/:id/images/', method: 'POST', status: 500, times: 1 });
  await page.goto(`/studyset/${id}/flashcards/create`);
  const editor = new FlashcardEditor(page);
  await editor.type('Question', 'Q');
  await pastePicture(editor.field('Answer'));
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The picture that was not sent must not stay behind in the text, or the card would later be
  // saved with two.
  await expect(thumbnails(page)).toHaveCount(0);
  await pastePicture(editor.field('Answer'));
  await expect(thumbnails(page)).toHaveCount(1);
  await editor.save.click();
  // The editor empties itself once the card is saved, so the request can be looked up from here
  // on.
  await expect(thumbnails(page)).toHaveCount(0);
  const [card] = await savedFlashcards(account, 'POST');
  expect(card?.flashcard_image_ids).toHaveLength(1);
  // The question must stay without an image and the answer must have one. A missing text counts as
  // empty and so as without.
  expect([card?.question_html, card?.answer_html].map((texts) => /<img/.test(texts?.[0]?.text ?? ''))).toEqual([
    false,
    true,
  ]);
});

test('a sketch is cut to its strokes, and can be changed later', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page);
  const id = await account.addStudyset({});
  await page.goto(`/studyset/${id}/flashcards/create`);
  const editor = new FlashcardEditor(page);
  await editor.type('Answer', 'A');
  // The question is filled in last, so the cursor is there when the drawing is opened.
  await editor.type('Question', 'Q');
  await page.getByTestId('richtext-sketch').click();
  const paper = page.getByRole('dialog', { name: 'Draw' });
  const question = page.getByRole('dialog').filter({ hasText: 'drawing' });
  await drawLine(paper);
  await paper.getByRole('button', { name: 'Save' }).click();
  await expect(thumbnails(page)).toHaveCount(1);
  const picture = thumbnails(page).locator('img');
  const first = await picture.getAttribute('src');
  const { width, height, drawn } = await measure(picture);
  // The line is long and nearly flat, so a ratio above ten means that the empty paper above and
  // below it is gone. The drawn pixels make sure that the stroke itself was not cut away.
  expect(width / height).toBeGreaterThan(10);
  expect(drawn).toBeGreaterThan(1000);

  await thumbnails(page).click();
  await expect(paper.locator('svg')).toHaveCount(1);
  // The strokes of the saved sketch are loaded as they are and can’t be undone. Undo starts with
  // what is drawn now.
  await expect(paper.getByRole('button', { name: 'Undo' })).toBeDisabled();
  await drawLine(paper);
  // Back with an unsaved stroke asks first. Cancel returns to the paper, and the stroke must still
  // be on it for the save that follows.
  await pressBack(page);
  await question.getByRole('button', { name: 'Cancel' }).click();
  await paper.getByRole('button', { name: 'Save' }).click();
  await expect(picture).not.toHaveAttribute('src', first!);

  await editor.save.click();
  await expect(thumbnails(page)).toHaveCount(0);
  const uploads = (await account.calls()).filter(({ path }) => path.endsWith('/images/'));
  // Each upload carries its strokes as gesture elements. The first has one, the second has the old
  // and the new one, so the sketch was continued and not begun again.
  expect(uploads.map(({ body }) => body.match(/<gesture>/g)?.length)).toEqual([1, 2]);
  const [card] = await savedFlashcards(account, 'POST');
  // Two pictures were uploaded, but the changed one takes the place of the first on the card.
  expect(card?.flashcard_image_ids).toHaveLength(1);
});
