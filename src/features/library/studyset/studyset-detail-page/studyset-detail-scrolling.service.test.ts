/*
 * Tests how the scroll position is kept and restored when tabs change, against a fake page that
 * does geometry with plain numbers. The fake scroll element and tab bar read the same mutable
 * object, so a test moves the page or grows its header by assigning to it.
 */
import { ElementRef } from '@angular/core';
import { StudysetDetailTab } from '@/models/studyset-detail-tab';
import { StudysetDetailScrollingService } from './studyset-detail-scrolling.service';

const { FLASHCARD_OVERVIEW: Cards, NOTES_OVERVIEW: Notes } = StudysetDetailTab;

/** A page whose tabs begin at `tabsTop`, below a toolbar of 60 px. */
function openPage(tabsTop: number) {
  // A duration of -1 means that nothing has scrolled yet.
  const page = { tabsTop, scrollTop: 0, duration: -1 };
  const scrollElement = {
    get scrollTop() {
      return page.scrollTop;
    },
    getBoundingClientRect: () => ({ top: 60 }),
  } as HTMLElement;
  // Like a real rectangle, it moves up as the page scrolls: with tabs at 400 it is 460 unscrolled
  // and 60, level with the scroll area, at 400.
  const tabs = { getBoundingClientRect: () => ({ top: 60 + page.tabsTop - page.scrollTop }) } as HTMLElement;
  const service = new StudysetDetailScrollingService();
  service.setTabsComponentElementRef(new ElementRef(tabs));
  service.setScrollContent({
    getScrollElement: () => Promise.resolve(scrollElement),
    scrollToPoint: (_, y, duration) => {
      Object.assign(page, { scrollTop: y, duration });
      return Promise.resolve();
    },
  });
  return { page, service };
}

// From 0 the target of 400 lies further down and takes 300 ms; from 1200 it lies above, so the
// page jumps.
it('begins a new tab below the tab bar, and glides only when that lies further down', async () => {
  const { page, service } = openPage(400);
  expect(await service.scrollAfterTabChange(Notes)).toEqual({ shouldRestore: false });
  expect(page).toMatchObject({ scrollTop: 400, duration: 300 });
  page.scrollTop = 1200;
  await service.scrollAfterTabChange(Notes);
  expect(page).toMatchObject({ scrollTop: 400, duration: 0 });
});

it('goes back to where a tab was left, also when the header has grown since', async () => {
  const { page, service } = openPage(400);
  // Lets the service learn the tabs' place of 400 before positions are saved, as the later call
  // has to notice the shift to 440.
  await service.recalculateScrollPositionsIfNecessary();
  page.scrollTop = 1200;
  await service.saveScrollPosition(Cards);
  page.scrollTop = 300;
  await service.saveScrollPosition(Notes);

  // Cards were left at 1200, which is 800 below the tabs, and so return to 440 + 800 = 1240. Notes
  // were left at 300, above the tabs' start, so there is nothing to restore and they begin at 440.
  page.tabsTop = 440;
  await service.recalculateScrollPositionsIfNecessary();
  expect(await service.scrollAfterTabChange(Cards)).toEqual({ shouldRestore: true });
  expect(page).toMatchObject({ scrollTop: 1240, duration: 0 });
  expect(await service.scrollAfterTabChange(Notes)).toEqual({ shouldRestore: false });
  expect(page.scrollTop).toBe(440);
});
