/*
 * Lets the app scan QR codes from a film that takes the place of the camera. While the module
 * loads, drawCode() paints six uncompressed pictures, which are written to one file, and the
 * launch options make Chromium play that file as its video device. The test then watches the
 * toasts and the recorded calls while the film runs on.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import encodeQR from 'qr';
import { findChromium } from '../dev/chromium.mjs';
import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

const WIDTH = 640;
const HEIGHT = 480;
const DOT = 10;

/** One picture of the camera: the code in the middle of a white sheet. */
function drawCode(text: string): Buffer {
  const dots = encodeQR(text, 'raw');
  const left = Math.floor((WIDTH - dots.length * DOT) / 2);
  const top = Math.floor((HEIGHT - dots.length * DOT) / 2);
  // Brightness of every point, then the colours, which are none
  const picture = Buffer.alloc((WIDTH * HEIGHT * 3) / 2, 128).fill(235, 0, WIDTH * HEIGHT);
  dots.forEach((row, y) =>
    row.forEach((isDark, x) => {
      for (let line = 0; isDark && line < DOT; line++) {
        // A code of 33 dots is 330 points wide, so left is 155 and top is 75, and its first row of
        // points starts at 75 * 640 + 155 = 48155. Up to 48 dots fit into the height.
        const start = (top + y * DOT + line) * WIDTH + left + x * DOT;
        picture.fill(16, start, start + DOT);
      }
    }),
  );
  // Each picture needs this marker before its 460,800 bytes: 307,200 for brightness and 153,600
  // for the colours.
  return Buffer.concat([Buffer.from('FRAME\n'), picture]);
}

/** What the camera sees, a picture a second: first a code that is too short. */
const film = 'test-results/codes.y4m';
// Has to happen outside the test, because the browser gets the film when it is launched.
mkdirSync('test-results', { recursive: true });
writeFileSync(
  film,
  Buffer.concat([
    Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F1:1 Ip A1:1 C420jpeg\n`),
    ...['Ab123', 'Ab123', 'Ab123', 'Ab1234', 'Ab1234', 'Ab1234'].map((code) =>
      drawCode(`https://app.quillora.example/code?app-code=${code}`),
    ),
  ]),
);
test.use({
  launchOptions: {
    executablePath: findChromium(),
    args: [
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      `--use-file-for-fake-video-capture=${film}`,
    ],
  },
});

test('the phone reads the code of the web app, sends a good one until it works and fetches the user again', async ({
  page,
}) => {
  const account = await logIn(page);
  await account.answer({ path: 'fast-login/', status: 200, body: { errors: ['Expired'] }, times: 1 });
  await page.goto('/profile/settings');
  const sent = async (path: string) =>
    (await account.calls()).filter((call) => call.path.startsWith(path)).map(({ body }) => body);
  await page.getByRole('button', { name: 'Open web app' }).click();

  await expect(page.locator('ion-toast')).toContainText('This code didn’t work.');
  // The short code is turned down in the app itself, without a call.
  expect(await sent('fast-login/')).toEqual([]);
  const fetchedBefore = (await sent(`users/${account.id}/`)).length;

  // The earlier toast may still be on the screen, hence the last one.
  await expect(page.locator('ion-toast').last()).toContainText('You’re logged in on your computer.');
  await expect(page).toHaveURL('/profile/settings');
  // Two equal calls: the first meets the one prepared error, the second succeeds.
  expect(await sent('fast-login/')).toEqual(Array(2).fill(JSON.stringify({ code: 'Ab1234' })));
  await expect.poll(async () => (await sent(`users/${account.id}/`)).length).toBeGreaterThan(fetchedBefore);
});
