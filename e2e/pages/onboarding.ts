import type { Locator, Page } from '@playwright/test';
import type { Account } from '../log-in.ts';

/** The questions after the sign-up. */
export class Onboarding {
  private readonly page: Page;

  constructor(page: Page) {
    this.page = page;
  }

  /** The step that is open: the one before it stays in the document while it slides away. */
  get step(): Locator {
    return this.page.locator('ion-content:not([inert]):visible').last();
  }
  option(name: string): Locator {
    return this.step.getByRole('option', { name, exact: true });
  }
  /** Says how many are chosen. */
  get continueButton(): Locator {
    return this.step.getByRole('button', { name: /^Continue/ });
  }

  async choose(...names: string[]): Promise<void> {
    for (const name of names) await this.option(name).click();
  }
  async continue(): Promise<void> {
    await this.continueButton.click();
  }
  async back(): Promise<void> {
    // Two while a page with a button of its own slides in
    await this.page.getByRole('button', { name: 'Back' }).last().click();
  }
}

/** What the answers changed in the user's record, in their order. */
export async function savedAnswers(account: Account): Promise<unknown[]> {
  return (await account.calls())
    .filter(({ method, path }) => method === 'PATCH' && path === `users/${account.id}/`)
    .map(({ body }) => JSON.parse(body))
    .filter((answers) => Object.keys(answers).length);
}
