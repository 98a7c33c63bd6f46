/*
 * Goes through the ways into learning from the page of a study set: the carousel of learn modes
 * and the menu behind the study button. A test logs in, adds study sets with chosen cards and
 * ratings to the account, and calls open, which waits for the carousel. A mode can turn up in both
 * places, so spacedRepetition and exam take the place in which to look. What the app asked of the
 * backend is read from the account's recorded calls, and a prepared answer there plays a save that
 * does not hold.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';
import { goOffline, pressBack, usePhone } from './phone.ts';

const carousel = (page: Page) => page.locator('app-learn-modes-carousel');
const menu = (page: Page) => page.locator('app-learn-context-menu');
const spacedRepetition = (place: Locator) => place.locator('app-spaced-repetition-learn-mode-widget');
const exam = (place: Locator) => place.locator('app-ai-learn-mode-widget');
const studyButton = (page: Page) => page.getByRole('button', { name: 'Study flashcards' });

async function open(page: Page, studysetId: number): Promise<void> {
  await page.goto(`/studyset/${studysetId}`);
  await carousel(page).waitFor();
}

/** What a request asked for. */
const paramsOf = async (account: Account, name: string): Promise<Record<string, string>[]> =>
  (await account.calls())
    .map(({ path }) => new URL(path, 'http://server').searchParams)
    .filter((params) => params.has(name))
    .map((params) => Object.fromEntries(params));

/**
 * An init script takes effect from the next page load on, ahead of the page's own scripts, so this
 * has to be called before the study set is opened. The stored value is a list in JSON.
 */
const skipInstructions = (page: Page) =>
  page.addInitScript(() => localStorage.setItem('seen_instruction_screen', '["SPACED_REPETITION"]'));

test('the study button leads to practice in two taps, and the card there counts what was learned', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('contextual_tutorial_e2e', 'true'));
  const account = await logIn(page, { user: { settings: { flashcard_order: 2 } } });
  // The text before the bar goes on the front of a card, which is how the step after "Got it" can
  // look for "Question 2" there.
  const id = await account.addStudyset({ cards: ['Question 1 | Answer 1', 'Question 2 | Answer 2', 'Third | Answer'] });
  await open(page, id);
  const practice = carousel(page).locator('app-practice-learn-mode-widget');
  await expect(practice).toContainText('at your own pace');

  await studyButton(page).click();
  await menu(page).getByRole('button', { name: 'Practice' }).click();
  // The $ makes sure that nothing follows the tracking source. The backslash is doubled because
  // the pattern is built from a string, where a single one would be lost and the question mark
  // would make the n optional.
  await expect(page).toHaveURL(new RegExp(`/${id}/flashcards/learn\\?trackingSource=floating_learn_button_menu$`));
  await expect(menu(page)).toHaveCount(0);
  const practicePage = page.locator('app-learn-flashcards-page');
  // Holds the tap back until the card says that it can move on to the next one.
  await practicePage.locator('[can-animate-to-next-flashcard=true]').waitFor();
  await practicePage.getByRole('button', { name: 'Got it', exact: true }).click();
  await expect(practicePage.getByTestId('swipeable-card').locator('.front')).toContainText('Question 2');

  await practicePage.getByTestId('session-back-button').click();
  // One of the three cards was answered with "Got it", and the carousel has to know it without a
  // reload.
  await expect(practice).toContainText('1 of 3 learned');
});

test('each studyset says what comes next in spaced repetition, and a tap does it', async ({ page }) => {
  await skipInstructions(page);
  const account = await logIn(page);
  // Each character of ratings stands for one card, and a dash for one without a rating. "000-----"
  // makes eight cards, of which the three rated 0 are up for review, so the sign is 3. "22----"
  // has nothing to review but four new cards, hence +4. In "2222" nothing is left to do, so there
  // is no sign and no address to go to.
  for (const [ratings, sign, title, address] of [
    ['000-----', '3', 'Cards to review', 'review/spaced-repetition'],
    ['22----', '+4', 'New cards to learn', 'learn/spaced-repetition'],
    ['2222', '', 'All cards learned', undefined],
  ] as const) {
    const id = await account.addStudyset({ cards: ratings.length, ratings, spacedRepetition: true });
    await open(page, id);
    const card = spacedRepetition(carousel(page));
    await expect(card.getByRole('button', { name: title })).toBeVisible();
    await expect(card.locator('.sign')).toHaveText(sign);
    await card.click();
    // When all is learned, the tap must not start a session: the question mark right after the id
    // rules out a path to the flashcards.
    if (address) await expect(page).toHaveURL(new RegExp(`/studyset/${id}/flashcards/${address}`));
    else await expect(page).toHaveURL(new RegExp(`/studyset/${id}\\?`));
  }
});

test('an exam needs three flashcards, and says how many fit what was chosen', async ({ page }) => {
  const account = await logIn(page);
  // One card short of the three that an exam needs.
  const small = await account.addStudyset({ cards: 2 });
  await open(page, small);
  await expect(exam(carousel(page))).toContainText('You need at least 3 flashcards');
  await expect(exam(carousel(page)).getByRole('button', { name: 'AI exam' })).toBeDisabled();

  // Exactly the three cards that an exam needs, two with different ratings and one with none, so
  // both kinds have to count for the start to be possible.
  const id = await account.addStudyset({ cards: 3, ratings: '02-' });
  await open(page, id);
  await studyButton(page).click();
  await exam(menu(page)).getByRole('button', { name: 'AI exam' }).click();
  const settings = page.locator('app-flashcard-filter');
  await expect(settings.getByRole('button', { name: 'Start' })).toBeEnabled();
  await expect(menu(page)).toHaveCount(0);
});

test('settings of spaced repetition hold from the next session on', async ({ page }) => {
  await skipInstructions(page);
  // Both values differ from what is chosen below, so a setting that was not saved would show.
  const account = await logIn(page, {
    user: { settings: { sr_flashcards_per_cycle_quantity: 5, sr_flashcards_order: 'random' } },
  });
  const id = await account.addStudyset({ cards: 12, ratings: '2-----', spacedRepetition: true });
  await open(page, id);
  const options = spacedRepetition(carousel(page)).getByRole('button', { name: 'Options' });
  const settings = page.locator('app-flashcard-dashboard-settings-modal');

  await options.click();
  await settings.getByRole('button', { name: 'More' }).click();
  await settings.getByRole('button', { name: 'Order' }).click();
  await settings.getByRole('button', { name: 'Oldest first' }).click();
  await settings.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Settings saved')).toBeVisible();
  await expect(settings).toHaveCount(0);
  // "More" took the quantity from 5 to 6, and the sign in the carousel has to follow without a
  // reload.
  await expect(spacedRepetition(carousel(page)).locator('.sign')).toHaveText('+6');

  // The next save asks for one more again, which makes 7, but the answer names 5. The app has to
  // notice the difference and say that the settings were not saved, although the request itself
  // went through.
  await account.answer({
    path: 'users/:id/',
    method: 'PATCH',
    changes: { settings: { sr_flashcards_per_cycle_quantity: 5 } },
  });
  await options.click();
  await settings.getByRole('button', { name: 'More' }).click();
  await settings.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Your settings weren’t saved')).toBeVisible();
  await expect(settings).toHaveCount(0);

  await options.click();
  await settings.getByRole('button', { name: 'Reset progress' }).click();
  // Without exact, this would match "Reset progress" too.
  await page.getByRole('button', { name: 'Reset', exact: true }).click();
  await expect(settings).toHaveCount(0);
  await spacedRepetition(carousel(page)).click();
  // The request goes out some time after the tap, so this polls. A length of 1 also shows that no
  // session was fetched earlier, while the settings were being changed.
  await expect.poll(() => paramsOf(account, 'sr_mode')).toHaveLength(1);
  // The 6 and the order stem from the first save. Neither the 7 that was refused nor the 5 from
  // that answer may end up in the session.
  expect((await paramsOf(account, 'sr_mode'))[0]).toMatchObject({ sr_mode: 'learn', quantity: '6', order: 'created' });
});

test('on the bus practice comes first, and works with what lies on the phone', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('contextual_tutorial_e2e', 'true'));
  await usePhone(page);
  const account = await logIn(page);
  const id = await account.addStudyset({ cards: ['Water | H2O', 'Salt | NaCl', 'Air | N2'] });
  await open(page, id);
  // A locator looks its elements up anew at each use, so cards.first() means spaced repetition
  // while online and practice once the order has changed.
  const cards = carousel(page).locator('app-learn-mode-card');
  await expect(cards.first()).toContainText('Spaced repetition');
  await page.getByTestId('studyset-more-button').click();
  await page.getByTestId('sync-toggle').click();
  // The connection may be cut only when the study set is on the phone, or there would be nothing
  // to practise with.
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  await pressBack(page);
  await goOffline(page);
  await expect(cards.first()).toContainText('at your own pace');
  await studyButton(page).click();
  await menu(page).getByRole('button', { name: 'Practice' }).click();
  // By now the phone is offline, so this card can only come from what was stored before.
  await expect(page.locator('app-learn-flashcards-page').getByTestId('swipeable-card').first()).toBeVisible();
});
