import type { Locator, Page } from '@playwright/test';
import type { Account } from '../log-in.ts';

/** The step that is open: the one before it stays in the document while it slides away. */
export function step(page: Page): Locator {
  return page.locator('ion-content:not([inert]):visible').last();
}
export function option(page: Page, name: string): Locator {
  return step(page).getByRole('option', { name, exact: true });
}
export function button(page: Page, name: string | RegExp): Locator {
  return step(page).getByRole('button', { name });
}

export async function choose(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) await option(page, name).click();
}

/** What the answers changed in the user's record, in their order. */
export async function savedAnswers(account: Account): Promise<unknown[]> {
  return (await account.calls())
    .filter(({ method, path }) => method === 'PATCH' && path === `users/${account.id}/`)
    .map(({ body }) => JSON.parse(body))
    .filter((answers) => Object.keys(answers).length);
}
