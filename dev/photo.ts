// One address of the app as people see it: both themes, several languages, side by side in one picture.
import { spawn } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium, devices, type Browser } from '@playwright/test';
import { findChromium } from './chromium.mjs';
import { isServed, waitFor } from './commands.ts';

const HELP = `npm run photo -- /tabs/feed [options]
  --account oliver       another sample account than mia
  --logged-out           nobody is logged in
  --phone                the app believes that it runs on a phone
  --width 320            in place of 390; --height in place of 844
  --languages de,tr      in place of en,de
  --tap tabs-button-add  tap this data-cy before the picture is taken; may be repeated
The app on PORT (4200) is used when it runs, and started otherwise.`;

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    account: { type: 'string', default: 'mia' },
    'logged-out': { type: 'boolean' },
    phone: { type: 'boolean' },
    width: { type: 'string', default: '390' },
    height: { type: 'string', default: '844' },
    languages: { type: 'string', default: 'en,de' },
    tap: { type: 'string', multiple: true, default: [] },
  },
});
const address = positionals[0];
if (!address) {
  console.log(HELP);
  process.exit(1);
}

const app = `http://localhost:${process.env['PORT'] ?? '4200'}`;
const viewport = { width: Number(options.width), height: Number(options.height) };

/** Gives back how to end the app again. */
async function startApp(): Promise<() => void> {
  if (await isServed(app)) return () => undefined;
  const server = spawn(process.execPath, ['dev/start.ts'], { stdio: ['ignore', 'ignore', 'inherit'] });
  server.on('exit', (code) => code && process.exit(code));
  await waitFor(app);
  return () => server.kill();
}

async function takePhoto(browser: Browser, language: string, colorScheme: 'light' | 'dark') {
  const context = await browser.newContext({ ...devices['Pixel 7'], viewport, colorScheme, locale: language });
  const page = await context.newPage();
  const title = `${language}, ${colorScheme}`;
  page.on('pageerror', (error) => console.log(`${title}: ${error.message}`));
  page.on('console', (message) => {
    if (message.type() === 'error') console.log(`${title}: ${message.text()} ${message.location().url}`);
  });
  if (options.phone) await page.addInitScript({ path: 'dev/phone-mode.js' });
  if (!options['logged-out']) {
    const body = { like: options.account, user: { language } };
    const { id, token } = await (await page.request.post(`${app}/control/accounts`, { data: body })).json();
    await page.addInitScript((currentUser) => {
      localStorage.setItem('currentUser', currentUser);
      // No tutorial before the first card
      localStorage.setItem('contextual_tutorial_e2e', 'true');
      // Nor the checklist for newcomers
      localStorage.setItem('feed_onboarding_steps_completed', 'true');
      // Nor what explains the first studyset of our own that is found
      localStorage.setItem('has_seen_qlo_advert', 'true');
    }, JSON.stringify({ id, token }));
  }
  // A busy machine takes its time, and a picture of nothing helps nobody
  page.setDefaultTimeout(120_000);
  await page.goto(app + address);
  await page.locator('ion-router-outlet .ion-page:visible').first().waitFor();
  // Whatever loads without end must not keep the picture from being taken
  const settle = () => page.waitForLoadState('networkidle', { timeout: 5000 }).catch(() => undefined);
  await settle();
  for (const testId of options.tap) {
    await page.locator(`[data-cy="${testId}"]:visible`).first().click();
    await page.waitForTimeout(500);
    await settle();
  }
  await page.evaluate(() => document.fonts.ready);
  // What moves in comes to rest. Switched off, the animation of a sheet that can be swiped would take it off the screen
  await page.waitForTimeout(600);
  const picture = await page.screenshot({ style: 'app-devtools { display: none }' });
  await context.close();
  return `<figure><figcaption>${title}</figcaption><img src="data:image/png;base64,${picture.toString('base64')}"></figure>`;
}

const stopApp = await startApp();
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const photos = await Promise.all(
    options.languages
      .split(',')
      .flatMap((language) => [takePhoto(browser, language, 'light'), takePhoto(browser, language, 'dark')]),
  );
  const sheet = await browser.newPage();
  await sheet.setContent(`<style>
    body { display: inline-flex; gap: 12px; margin: 0; padding: 12px; background: #888; font: 14px sans-serif }
    figure { margin: 0 } figcaption { padding-bottom: 4px } img { display: block; width: ${viewport.width}px }
    </style>${photos.join('')}`);
  const file = resolve(`dist/photos/${address.replace(/\W+/g, '-').replace(/^-|-$/g, '') || 'root'}.png`);
  mkdirSync(resolve('dist/photos'), { recursive: true });
  await sheet.locator('body').screenshot({ path: file });
  console.log(file);
} finally {
  await browser.close();
  stopApp();
}
