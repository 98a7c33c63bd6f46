/*
 * Walks through exercises as a reader does: opening them from a list or an address, going on to
 * the next, filtering and rating them. The content is fixed, so the tests rely on its numbers and
 * headings instead of adding their own. The button helper looks on the visible page only, which
 * lets the same call work before and after a move to another exercise.
 */
import type { Page } from '@playwright/test';
import { logIn } from './log-in.ts';
import { expect, test } from './journey.ts';
import { visiblePage } from './pages/tabs.ts';

/** The makers' own, with 65 exercises. */
const STUDYSET = 220;

const button = (page: Page, name: string) => visiblePage(page).getByRole('button', { name });

test('an exercise is solved step by step, with hints, and rated on the way to the next', async ({ page }) => {
  await logIn(page);
  await page.goto(`/studyset/${STUDYSET}?selection=exercises`);
  await page.getByRole('button', { name: 'Aufgabe 1: Nullstellen' }).last().click();
  const exercise = visiblePage(page);
  await expect(exercise.getByRole('heading', { name: 'Aufgabe 1: Nullstellen' })).toBeVisible();
  // MathJax puts its output into this element, so its presence means that the formulas have been
  // typeset.
  await expect(exercise.locator('mjx-container').first()).toBeVisible();

  const steps = exercise.getByTestId('solution-step');
  await exercise.getByRole('button', { name: 'Step 2' }).click();
  // The index counts from zero, so 1 is the second step. The button has to scroll there, not
  // merely reveal it.
  await expect(steps.nth(1).locator('mjx-container').first()).toBeInViewport();
  await steps.nth(1).getByRole('button', { name: 'Hint' }).click();
  const hint = page.locator('app-exercise-hint-modal');
  await expect(hint).toContainText('Step 2');
  await hint.getByRole('button', { name: 'Close' }).click();
  await exercise.getByRole('button', { name: 'Show all steps' }).click();
  await expect(exercise.getByRole('button', { name: 'Hide all steps' })).toBeVisible();

  await button(page, 'Solved').click();
  await expect(button(page, 'Solved')).toHaveAttribute('aria-pressed', 'true');
  await button(page, 'Next').click();
  await expect(visiblePage(page).getByRole('heading', { name: 'Aufgabe 2: Tangenten' })).toBeVisible();
  await button(page, 'Back').click();
  await expect(page).toHaveURL(/studyset\/220/);
});

test('the next exercise comes from the rest of the chapter, and its page can be opened directly', async ({ page }) => {
  await logIn(page);
  await page.goto('/textbooks/2/chapters/21');
  const exercises = page.getByRole('button', { name: /^Aufgabe \d+/ });
  // Index 29 is the thirtieth exercise, so Next has to lead to number 31.
  await exercises.nth(29).click();
  await button(page, 'Next').click();
  const exercise = visiblePage(page).getByRole('heading', { name: 'Aufgabe 31:' });
  await expect(exercise).toBeVisible();
  // After a reload the page no longer has the list it was reached from and must find the exercise
  // by its address.
  await page.reload();
  await expect(exercise).toBeVisible();
});

test('a filter that fits no exercise can be reset, on its page and in the list', async ({ page }) => {
  await logIn(page);
  // Expects a filter that is still at its defaults, with all four ratings on. Each click takes one
  // out: with "Unclear" the other three go, with undefined all four, so nothing can match. A
  // second call therefore needs a reset first.
  const showOnly = async (shown: string | undefined) => {
    await visiblePage(page).getByTestId('exercise-filter-button').click();
    const filter = page.locator('app-exercise-filter-modal');
    await filter.getByRole('button', { name: 'Rating' }).click();
    for (const name of ['Unclear', 'Unsure', 'Got it', 'Not rated'])
      if (name !== shown) await filter.getByRole('button', { name, exact: true }).click();
    await filter.getByRole('button', { name: 'Back' }).click();
    await filter.getByRole('button', { name: 'Apply' }).click();
  };
  // Evaluated at each use, so it serves the list as well as the page of an exercise.
  const empty = visiblePage(page).getByText('No exercises match your filters.');
  await page.goto(`/studyset/${STUDYSET}?selection=exercises`);
  const cards = page.getByRole('tabpanel').getByTestId('exercise-card');
  await showOnly(undefined);
  await expect(empty).toBeVisible();
  await button(page, 'Reset filters').click();
  await cards.nth(4).click();
  await expect(button(page, 'Solved')).toBeVisible();

  // Nothing has been rated in this test, so no exercise is "Unclear", not even the open one, and
  // its rating buttons have to go.
  await showOnly('Unclear');
  await expect(empty).toBeVisible();
  await expect(button(page, 'Solved')).toBeHidden();
  await button(page, 'Reset filters').click();
  await expect(visiblePage(page).getByRole('heading', { name: 'Aufgabe 5:' })).toBeVisible();
});

test('a rating without a connection arrives when the app is opened again', async ({ page }) => {
  const account = await logIn(page);
  await page.goto(`/studyset/${STUDYSET}/exercise/9220001`);
  await expect(button(page, 'Solved')).toBeVisible();
  // Only requests to this address fail; the rest of the app stays online. The route has to be in
  // place before the tap.
  await page.route('**/textbook-exercises/9220001/', (route) => route.abort());
  await button(page, 'Solved').click();
  // The rating is shown although its request has failed.
  await expect(button(page, 'Solved')).toHaveAttribute('aria-pressed', 'true');
  await page.unrouteAll();
  await page.goto('/tabs/feed');
  // The aborted request never leaves the browser, so the one PATCH expected here is the one sent
  // after the app was loaded again.
  await expect.poll(async () => (await account.calls()).filter(({ method }) => method === 'PATCH').length).toBe(1);
});
