/*
 * Creates a studyset through the form, from the button in the tab bar to the new studyset and back
 * to the library. The form is filled in step by step, refused once by the backend and sent again;
 * the recorded requests then show what was sent each time.
 */
import { type Page } from '@playwright/test';
import { type Account, logIn } from './log-in.ts';
import { expect, test } from './journey.ts';
import { phoneCalls, usePhone } from './phone.ts';

/**
 * Returns the bodies in the order they were sent, refused ones included.
 */
async function creations(account: Account): Promise<unknown[]> {
  const calls = await account.calls();
  return calls
    .filter(({ method, path }) => method === 'POST' && path === 'studysets/')
    .map(({ body }) => JSON.parse(body));
}

const color = (page: Page, number: number) => page.getByRole('button', { name: `Color ${number}` });

test('a new studyset takes the colour of its subject, survives a refusal, and is made once', async ({ page }) => {
  await usePhone(page);
  const account = await logIn(page);
  // Set before the app loads, so that the calendar opens in June 2026 and has the 15th to choose.
  await page.clock.setFixedTime('2026-06-10T10:00:00Z');
  await page.goto('/tabs/library');
  await page.getByTestId('tabs-button-create').click();
  // The library below has one of the same name
  const create = page.locator('#create_new_studyset_button');
  await expect(create).toBeDisabled();
  await expect(color(page, 5)).toHaveAttribute('aria-pressed', 'true');

  await page.getByRole('button', { name: 'All subjects' }).click();
  await page.getByRole('button', { name: 'Biology' }).click();
  await expect(page.getByRole('button', { name: 'Choose a subject Biology' })).toBeVisible();
  await expect(color(page, 3)).toHaveAttribute('aria-pressed', 'true');
  // Chosen by hand after the subject has set colour 3, and this choice has to win.
  await color(page, 1).click();

  const name = page.getByLabel('Name');
  // Blanks alone do not count as a name.
  await name.fill('   ');
  await expect(create).toBeDisabled();
  await name.fill(' Cell biology ');
  await name.press('Enter');
  await page.getByRole('button', { name: 'Choose a date' }).click();
  await page.getByRole('button', { name: 'Monday, June 15' }).click();
  await page.getByRole('button', { name: 'Done' }).click();

  await account.answer({ path: 'studysets/', method: 'POST', status: 500, times: 1 });
  await create.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(name).toHaveValue(' Cell biology ');
  await create.dblclick();
  await expect(page).toHaveURL(/\/studyset\/\d+\?selection=all$/);
  // The name is sent without its outer blanks, and Color 1 as 0 because ids count from zero. The
  // time of day is left open.
  const body = {
    name: 'Cell biology',
    colorId: 0,
    shared: false,
    subject: 2,
    exam_date: expect.stringMatching(/^2026-06-15T/),
  };
  // One refused and one accepted request. A third would come from the double click.
  expect(await creations(account)).toEqual([body, body]);
  const events = await phoneCalls(page, 'FirebaseAnalytics.logEvent');
  const source = expect.objectContaining({ source: 'navigation' });
  expect(events).toContainEqual({ name: 'm_create_subject_open', params: source });

  await expect(name).toHaveCount(0);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/tabs/library');
});
