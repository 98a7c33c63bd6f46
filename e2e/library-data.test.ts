/*
 * Counts what the feed fetches at its start, where the country of the user decides whether
 * subjects are asked for.
 */
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

for (const [who, country, subjects] of [
  ['somebody from Germany', 227, ['countries/227/subjects/']],
  ['somebody who has not said where they live', null, []],
] as const)
  test(`the start fetches the user, the subjects and the studysets, each once, for ${who}`, async ({ page }) => {
    const account = await logIn(page, { user: { country } });
    await page.goto('/tabs/feed');
    const fetched = async () => {
      const paths = (await account.calls()).map(({ path }) => path.split('?')[0] ?? '');
      return paths.filter((path) => /^users\/\d+\/$|\/subjects\/$|^studysets\/$/.test(path));
    };
    // The studysets are expected last, so once they were asked for, the list can be compared
    // whole, which catches repeated calls and a changed order.
    await expect.poll(fetched).toContain('studysets/');
    expect(await fetched()).toEqual([`users/${account.id}/`, ...subjects, 'studysets/']);
  });
