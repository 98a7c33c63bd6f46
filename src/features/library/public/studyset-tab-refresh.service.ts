import { DestroyRef, Injectable, Signal, inject } from '@angular/core';

interface RefreshableTab {
  /** Whether the tab is the one on screen. */
  readonly active: Signal<boolean>;
  doRefresh(): Promise<void>;
}

/** One for each studyset's page. A tab that has a list of its own registers here, and loads it anew when the page is pulled down. */
@Injectable()
export class StudysetTabRefreshService {
  private readonly tabs = new Set<RefreshableTab>();

  /** For a component under construction. */
  register(tab: RefreshableTab): void {
    this.tabs.add(tab);
    inject(DestroyRef).onDestroy(() => this.tabs.delete(tab));
  }

  async refreshTabOnScreen(): Promise<void> {
    await Promise.all([...this.tabs].filter(({ active }) => active()).map((tab) => tab.doRefresh()));
  }
}
