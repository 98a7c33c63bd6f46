import type { Page } from '@playwright/test';
import { logIn } from './log-in.ts';
import { expect, test } from './journey.ts';
import { visiblePage } from './pages/tabs.ts';

/** The makers' own, with 65 exercises. */
const STUDYSET = 220;

const rating = (page: Page, name: string) => visiblePage(page).getByRole('button', { name });

test('an exercise is solved step by step, with hints, and rated on the way to the next', async ({ page }) => {
  await logIn(page);
  await page.goto(`/studyset/${STUDYSET}?selection=exercises`);
  await page.getByRole('button', { name: 'Aufgabe 1: Nullstellen' }).last().click();
  const exercise = visiblePage(page);
  await expect(exercise.getByRole('heading', { name: 'Aufgabe 1: Nullstellen' })).toBeVisible();
  await expect(exercise.locator('mjx-container').first()).toBeVisible();

  const steps = exercise.getByTestId('solution-step');
  await exercise.getByRole('button', { name: 'Step 2' }).click();
  await expect(steps.nth(1).locator('mjx-container').first()).toBeInViewport();
  await steps.nth(1).getByRole('button', { name: 'Hint' }).click();
  const hint = page.locator('app-exercise-hint-modal');
  await expect(hint).toContainText('Step 2');
  await hint.getByRole('button', { name: 'Close' }).click();
  await exercise.getByRole('button', { name: 'Show all steps' }).click();
  await expect(exercise.getByRole('button', { name: 'Hide all steps' })).toBeVisible();

  await rating(page, 'Solved').click();
  await expect(rating(page, 'Solved')).toHaveAttribute('aria-pressed', 'true');
  await rating(page, 'Next').click();
  await expect(visiblePage(page).getByRole('heading', { name: 'Aufgabe 2: Tangenten' })).toBeVisible();
  await rating(page, 'Back').click();
  await expect(page).toHaveURL(/studyset\/220/);
});
