import type { Locator, Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { FlashcardEditor, savedFlashcards } from './pages/flashcard-editor.ts';

const PIXEL = 'R0lGODlhAQABAAAAACw=';
const thumbnails = (page: Page) => page.getByTestId('flashcard-image-thumbnail');

async function pastePicture(field: Locator): Promise<void> {
  await field.click();
  await field.evaluate((element, pixel) => {
    const clipboardData = new DataTransfer();
    const data = Uint8Array.from(atob(pixel), (letter) => letter.charCodeAt(0));
    clipboardData.items.add(new File([data], 'image.gif', { type: 'image/gif' }));
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }, PIXEL);
}

/** There is nothing to draw on yet: each time the user draws, this gives the same picture with other strokes. */
async function drawWithStandIn(page: Page): Promise<void> {
  await page.evaluate(async (pixel) => {
    const blob = await (await fetch(`data:image/gif;base64,${pixel}`)).blob();
    const { ng } = window as unknown as {
      ng: { getComponent(element: Element | null): { sketchModalService: Sketch } };
    };
    interface Sketch {
      isAvailable: { set(value: boolean): void };
      show(options: { xfdfString?: string }): Promise<unknown>;
    }
    const service = ng.getComponent(document.querySelector('app-create-flashcard-inline-input')).sketchModalService;
    service.isAvailable.set(true);
    service.show = async ({ xfdfString = '' }) => ({ blob, xfdfString: `${xfdfString}<line/>`, annotationCount: 1 });
  }, PIXEL);
}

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
  await expect(thumbnails(page)).toHaveCount(0);
  await pastePicture(editor.field('Answer'));
  await expect(thumbnails(page)).toHaveCount(1);
  await editor.save.click();
  await expect(thumbnails(page)).toHaveCount(0);
  const [card] = await savedFlashcards(account, 'POST');
  expect(card?.flashcard_image_ids).toHaveLength(1);
  expect([card?.question_html, card?.answer_html].map((texts) => /<img/.test(texts?.[0]?.text ?? ''))).toEqual([
    false,
    true,
  ]);
});

test('a sketch can be changed, and the card then has the new drawing alone', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  await page.goto(`/studyset/${id}/flashcards/create`);
  const editor = new FlashcardEditor(page);
  await editor.type('Answer', 'A');
  await editor.type('Question', 'Q');
  await expect(page.getByTestId('richtext-image')).toBeVisible();
  await expect(page.getByTestId('richtext-sketch')).toHaveCount(0);
  await drawWithStandIn(page);
  await page.getByTestId('richtext-sketch').click();
  await expect(thumbnails(page)).toHaveCount(1);
  const picture = thumbnails(page).locator('img');
  const first = await picture.getAttribute('src');
  await thumbnails(page).click();
  await expect(picture).not.toHaveAttribute('src', first!);
  await editor.save.click();
  await expect(thumbnails(page)).toHaveCount(0);
  const uploads = (await account.calls()).filter(({ path }) => path.endsWith('/images/'));
  expect(uploads.map(({ body }) => body.match(/<line\/>/g)?.length)).toEqual([1, 2]);
  const [card] = await savedFlashcards(account, 'POST');
  expect(card?.flashcard_image_ids).toHaveLength(1);
});
