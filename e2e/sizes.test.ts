/*
 * Opens each main page as a German user, measures its layout at two screen and type sizes, then
 * runs a few axe rules on it. Both kinds of findings go into one list that is compared with an
 * empty one at the end, so a single run reports the faults of all pages instead of stopping at the
 * first.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, test } from './journey.ts';
import { findLayoutFaults } from './layout-faults.ts';
import { logIn } from './log-in.ts';
import { visiblePage } from './pages/tabs.ts';

/** What shows that a page has its content. */
const Pages = {
  '/tabs/feed': 'Weiterlernen',
  '/tabs/library': 'Mathe-Abitur',
  '/tabs/search': 'Photosynthese',
  '/studyset/20': 'Zellbiologie',
  '/studyset/20/edit': 'Lernset bearbeiten',
  '/studyset/20/flashcards/create': 'Antwort',
  '/profile/settings': 'Ausloggen',
};
/** Contrasts are checked with the colours themselves, and take the longest. */
const AccessibilityRules = ['nested-interactive', 'aria-input-field-name', 'button-name', 'label', 'link-name'];

test('the main pages can be read and tapped on a small phone with large type, and on a turned one', async ({
  page,
}) => {
  await logIn(page, { user: { language: 'de' } });
  const client = await page.context().newCDPSession(page);
  const faults: string[] = [];
  for (const [address, text] of Object.entries(Pages)) {
    await page.goto(address);
    // Measuring a page that is still loading would find nothing wrong, so its own text has to be
    // visible first.
    await expect(visiblePage(page).getByText(text).first()).toBeVisible();
    // The narrow size comes last and stays set, so axe sees the page at 320 px with type of 20,
    // and the next page is loaded that way too.
    for (const [width, height, standard] of [
      [844, 390, 16],
      [320, 568, 20],
    ] as const) {
      await page.setViewportSize({ width, height });
      await client.send('Page.setFontSizes', { fontSizes: { standard } });
      for (const fault of await page.evaluate(findLayoutFaults)) faults.push(`${address}, ${width} px wide: ${fault}`);
    }
    // Without frames to look into, which would cost a page of its own
    const axe = new AxeBuilder({ page }).setLegacyMode().withRules(AccessibilityRules);
    const { violations } = await axe.analyze();
    // Only the first element that breaks a rule is quoted, so others may show up once it is
    // mended.
    for (const { id, nodes } of violations) faults.push(`${address}: ${id}: ${nodes[0]?.html}`);
  }
  expect(faults).toEqual([]);
});
