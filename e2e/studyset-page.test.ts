/*
 * Covers the page of a single studyset: its address and tabs, its subtopics, cards that arrive
 * over the socket, and what happens when something fails to load. Each journey logs in, opens a
 * studyset by its id and then checks the page, the recorded calls or both. Slow and failing
 * answers are arranged for single paths, so that one part of the page can be in trouble while the
 * others must go on. Checks that something is absent come after a wait for something present, as
 * they would otherwise pass on a page that is still empty.
 */
import { expect, hold, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { goOffline, goOnline, usePhone, waitForLibraryOnPhone } from './phone.ts';

test('the address names the tab, and a tab goes on where it was left', async ({ page }) => {
  await logIn(page);
  await page.goto('/studyset/20');
  // The address had no selection; the page adds its default by itself.
  await expect(page).toHaveURL(/selection=all/);
  await page.getByRole('tab', { name: 'Flashcards' }).click();
  // The sixth card, so that the list has to be scrolled and its position can be lost. The locator
  // is looked up anew each time, and so also finds the card after the tabs have changed.
  const card = page.getByRole('tabpanel').getByTestId('flashcard-list-item').nth(5);
  await card.scrollIntoViewIfNeeded();
  await page.getByRole('tab', { name: 'Documents' }).click();
  await expect(page).toHaveURL(/selection=documents/);
  await expect(card).not.toBeInViewport();
  await page.getByRole('tab', { name: 'Flashcards' }).click();
  await expect(card).toBeInViewport();
  // The value in the address and the label of the tab differ: summaries selects the tab called
  // Notes.
  await page.goto('/studyset/20?selection=summaries');
  await expect(page.getByRole('tab', { name: 'Notes' })).toHaveAttribute('aria-selected', 'true');
});

test('an address that leads nowhere opens the library, and what is loading is not called empty', async ({ page }) => {
  await logIn(page);
  await page.goto('/studyset/abc');
  await expect(page).toHaveURL(/tabs\/library/);
  // Keeps the subtopics loading for as long as the test wants, so the state between opened and
  // loaded can be checked at leisure.
  const letGo = await hold(page, '**/subtopics/');
  await page.goto('/studyset/210');
  // The heading proves that the page has been drawn. Without it, the hidden text below would prove
  // nothing.
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  await expect(page.getByText('There’s nothing in this study set yet.')).toBeHidden();
  letGo();
  await expect(page.getByText('There’s nothing in this study set yet.')).toBeVisible();
});

test('one request that hangs does not keep the cards from the page', async ({ page }) => {
  const account = await logIn(page);
  // A minute is meant to outlast the checks below, so the cards and subtopics have to appear
  // without this answer.
  await account.answer({ path: 'studysets/20/slidesets/', delayMs: 60_000 });
  await page.goto('/studyset/20');
  await expect(page.getByTestId('flashcard-list-item').first()).toBeVisible();
  await expect(page.getByTestId('subtopic-card').first()).toContainText('Zellbiologie');
});

test('a subtopic gets a name that is none of blanks, and can be opened and left again', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/studyset/10');
  await page.getByRole('button', { name: 'Add subtopic' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox').fill('   ');
  await expect(dialog.getByRole('button', { name: 'OK' })).toBeDisabled();
  await dialog.getByRole('textbox').fill('Kombinatorik');
  // Enter submits the form just as the OK button would.
  await dialog.getByRole('textbox').press('Enter');
  await page.getByRole('button', { name: 'Show all' }).first().click();
  await page.getByRole('button', { name: 'Kombinatorik' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Kombinatorik' })).toBeVisible();
  await page.locator('app-breadcrumbs').getByRole('button', { name: 'Mathe-Abitur' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Mathe-Abitur' })).toBeVisible();
  // Subtopics are created under the same path as studysets. The exact comparison leaves out calls
  // to paths with an id, and the count shows that Enter sent the name once.
  expect((await account.calls()).filter(({ method, path }) => method === 'POST' && path === 'studysets/')).toHaveLength(
    1,
  );
});

test('a subtopic that is deleted on its page leads back to the studyset above it', async ({ page }) => {
  await logIn(page);
  await page.goto('/studyset/11');
  await page.getByTestId('studyset-more-button').click();
  await page.getByTestId('context-menu-option-delete').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Leave' }).click();
  // The parent is reached by the deletion itself, without going back by hand, and no longer counts
  // the deleted subtopic.
  await expect(page.getByRole('heading', { level: 1, name: 'Mathe-Abitur' })).toBeVisible();
  await expect(page.getByTestId('subtopic-card')).toHaveCount(2);
});

test('cards that the server has written arrive on the open page, and are announced once', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/studyset/20');
  await expect(page.getByRole('tab', { name: 'Notes' })).toBeVisible();
  // A frame can only arrive once the page has opened its socket, so the test waits for the first
  // recorded socket call before it sends one.
  await expect.poll(async () => (await account.calls()).map(({ method }) => method)).toContain('SOCKET');
  const data = { id: 77, type: 'generate_flashcards_topic', studyset_id: 20, status: 'ready', payload: [] };
  await account.sendFrame({ type: 'task', data });
  const toast = page.locator('ion-toast');
  await expect(toast).toBeVisible();
  // The toast has to leave by itself first; otherwise the later check could meet the old one and
  // take it for a second announcement.
  await expect(toast).toBeHidden();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.locator('app-studyset-card').first().getByRole('heading').click();
  await expect(page.getByRole('tab', { name: 'Notes' })).toBeVisible();
  await expect(toast).toHaveCount(0);
  const acknowledgements = (await account.calls()).filter(
    ({ method, body }) => method === 'SOCKET' && body.includes('task_ack'),
  );
  // Opening the studyset again must neither show the toast nor acknowledge the task a second time.
  expect(acknowledgements).toHaveLength(1);
});

test('what did not work is told, and cards that did not load are not called missing', async ({ page }) => {
  const account = await logIn(page);
  // Two requests fail once each, and both are set up before the page opens. Later requests to
  // these paths succeed, which is what the retry relies on.
  await account.answer({ path: 'studysets/:id/flashcard-skeletons/', status: 500, times: 1 });
  await account.answer({ path: 'studysets/:id/flashcards/', status: 500, times: 1 });
  await page.goto('/studyset/20');
  // Looked up at each click, so the same locator serves the error message, the form for the
  // subtopic and the message above that form.
  const ok = page.getByRole('dialog').getByRole('button', { name: 'OK' });
  await ok.click();
  await expect(page.getByText('No flashcards yet')).toHaveCount(0);
  await page.getByRole('button', { name: 'Try again' }).first().click();
  await expect(page.locator('app-flashcard-list-carousel').getByTestId('flashcard-list-item')).toHaveCount(10);

  // Set only now, after the page has loaded. The first OK sends the name and fails, the second
  // closes the message, and Enter then sends the name that was kept.
  await account.answer({ path: 'studysets/', method: 'POST', status: 500, times: 1 });
  await page.getByRole('button', { name: 'Add subtopic' }).click();
  await page.getByRole('dialog').getByRole('textbox').fill('Parasitismus');
  await ok.click();
  await expect(page.getByRole('dialog').getByText('That didn’t work')).toBeVisible();
  await ok.click();
  await expect(page.getByRole('dialog').getByRole('textbox')).toHaveValue('Parasitismus');
  await page.getByRole('dialog').getByRole('textbox').press('Enter');
  await page.getByRole('button', { name: 'Show all' }).first().click();
  await expect(page.getByRole('button', { name: 'Parasitismus' })).toBeVisible();
});

test('a studyset that cannot be had ends in the library, with one reason', async ({ page }) => {
  const account = await logIn(page);
  await account.answer({ path: 'studysets/240/', status: 500, times: 1 });
  const dialog = page.getByRole('dialog');
  await page.goto('/tabs/library');
  const card = page.locator('app-studyset-card').filter({ hasText: 'Biologie: Zelle' });
  await expect(card).toBeVisible();
  // Deleted behind the back of the open library, which still shows the card. Opening it is how the
  // app finds out.
  await account.doElsewhere('DELETE', 'studysets/20/');
  await card.getByRole('heading').click();
  await expect(dialog).toContainText('no longer there');
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(dialog).toHaveCount(0);
  // The library has to drop the card as well, not just report the loss.
  await expect(card).toHaveCount(0);

  // A studyset that does not exist and one whose request fails both end in the library, but for
  // different reasons.
  for (const [id, reason] of [
    [99999, 'no longer there'],
    [240, 'didn’t load'],
  ]) {
    await page.goto(`/studyset/${id}`);
    await expect(dialog).toContainText(String(reason));
    await expect(page).toHaveURL(/tabs\/library/);
    // A single dialog, even though several requests of the page may have failed.
    await expect(dialog).toHaveCount(1);
  }
  const calls = async () => (await account.calls()).filter(({ path }) => path === 'studysets/240/').length;
  await dialog.getByRole('button', { name: 'Try again' }).click();
  // The first call came from opening the address in the loop, the second from the retry.
  await expect.poll(calls).toBe(2);

  // The answer takes far longer than a user would wait, so Cancel is pressed while the page is
  // still loading.
  await account.answer({ path: 'studysets/230/', delayMs: 20_000 });
  await page.goto('/studyset/230');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page).toHaveURL(/tabs\/library/);
});

test('what did not load without a connection is told once, and comes when the connection does', async ({ page }) => {
  await usePhone(page);
  await logIn(page);
  await page.goto('/tabs/library');
  // The library must be on the phone before the connection goes, because the next page opens
  // without one.
  await waitForLibraryOnPhone(page);
  await goOffline(page);
  await page.goto('/studyset/20');
  const dialog = page.getByRole('dialog');
  await expect(dialog).toHaveCount(1);
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('The subtopics didn’t load')).toBeVisible();
  await goOnline(page);
  // Nothing is clicked after the connection returns: the page loads the rest on its own.
  await expect(page.getByTestId('subtopic-card').first()).toContainText('Zellbiologie');
  await expect(page.getByTestId('flashcard-list-item').first()).toBeVisible();
  await expect(page.getByText('didn’t load')).toHaveCount(0);
});
