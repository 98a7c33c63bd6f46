/*
 * Drives the page on which flashcards are written, from the first key to what the backend
 * received. A test logs in, adds a studyset, shapes answers of the backend where a failure or a
 * delay is needed, and then types through the editor object or straight into whatever has the
 * focus. What was sent is read back from the recorded POST requests, which include the refused
 * ones; the list of the studyset shows what was really stored. Answers have to be set up before
 * the save they are meant for.
 */
import { expect, hold, setInBackground, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { FlashcardEditor, savedFlashcards, toTexts } from './pages/flashcard-editor.ts';
import { visiblePage } from './pages/tabs.ts';

test('cards are written one after another with nothing but the keyboard, and all are in the list', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: ['Old | card'] });
  await page.goto(`/studyset/${id}?selection=flashcards`);
  await page.getByRole('button', { name: 'Add flashcards' }).click();
  await page.getByTestId('creation-manually').click();
  await expect(page).toHaveURL(/flashcards\/create\?source=flashcards-tab/);
  const editor = new FlashcardEditor(page);
  await expect(editor.save).toBeDisabled();
  await editor.type('Question', 'Q1');
  await editor.type('Answer', 'A1');
  // The second click must not save again: the POST requests compared below would then hold Q1
  // twice.
  await editor.save.dblclick();
  await expect(page.getByText('Flashcard created')).toBeVisible();
  await expect(editor.field('Question')).toBeFocused();
  await expect(editor.error).toHaveCount(0);
  for (const number of [2, 3, 4]) {
    // Goes to whatever has the focus, so this works only because the focus was seen to be back in
    // the question field before each round.
    await page.keyboard.type(`Q${number}`);
    await page.keyboard.press('Tab');
    await page.keyboard.type(`A${number}`);
    await page.keyboard.press('Control+Enter');
    await expect(editor.field('Answer')).toHaveText('');
    await expect(editor.field('Question')).toBeFocused();
    await expect(editor.error).toHaveCount(0);
  }
  const texts = (await savedFlashcards(account, 'POST')).map(toTexts);
  expect(texts).toEqual([1, 2, 3, 4].map((number) => [`Q${number}`, [`A${number}`]]));
  await page.getByRole('button', { name: 'Back' }).last().click();
  // The four new cards and the old one.
  await expect(visiblePage(page).getByTestId('flashcard-list-item')).toHaveCount(5);
});

test('what is typed while a card is being saved begins the next one, also when saving takes two attempts', async ({
  page,
}) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  const post = { path: 'studysets/:id/flashcards/', method: 'POST', delayMs: 700 };
  // The first save is refused after 700 ms. The delay leaves time to type while the request is
  // still under way.
  await account.answer({ ...post, status: 500, times: 1 });
  await page.goto(`/studyset/${id}/flashcards/create`);
  const editor = new FlashcardEditor(page);
  await editor.type('Question', 'Q1');
  await editor.type('Answer', 'A1');
  await editor.save.click();
  // As the keyboard of a phone does, without a key
  await page.keyboard.insertText('Q2');
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The same delay without the refusal, so that the cards below are typed during a save as well.
  await account.answer(post);
  // The refused card is back in the editor with the answer A1, which becomes A1!.
  await editor.type('Answer', '!');
  await page.keyboard.press('Control+Enter');
  // The first text continues the Q2 that was typed during the refused save, giving "Q2 and more".
  // The others are typed right after Control+Enter, while the card before is still being saved.
  for (const text of [' and more', 'Q3', 'Q4']) {
    await page.keyboard.type(text);
    await page.keyboard.press('Tab');
    await page.keyboard.type('A');
    await page.keyboard.press('Control+Enter');
  }
  await page.keyboard.type('Q5');
  // An invisible U+FEFF may stand on either side of the text in the editor; the anchors rule out
  // everything else, such as a letter of the card before.
  await expect(editor.field('Question')).toHaveText(/^\uFEFF?Q5\uFEFF?$/);
  const texts = (await savedFlashcards(account, 'POST')).map(toTexts);
  // Q1 is there twice because the refused attempt was recorded, too. Q5 is missing since it was
  // typed but not saved.
  expect(texts).toEqual([
    ['Q1', ['A1']],
    ['Q1', ['A1!']],
    ['Q2 and more', ['A']],
    ['Q3', ['A']],
    ['Q4', ['A']],
  ]);
});

test('a card that could not be saved gets no letter of the next one', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  await account.answer({ path: 'studysets/:id/flashcards/', method: 'POST', status: 500, times: 1, delayMs: 300 });
  await page.goto(`/studyset/${id}/flashcards/create`);
  const editor = new FlashcardEditor(page);
  await editor.type('Question', 'Q1');
  await editor.type('Answer', 'A1');
  // The dialog has to load, too
  const showDialog = await hold(page, /\.js$/);
  await page.keyboard.press('Control+Enter');
  // Waiting begins while the answer is still up to 300 ms away. Begun after the typing, it could
  // miss the response.
  const refused = page.waitForResponse((response) => response.status() === 500);
  await page.keyboard.insertText('Q');
  await refused;
  // The Q came before the refusal; these letters come after it, one by one, while the dialog still
  // cannot show. Together they have to end up as "Q2 and more" in the next card, with none of them
  // in Q1.
  for (const letter of '2 and more') {
    await page.keyboard.insertText(letter);
    await page.waitForTimeout(20);
  }
  showDialog();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  // Closing the dialog leads back to the refused card, with the focus where typing can go on.
  await expect(editor.field('Answer')).toBeFocused();
  await page.keyboard.type('!');
  await expect(editor.field('Answer')).toHaveText('A1!');
  await page.keyboard.press('Control+Enter');
  await expect(editor.field('Question')).toContainText('Q2 and more');
  // The last request is the second attempt; the refused one with A1 stands before it.
  expect((await savedFlashcards(account, 'POST')).map(toTexts).at(-1)).toEqual(['Q1', ['A1!']]);
});

test('a half-written card is there again after the app was closed, until somebody leaves it', async ({ page }) => {
  const account = await logIn(page);
  const [id, other] = [await account.addStudyset({ cards: ['Old | card | # Exam'] }), await account.addStudyset({})];
  // A full page load each time, which ends the running app as closing it would. What is there
  // afterwards must have been stored.
  const create = (studysetId: number) => page.goto(`/studyset/${studysetId}/flashcards/create`);
  await create(id);
  const editor = new FlashcardEditor(page);
  await editor.screen.getByTestId('add-tags').click();
  await page.getByTestId('proposed-tags').getByText('Exam').click();
  await page.locator('ion-modal').getByRole('button', { name: 'Done' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await editor.type('Question', 'Half');
  await editor.screen.getByTestId('add-answer').click();
  await expect(editor.field('Answer 2')).toBeFocused();
  await page.keyboard.type('second');
  await create(other);
  // The draft belongs to its studyset: another one starts empty, and opening it does not discard
  // the first.
  await expect(editor.field('Question')).toHaveText('');
  await create(id);
  await expect(editor.field('Question')).toHaveText('Half');
  await expect(editor.field('Answer 2')).toHaveText('second');
  await expect(editor.screen.getByText('Exam')).toBeVisible();

  // The handler reads this variable at each request, so changing it later is enough to end the
  // maintenance.
  let isMaintenance = true;
  await page.route('**/maintenance.json?*', (route) => route.fulfill({ json: { maintenance_ongoing: isMaintenance } }));
  // Coming back from the background is what makes the app notice the maintenance and leave the
  // editor. That must not count as leaving the card.
  await setInBackground(page, true);
  await setInBackground(page, false);
  await expect(page).toHaveURL('/system-maintenance');
  isMaintenance = false;
  await create(id);
  // The draft has outlived the maintenance page as well; with its first answer filled in it can be
  // saved.
  await editor.type('Answer', 'first');
  await editor.save.click();
  await expect(editor.field('Question')).toHaveText('');
  // An empty field after saving would not prove much by itself. The new load shows that the stored
  // draft is gone, too.
  await create(id);
  await expect(editor.field('Question')).toHaveText('');

  await editor.type('Question', 'Left');
  await editor.screen.getByRole('button', { name: 'Back' }).click();
  // The page has to be gone before the next load, which could otherwise cut off the leaving that
  // discards the draft.
  await expect(page.locator('app-create-flashcard-page')).toHaveCount(0);
  await create(id);
  await expect(editor.field('Question')).toHaveText('');
});

test('a card that was not saved stays in the editor, is made once, and passes its tags on', async ({ page }) => {
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: ['Old | card | # Exam'] });
  // Not by way of the studyset, which would have loaded the tags
  await page.goto(`/studyset/${id}/flashcards/create`);
  const editor = new FlashcardEditor(page);
  await editor.screen.getByTestId('add-tags').click();
  await page.getByTestId('proposed-tags').getByText('Exam').click();
  await page.locator('ion-modal').getByRole('button', { name: 'Done' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await editor.type('Question', 'Q');
  await editor.type('Answer', 'A');
  // Both rounds answer with 500. In the first the card is not stored; in the second it is,
  // although the app is told otherwise. The editor cannot tell the two apart and has to keep the
  // card in both.
  for (const takesEffect of [false, true]) {
    await account.answer({ path: 'studysets/:id/flashcards/', method: 'POST', status: 500, times: 1, takesEffect });
    await editor.save.click();
    await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(editor.field('Answer')).toHaveText('A');
  }
  // The third attempt for the same card. It already exists since the second, so this must not make
  // another one, and its creation is not announced.
  await editor.save.click();
  await expect(editor.field('Answer')).toHaveText('');
  await expect(page.getByText('Flashcard created')).toHaveCount(0);

  // The browser's storage is full, which must not look as if the card had not been saved
  await page.evaluate(() => {
    // Replaced on the prototype, so localStorage and sessionStorage both throw. It lasts until the
    // next page load, which brings a fresh prototype.
    Storage.prototype.setItem = () => {
      throw new DOMException('', 'QuotaExceededError');
    };
  });
  await editor.type('Question', 'Q2');
  await editor.type('Answer', 'A2');
  await editor.save.click();
  await expect(editor.field('Answer')).toHaveText('');
  await expect(page.getByText('Flashcard created')).toBeVisible();

  await page.goto(`/studyset/${id}?selection=flashcards`);
  // The old card, Q and Q2. A fourth would mean that Q was stored twice; fewer would mean that Q2
  // did not take over the tag chosen for Q.
  await expect(visiblePage(page).getByTestId('flashcard-list-item').filter({ hasText: 'Exam' })).toHaveCount(3);
});

test('somebody new is praised up to the fifth card, and a partner’s studyset keeps cards private', async ({ page }) => {
  // With three cards already made, the first one here is the fourth, the second the fifth, and the
  // third gets no praise.
  const account = await logIn(page, { user: { created_flashcard_count: 3 } });
  // Runs before the page's own scripts at each load, so the app finds these entries when it
  // starts.
  await page.addInitScript(() => {
    localStorage.setItem('contextual_tutorial_feature_group', 'true');
    localStorage.setItem('contextual_tutorials', '{"create-flashcards-gamification":false}');
  });
  const id = await account.addStudyset({ record: { partner_studyset: true } });
  // Nothing is explained on the page with which the app starts
  await page.goto(`/studyset/${id}`);
  await page.locator('#create-flashcards-button:visible').click();
  await page.getByTestId('creation-manually').click();
  const editor = new FlashcardEditor(page);
  const praise = page.locator('app-animated-toast');
  for (const text of [
    '4 flashcards created. One more to go.',
    'Well done! Your first five flashcards are ready.',
    '',
  ]) {
    await editor.type('Question', 'Q');
    await editor.type('Answer', 'A');
    await editor.save.click();
    await expect(editor.field('Answer')).toHaveText('');
    await expect(praise).toHaveText(text);
    // It leaves by itself
    await expect(praise).toHaveText('');
  }
  // Each of the three requests has to say 0, not just the first.
  expect((await savedFlashcards(account, 'POST')).map(({ shared }) => shared)).toEqual([0, 0, 0]);
});

test('who adds a hint or an explanation writes it at once, and sees the line also below a row of colours', async ({
  page,
}) => {
  const account = await logIn(page);
  const id = await account.addStudyset({});
  // So small that a few lines are enough to reach the toolbar.
  await page.setViewportSize({ width: 320, height: 480 });
  await page.goto(`/studyset/${id}/flashcards/create`);
  const editor = new FlashcardEditor(page);
  for (const name of ['Hint', 'Explanation']) {
    await editor.screen.getByTestId('more-options').click();
    await page.getByRole('button', { name: `Add ${name.toLowerCase()}` }).click();
    // The keys go to whatever has the focus, so the menu has to be closed before typing.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await page.keyboard.type(name);
    await expect(editor.field(name)).toContainText(name);
  }
  await page.getByTestId('richtext-color').click();
  const toolbar = page.locator('app-richtext-toolbar');
  for (const line of ['One', 'Two', 'Three', 'Four']) {
    await page.keyboard.press('Enter');
    await page.keyboard.type(line);
    // Measured anew until it holds, since the text may still be scrolling. The lower edge of the
    // line may touch the upper edge of the toolbar but not pass it: a line at 200 with a height of
    // 20 fits above a toolbar at 220, not above one at 219.
    await expect
      .poll(async () => {
        const text = await editor.field('Explanation').getByText(line).boundingBox();
        return text!.y + text!.height <= (await toolbar.boundingBox())!.y;
      })
      .toBe(true);
  }
});
