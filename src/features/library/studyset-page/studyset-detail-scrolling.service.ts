import { ElementRef, Injectable } from '@angular/core';
import type { IonContent } from '@ionic/angular/ion-content';
import { StudysetDetailTab } from '@/models/studyset-detail-tab';

const SCROLL_MS = 300;

type ScrollContent = Pick<IonContent, 'getScrollElement' | 'scrollToPoint'>;

/**
 * All tabs of a studyset's page scroll with its header in one content. This keeps for each of them where the user was.
 * One for each page.
 */
@Injectable()
export class StudysetDetailScrollingService {
  /** From the top of the content, in px; 0 counts as none. */
  private readonly positions = new Map<StudysetDetailTab, number>();
  private tabs?: ElementRef<HTMLElement>;
  private content?: ScrollContent;
  private previousDefaultPosition?: number;

  setTabsComponentElementRef(tabs: ElementRef<HTMLElement>): void {
    this.tabs = tabs;
  }
  setScrollContent(content: ScrollContent): void {
    this.content = content;
  }

  async saveScrollPosition(tab: StudysetDetailTab): Promise<void> {
    const scrollElement = await this.content?.getScrollElement();
    if (scrollElement) this.positions.set(tab, scrollElement.scrollTop);
  }

  /** Goes back to where the tab was left, or to its beginning when that lies further down. */
  async scrollAfterTabChange(tab: StudysetDetailTab): Promise<{ readonly shouldRestore: boolean }> {
    const scrollElement = await this.content?.getScrollElement();
    if (!scrollElement) return { shouldRestore: false };
    const defaultPosition = this.defaultPosition(scrollElement);
    const savedPosition = this.positions.get(tab) ?? 0;
    const shouldRestore = savedPosition > defaultPosition;
    const target = shouldRestore ? savedPosition : defaultPosition;
    await this.scrollTo(target, { isAnimated: !shouldRestore && scrollElement.scrollTop < target });
    return { shouldRestore };
  }

  async scrollToDefaultPosition(): Promise<void> {
    const scrollElement = await this.content?.getScrollElement();
    if (scrollElement) await this.scrollTo(this.defaultPosition(scrollElement), { isAnimated: true });
  }

  /** For when the header above the tabs has grown or shrunk: their content has moved with it. */
  async recalculateScrollPositionsIfNecessary(): Promise<void> {
    const scrollElement = await this.content?.getScrollElement();
    if (!scrollElement) return;
    const defaultPosition = this.defaultPosition(scrollElement);
    const shift = defaultPosition - (this.previousDefaultPosition ?? defaultPosition);
    this.previousDefaultPosition = defaultPosition;
    for (const [tab, position] of this.positions) if (position) this.positions.set(tab, position + shift);
  }

  /** Where the tabs begin. */
  private defaultPosition(scrollElement: HTMLElement): number {
    if (!this.tabs) return 0;
    const { top } = this.tabs.nativeElement.getBoundingClientRect();
    return Math.round(top - scrollElement.getBoundingClientRect().top + scrollElement.scrollTop);
  }

  private async scrollTo(position: number, { isAnimated }: { readonly isAnimated: boolean }): Promise<void> {
    if (position) await this.content?.scrollToPoint(0, position, isAnimated ? SCROLL_MS : 0);
  }
}
