// Opens every address of the app under every condition, and tells what is wrong there: a blank page, something that
// loads without end, two alerts, an error, no way out, or a page that looked finished before it was.
import { mkdirSync } from 'node:fs';
import { resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { parseArgs } from 'node:util';
import { chromium, devices, type Browser, type Page } from '@playwright/test';
import { findChromium } from './chromium.mjs';

const HELP = `PORT=4210 node dev/addresses.ts [options], against an app that "node dev/journeys.ts" serves
  --only 500,silent     these conditions: fine, missing, slow, silent, 404, 500, html, offline, logged-out
  --address /studyset   only addresses with this text
  --warm                the app is running already, and a link leads to the address
  --phone               the app believes that it runs on a phone
Pictures of all pages lie in dist/addresses.`;

const { values: options } = parseArgs({
  options: {
    only: { type: 'string' },
    address: { type: 'string', default: '' },
    warm: { type: 'boolean' },
    phone: { type: 'boolean' },
    help: { type: 'boolean' },
  },
});
const app = `http://localhost:${process.env['PORT'] ?? '4210'}`;
const folder = resolve('dist/addresses');

const within = (start: string, ...rest: string[]) => rest.map((path) => start + path);
const LOGGED_OUT = within('/get-started', '', '/signup', '/login', '/email-login', '/email-signup', '/forgot-password');
const PAGES = [
  ...within('/tabs/', 'feed', 'library', 'search', 'search?subjectId=2', 'studyplan'),
  ...within('/studyset/20', '', '?selection=flashcards', '?selection=documents', '?selection=summaries', '/edit'),
  ...within('/studyset/20/', 'documents/200', 'summaries/200', 'flashcards/create', 'flashcards/edit/20000'),
  ...within('/studyset/20/flashcards/', 'quiz', 'learn', 'learn/20000'),
  ...within('/studyset/30/flashcards/', 'learn/spaced-repetition', 'review/spaced-repetition'),
  ...within('/studyset/', 'create', '220?selection=exercises', '220/exercise/9220001'),
  ...within('/textbooks/2', '', '/chapters/21', '/chapters/21/exercises/21001'),
  ...within('/profile', '', '/settings', '/feedback', '/report-issue', '/change-password'),
  ...within('/', 'smart-explain', 'flashcard-search-details', 'code', 'change-password'),
];
/** Of what was deleted, or never was. */
const MISSING = [
  ...within('/studyset/999999', '', '/edit', '/documents/1', '/summaries/1', '/exercise/1'),
  ...within('/studyset/999999/flashcards/', 'create', 'edit/1', 'quiz', 'learn', 'learn/spaced-repetition'),
  ...within('/studyset/20/', 'flashcards/edit/999999', 'documents/999999', 'summaries/999999', 'exercise/999999'),
  ...within('/textbooks/', '999999', '999999/chapters/1', '2/chapters/999999', '2/chapters/21/exercises/999999'),
  ...within('/', 'nowhere', 'tabs/nowhere', 'studyset/abc', 'studyset/20/nowhere', 'studyset/20/summaries/abc'),
];

/** All but the account, without which nothing goes on. */
const MATERIAL = /\/api\/(?!users\/\d+\/(\?|$)|status\/|mobile-version\/)/;
/**
 * Sets nothing up until walk calls the returned function with a page. From then on a request that
 * MATERIAL matches gets this answer without reaching the server, while /api/users/7/ still passes.
 */
const answerWith = (status: number, body: string) => (page: Page) =>
  page.route(MATERIAL, (route) => route.fulfill({ status, body }));

/** What goes wrong, from the first page on. */
const CONDITIONS: Readonly<Record<string, (page: Page) => Promise<unknown>>> = {
  fine: async () => undefined,
  missing: async () => undefined,
  'logged-out': async () => undefined,
  // Holds each API request back for 2.5 seconds, then hands it on. That can fail when the page has
  // closed or moved on meanwhile, and the catch keeps it from becoming an unhandled rejection.
  slow: (page) => page.route('**/api/**', (route) => wait(2500).then(() => route.fallback().catch(() => undefined))),
  silent: (page) => page.route(MATERIAL, () => undefined),
  404: answerWith(404, '{}'),
  500: answerWith(500, '{}'),
  html: answerWith(200, '<h1>Welcome to our hotel</h1>'),
  // Needs a page that already shows the app, as evaluate must reach the app's localStorage; walk
  // opens the feed first for this. The init script covers documents loaded later, while evaluate
  // and the offline event cover the one that is running.
  offline: async (page) => {
    await page.route('**/api/**', (route) => route.abort());
    await page.addInitScript(() => localStorage.setItem('phone-connection', 'none'));
    await page.evaluate(() => {
      localStorage.setItem('phone-connection', 'none');
      window.dispatchEvent(new Event('offline'));
    });
  },
};

/** Runs in the page. */
function look() {
  // The browser gets look as source text, so its helpers must live inside it and may use nothing
  // from the module.
  const findSeen = (selector: string) =>
    [...document.querySelectorAll<HTMLElement>(selector)].filter((element) => {
      // Compares only left and right with the window: a page that has slid out sideways does not
      // count, but something further down that needs scrolling does.
      const { left, right } = element.getBoundingClientRect();
      return (
        element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) && right > 0 && left < innerWidth
      );
    });
  const textsOf = (selector: string) =>
    findSeen(selector).map(({ innerText }) => innerText.replace(/\s+/g, ' ').trim());
  return {
    address: location.pathname + location.search,
    text: textsOf('ion-router-outlet > .ion-page:not(.ion-page-hidden)').join(' '),
    isLoading: findSeen('ui-spinner, app-loading .backdrop').length > 0,
    dialogs: textsOf('[data-cy="custom-dialog"]'),
    hasExit:
      findSeen(
        '[data-cy^="tabs-button"], ion-back-button, [aria-label=Back], ion-header button, app-get-started-page button, [data-cy="custom-dialog"]',
      ).length > 0,
  };
}

/** Until the page has been the same for a second, or for twelve seconds. */
async function settle(page: Page, isSilent: boolean) {
  let view = await page.evaluate(look);
  // calm counts looks in a row that were alike: 4 × 250 ms make the second, 48 × 250 ms the
  // twelve. halfMinutes counts the jumps of the page's clock, at most 8 of 31 seconds, so up to
  // four minutes pass for the app within those twelve seconds.
  let [calm, halfMinutes] = [0, 0];
  for (let i = 0; i < 48 && calm < 4; i++) {
    await page.waitForTimeout(250);
    const next = await page.evaluate(look);
    // Compared as JSON, because each look returns a new object. An empty text or a spinner sets
    // calm back to 0 even if nothing moved, so such a page uses up all 48 rounds and is returned
    // as it stands, for walk to judge.
    calm = JSON.stringify(next) === JSON.stringify(view) && next.text && !next.isLoading ? calm + 1 : 0;
    view = next;
    // Nobody hears of a silent server before its time is over, and again for what is asked then
    if (isSilent && i % 4 === 3 && halfMinutes++ < 8) await page.clock.fastForward(31_000);
  }
  return view;
}

async function openPage(browser: Browser, condition: string): Promise<Page> {
  const context = await browser.newContext({ ...devices['Pixel 7'], locale: 'en', baseURL: app });
  const page = await context.newPage();
  page.setDefaultTimeout(60_000);
  // settle can push the clock forward only if it is installed, and that must happen before the app
  // starts its timers.
  if (condition === 'silent') await page.clock.install();
  if (options.phone) await page.addInitScript({ path: 'dev/phone-mode.js' });
  if (condition === 'logged-out') return page;
  const body = { like: 'mia', user: { language: 'en' } };
  // Each walk has its own account, so what the app changes under one condition does not show under
  // another that runs beside it.
  const { id, token } = await (await page.request.post('/control/accounts', { data: body })).json();
  await page.addInitScript((currentUser) => {
    localStorage.setItem('currentUser', currentUser);
    localStorage.setItem('contextual_tutorial_e2e', 'true');
  }, JSON.stringify({ id, token }));
  return page;
}

async function walk(browser: Browser, condition: string, start: (page: Page) => Promise<unknown>): Promise<void> {
  const page = await openPage(browser, condition);
  // The listeners read this variable anew each time. walk puts a fresh list in it for each
  // address, so an error counts for the address that is open when it arrives, and errors from the
  // warm-up are dropped.
  let faults: string[] = [];
  page.on('pageerror', (error) => faults.push(error.stack ?? error.message));
  page.on('console', (message) => {
    // Angular has caught it, and names it so
    if (message.type() === 'error' && String(message.args()[0]) === 'ERROR') faults.push(message.text());
  });
  // Without a connection a phone shows what it had before
  if (options.warm || condition === 'offline') {
    await page.goto('/tabs/feed');
    await settle(page, false);
  }
  await start(page);
  const addresses = condition === 'missing' ? MISSING : condition === 'logged-out' ? [...PAGES, ...LOGGED_OUT] : PAGES;
  for (const address of addresses.filter((path) => path.includes(options.address))) {
    faults = [];
    if (options.warm)
      await page.evaluate((path) => {
        // pushState alone fires no event; the popstate sent after it is what tells the running app
        // to read the new address. The document stays, and so does what the app holds in memory.
        history.pushState(null, '', path);
        dispatchEvent(new PopStateEvent('popstate', { state: null }));
      }, address);
    else await page.goto(address);
    const view = await settle(page, condition === 'silent');
    if (!view.text && !view.dialogs.length) faults.push('Blank');
    if (view.isLoading && !view.dialogs.length) faults.push('Still loading');
    if (view.dialogs.length > 1) faults.push('Two alerts');
    if (!view.hasExit) faults.push('No way out');
    // Answers take 2.5 seconds here, but settle is content with one calm second, so it can return
    // while a request is under way. Another look five seconds later shows this: a text of 300
    // characters may grow to 320, but 321 is a fault.
    if (condition === 'slow') {
      await page.waitForTimeout(5000);
      const { text } = await page.evaluate(look);
      if (text.length > view.text.length + 20) faults.push(`Looked finished with: ${view.text.slice(0, 200)}`);
    }
    // Each run of other characters becomes one hyphen: /studyset/20?selection=documents under slow
    // gives slow-studyset-20-selection-documents. The warm mark keeps those pictures from
    // replacing the ones of a cold run.
    const name = `${condition}${options.warm ? '-warm' : ''}${address.replace(/\W+/g, '-')}`;
    await page.screenshot({ path: `${folder}/${name}.png`, style: 'app-devtools { display: none }' });
    const end = view.address === address ? '' : ` → ${view.address}`;
    console.log([`${condition} ${address}${end}`, ...view.dialogs.map((text) => `  “${text}”`)].join('\n'));
    for (const fault of faults) console.log(`  ✗ ${fault}`);
    // Clicks once for each dialog that was seen, beginning with the last in the document. In a
    // warm run no reload clears them away, so they would still be there at the next address.
    for (let left = view.dialogs.length; left > 0; left--)
      await page.locator('[data-cy="custom-dialog"]').last().getByRole('button').first().click();
  }
  await page.context().close();
}

if (options.help) {
  console.log(HELP);
  process.exit();
}
mkdirSync(folder, { recursive: true });
const browser = await chromium.launch({ executablePath: findChromium() });
/**
 * Object.entries lists whole-number keys first, so 404 and 500 start before fine, whatever the
 * order in the table or in --only.
 */
const wanted = Object.entries(CONDITIONS).filter(([name]) => !options.only || options.only.split(',').includes(name));
// Side by side, but no more than a machine can take
const next = wanted.values();
// Three workers draw from one shared iterator, so each condition is walked once and whoever is
// done takes the next. An iterator for each worker would walk everything three times.
await Promise.all(
  [1, 2, 3].map(async () => {
    for (const [name, start] of next) await walk(browser, name, start);
  }),
);
await browser.close();
