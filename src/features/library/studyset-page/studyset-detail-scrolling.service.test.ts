/*
 * Runs the scrolling service against a plain object that stands for the page, with no DOM. The
 * service reads the tab bar's place and the scroll position from it, and writes each scroll back
 * with its duration, which the tests then compare.
 */
import { StudysetDetailTab } from '@/models/studyset-detail-tab';
import { StudysetDetailScrollingService } from './studyset-detail-scrolling.service';

const { FLASHCARD_OVERVIEW: Cards, NOTES_OVERVIEW: Notes } = StudysetDetailTab;

/** A page whose tabs begin at `tabsTop`. */
function openPage(tabsTop: number) {
  // The -1 means that no scroll has happened, which sets it apart from 0, a jump.
  const page = { tabsTop, scrollTop: 0, duration: -1 };
  const service = new StudysetDetailScrollingService();
  service.setTabsComponentElementRef({
    // A getter, so that a later change of tabsTop reaches the service.
    get offsetTop() {
      return page.tabsTop;
    },
  } as HTMLElement);
  service.setScrollContent({
    getScrollElement: () => Promise.resolve({ scrollTop: page.scrollTop } as HTMLElement),
    scrollToPoint: (_, y, duration) => {
      Object.assign(page, { scrollTop: y, duration });
      return Promise.resolve();
    },
  });
  return { page, service };
}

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
  // Records 400 as the height to compare with; without it the later call would find no difference.
  service.recalculateScrollPositionsIfNecessary();
  page.scrollTop = 1200;
  await service.saveScrollPosition(Cards);
  page.scrollTop = 300;
  await service.saveScrollPosition(Notes);

  // The header grows by 40: Cards moves from 1200 to 1240, and Notes from 300 to 340, which is
  // still above 440 and so not restored.
  page.tabsTop = 440;
  service.recalculateScrollPositionsIfNecessary();
  expect(await service.scrollAfterTabChange(Cards)).toEqual({ shouldRestore: true });
  expect(page).toMatchObject({ scrollTop: 1240, duration: 0 });
  expect(await service.scrollAfterTabChange(Notes)).toEqual({ shouldRestore: false });
  expect(page.scrollTop).toBe(440);
});
