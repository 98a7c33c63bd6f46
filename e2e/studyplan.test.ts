/*
 * Walks through the study plan tab in a browser: showing the calendar, moving between months, and
 * adding and deleting events, with failing requests and phone behaviour on the way. Most journeys
 * log in, freeze the page's clock if the date matters, open the tab and then act through the small
 * locator helpers below. What the user sees is checked on the page, and what the backend was asked
 * is read from the account's recorded calls. Answers that should fail and requests that should
 * hang are set up before the step that triggers them, because they cannot affect a request that is
 * already done.
 */
import { type Page } from '@playwright/test';
import { type Account, logIn } from './log-in.ts';
import { expect, hold, test } from './journey.ts';
import { emitOnPhone, pressBack, setConnection, usePhone } from './phone.ts';

/**
 * These helpers return locators, which look the element up anew at each use, so they stay valid
 * after reloads and month changes.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name });
/**
 * The exact name matters: without it, day 1 would also match 10 to 19, 21 and 31.
 */
const day = (page: Page, number: number) => page.getByRole('gridcell', { name: String(number), exact: true });
const month = (page: Page) => page.locator('app-calendar h2');
const cards = (page: Page) => page.locator('app-studyplan-event-card');

async function callsTo(account: Account, method: string) {
  const calls = await account.calls();
  // The prefix also lets through paths with an id behind it, which the deletions need.
  return calls.filter((call) => call.method === method && call.path.startsWith('studyplan-events/'));
}

/** At a time when it is the same day everywhere, and that of the backend. Answers with it. */
async function stopClock(page: Page): Promise<Date> {
  const noon = new Date();
  // 16:00 UTC is 11:00 or 12:00 in New York and 17:00 or 18:00 in Berlin, so the local date equals
  // the UTC date in both zones, in summer and in winter. Tests may therefore compare the page with
  // getUTCDate() and toISOString().
  noon.setUTCHours(16, 0);
  // Only the page's idea of the current time is fixed. Its timers keep running, so animations and
  // delays still come to an end.
  await page.clock.setFixedTime(noon);
  return noon;
}

// One zone lies behind UTC and one ahead of it, so a date that is wrongly converted would slip to
// the day before in one of them.
for (const timezoneId of ['America/New_York', 'Europe/Berlin']) {
  test.describe(`in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('the plan shows what is due today, and asks for each year once', async ({ page }) => {
      const account = await logIn(page);
      const today = await stopClock(page);
      await page.goto('/tabs/studyplan');
      // Turns the ISO date into the form on the card: 2025-03-09 becomes 09.03.2025.
      await expect(cards(page)).toContainText(today.toISOString().slice(0, 10).split('-').reverse().join('.'));
      await expect(cards(page)).toContainText('09:00 (Mo,We)');
      await expect(day(page, today.getUTCDate())).toHaveAttribute('aria-selected', 'true');

      // Month names are computed in UTC from the first of the month, so neither the zone of the
      // test machine nor a short month can shift them. Date.UTC carries an overflowing month into
      // the next year: month 12 is January.
      const nameOf = (distance: number) =>
        new Date(Date.UTC(today.getUTCFullYear(), today.getUTCMonth() + distance, 1)).toLocaleDateString('en', {
          month: 'long',
          timeZone: 'UTC',
        });
      // Clicks needed to reach next January. In March, getUTCMonth() is 2, so it takes 10; in
      // December it takes 1. The year therefore changes whatever day the test runs on.
      const toJanuary = 12 - today.getUTCMonth();
      for (let step = 1; step <= toJanuary; step++) {
        await button(page, 'Next month').click();
        // Waiting for the name after each click keeps the next click from landing while the month
        // is still changing.
        await expect(month(page)).toContainText(nameOf(step));
      }
      await expect(day(page, 1)).toHaveAttribute('aria-selected', 'true');
      await expect(page.getByText('Nothing planned for this day')).toBeVisible();
      // Going back over the turn of the year and forward again shows both years a second time,
      // which must not lead to new requests.
      await button(page, 'Previous month').click();
      await expect(month(page)).toContainText('December');
      await button(page, 'Next month').click();
      await expect(month(page)).toContainText('January');
      // One request for the current year and one for the next, despite three crossings of the
      // year's end.
      expect(await callsTo(account, 'GET')).toHaveLength(2);
    });

    test('an event is made once for the chosen day, however often it is sent', async ({ page }) => {
      const account = await logIn(page);
      await stopClock(page);
      await page.goto('/tabs/studyplan');
      await day(page, 15).click();
      await button(page, 'Add event').click();
      // The blank and the comma keep the 15 from matching inside some other number.
      await expect(page.getByTestId('event-date')).toContainText(' 15, ');
      await page.getByLabel('Title').fill('  ');
      await expect(button(page, 'Done')).toBeDisabled();
      await page.getByLabel('Title').fill('Exam');
      await page.getByLabel('Remind me to study').check();
      // Sunday is chosen before Monday on purpose: the request is expected to list them as [1, 7],
      // in the order of the week and not of the clicks.
      await button(page, 'Sunday').click();
      await button(page, 'Monday').click();
      // While the request is held, both clicks of the double click happen before any answer could
      // close the form. Without this, a quick answer might hide a second submission.
      const release = await hold(page, '**/studyplan-events/');
      await button(page, 'Done').dblclick();
      release();
      await expect(cards(page).first()).toContainText('Exam');
      // After the reload the highlight has to come from what the backend stored, not from what the
      // page remembered.
      await page.reload();
      await expect(day(page, 15)).toHaveAttribute('data-highlighted', 'true');
      const bodies = (await callsTo(account, 'POST')).map(({ body }) => JSON.parse(body));
      // The list has exactly one element, so a second POST would fail here. The date must end in
      // -15 in both time zones; a conversion to UTC that moved it to the 14th or 16th would show.
      expect(bodies).toEqual([expect.objectContaining({ reminder_days: [1, 7], date: expect.stringMatching(/-15$/) })]);
    });
  });
}

test('who changes their mind while the months move stays in the same one', async ({ page }) => {
  await logIn(page);
  await page.goto('/tabs/studyplan');
  const before = await month(page).textContent();
  await button(page, 'Next month').click();
  // Deliberately no wait between the two clicks: the second one has to arrive while the first
  // change may still be under way.
  await button(page, 'Previous month').click();
  await day(page, 15).click();
  await expect(month(page)).toHaveText(before!);
  // The calendar must still be able to move afterwards, and not be stuck in the month it returned
  // to.
  await button(page, 'Next month').click();
  await expect(month(page)).not.toHaveText(before!);
});

test('a year that did not load is there when the user comes back', async ({ page }) => {
  const account = await logIn(page);
  // Fails a single request; the next one for the same path gets the usual answer. It is set before
  // the page opens because the plan is requested on opening.
  await account.answer({ path: 'studyplan-events/', status: 500, times: 1 });
  await stopClock(page);
  await page.goto('/tabs/studyplan');
  await expect(page.getByRole('dialog')).toContainText(
    `Your study plan for ${new Date().getUTCFullYear()} didn’t load`,
  );
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  // The button is left alone. The plan has to recover through leaving the tab and returning, not
  // through this retry.
  await expect(button(page, 'Try again')).toBeVisible();
  await page.getByTestId('tabs-button-studysets').click();
  // Makes sure that the other tab is really showing before the way back starts.
  await expect(page.getByRole('heading', { name: 'Library' })).toBeVisible();
  await page.getByTestId('tabs-button-studyplan').click();
  await expect(cards(page)).toHaveCount(1);
});

test('a refused deletion is told, and a deleted event also leaves the calendar', async ({ page }) => {
  const account = await logIn(page);
  // Refuses the first deletion only, so the same steps can be run twice with different outcomes.
  await account.answer({ path: 'studyplan-events/:id/', method: 'DELETE', status: 500, times: 1 });
  const today = await stopClock(page);
  await page.goto('/tabs/studyplan');
  const deleteEvent = async () => {
    await button(page, 'More options').click();
    await button(page, 'Delete').click();
    // The menu has to be gone before the question is answered, so that the click on Yes does not
    // meet a closing modal.
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await button(page, 'Yes').click();
  };
  await deleteEvent();
  await expect(page.getByText('That didn’t work')).toBeVisible();
  await deleteEvent();
  await expect(page.getByText('Nothing planned for this day')).toBeVisible();
  // The list below and the mark in the calendar are checked separately, since one could be updated
  // without the other.
  await expect(day(page, today.getUTCDate())).toHaveAttribute('data-highlighted', 'false');
  // The refused attempt and the successful one: each confirmation led to one request.
  expect(await callsTo(account, 'DELETE')).toHaveLength(2);
});

test('an exam gets its name from its studyset, which can be made on the way', async ({ page }) => {
  const account = await logIn(page);
  await stopClock(page);
  // Holds the list of studysets so that the progress bar stays long enough to be seen; it is let
  // go before the choice is made.
  const release = await hold(page, '**/api/studysets/');
  await page.goto('/tabs/studyplan');
  await button(page, 'Add event').click();
  await page.getByTestId('event-studyset').click();
  await expect(page.getByRole('progressbar')).toBeVisible();
  release();
  await expect(button(page, 'Mathe-Abitur')).toBeVisible();
  await page.getByTestId('new-studyset').click();
  await page.getByLabel('Name').fill('Cell biology');
  await button(page, 'Create study set').click();
  await expect(page.getByTestId('event-studyset')).toContainText('Cell biology');
  // The title was never typed: it follows from the chosen studyset.
  await expect(page.getByLabel('Title')).toHaveValue('Exam: Cell biology');
  await button(page, 'Done').click();
  await cards(page).getByRole('button', { name: 'Open study set' }).first().click();
  await expect(page).toHaveURL(/\/studyset\/\d+/);
  // The creation of the studyset is a POST too, but callsTo leaves it out by its path, so the
  // first call here is the event.
  const [call] = await callsTo(account, 'POST');
  expect(JSON.parse(call!.body)).toMatchObject({ name: 'Exam: Cell biology', studyset_id: expect.any(Number) });
});

test.describe('on a phone', () => {
  test.beforeEach(async ({ page }) => {
    // The phone has to be set up before the login loads the app.
    await usePhone(page);
    await logIn(page);
    await page.goto('/tabs/studyplan');
    // The loaded card marks the point from which the plan is ready, so the tests below do not act
    // on a page that is still loading.
    await expect(cards(page)).toHaveCount(1);
  });

  test('the back button closes the date picker first, and keeps what was typed', async ({ page }) => {
    await button(page, 'Add event').click();
    await page.getByLabel('Title').fill('Exam');
    await page.getByTestId('event-date').click();
    await expect(page.locator('ion-datetime')).toBeVisible();
    // Two layers are open, the form and the picker above it. Each press takes away one, and the
    // address stays the same throughout.
    await pressBack(page);
    await expect(page.locator('ion-datetime')).toHaveCount(0);
    await expect(page.getByLabel('Title')).toHaveValue('Exam');
    await pressBack(page);
    await expect(page.getByLabel('Title')).toHaveCount(0);
    await expect(page).toHaveURL('/tabs/studyplan');
  });

  test('after a while without a connection everything starts with today again', async ({ page }) => {
    const before = await month(page).textContent();
    await button(page, 'Next month').click();
    await expect(month(page)).not.toHaveText(before!);
    await setConnection(page, 'none');
    // The calendar is removed altogether while there is no connection. What appears later is a new
    // one, which explains why it shows the current month and not the one moved to.
    await expect(month(page)).toHaveCount(0);
    await setConnection(page, 'wifi');
    await expect(month(page)).toHaveText(before!);
    await expect(cards(page)).toHaveCount(1);
  });
});

test('a phone that allows no notifications is asked before days for reminders count', async ({ page }) => {
  // The function runs in the browser and cannot see variables of the test, so the state is handed
  // over as an argument.
  const decide = (state: string) => page.evaluate((value) => localStorage.setItem('phone-notifications', value), state);
  await usePhone(page);
  await logIn(page);
  // Local storage belongs to an origin, so a page of the app must be open before the state can be
  // written. The plan is opened after that and starts with the refusal in place.
  await page.goto('/tabs/library');
  await decide('denied');
  await page.goto('/tabs/studyplan');
  await button(page, 'Add event').click();
  await page.getByLabel('Remind me to study').check();
  await button(page, 'Monday').click();
  // Without permission the click must not select the day.
  await expect(button(page, 'Monday')).toHaveAttribute('aria-pressed', 'false');
  await page.getByTestId('custom-dialog-close').click();
  await decide('granted');
  // The permission is changed first and the resume event sent second, so an app that looks again
  // on resuming finds the new state. There is no reload, and the form stays open.
  await emitOnPhone(page, 'App.resume', {});
  await button(page, 'Monday').click();
  await expect(button(page, 'Monday')).toHaveAttribute('aria-pressed', 'true');
});
