// Makes the vector animation of a card that slides from the phone to the laptop, in the Lottie format.
import { writeFileSync } from 'node:fs';

const frames = 120,
  framesPerSecond = 30;

// Shapes; the first one of a list lies on top
const fill = (hex, opacity = 100) => ({
  ty: 'fl',
  c: { a: 0, k: [1, 3, 5].map((i) => +(parseInt(hex.slice(i, i + 2), 16) / 255).toFixed(3)) },
  o: { a: 0, k: opacity },
  r: 1,
});
const still = {
  ty: 'tr',
  p: { a: 0, k: [0, 0] },
  a: { a: 0, k: [0, 0] },
  s: { a: 0, k: [100, 100] },
  r: { a: 0, k: 0 },
  o: { a: 0, k: 100 },
};
const coloured = (shape, hex, opacity) => ({ ty: 'gr', it: [shape, fill(hex, opacity), still] });
const box = (x, y, w, h, r, hex, opacity) =>
  coloured(
    { ty: 'rc', p: { a: 0, k: [x + w / 2, y + h / 2] }, s: { a: 0, k: [w, h] }, r: { a: 0, k: r } },
    hex,
    opacity,
  );
const round = (x, y, w, h, hex, opacity) =>
  coloured({ ty: 'el', p: { a: 0, k: [x, y] }, s: { a: 0, k: [w, h] } }, hex, opacity);
const leaf = (hex) =>
  coloured(
    {
      ty: 'sh',
      ks: {
        a: 0,
        k: {
          c: true,
          v: [
            [0, 0],
            [28, -26],
          ],
          o: [
            [0, -15],
            [0, 17],
          ],
          i: [
            [17, 1],
            [-17, 0],
          ],
        },
      },
    },
    hex,
  );

// Movement: keys are [frame, value] or [frame, value, bend], where the way to the next key bends by that much
const moving = (...keys) => ({
  a: 1,
  k: keys.map(([t, s, bend]) => ({
    t,
    s: [s].flat(),
    o: { x: 0.5, y: 0 },
    i: { x: 0.3, y: 1 },
    ...(bend && { to: bend, ti: [-bend[0], bend[1]] }),
  })),
});
const fixed = (k) => ({ a: 0, k });
const layer = (shapes, { p = fixed([0, 0]), s = fixed([100, 100]), r = fixed(0) } = {}) => ({
  ty: 4,
  ddd: 0,
  sr: 1,
  st: 0,
  ip: 0,
  op: frames,
  bm: 0,
  ao: 0,
  ks: { o: fixed(100), a: fixed([0, 0]), p, s, r },
  shapes,
});
/** Grows at one frame, shrinks at another. */
const pop = (from, to) =>
  moving(
    [0, [0, 0]],
    [from, [0, 0]],
    [from + 10, [115, 115]],
    [from + 15, [100, 100]],
    [to, [100, 100]],
    [to + 8, [0, 0]],
  );

const card = [
  box(-22, -20, 24, 6, 3, '#b95a10'),
  box(-22, -7, 44, 5, 2.5, '#b95a10', 50),
  box(-22, 4, 34, 5, 2.5, '#b95a10', 50),
  box(-34, -32, 68, 56, 9, '#ffe0cb'),
];
const laptop = [
  box(190, 153, 32, 5, 2.5, '#4353dd'),
  box(118, 153, 176, 14, 7, '#7f8cf7'),
  box(142, 58, 128, 86, 6, '#dbe2ff'),
  box(134, 50, 144, 108, 12, '#4353dd'),
];
const phone = [
  box(50, 74, 16, 4, 2, '#4353dd'),
  box(32, 68, 52, 93, 8, '#dbe2ff'),
  box(26, 62, 64, 105, 13, '#5566ee'),
];

const onPhone = [58, 116],
  onLaptop = [206, 103];
const animation = {
  v: '5.7.0',
  fr: framesPerSecond,
  ip: 0,
  op: frames,
  w: 320,
  h: 200,
  ddd: 0,
  assets: [],
  layers: [
    // The first frame shows the card on the phone, for those who want no movement
    layer(card, {
      p: moving([16, onPhone, [34, -50]], [46, onLaptop], [102, onLaptop], [103, onPhone]),
      s: moving(
        [0, [64, 64]],
        [16, [64, 64]],
        [46, [118, 118]],
        [54, [110, 110]],
        [94, [110, 110]],
        [102, [0, 0]],
        [106, [0, 0]],
        [114, [70, 70]],
        [119, [64, 64]],
      ),
      r: moving([16, 0], [31, 9], [46, 0]),
    }),
    layer([leaf('#f3955b')], { p: fixed([280, 56]), s: pop(46, 92) }),
    layer([leaf('#62cba2')], { p: fixed([130, 54]), s: pop(50, 94), r: fixed(-92) }),
    layer([round(0, 0, 11, 11, '#f6c453')], { p: fixed([244, 32]), s: pop(54, 96) }),
    layer(phone),
    layer(laptop),
    layer([round(160, 174, 280, 16, '#8b8a9a', 18)]),
  ].map((entry, i) => ({ ind: i + 1, ...entry })),
};

writeFileSync('src/assets/animations/webapp_overview.json', JSON.stringify(animation));
