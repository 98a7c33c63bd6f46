import type { Locator, Page } from '@playwright/test';

export type Tab = 'home' | 'studysets' | 'create' | 'search' | 'studyplan';

/** The bar at the bottom, and the page that is open above it. */
export class Tabs {
  readonly bar: Locator;
  private readonly page: Page;

  constructor(page: Page) {
    this.page = page;
    this.bar = page.locator('[role=tablist]', { has: page.getByTestId('tabs-button-home') });
  }

  button(tab: Tab): Locator {
    return this.page.getByTestId(`tabs-button-${tab}`);
  }

  async select(tab: Tab): Promise<void> {
    await this.button(tab).click();
  }
}

/** Ionic keeps the pages that were left in the document. */
export function visiblePage(page: Page): Locator {
  return page.locator('.ion-page:visible:not(.ion-page-hidden)').last();
}
