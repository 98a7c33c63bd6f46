import { expect, hold, test } from './journey.ts';
import { logIn } from './log-in.ts';
import { countOnPhone, usePhone } from './phone.ts';

test('the library filters by subject, and keeps the place in a list of thousands', async ({ page }) => {
  await logIn(page, { like: 'theo' });
  await page.goto('/tabs/library');
  const card = (name: string) => page.locator('app-studyset-card').filter({ hasText: name });
  const first = card('Mathe: alles bis zum Abitur');
  await expect(first).toBeVisible();
  const far = card('Physik 5: Optik, Vokabeln');
  const cards = page.locator('app-studyset-card');
  await expect(async () => {
    await cards.last().scrollIntoViewIfNeeded();
    await expect(far).toBeVisible({ timeout: 200 });
  }).toPass();
  await far.scrollIntoViewIfNeeded();
  // Only what is near the screen exists
  await expect(first).toHaveCount(0);
  expect(await cards.count()).toBeLessThan(30);
  await far.getByRole('heading').click();
  await expect(page.getByRole('heading', { level: 1, name: 'Physik 5: Optik' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(far).toBeInViewport();

  // The phone is turned, which puts three cards side by side
  await far.evaluate((element) => element.scrollIntoView());
  await expect.poll(async () => (await far.boundingBox())?.y).toBeLessThan(100);
  await page.setViewportSize({ width: 844, height: 390 });
  await expect(far).toBeInViewport();
});

test('a library that did not load says so once, and can be asked for again', async ({ page }) => {
  const account = await logIn(page);
  await account.answer({ path: 'studysets/', method: 'GET', status: 500 });
  await page.goto('/tabs/library');
  const alert = page.locator('.custom-dialog-popover');
  await alert.getByRole('button', { name: 'OK' }).click();
  await expect(alert).toHaveCount(0);
  const failure = page.locator('app-studysets-page app-list-state');
  await expect(failure).toContainText('didn’t load');
  await account.answer({ path: 'studysets/', method: 'GET' });
  await failure.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-studyset-card').first()).toBeVisible();
  await expect(failure).toHaveCount(0);
});

test('a subject chip shows only its studysets', async ({ page }) => {
  await logIn(page);
  await page.goto('/tabs/library');
  await page.getByRole('button', { name: 'Biology' }).click();
  await expect(page.getByText('Biologie: Zelle, Genetik, Ökologie')).toBeVisible();
  await expect(page.getByText('Mathe-Abitur')).toBeHidden();
  await page.getByRole('button', { name: 'All subjects' }).click();
  await expect(page.getByText('Mathe-Abitur')).toBeVisible();
});

test('a refused edit keeps what was typed, and the next try saves it', async ({ page }) => {
  const account = await logIn(page);
  await account.answer({ path: 'studysets/:id/', method: 'PATCH', status: 500, times: 1 });
  await page.goto('/tabs/library');
  await page.locator('app-studyset-card', { hasText: 'Mathe-Abitur' }).getByRole('button', { name: 'Options' }).click();
  await page.getByTestId('context-menu-option-edit').click();
  const name = page.locator('app-edit-studyset-page').getByRole('textbox').first();
  await name.fill('Mathe-Abi 2027');
  const save = page.locator('app-edit-studyset-page').getByRole('button', { name: 'Save' });
  await save.click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(name).toHaveValue('Mathe-Abi 2027');
  await save.click();
  await expect(page.locator('app-studysets-page').getByText('Mathe-Abi 2027')).toBeVisible();
});

test('an archived studyset moves to its own list, and a deleted one is gone', async ({ page }) => {
  await logIn(page);
  await page.goto('/studyset/60');
  const menu = page.getByRole('button', { name: 'Options' });
  await menu.click();
  await page.getByTestId('context-menu-option-archive').click();
  await expect(page.getByRole('heading', { name: 'Archived' })).toBeVisible();
  await page
    .locator('app-studyset-card', { hasText: 'Kunst: Epochen' })
    .getByRole('button', { name: 'Options' })
    .click();
  await page.getByTestId('context-menu-option-delete').click();
  await page.getByTestId('custom-dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.locator('app-studyset-card', { hasText: 'Kunst: Epochen' })).toHaveCount(0);
  await page.reload();
  await expect(page.getByText('Mathe-Abitur')).toBeVisible();
  await expect(page.getByText('Kunst: Epochen')).toBeHidden();
});

test('a phone shows the library before the server answers, and takes over the answer without a jump', async ({
  page,
}) => {
  await usePhone(page);
  const account = await logIn(page);
  const goneId = await account.addStudyset({ name: 'Deleted elsewhere', cards: [] });
  await page.goto('/tabs/library');
  const cards = page.locator('app-studyset-card');
  await expect(cards.getByText('Deleted elsewhere')).toBeVisible();
  await expect.poll(() => countOnPhone(page, 'maintopic')).toBeGreaterThan(0);

  const letThrough = await hold(page, /\/api\/(users|countries|studysets)\//);
  await page.reload();
  await expect(cards.getByText('Deleted elsewhere')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Biology' })).toBeVisible();
  await expect(page.locator('app-loading-spinner-overlay')).toHaveCount(0);
  const height = async () => (await cards.filter({ hasText: 'Mathe-Abitur' }).boundingBox())?.height;
  const before = await height();
  await account.doElsewhere('DELETE', `studysets/${goneId}/`);
  letThrough();
  await expect(cards.getByText('Deleted elsewhere')).toHaveCount(0);
  expect(await height()).toBe(before);
});

test('a suggested subject is confirmed once, and never one that the app does not know', async ({ page }) => {
  const account = await logIn(page);
  await account.addStudyset({
    name: 'Unknown subject',
    subject: null,
    record: { subject_suggestions: { 900000: 9999 } },
  });
  await page.goto('/tabs/library');
  const card = (name: string) => page.locator('app-studyset-card-subject-selection', { hasText: name });
  const confirm = (name: string) => card(name).locator('.strip').getByRole('button', { name: 'OK' });
  await expect(card('Vocabulaire')).toContainText('Is French the right subject?');
  await expect(confirm('Unknown subject')).toBeDisabled();
  await confirm('Vocabulaire').dblclick();
  await expect(confirm('Vocabulaire')).toHaveCount(0);
  await page.reload();
  await expect(confirm('Unknown subject')).toBeDisabled();
  await expect(confirm('Vocabulaire')).toHaveCount(0);
  const changes = (await account.calls())
    .filter(({ method }) => method === 'PATCH')
    .map(({ body }) => JSON.parse(body));
  expect(changes).toEqual([{ subject: 7, subject_suggestions: null }]);
});

test('what is typed about a studyset stays while it changes elsewhere, and is all that is sent', async ({ page }) => {
  const account = await logIn(page);
  await page.goto('/studyset/20');
  await page.getByRole('button', { name: 'Options' }).first().click();
  await page.getByTestId('context-menu-option-edit').click();
  const form = page.locator('app-edit-studyset-page');
  const name = form.getByRole('textbox').first();
  await name.fill('Bio-Abi');
  await expect.poll(async () => (await account.calls()).map(({ method }) => method)).toContain('SOCKET');
  const task = { id: 78, type: 'generate_flashcards_topic', studyset_id: 20, status: 'ready', payload: [] };
  await account.answer({ path: 'studysets/:id/', method: 'GET', changes: { flashcard_count: 99, colorId: 3 } });
  await account.sendFrame({ type: 'task', data: task });
  await expect(page.locator('ion-toast')).toBeVisible();
  await expect(name).toHaveValue('Bio-Abi');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Bio-Abi' })).toBeVisible();
  const patches = (await account.calls()).filter(({ method, path }) => method === 'PATCH' && path === 'studysets/20/');
  expect(patches.map(({ body }) => JSON.parse(body))).toEqual([{ name: 'Bio-Abi' }]);
});

test('a subject that was added can be taken back', async ({ page }) => {
  const account = await logIn(page);
  await account.addStudyset({ name: 'Waves', cards: [] });
  await page.goto('/tabs/library');
  const card = page.locator('app-studyset-card-subject-selection', { hasText: 'Waves' });
  await card.getByRole('button', { name: 'Add subject' }).click();
  const subjects = page.locator('app-maintopic-selection-modal');
  await subjects.getByRole('button', { name: 'Physics' }).click();
  await subjects.getByRole('button', { name: 'Save' }).click();
  await expect(card.getByText('Physics')).toBeVisible();
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(card.getByRole('button', { name: 'Add subject' })).toBeVisible();
});
