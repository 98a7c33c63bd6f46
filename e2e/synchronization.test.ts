/*
 * Checks how studysets get onto a phone and how changes made there without a connection reach the
 * server. A studyset is switched on in its menu, which downloads its cards and images into the
 * phone's database; offline changes wait there in action tables until a synchronize request has
 * delivered them. The tests therefore look in three places: the page, the phone's tables and the
 * recorded calls. A reload stands for a crash or restart, and the order of going offline,
 * reloading and going online again decides what is being tested.
 */
import type { Page } from '@playwright/test';
import { expect, hold, test } from './journey.ts';
import { logIn, type Account } from './log-in.ts';
import { FlashcardEditor } from './pages/flashcard-editor.ts';
import { visiblePage } from './pages/tabs.ts';
import { countOnPhone, goOffline, goOnline, queryPhone, usePhone, waitForLibraryOnPhone } from './phone.ts';

/**
 * The text is searched in the raw JSON body, which picks out the requests that carry a certain
 * piece.
 */
const syncCalls = async (account: Account, text = '') =>
  (await account.calls()).filter(({ path, body }) => path.includes('/synchronize/') && body.includes(text));

/** Through the menu of the studyset's page, which stays open. */
async function switchOn(page: Page): Promise<void> {
  await page.getByTestId('studyset-more-button').click();
  await page.getByTestId('sync-toggle').click();
}

test('a studyset that is switched on is whole on the phone, and opens after a restart without a connection', async ({
  page,
}) => {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver' });
  const cards = ['Water | H2O', 'Which part is this? @cell | The nucleus'];
  const id = await account.addStudyset({ name: 'Water', cards });
  await page.goto(`/studyset/${id}`);
  // No number of times is given, so the failure lasts until the same path is answered again
  // without a status.
  await account.answer({ path: 'users/:id/synchronize/', status: 500 });
  await switchOn(page);
  await expect(page.locator('#sync-control-label')).toHaveText('That didn’t work');
  await account.answer({ path: 'users/:id/synchronize/' });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  expect([await countOnPhone(page, 'flashcard'), await countOnPhone(page, 'flashcard_image_file_info')]).toEqual([
    2, 1,
  ]);

  await goOffline(page);
  // With the connection gone before the reload, the page below can only come from what the phone
  // has stored.
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Water' })).toBeVisible();
  await page.getByTestId('studyset-more-button').click();
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
});

test('what was written, learned and deleted without a connection outlives a crash, and is told once', async ({
  page,
}) => {
  // It goes through many pages
  test.slow();
  await usePhone(page);
  const account = await logIn(page, { user: { settings: { flashcard_order: 2 } } });
  const id = await account.addStudyset({ cards: ['Root | brown', 'Leaf | green'] });
  await page.goto(`/studyset/${id}?selection=flashcards`);
  await switchOn(page);
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  // Closes the menu, which switchOn leaves open.
  await page.keyboard.press('Escape');
  await goOffline(page);

  const editor = new FlashcardEditor(page);
  await page.getByRole('button', { name: 'Add flashcards' }).click();
  await page.getByTestId('creation-manually').click();
  await editor.type('Question', 'Stem');
  await editor.type('Answer', 'long');
  await editor.save.click();
  // The emptied field shows that the card has been saved and the editor is ready for the next one.
  // Leaving earlier could lose it.
  await expect(editor.field('Answer')).toHaveText('');
  await editor.screen.getByRole('button', { name: 'Back' }).click();
  const cards = visiblePage(page).getByTestId('flashcard-list-item');
  await cards.filter({ hasText: 'Leaf' }).getByTestId('flashcard-more-button').click();
  await page.getByTestId('context-menu-option-delete').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  // One action for the new card and one for the deleted one. Waiting for them here makes sure that
  // they are stored before the next step.
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action')).toBe(2);
  await page.locator('app-study-flashcards-button').getByRole('button').click();
  await page.locator('ion-modal.show-modal app-practice-learn-mode-widget').click();
  const practice = page.locator('app-learn-flashcards-page');
  // The card accepts an answer only when it is ready to move on, so the click waits for this mark.
  await practice.locator('[can-animate-to-next-flashcard=true]').waitFor();
  await practice.getByRole('button', { name: 'Got it', exact: true }).click();
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action')).toBe(3);

  // Still offline, so the three actions exist nowhere but on the phone when the app restarts.
  await page.reload();
  await waitForLibraryOnPhone(page);
  await goOnline(page);
  // The table is emptied once the server has taken over the actions.
  await expect.poll(() => countOnPhone(page, 'flashcard_offline_action')).toBe(0);
  const told = (await syncCalls(account, '"offline_actions":{"studyset"')).map(
    ({ body }) => JSON.parse(body).updated_studyset.offline_actions.flashcards,
  );
  // A single entry means that the actions were sent once. The card made offline carries the
  // temporary id -1, and the empty object asks for one deletion, whatever its content.
  expect(told).toMatchObject([
    { created: [{ flashcard_id: -1 }], updated_state: [{ new_state: 2 }], edited: [], deleted: [{}] },
  ]);
  await page.goto(`/studyset/${id}?selection=flashcards`);
  // Two at the start, one added and one deleted makes two again. The other check tells that the
  // new card is there exactly once.
  await expect(cards).toHaveCount(2, { timeout: 20_000 });
  await expect(cards.filter({ hasText: 'Stem' })).toHaveCount(1);
});

test('the page of a studyset that was made without a connection goes on when the server has it', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver' });
  await page.goto('/tabs/library');
  await waitForLibraryOnPhone(page);
  await goOffline(page);
  await page.getByTestId('tabs-button-create').click();
  await page.getByLabel('Name').fill('Made on the bus');
  // The library behind it has one, too
  await page.getByRole('button', { name: 'Create study set' }).last().click();
  // Without the server the studyset gets a negative id, and the address uses it.
  await expect(page).toHaveURL(/\/studyset\/-1/);

  await goOnline(page);
  await expect.poll(() => syncCalls(account, '"studyset_id":-1')).toHaveLength(1);
  await expect.poll(() => countOnPhone(page, 'subject_offline_action')).toBe(0);
  // Journeys look into the same connection, and so into transactions that are not over
  await expect.poll(() => queryPhone(page, 'SELECT id FROM subject WHERE id < 0')).toEqual([]);
  // The page was opened under the temporary id and has not been reloaded. The edit has to reach
  // the studyset under the id that the server gave it.
  await page.getByTestId('studyset-more-button').click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Name').fill('Made on the train');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'Made on the train' })).toBeVisible();
  await page.goto('/tabs/library');
  // The text must match a single element, so a leftover copy under the old name would fail here
  // too.
  await expect(page.getByText('Made on the')).toHaveText('Made on the train');
});

test('an app that is closed while it downloads goes on where it was, with what has changed since', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver' });
  const cards = ['Which part is this? @cell | The nucleus', 'And this? @neuron | A nerve cell'];
  const id = await account.addStudyset({ name: 'Plants', cards });
  await page.goto(`/studyset/${id}`);
  // Images are held back while the cards come through, which stops the download halfway at a known
  // point.
  const letThrough = await hold(page, '**/files/**');
  await switchOn(page);
  await expect.poll(() => countOnPhone(page, 'flashcard')).toBe(2);
  // Renamed on the server after the phone has already stored the studyset, so the phone's copy is
  // out of date.
  await account.doElsewhere('PATCH', `studysets/${id}/`, { name: 'Trees' });
  letThrough();
  // Handlers may still be busy with requests that the reload cuts off; their errors are not what
  // this test is about.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await page.reload();
  await waitForLibraryOnPhone(page);
  // Both images have to arrive after the restart without the studyset being switched on again.
  await expect.poll(() => countOnPhone(page, 'flashcard_image_file_info'), { timeout: 20_000 }).toBe(2);
  await expect
    .poll(() => queryPhone(page, `SELECT json ->> 'name' AS name FROM subject WHERE id = ${id}`))
    .toEqual([{ name: 'Trees' }]);
});

test('a studyset that the phone does not keep is not called kept after a while without a connection', async ({
  page,
}) => {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver' });
  const id = await account.addStudyset({ name: 'Water', cards: ['Water | H2O'] });
  await page.goto(`/studyset/${id}`);
  const menu = page.getByTestId('studyset-more-button');
  await expect(menu).toBeEnabled();
  // What is still loading would be told as failed, above the menu
  await page.waitForLoadState('networkidle');
  await goOffline(page);
  // The studyset was never switched on, so nothing on the phone can serve its page offline.
  await expect(menu).toBeDisabled();
  await goOnline(page);
  await menu.click();
  await expect(page.getByTestId('sync-toggle').getByRole('checkbox')).not.toBeChecked();
  // The checkbox could be wrong on its own, so the table is asked as well.
  expect(await countOnPhone(page, 'flashcard')).toBe(0);
});
