import { Injectable, inject } from '@angular/core';
import { TabName } from '@/core/config/routes';
import { LoggerService } from '@/core/errors/logger.service';

/** The scroll area of a page: its `ion-content`. */
interface ScrollArea {
  scrollToTop(milliseconds: number): Promise<void>;
}

const TRANSITION_MS = 500;

/** Brings a tab's page back to its top when the tab is tapped again. */
@Injectable({ providedIn: 'root' })
export class ScrollTopService {
  private readonly loggerService = inject(LoggerService);
  private readonly contents = new Map<TabName, ScrollArea>();

  registerContent(tab: TabName, content: ScrollArea): void {
    this.contents.set(tab, content);
  }
  deregisterContent(tab: TabName): void {
    this.contents.delete(tab);
  }

  scrollToTop(tab: TabName): void {
    const content = this.contents.get(tab);
    if (content) void content.scrollToTop(TRANSITION_MS);
    else this.loggerService.debug(`No content registered for ${tab}, can't call scrollToTop`);
  }
}
