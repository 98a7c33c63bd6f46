/*
 * Sends feedback from the settings on a phone, once with a complaint and once with full marks. The
 * shared beforeEach logs in, opens the form and stores a fresh account, from which feedbacks reads
 * the bodies sent so far.
 */
import { type Account, logIn } from './log-in.ts';
import { expect, test } from './journey.ts';
import { phoneCalls, usePhone } from './phone.ts';

let account: Account;
const feedbacks = async () =>
  (await account.calls()).filter(({ path }) => path.endsWith('/feedback/')).map(({ body }) => JSON.parse(body));

test.beforeEach(async ({ page }) => {
  await usePhone(page);
  account = await logIn(page);
  await page.goto('/profile/settings');
  await page.getByRole('button', { name: 'Give feedback' }).click();
  // Waits until the form is open and has the focus, so that no test acts too early.
  await expect(page.getByRole('textbox')).toBeFocused();
});

test('who is not content says why; a message that was not sent stays', async ({ page }) => {
  await account.answer({ path: 'users/:id/feedback/', status: 500, times: 1 });
  const send = page.getByRole('button', { name: 'Send' });
  await page.getByRole('button', { name: '3 / 5' }).click();
  // Three stars alone are not enough; sending becomes possible with a message.
  await expect(send).toBeDisabled();
  await page.getByRole('textbox').fill('More colours, please.');
  await send.click();
  await expect(page.getByRole('dialog', { name: 'Your feedback wasn’t sent.' })).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  // Sends again without typing, which works only if the refused message is still in its field.
  await send.click();
  await expect(page.getByRole('dialog', { name: 'Thanks for your feedback.' })).toBeVisible();
  await page.getByRole('dialog', { name: 'Thanks' }).getByRole('button').click();
  await expect(page).toHaveURL(/\/profile\/settings$/);
  // Takes the last call, as the refused one may be recorded, too. User number, app and device
  // vary, so a pattern covers them.
  expect((await feedbacks()).at(-1)).toEqual({
    message: expect.stringMatching(
      /^\[User \d+\] Language: EN\[Pupil\] Mobile App: .+\n\n {8}More colours, please\.\n\n {8}\[Device: phone .+\]$/,
    ),
    stars: 3,
    mobile: true,
  });
});

// The second value is the number of expected review requests: none after Cancel, one after OK.
for (const [answer, reviews] of [
  ['Cancel', 0],
  ['OK', 1],
] as const) {
  test(`five stars need no words, and may be given in the store, too: ${answer}`, async ({ page }) => {
    await page.getByRole('button', { name: '5 / 5' }).click();
    await page.getByRole('button', { name: 'Send' }).click();
    await page.getByRole('button', { name: 'OK' }).click();
    await page
      .getByRole('dialog', { name: 'Rate us in the store, too?' })
      .getByRole('button', { name: answer })
      .click();
    await expect(page).toHaveURL(/\/profile\/settings$/);
    expect(await phoneCalls(page, 'AppReview.requestReview')).toHaveLength(reviews);
    // Five stars without words end in thanks, but send no feedback to the server.
    expect(await feedbacks()).toEqual([]);
  });
}
