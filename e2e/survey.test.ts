/*
 * Follows a user who is invited to a survey, through answering it, putting it off, or leaving it
 * early. The invitation opens the survey, whose answers go to the server in one request, and a
 * separate call then tells the server that the user need not be asked again. The tests read both
 * from the account's recorded calls. Reloading the page stands for closing and restarting the app,
 * so what survives it must have been stored.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';
import { type Account, logIn } from './log-in.ts';

const user = { feature_groups: ['nps_survey'], birthday: '1990-01-31' };
const invitation = (page: Page) => page.getByRole('dialog', { name: 'Do you have two minutes?' });
const survey = (page: Page) => page.locator('app-survey-modal');
const goOn = (page: Page) => survey(page).getByRole('button', { name: 'Continue' });

interface Answer {
  readonly multipleRatingsResponse?: { value: unknown }[];
  readonly choicesResponse?: { choices: { gText: string }[] };
  readonly singleRatingResponse?: number;
  readonly freeTextResponse?: string;
}
async function sent(account: Account): Promise<Answer[][]> {
  const calls = (await account.calls()).filter(({ path }) => path === 'survey-response/');
  // One inner list per request: the outer length tells how often answers were sent, the inner one
  // how many answers a request held.
  return calls.map(({ body }) => JSON.parse(body).survey_responses);
}
/** How often the server has heard that the user need not be asked again. */
const countEnds = async (account: Account) =>
  (await account.calls()).filter(({ path }) => path.endsWith('remove-nps-survey/')).length;

test('a survey that was put off waits on the feed, and its answers arrive once, as the form wants them', async ({
  page,
}) => {
  const account = await logIn(page, { user });
  await page.goto('/tabs/feed');
  await invitation(page).getByRole('button', { name: 'Maybe later' }).click();
  await expect(invitation(page)).toHaveCount(0);
  await page.reload();
  // The feed opens the survey directly, without the invitation coming up again.
  await page.locator('app-feed-nps-survey').getByRole('button').last().click();
  await expect(invitation(page)).toHaveCount(0);

  const statements = survey(page).getByRole('radiogroup');
  await expect(statements).toHaveCount(9);
  // Everything but the first statement is rated, which must not be enough to continue. The first
  // one then gets the opposite end of the scale, so a mix-up in the order would show in the
  // ratings.
  for (const statement of (await statements.all()).slice(1)) await statement.getByRole('radio').last().click();
  await expect(goOn(page)).toBeDisabled();
  await statements.first().getByRole('radio').first().click();
  await goOn(page).click();
  await survey(page).getByRole('button', { name: '10' }).click();
  // The second tap is not meant for the next question, which could be left out
  await goOn(page).dblclick();
  const reason = survey(page).getByRole('textbox');
  await reason.fill('It works on the bus');
  await survey(page).getByRole('button', { name: 'Back' }).click();
  await expect(survey(page).getByRole('button', { name: '10' })).toHaveAttribute('aria-pressed', 'true');
  await goOn(page).click();
  await expect(reason).toHaveValue('It works on the bus');
  // Moves the cursor behind the restored text, so the exclamation mark is added at its end.
  await reason.press('End');
  await reason.pressSequentially('!');
  // Here the second tap would answer for an interview
  await goOn(page).dblclick();
  // The question may already be gone when a round starts, or a click may come too early. Each
  // round therefore declines only if the button is there, gives up after a second, and is repeated
  // until the survey has closed.
  await expect(async () => {
    const decline = survey(page).getByRole('button', { name: 'No, thanks' });
    if (await decline.count()) await decline.dblclick({ timeout: 1000 });
    await expect(survey(page)).toHaveCount(0, { timeout: 1000 });
  }).toPass();

  await expect.poll(() => sent(account)).toHaveLength(1);
  const [answers, ...others] = await sent(account);
  // With nothing left over, the double clicks above did not send the answers twice.
  expect(others).toEqual([]);
  expect(answers).toHaveLength(9);
  const ratings = answers![0]!.multipleRatingsResponse!.map(({ value }) => value);
  // One lowest rating and eight highest make up the nine statements.
  expect(ratings).toEqual(['Strongly disagree', ...Array(8).fill('Strongly agree')]);
  expect(answers!.slice(1, 3)).toMatchObject([
    { singleRatingResponse: 10 },
    { freeTextResponse: 'It works on the bus!' },
  ]);
  // No step above picks these five answers; the app adds them itself.
  expect(answers!.slice(4).map(({ choicesResponse }) => choicesResponse!.choices[0]!.gText)).toEqual([
    expect.stringMatching(/^(Up to|More than)/),
    'Germany',
    'High School / Middle School / etc.',
    '30 - 40',
    'Android',
  ]);
});

test('an app that ends before the survey sends what was answered with its next start', async ({ page }) => {
  const account = await logIn(page, { user });
  await page.goto('/tabs/feed');
  await invitation(page).getByRole('button', { name: 'OK' }).click();
  const statements = survey(page).getByRole('radiogroup');
  await expect(statements).toHaveCount(9);
  for (const statement of await statements.all()) await statement.getByRole('radio').last().click();
  // Waits until the last rating has been taken in, so the reload does not come before it.
  await expect(goOn(page)).toBeEnabled();
  await page.reload();
  await expect.poll(() => countEnds(account)).toBe(1);
  // One request with seven answers, where the finished survey has nine. Continue was never
  // pressed, yet the ratings were kept.
  expect((await sent(account)).map(({ length }) => length)).toEqual([7]);
  await expect(invitation(page)).toHaveCount(0);
});

test('who has answered while the server was away is not asked again, and the answers arrive later', async ({
  page,
}) => {
  const account = await logIn(page, { user });
  await account.answer({ path: 'survey-response/', status: 503, times: 1 });
  await page.goto('/tabs/feed');
  await invitation(page).getByRole('button', { name: 'OK' }).click();
  await survey(page).getByRole('button', { name: 'Close' }).click();
  await expect.poll(() => sent(account)).toHaveLength(1);
  // The refused request must not end the survey on the server, or the answers would be lost for
  // good.
  expect(await countEnds(account)).toBe(0);

  await page.reload();
  await expect.poll(() => countEnds(account)).toBe(1);
  const [first, second] = await sent(account);
  // The restart sends the same answers again, unchanged, and only then is the end reported.
  expect(second).toEqual(first);
  await expect(invitation(page)).toHaveCount(0);
});
