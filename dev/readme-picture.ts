// Takes the picture of README.md from the running app (npm start). As the app grows, name its best screens here.
import { writeFileSync } from 'node:fs';
import { chromium, devices } from '@playwright/test';
import { logIn } from '../e2e/log-in.ts';
import { findChromium } from './chromium.mjs';

/**
 * Photos stand in the picture from left to right in this order. Promise.all keeps it, whichever
 * photo is finished first.
 */
const SCREENS = [
  { address: '/tabs/feed', colorScheme: 'light' },
  { address: '/studyset/10', colorScheme: 'light' },
  { address: '/tabs/search', colorScheme: 'dark' },
] as const;
const FILE = 'docs/screens.webp';
/**
 * Counted in pixels of the finished picture, where a photo is 390 * 1.5 = 585 wide. Corners are
 * rounded by twice as much, 48.
 */
const GAP = 24;

const baseURL = `http://localhost:${process.env['PORT'] ?? '4200'}`;
const browser = await chromium.launch({ executablePath: findChromium() });

async function takePhoto({ address, colorScheme }: (typeof SCREENS)[number]): Promise<string> {
  const viewport = { width: 390, height: 844 };
  const context = await browser.newContext({
    ...devices['Pixel 7'],
    viewport,
    deviceScaleFactor: 1.5,
    colorScheme,
    locale: 'en',
    baseURL,
  });
  const page = await context.newPage();
  await logIn(page);
  await page.goto(address);
  await page.locator('ion-router-outlet .ion-page:visible').first().waitFor();
  await page.waitForLoadState('networkidle');
  const picture = await page.screenshot({ animations: 'disabled', style: 'app-devtools { display: none }' });
  await context.close();
  return `data:image/png;base64,${picture.toString('base64')}`;
}

const photos = await Promise.all(SCREENS.map(takePhoto));
const page = await browser.newPage();
/**
 * Drawn in a page because Node has no canvas. The function runs in the browser and sees no
 * variable of this script, so photos and gap go in as its argument.
 */
const picture = await page.evaluate(
  async ([sources, gap]) => {
    const images = sources.map((src) => Object.assign(new Image(), { src }));
    // Before an image is decoded its width is 0 and drawImage would paint nothing.
    await Promise.all(images.map((image) => image.decode()));
    const { width = 0, height = 0 } = images[0] ?? {};
    const canvas = document.createElement('canvas');
    // Three photos of 585 by 1266 give 3 * (585 + 24) - 24 = 1803 by 1266: no gap follows the last
    // one.
    Object.assign(canvas, { width: images.length * (width + gap) - gap, height });
    const context = canvas.getContext('2d');
    // One path takes in all the rounded frames before the single clip. Clipping frame by frame
    // would keep only what they share, which is nothing.
    images.forEach((_, i) => context?.roundRect(i * (width + gap), 0, width, height, 2 * gap));
    context?.clip();
    images.forEach((image, i) => context?.drawImage(image, i * (width + gap), 0));
    return canvas.toDataURL('image/webp', 0.8);
  },
  [photos, GAP] as const,
);
writeFileSync(FILE, Buffer.from(picture.split(',')[1] ?? '', 'base64'));
await browser.close();
