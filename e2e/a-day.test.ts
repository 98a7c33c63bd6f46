/*
 * Plays two long journeys through the app in phone mode, each on one account whose state grows
 * from step to step, so no step can be moved or left out alone. The first goes from signing up to
 * practice without a network and ends in a second browser context, which knows only what the
 * server holds. The second enters practice by a notification, interrupts it with a link, and then
 * deletes the studyset to see what the other pages make of it. Both check progress by the count on
 * the studyset page.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { FlashcardEditor } from './pages/flashcard-editor.ts';
import { button, choose } from './pages/onboarding.ts';
import { Tabs, visiblePage } from './pages/tabs.ts';
import { emitOnPhone, goOffline, goOnline, pressBack, usePhone } from './phone.ts';

// Where the areas of the app meet: what one of them does, the others know.

const practice = (page: Page) => page.locator('app-learn-flashcards-page');

/**
 * Rates one card for each rating, in the order given. Practice must be open already, and it stays
 * open afterwards, so a later call goes on with the next card.
 */
async function practise(page: Page, ...ratings: readonly string[]): Promise<void> {
  for (const rating of ratings) {
    // Right after a click this attribute may still be true for the card just rated. The frame
    // awaited at the end of each round keeps the next round from taking that for the following
    // card.
    await practice(page).locator('[can-animate-to-next-flashcard=true]').waitFor();
    await practice(page).getByRole('button', { name: rating, exact: true }).click();
    // The page says only with its next frame that the card is on its way
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
}
async function startPractice(page: Page): Promise<void> {
  await visiblePage(page).locator('app-study-flashcards-button').getByRole('button').click();
  await page.locator('ion-modal.show-modal app-practice-learn-mode-widget').click();
  // Waits until the sheet has left the page, so that it cannot lie over the cards when the rating
  // begins.
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

test('a pupil signs up, learns the same day on a bus, and finds all of it on another device', async ({
  page,
  browser,
}) => {
  await usePhone(page);
  // The time makes the address new for each run, as signing up needs one that has no account yet.
  // The second device logs in with the same one.
  const email = `lea-${Date.now()}@example.org`;
  await page.addInitScript(() => localStorage.setItem('contextual_tutorial_e2e', 'true'));
  await page.goto('/get-started/signup');
  await page.getByRole('button', { name: 'Sign up with email' }).click();
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Password', { exact: true }).fill('flashcards1');
  await page.getByLabel('Repeat password').fill('flashcards1');
  await page.getByRole('button', { name: 'Sign up', exact: true }).click();
  await button(page, 'Get started').click();
  await choose(page, 'School', 'High School', '11.', 'None of these');
  await button(page, 'Continue').click();
  await button(page, /Continue/).click();
  await choose(page, 'No');
  await button(page, 'Not now').click();
  await button(page, 'Continue').click();

  const tabs = new Tabs(page);
  const feed = page.locator('app-feed-page');
  const firstSteps = feed.locator('app-feed-item-first-steps');
  await tabs.select('home');
  await firstSteps.getByRole('button', { name: 'Create your first study set' }).click();
  await page.getByLabel('Name').fill('Cell biology');
  await page.locator('#create_new_studyset_button').click();
  await expect(visiblePage(page).getByRole('heading', { level: 1 })).toHaveText('Cell biology');
  await pressBack(page);
  await tabs.select('home');
  await firstSteps.getByRole('button', { name: 'Create your first flashcard' }).click();
  const editor = new FlashcardEditor(page);
  await editor.type('Question', 'Where is the DNA?');
  await editor.type('Answer', 'In the nucleus');
  await editor.save.click();
  // The emptied field shows that the editor has taken the card. Going back sooner could leave
  // before it is saved.
  await expect(editor.field('Question')).toHaveText('');
  await pressBack(page);
  await expect(firstSteps).toContainText('3 / 4');

  await feed.locator('app-recent-studyset-card').first().click();
  // Looked up anew at each use, so this still finds the studyset after practice has covered it and
  // gone again.
  const studyset = visiblePage(page);
  await studyset.locator('#create-flashcards-button').click();
  await page.getByTestId('creation-topic_select').click();
  await page.getByTestId('creation-generate_from_text').click();
  // Five sentences go in and five cards are expected. With the one written by hand the studyset
  // then holds six, the total that both counts below rely on.
  await page.getByTestId('generation-text').fill('Ribosomes build proteins from amino acids. '.repeat(5));
  await page.getByTestId('generate-flashcards').click();
  await expect(page.getByText('5 flashcards created')).toBeVisible();
  // The new ones come first, and into sight
  await expect(studyset.locator('app-flashcard-list-carousel .rich-text-view').first()).toBeInViewport();

  await studyset.getByRole('button', { name: 'Options' }).first().click();
  await page.locator('#sync-control-label').click();
  // The network may go only after this: practice would otherwise start before the cards are stored
  // on the phone.
  await expect(page.locator('#sync-control-label')).toHaveText('Available offline');
  await pressBack(page);
  await goOffline(page);
  await startPractice(page);
  await practise(page, 'Got it', 'Unclear', 'Got it');
  await page.getByTestId('session-back-button').click();
  // Two of the three ratings were "Got it", and "Unclear" does not count as learned. The network
  // is still off here, so the phone must have counted by itself.
  await expect(studyset).toContainText('2 of 6 learned');
  await goOnline(page);

  // A page from the browser, not from the context of the first one, shares no storage with it.
  // That is why it logs in by hand, and why the count it shows must have come through the server.
  const other = await browser.newPage();
  await other.goto('/get-started');
  await other.getByRole('button', { name: 'Log in' }).click();
  await other.getByRole('button', { name: 'Log in with email' }).click();
  await other.getByLabel('Email').fill(email);
  await other.getByLabel('Password', { exact: true }).fill('flashcards1');
  await other.getByLabel('Password', { exact: true }).press('Enter');
  await other.locator('app-recent-studyset-card').first().click();
  await expect(visiblePage(other)).toContainText('2 of 6 learned');
  await other.close();
});

test('a student learns by a notification, looks into a friend’s link in between, and all pages count the same', async ({
  page,
}) => {
  await usePhone(page);
  const account = await logIn(page, { like: 'oliver' });
  const cards = ['Axon | Sends signals', 'Dendrite | Receives signals', 'Synapse | Connects neurons'];
  const id = await account.addStudyset({ name: 'Neurons', cards });
  // Swedish dates are written year-month-day, as in 2030-01-31. This is the local day, where
  // toISOString would give the one in UTC, which differs around midnight.
  const today = new Date().toLocaleDateString('sv');
  const exam = { name: 'Exam: Neurons', date: today, reminder_days: [], reminder_time: null, studyset_id: id };
  await account.doElsewhere('POST', 'studyplan-events/', exam);
  await page.goto('/profile/settings');
  const notifications = page.getByRole('checkbox', { name: 'Notifications' });
  await notifications.click();
  await expect(notifications).toBeChecked();
  await page.goto('/tabs/feed');
  await expect(page.getByTestId('feed-conditional-button')).toBeVisible();

  // The transition is turned into text on its own, since the data of a push notification holds
  // strings and not nested objects.
  const studysetTransition = JSON.stringify({ studysetId: id, learnFlashcards: true });
  const notification = { title: 'Neurons', body: 'Time to study', data: { page: 'studysets', studysetTransition } };
  // The event reaches the app while it runs, with no new page load. One card is rated in the
  // session it opens, before the link gets in between.
  await emitOnPhone(page, 'PushNotifications.pushNotificationActionPerformed', { notification });
  await practise(page, 'Got it');
  await emitOnPhone(page, 'App.appUrlOpen', { url: 'https://app.quillora.example/studysets/190/' });
  const friends = visiblePage(page);
  await expect(friends.getByRole('heading', { level: 1 })).toHaveText('Erste Hilfe');
  await friends.getByRole('button', { name: 'Add to favorites' }).click();
  await pressBack(page);
  // No new practice is started here: going back from the friend's studyset must show the session
  // where it was left. One card before the link and one after it make the 2 of 3 below.
  await practise(page, 'Got it');
  await page.getByTestId('session-back-button').click();
  const studyset = visiblePage(page);
  await expect(studyset).toContainText('2 of 3 learned');
  await page.getByRole('button', { name: 'Turn on reminders' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  const tabs = new Tabs(page);
  await pressBack(page);
  // The friend's studyset was made a favorite in the middle of practice, and the list must show it
  // without a reload.
  await expect(page.locator('app-studyset-card', { hasText: 'Erste Hilfe' })).toBeVisible();

  await tabs.select('studyplan');
  const event = page.locator('app-studyplan-event-card', { hasText: 'Exam: Neurons' });
  await event.getByRole('button', { name: 'Open study set' }).click();
  await page.getByTestId('studyset-more-button').click();
  await page.getByRole('button', { name: 'Delete' }).click();
  // The first "Delete" only opens the question. This one is looked for inside the dialog, so that
  // it cannot be mistaken for the other.
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.locator('app-studyset-card', { hasText: 'Neurons' })).toHaveCount(0);
  await tabs.select('studyplan');
  // The exam outlives its studyset: the card stays in the plan and loses only the button that led
  // there.
  await expect(event).toBeVisible();
  await expect(event.getByRole('button', { name: 'Open study set' })).toHaveCount(0);
  await tabs.select('home');
  await expect(page.locator('app-recent-studyset-card', { hasText: 'Neurons' })).toHaveCount(0);
});
