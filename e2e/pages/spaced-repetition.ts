import type { Page } from '@playwright/test';
import type { Account } from '../log-in.ts';
import { waitForRest } from './flashcard-stack.ts';

export const sessionPage = (page: Page) => page.locator('app-spaced-repetition-page');
export const question = (page: Page) =>
  sessionPage(page).getByTestId('swipeable-card').locator('.front').getByTestId('flashcard-body');

/** By the card on the studyset's page: cards that are due come first. */
export async function openSession(page: Page, studysetId: number): Promise<void> {
  await page.goto(`/studyset/${studysetId}`);
  await page.locator('app-spaced-repetition-learn-mode-widget').click();
}

/** What the pills say, such as "current wrong". */
export const pills = (page: Page): Promise<string[]> =>
  sessionPage(page)
    .getByTestId('progress-chunk-item')
    .evaluateAll((elements) => elements.map(({ classList }) => [...classList].slice(1).sort().join(' ')));

/** "Continue" leads past an advertisement. */
export async function rate(
  page: Page,
  ...ratings: readonly ('No' | 'Hard' | 'Good' | 'Easy' | 'Continue')[]
): Promise<void> {
  for (const name of ratings) {
    await waitForRest(sessionPage(page));
    await sessionPage(page).getByRole('button', { name, exact: true }).click();
    // The page says only with its next frame that the card is on its way
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
}

/** The bodies with which a card was rated, or all cards. */
export async function getRatings(account: Account, flashcardId?: number): Promise<{ state: number }[]> {
  return (await account.calls())
    .filter(({ method, path }) => method === 'PATCH' && path.includes(`/flashcards/${flashcardId ?? ''}`))
    .map(({ body }) => JSON.parse(body));
}
