/*
 * Drives the flashcard editor in a browser and checks the outcome on two sides: in what the page
 * shows and in the requests that savedFlashcards reads back from the account. Each test logs in
 * and adds its own studyset before it opens the editor, through editFirstCard or through the
 * buttons of the page. The FlashcardEditor is bound to the page and not to one visit, so it stays
 * usable after a reload. Tests that lose the connection call usePhone before logIn, and
 * keepOnPhone before goOffline.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { FlashcardEditor, savedFlashcards, toTexts } from './pages/flashcard-editor.ts';
import { visiblePage } from './pages/tabs.ts';
import { countOnPhone, goOffline, goOnline, usePhone } from './phone.ts';

/**
 * Takes the way through the card's menu, as the caller knows the studyset's id but not the card's.
 * The check on the address waits until the editor is open. The goto loads the app anew, so a
 * second call also shows what outlived the memory of the page.
 */
async function editFirstCard(page: Page, studysetId: number): Promise<FlashcardEditor> {
  await page.goto(`/studyset/${studysetId}?selection=flashcards`);
  await visiblePage(page).getByTestId('flashcard-more-button').first().click();
  await page.getByTestId('context-menu-option-edit').click();
  await expect(page).toHaveURL(/flashcards\/edit\/\d+/);
  return new FlashcardEditor(page);
}

/** The studyset whose page is open. */
async function keepOnPhone(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Options' }).first().click();
  await page.getByTestId('sync-toggle').click();
  // Callers go offline right after this. Without the wait, the connection could be cut while the
  // studyset is still on its way to the phone.
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  // Closes the options, which would otherwise lie over the page that the caller clicks next.
  await page.keyboard.press('Escape');
}

// Saves the same correction twice, first refused and then accepted. Apart from the added
// exclamation mark, the body has to hold the very HTML that the card was made with, including
// attributes, the &nbsp; and the line break between list and table.
test('a small correction leaves the rest of the card as it was, also its tags while they are unknown', async ({
  page,
}) => {
  const account = await logIn(page);
  const question = 'What is <sub data-x="1">H2O</sub>, <u>really</u>? <img src="/assets/blank_200.png" alt="">';
  const hint = '<p class="own">Wet&nbsp;<br></p>';
  const explanation = '<ul><li><b>Two</b> of H</li></ul>\n<table><tbody><tr><td>1</td></tr></tbody></table>';
  // Bars divide the parts of a card. The first two are question and answer; after them the leading
  // sign tells the part, with ? for the hint and ! for the explanation.
  const id = await account.addStudyset({
    cards: [`${question} | Water | ? ${hint} | ! ${explanation} | # Exam | * Chapter 1`],
  });
  // There is no limit on times, so the tags stay unavailable during both saves. The editor cannot
  // look them up, yet the card's tag must still be in what it sends.
  await account.answer({ path: 'studysets/:id/tags/', status: 500 });
  const editor = await editFirstCard(page, id);
  await editor.type('Answer', '!');
  // Must be set before the click. Because of times: 1 just the first PATCH fails, and the next one
  // gets through.
  await account.answer({ path: 'studysets/:id/flashcards/:card/', method: 'PATCH', status: 500, times: 1 });
  await editor.save.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(editor.field('Answer')).toHaveText('Water!');
  // The second click of the pair must not send the card once more; a further PATCH would turn up
  // in others below.
  await editor.save.dblclick();
  await expect(page).toHaveURL(/selection=flashcards/);
  await expect(visiblePage(page).getByText('Water!')).toBeVisible();

  const [refused, saved, ...others] = await savedFlashcards(account, 'PATCH');
  expect(others).toEqual([]);
  // A refused save must not change what the editor holds, so the second attempt sends exactly the
  // same body.
  expect(saved).toEqual(refused);
  // Fields that are not listed here may differ. The tag's id is not known beforehand, so the check
  // asks for exactly one number.
  expect(saved).toMatchObject({
    question_html: [{ text: question, is_correct: true }],
    answer_html: [{ text: 'Water!', is_correct: true }],
    hint_html: [hint],
    solution_html: explanation,
    tags: [expect.any(Number)],
  });
});

// A draft has to survive a reload, but not a deliberate exit. The first half leaves by saving, the
// second by the Back button, after which the stored text must show again.
test('a correction outlives the app until somebody leaves it, and pictures stay within their sentence', async ({
  page,
}) => {
  const account = await logIn(page);
  const picture = '<img localid="5" src="/assets/blank_200.png">';
  const id = await account.addStudyset({ cards: [`See ${picture} here | Old`] });
  const editor = await editFirstCard(page, id);
  await editor.type('Question', '!');
  // While the correction is unsaved, Ionic's swipe to go back has to be off.
  await expect(page.locator('ion-app > ion-router-outlet')).toHaveJSProperty('swipeGesture', false);
  await page.reload();
  // A reload does not return to the editor but ends in the library, as a later test shows, so the
  // card is opened again through its menu.
  await editFirstCard(page, id);
  // The picture has no text of its own, and toHaveText folds white space, so the spaces on both
  // sides of it read as one. Where the picture stands is checked below, in the saved HTML.
  await expect(editor.field('Question')).toHaveText('See here!');
  await editor.save.click();
  await expect(page).toHaveURL(/selection=flashcards/);
  const [saved] = await savedFlashcards(account, 'PATCH');
  expect(saved?.question_html[0]?.text).toBe(`See ${picture} here!`);

  await editFirstCard(page, id);
  // Typing adds to the end of the field: "Old" and "er" give "Older".
  await editor.type('Answer', 'er');
  await page.reload();
  await editFirstCard(page, id);
  await expect(editor.field('Answer')).toHaveText('Older');
  await editor.screen.getByRole('button', { name: 'Back' }).click();
  // Waits until Ionic has removed the page. Opening the card earlier could cut off the exit that
  // is meant to drop the draft.
  await expect(page.locator('app-edit-flashcard-page')).toHaveCount(0);
  await editFirstCard(page, id);
  await expect(editor.field('Answer')).toHaveText('Old');
});

test('answers and an explanation come and go, and each field keeps its own text', async ({ page }) => {
  const account = await logIn(page);
  // A plus marks a correct answer and a minus a wrong one, so the card starts with One as its
  // single correct answer.
  const id = await account.addStudyset({ cards: ['Which? | + One | - Two | ! Because'] });
  const editor = await editFirstCard(page, id);
  const add = editor.screen.getByTestId('add-answer');
  await add.click();
  // The new field has to take the focus by itself, since the next line types on the keyboard
  // without clicking anywhere.
  await expect(editor.field('Answer 3')).toBeFocused();
  await page.keyboard.type('Three');
  // The first of these buttons removes Two, not One, which is still there when the card is saved.
  // Three moves up and becomes Answer 2, and must bring its text along.
  await editor.screen.getByRole('button', { name: 'Remove answer' }).first().click();
  await expect(editor.field('Answer 2')).toHaveText('Three');
  await editor.type('Answer 2', '!');
  await editor.screen.getByRole('button', { name: 'Remove explanation' }).click();
  await expect(editor.field('Explanation')).toHaveCount(0);

  // One is the only correct answer, so this tap turns it to wrong and leaves the card without any.
  await editor.screen.getByRole('button', { name: 'Correct' }).click();
  await expect(editor.error).toHaveText('Mark at least one answer as correct.');
  await expect(editor.save).toBeDisabled();
  // The last of these buttons belongs to "Three!", which becomes the correct answer. That is why
  // the saved marks begin with false, true.
  await editor.screen.getByRole('button', { name: 'Wrong' }).last().click();
  // Two answers are left, and four more make six, the number at which adding ends.
  for (const number of [3, 4, 5, 6]) {
    await add.click();
    await editor.type(`Answer ${number}`, `A${number}`);
  }
  await expect(add).toBeDisabled();
  await editor.save.click();
  await expect(page).toHaveURL(/selection=flashcards/);
  const [saved] = await savedFlashcards(account, 'PATCH');
  expect(saved?.solution_html).toBe('');
  expect(saved && toTexts(saved)).toEqual(['Which?', ['One', 'Three!', 'A3', 'A4', 'A5', 'A6']]);
  expect(saved?.answer_html.map((answer) => answer.is_correct)).toEqual([false, true, false, false, false, false]);
});

test('addresses that lead to no card end where people can go on', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: ['Q | A'] });
  await editFirstCard(page, id);
  // Nothing was typed before this reload. The card exists, but its edit address alone does not
  // lead back into the editor.
  await page.reload();
  await expect(page).toHaveURL('/tabs/library');
  await page.goto('/studyset/987654/flashcards/create');
  await expect(page).toHaveURL('/tabs/library');
  // Here the studyset exists and only the card's part of the address is not a number.
  await page.goto(`/studyset/${id}/flashcards/edit/abc`);
  await expect(page).toHaveURL('/tabs/library');
});

// Corrects one card and adds another while offline, then writes a third with the editor still open
// as the first two are being sent.
test('what was written without a connection is there, and reaches the server while more is written', async ({
  page,
}) => {
  await usePhone(page);
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: ['Old | card | ? hint'] });
  await page.goto(`/studyset/${id}?selection=flashcards`);
  await keepOnPhone(page);
  await goOffline(page);

  await visiblePage(page).getByTestId('flashcard-more-button').click();
  await page.getByTestId('context-menu-option-edit').click();
  const editor = new FlashcardEditor(page);
  await editor.type('Answer', 's');
  await editor.save.click();
  // The answer "card" with the typed "s" reads "cards". The exact match skips longer texts that
  // merely contain the word.
  await expect(visiblePage(page).getByText('cards', { exact: true })).toBeVisible();

  await page.getByRole('button', { name: 'Add flashcards' }).click();
  await page.getByTestId('creation-manually').click();
  await editor.screen.getByTestId('add-tags').click();
  await page.getByRole('textbox', { name: 'Type a tag' }).fill('Bus');
  await page.locator('ion-modal').getByRole('button', { name: 'Done' }).click();
  await expect(editor.screen.getByText('Bus')).toBeVisible();
  await editor.type('Question', 'Offline');
  await editor.type('Answer', 'Yes');
  await editor.save.click();
  // After a new card is saved, the editor stays open for the next one. The emptied field shows
  // that the save is through and typing may begin.
  await expect(editor.field('Answer')).toHaveText('');

  await goOnline(page);
  // Waits until no action is left in the phone's queue, while the editor stays open.
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action')).toBe(0);
  await editor.type('Question', 'Online');
  await editor.type('Answer', 'Again');
  await editor.save.click();
  await expect(editor.field('Answer')).toHaveText('');
  await page.goto(`/studyset/${id}?selection=flashcards`);
  const cards = visiblePage(page).getByTestId('flashcard-list-item');
  await expect(cards).toHaveCount(3);
  // The tag was chosen once, for the offline card. The card written after it has it too, so a tag
  // carries over from one new card to the next.
  await expect(cards.filter({ hasText: 'Bus' })).toHaveCount(2);
  // The card made offline counts among the three in the list but not among these requests; only
  // the one written online is expected as a POST.
  expect((await savedFlashcards(account, 'POST')).map(toTexts)).toEqual([['Online', ['Again']]]);
});

test('a card that was made without a connection is corrected while the server gets it', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: ['Old | card'] });
  await page.goto(`/studyset/${id}?selection=flashcards`);
  await keepOnPhone(page);
  await goOffline(page);
  const editor = new FlashcardEditor(page);
  await page.getByRole('button', { name: 'Add flashcards' }).click();
  await page.getByTestId('creation-manually').click();
  await editor.type('Question', 'Offline');
  await editor.type('Answer', 'Yes');
  await editor.save.click();
  await expect(editor.field('Answer')).toHaveText('');
  await editor.screen.getByRole('button', { name: 'Back' }).click();
  // A locator searches anew at each use, so this one still finds the card after its id has changed
  // and the page was loaded again.
  const card = visiblePage(page).getByTestId('flashcard-list-item').filter({ hasText: 'Offline' });
  await card.getByTestId('flashcard-more-button').click();
  await page.getByTestId('context-menu-option-edit').click();
  // Until the server has taken the card, it goes by the temporary id -1.
  await expect(page).toHaveURL(/edit\/-1/);
  // One part is typed before the card reaches the server and one after. The draft has to outlast
  // that moment, so "Yes", " and" and " more" end up in one answer.
  await editor.type('Answer', ' and');
  await goOnline(page);
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action')).toBe(0);
  await editor.type('Answer', ' more');
  await editor.save.click();
  await expect(page).toHaveURL(/selection=flashcards/);
  // The correction must land on the card that was sent and not make a second one.
  await expect(card).toHaveCount(1);
  await expect(card).toContainText('Yes and more');
  await page.goto(`/studyset/${id}?selection=flashcards`);
  await expect(card).toContainText('Yes and more');
});
