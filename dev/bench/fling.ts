import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from '@playwright/test';

/** In px, and in ms until a finger's push is spent but for a third. */
const PUSH = { distance: 3000, time: 500 };
const DURATION = 2000;
/** In ms: two frames have passed, so that the eye sees a jerk. */
const SLOW_FRAME = 34;

/** Scrolls as after strong pushes, every fourth one back up. Gives the frames, and how many of them came late. */
export async function flingThrough(page: Page, count: number): Promise<{ frames: number; slow: number }> {
  const times: number[] = [];
  for (let i = 1; i <= count; i++) {
    const distance = i % 4 ? PUSH.distance : -PUSH.distance;
    times.push(...(await page.evaluate(fling, { ...PUSH, distance, duration: DURATION })));
    await wait(300);
  }
  return { frames: times.length, slow: times.filter((time) => time > SLOW_FRAME).length };
}

/** Runs in the page. Gives how long each frame took. */
async function fling({ distance, time, duration }: Record<'distance' | 'time' | 'duration', number>) {
  const content = document.querySelector<HTMLElement & { getScrollElement(): Promise<HTMLElement> }>(
    '.ion-page:not(.ion-page-hidden) > ion-content',
  );
  const scroller = await content!.getScrollElement();
  const before = scroller.scrollTop;
  const nextFrame = () => new Promise<number>(requestAnimationFrame);
  const start = await nextFrame();
  const times: number[] = [];
  for (let last = start, done = 0; last < start + duration;) {
    const now = await nextFrame();
    times.push(now - last);
    last = now;
    const way = distance * (1 - Math.exp((start - now) / time));
    scroller.scrollBy(0, way - done);
    done = way;
  }
  if (Math.abs(scroller.scrollTop - before) < Math.abs(distance) / 3) throw new Error('The list does not scroll');
  return times;
}
