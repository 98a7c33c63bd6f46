/*
 * Keeps one scroll position per tab and decides where a tab begins when it is opened. The place of
 * the tab bar is the default position, and both the element and the content must be handed in
 * before scrolling works. A caller saves the position of the tab being left before it scrolls for
 * the next one, as both share one scroll container.
 */
import { Injectable } from '@angular/core';
import { StudysetDetailTab } from '@/models/studyset-detail-tab';

/** Of `ion-content`. */
export interface ScrollContent {
  getScrollElement(): Promise<HTMLElement>;
  scrollToPoint(x: number, y: number, duration: number): Promise<void>;
}

const SCROLL_MS = 300;

/** Remembers where each tab of a studyset's page was left. Header, bar and tab scroll together. */
@Injectable()
export class StudysetDetailScrollingService {
  private content?: ScrollContent;
  private tabsElement?: HTMLElement;
  private positions: Partial<Record<StudysetDetailTab, number>> = {};
  private previousDefaultPosition?: number;

  setTabsComponentElementRef(element: HTMLElement): void {
    this.tabsElement = element;
  }
  setScrollContent(content: ScrollContent): void {
    this.content = content;
  }

  async saveScrollPosition(tab: StudysetDetailTab): Promise<void> {
    if (this.content) this.positions[tab] = await this.getScrollTop();
  }

  /** `shouldRestore` when the tab goes on where it was left, below the bar. */
  async scrollAfterTabChange(tab: StudysetDetailTab): Promise<{ readonly shouldRestore: boolean }> {
    if (!this.content) return { shouldRestore: false };
    const start = this.defaultPosition;
    const saved = this.positions[tab] ?? 0;
    // With the bar at 400, a saved 1200 is restored, while 300, 400 or nothing saved begins at
    // 400.
    const shouldRestore = saved > (start ?? 0);
    const target = shouldRestore ? saved : start;
    // Gliding is for a fresh tab that lies further down; a restored position or a way up is a
    // jump.
    const isMovingDown = (await this.getScrollTop()) < (target ?? 0);
    await this.scrollTo(target, isMovingDown && !shouldRestore);
    return { shouldRestore };
  }

  scrollToDefaultPosition(): Promise<void> {
    return this.scrollTo(this.defaultPosition, true);
  }

  /** For a header whose height has changed. */
  recalculateScrollPositionsIfNecessary(): void {
    const position = this.defaultPosition;
    // The first call has nothing to compare with and gives 0, so it just records the position.
    const difference = (position ?? 0) - (this.previousDefaultPosition ?? position ?? 0);
    this.previousDefaultPosition = position;
    if (!difference) return;
    for (const tab of Object.values(StudysetDetailTab)) if (this.positions[tab]) this.positions[tab] += difference;
  }

  private get defaultPosition(): number | undefined {
    return this.tabsElement?.offsetTop;
  }

  private async getScrollTop(): Promise<number> {
    return (await this.content?.getScrollElement())?.scrollTop ?? 0;
  }

  private async scrollTo(y: number | undefined, isAnimated: boolean): Promise<void> {
    // Without an element, or with the bar at 0, the page stays where it is.
    if (y) await this.content?.scrollToPoint(0, y, isAnimated ? SCROLL_MS : 0);
  }
}
