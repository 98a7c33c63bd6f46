/*
 * Follows a photo on the phone from a failed upload to the list without a connection. The studyset
 * is first made available offline, then a card with a photo is created, and the phone’s database
 * is asked whether the picture has arrived before the connection is cut. The order matters, as
 * nothing can be fetched afterwards.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { FlashcardEditor, savedFlashcards } from './pages/flashcard-editor.ts';
import { visiblePage } from './pages/tabs.ts';
import { countOnPhone, goOffline, usePhone } from './phone.ts';

test('a photo that did not upload can be taken again, and then shows without a connection', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver' });
  const id = await account.addStudyset({ name: 'Hats', cards: ['Old | card'] });
  await page.goto(`/studyset/${id}`);
  await page.getByRole('button', { name: 'Options' }).click();
  await page.getByTestId('sync-toggle').click();
  // The label changes when the studyset has been stored. Leaving earlier could end that work
  // halfway.
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');

  await page.goto(`/studyset/${id}/flashcards/create`);
  const editor = new FlashcardEditor(page);
  await editor.type('Answer', 'A hat');
  await editor.type('Question', 'What is this?');
  const takePhoto = async () => {
    await page.getByTestId('richtext-image').click();
    await page.getByRole('button', { name: 'Take photo' }).click();
  };
  // By then the sheet has gone, as with a real camera
  await account.answer({ path: 'studysets/:id/images/', status: 500, times: 1, delayMs: 1000 });
  await takePhoto();
  await page.getByText('The image didn’t upload.').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  // Puts the cursor back into the question, so that the second photo goes where the first one
  // should have gone.
  await editor.field('Question').click();
  await takePhoto();
  await expect(page.getByTestId('flashcard-image-thumbnail')).toHaveCount(1);
  await editor.save.click();
  await expect(page.getByText('Flashcard created')).toBeVisible();
  expect((await savedFlashcards(account, 'POST'))[0]?.flashcard_image_ids).toHaveLength(1);
  // The picture is fetched after the card was saved, so its row is polled for. Going offline
  // sooner would leave the list without it.
  await expect.poll(() => countOnPhone(page, 'flashcard_image_file_info')).toBe(1);

  await goOffline(page);
  await page.goto(`/studyset/${id}?selection=flashcards`);
  // The browser has no such file, but the address is that of the phone's copy
  const picture = visiblePage(page).getByTestId('flashcard-list-item').filter({ hasText: 'A hat' }).locator('img');
  // The address ends in the picture’s number, as in flashcard_images/12.
  await expect(picture).toHaveAttribute('src', /flashcard_images\/\d+$/);
});
