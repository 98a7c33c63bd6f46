import {
  bar,
  brown,
  deep,
  dot,
  gold,
  ink,
  leaf,
  line,
  mint,
  orange,
  paper,
  pink,
  place,
  pointing,
  rust,
  shade,
  star,
  teal,
  tint,
} from './parts.mjs';

const face = (features, light = gold, dark = shade) =>
  `<clipPath id="head"><circle cx="48" cy="48" r="36"/></clipPath><g clip-path="url(#head)"><path d="M0 0h96v96H0z" fill="${dark}"/><circle cx="42" cy="42" r="38" fill="${light}"/></g>${features}`;
const happyEyes = line('M28 44c2-7 12-7 14 0M54 44c2-7 12-7 14 0');
const openEyes = dot(35, 42, 5, brown) + dot(61, 42, 5, brown);
const laugh = `<path d="M30 54h36a18 18 0 0 1-36 0Z" fill="${brown}"/><path d="M38 68a12 8 0 0 1 20 0 18 18 0 0 1-20 0Z" fill="${pink}"/>`;
const smile = line('M33 58c7 9 23 9 30 0');

// An open hand, fingers up, the wrist at 0 0; the thumb on the left
const hand = (colour = gold) =>
  bar(-24, -30, 9, 24, colour, -34) +
  [
    [-15, 24],
    [-7, 29],
    [1, 28],
    [9, 22],
  ]
    .map(([x, h]) => bar(x, -16 - h, 7.2, h + 12, colour))
    .join('') +
  `<path d="M-15-24h31.2v12a13 13 0 0 1-13 13h-5a13 13 0 0 1-13-13Z" fill="${colour}"/>`;
const palm = (cuff) =>
  hand() +
  line('M-7.4-22v5M.6-22v6M8.6-22v5', shade, 1.8) +
  `<rect x="-11" y="-3" width="23" height="11" rx="4" fill="${cuff}"/>`;
// What lies on a face gets a darker rim, or gold would vanish on gold
const lifted = (art, rim = '#d8901a') => `<g stroke="${rim}" stroke-width="4">${art}</g>${art}`;
// A fist seen from the back of its fingers, knuckles on the right
const fingers = (x, y, w) =>
  [0, 1, 2, 3].map((i) => bar(x, y + i * 9.2, w - (i === 3 ? 4 : i === 0 ? 1 : 0), 9.2, i % 2 ? shade : gold)).join('');

const monkey = (hands) =>
  place(
    'translate(4.8 6) scale(.9)',
    dot(15, 46, 11, rust) +
      dot(81, 46, 11, rust) +
      dot(15, 46, 6, '#ffd0ae') +
      dot(81, 46, 6, '#ffd0ae') +
      dot(48, 46, 34, '#a04c0a') +
      `<clipPath id="fur"><circle cx="48" cy="46" r="34"/></clipPath><circle cx="43" cy="41" r="35" fill="${rust}" clip-path="url(#fur)"/>` +
      `<path d="M48 30c5-6 24-6 24 10 0 6-3 9-3 14 0 12-10 20-21 20s-21-8-21-20c0-5-3-8-3-14 0-16 19-16 24-10Z" fill="#ffd0ae"/>` +
      hands,
  );
const paw = (x, y, deg) =>
  place(
    `translate(${x} ${y}) rotate(${deg})`,
    lifted(
      [-10, -3.4, 3.2, 9.6].map((u, i) => bar(u - 3.6, -14 + (i % 3 ? 0 : 3), 7.2, 18, orange)).join('') +
        bar(-13.6, -6, 27, 20, orange),
      '#a04c0a',
    ) + [-6.7, -0.1, 6.4].map((u) => line(`M${u}-3v4`, rust, 1.6)).join(''),
  );

/** Movement and drawing by name; 96 by 96 units. */
export const emotes = {
  partying_face: [
    'hop',
    place(
      'translate(6 11) scale(0.88)',
      place(
        'translate(2 14) scale(.84)',
        face(line('M26 42c2-7 12-7 14 0M52 42c2-7 12-7 14 0') + dot(50, 62, 6, brown)),
      ) +
        place(
          'rotate(-20 30 24)',
          `<path d="M14 32 30 2l16 30c-8 5-24 5-32 0Z" fill="${ink}"/><path d="M19.5 22 25 12l13 10 5 5c-7 0-16-2-23.5-5Z" fill="${pink}"/>` +
            dot(30, 3, 5, mint),
        ) +
        place(
          'rotate(-14 48 66)',
          bar(46, 61, 30, 9, pink) + line('M76 65.5a8 8 0 1 0 8-8 4.5 4.5 0 0 0-2 8', teal, 5),
        ) +
        dot(70, 14, 4, teal) +
        dot(84, 32, 3, orange) +
        dot(58, 6, 3, pink),
    ),
  ],
  star_struck: ['hop', face(star(33, 41, 9, deep) + star(63, 41, 9, deep) + laugh)],
  beaming_face_with_smiling_eyes: ['hop', face(happyEyes + laugh)],
  smiling_face_with_sunglasses: [
    'hop',
    face(
      `<path d="M16 34h64v6c0 10-6 15-14 15-9 0-13-6-14-13h-8c-1 7-5 13-14 13-8 0-14-5-14-15Z" fill="#202749"/>` +
        line('M24 47 32 39M58 47l8-8', ink, 4) +
        line('M34 64c7 7 21 7 28 0'),
    ),
  ],
  smiling_face_with_halo: [
    'hop',
    place(
      'translate(5 10) scale(0.9)',
      `<ellipse cx="48" cy="13" rx="24" ry="7" stroke="#7f8cf7" stroke-width="5" fill="none"/>` +
        place('translate(5 13) scale(.9)', face(happyEyes + smile)),
    ),
  ],
  cowboy_hat_face: [
    'hop',
    place(
      'translate(6 10) scale(0.88)',
      place('translate(6 16) scale(.875)', face(openEyes + laugh)) +
        `<path d="M24 32c2-18 6-26 13-26 5 0 7 3 11 3s6-3 11-3c7 0 11 8 13 26Z" fill="#d77023"/><path d="M24 25h48l1 8H23Z" fill="#202749"/><path d="M4 26c4 4 14 5 44 5s40-1 44-5c0 9-16 17-44 17S4 35 4 26Z" fill="${rust}"/>`,
    ),
  ],
  hugging_face: [
    'hop',
    place(
      'translate(6 7) scale(0.87)',
      place('translate(5 3) scale(.9)', face(happyEyes + smile)) +
        place('translate(17 92) rotate(28) scale(.74)', lifted(hand()) + palm(ink)) +
        place('translate(79 92) rotate(-28) scale(-.74 .74)', lifted(hand()) + palm(ink)),
    ),
  ],
  raising_hands: [
    'hop',
    place(
      'translate(6 5) scale(0.88)',
      place('translate(23 85) rotate(-9) scale(-1 1)', palm(ink)) +
        place('translate(73 85) rotate(9)', palm(ink)) +
        line('M48 19v9M35 17l4 8M61 17l-4 8', orange, 4.5),
    ),
  ],
  clapping_hands: [
    'hop',
    place(
      'translate(7 7) scale(0.86)',
      place(
        'translate(66 78) rotate(-14) scale(-1.1 1.1)',
        hand(shade) + `<rect x="-11" y="-3" width="23" height="11" rx="4" fill="${deep}"/>`,
      ) +
        place('translate(46 84) rotate(-38) scale(-1.1 1.1)', palm(ink)) +
        line('M20 18l4 7M34 10l2 8M9 30l7 4', orange, 4),
    ),
  ],
  rocket: [
    'hop',
    place(
      'translate(4 5) scale(0.92)',
      place(
        'rotate(42 48 48)',
        `<path d="M30 58c-10 3-14 10-13 22l15-8ZM66 58c10 3 14 10 13 22l-15-8Z" fill="${pink}"/><path d="M40 74h16c0 10-4 16-8 20-4-4-8-10-8-20Z" fill="${orange}"/><path d="M44 74h8c0 6-2 9-4 12-2-3-4-6-4-12Z" fill="${gold}"/><path d="M48 0c13 9 20 23 20 40 0 13-3 25-8 35H36c-5-10-8-22-8-35C28 23 35 9 48 0Z" fill="${tint}"/><path d="M48 0c9 6 15 14 18 24H30C33 14 39 6 48 0Z" fill="${ink}"/><path d="M36 75c-2-4-4-8-5-12h34c-1 4-3 8-5 12Z" fill="${deep}"/>` +
          dot(48, 42, 10, deep) +
          dot(48, 42, 6, '#8fdfe2'),
      ),
    ),
  ],
  thinking_face: [
    'sway',
    place(
      'translate(5 4) scale(0.9)',
      place(
        'translate(4 -2)',
        face(
          line('M27 32c4-4 9-4 13-2M55 26c5-3 10-2 14 2') +
            dot(36, 42, 4.6, brown) +
            dot(62, 40, 4.6, brown) +
            line('M40 58c6-3 12-3 18-1'),
        ),
      ) +
        lifted(bar(16, 56, 10, 30, gold, 6) + bar(20, 68, 38, 9.5, gold, -6) + bar(19, 73, 26, 18, gold)) +
        bar(22, 77, 26, 8, shade) +
        bar(22, 84, 22, 7, gold),
    ),
  ],
  face_with_monocle: [
    'sway',
    face(
      line('M26 31c4-4 9-5 13-3M54 24c5-3 11-2 15 2') +
        dot(34, 42, 4.6, brown) +
        `<circle cx="62" cy="43" r="13" fill="${tint}" stroke="${deep}" stroke-width="4.5"/>` +
        dot(62, 43, 4.6, brown) +
        line('M74 50c4 8 4 18 1 30', deep, 3) +
        line('M38 66c5-4 12-4 17-1'),
    ),
  ],
  exploding_head: [
    'sway',
    place(
      'translate(4 7) scale(.92)',
      leaf(48, 30, -47, 0.9, orange) +
        leaf(32, 34, -88, 0.9, pink) +
        leaf(64, 34, -2, 0.9, mint) +
        dot(17, 36, 4, teal) +
        dot(79, 36, 4, ink) +
        `<path d="M36 60c4-8 3-14-1-18h26c-4 4-5 10-1 18Z" fill="#ffc9a3"/>` +
        [
          [32, 35, 10],
          [48, 31, 13],
          [64, 35, 10],
        ]
          .map((c) => dot(...c, '#ffe0cb'))
          .join('') +
        bar(24, 34, 48, 12, '#ffe0cb') +
        `<clipPath id="skull"><path d="M0 46c8 0 11 7 18 7s9-6 16-6 8 6 14 6 8-6 14-6 9 6 16 6 10-7 18-7v60H0Z"/></clipPath><g clip-path="url(#skull)">${place('translate(0 4)', face(dot(35, 56, 6.5, paper) + dot(61, 56, 6.5, paper) + dot(35, 56, 3, brown) + dot(61, 56, 3, brown) + `<ellipse cx="48" cy="71" rx="6" ry="7" fill="${brown}"/>`))}</g>`,
    ),
  ],
  cold_face: [
    'sway',
    face(
      place(
        'translate(0 4)',
        line('M27 36c4 0 8-2 11-5M69 36c-4 0-8-2-11-5', '#202749', 4) +
          dot(35, 44, 4.6, '#202749') +
          dot(61, 44, 4.6, '#202749') +
          `<rect x="31" y="55" width="34" height="14" rx="6" fill="${paper}" stroke="#202749" stroke-width="4"/>` +
          line('M40 56v12M48 56v12M56 56v12M33 62h30', '#202749', 2.5),
      ),
      '#8fb9ee',
      '#5a8fdc',
    ) +
      `<path d="M14 33C19 19 32 11 48 11s29 8 34 22c-2 4-7 2-8-3-2 5-8 4-9-2-3 5-8 3-9-2-3 6-11 6-14 0-2 5-8 6-10 1-2 6-8 7-10 2-1 5-6 6-8 2Z" fill="#e4efff"/>`,
  ],
  relieved_face: [
    'sway',
    face(
      line('M27 32c3-3 8-4 12-3M69 32c-3-3-8-4-12-3', brown, 4) +
        line('M28 43c2 6 12 6 14 0M54 43c2 6 12 6 14 0') +
        line('M35 62c6 6 20 6 26 0'),
    ),
  ],
  upside_down_face: ['sway', place('rotate(180 48 48)', face(openEyes + line('M33 59c7 9 23 9 30 0')))],
  eyes: [
    'sway',
    [27, 69]
      .map(
        (x) =>
          `<ellipse cx="${x}" cy="48" rx="19" ry="27" fill="#7f8cf7"/><ellipse cx="${x - 2}" cy="47" rx="16" ry="24" fill="${paper}"/>` +
          dot(x - 7, 50, 9.5, brown) +
          dot(x - 10, 46, 3, paper),
      )
      .join(''),
  ],
  handshake: [
    'sway',
    place(
      'translate(7 10) scale(.86)',
      place(
        'rotate(-14 48 44)',
        `<rect x="0" y="30" width="15" height="32" rx="5" fill="${ink}"/>` +
          bar(12, 33, 46, 26, shade) +
          bar(34, 24, 28, 11, shade, 20),
      ) +
        place(
          'rotate(14 48 44)',
          `<rect x="81" y="30" width="15" height="32" rx="5" fill="${pink}"/><path d="M83 33v26H46c-12 0-20-4-20-13s8-13 20-13Z" fill="${gold}"/>` +
            bar(32, 26, 30, 11, gold, -24) +
            [0, 1, 2, 3].map((i) => bar(48 + [3, 1, 1, 4][i], 35 + i * 6.8, 21, 6.2, shade, 4)).join(''),
        ),
    ),
  ],
  hear_no_evil_monkey: [
    'sway',
    monkey(
      dot(38, 42, 4.6, brown) +
        dot(58, 42, 4.6, brown) +
        line('M39 60c5 5 13 5 18 0', brown, 4) +
        paw(17, 48, 10) +
        paw(79, 48, -10),
    ),
  ],
  see_no_evil_monkey: ['sway', monkey(line('M40 63c5 4 11 4 16 0', brown, 4) + paw(33, 44, 20) + paw(63, 44, -20))],
  speak_no_evil_monkey: [
    'sway',
    monkey(dot(38, 38, 4.6, brown) + dot(58, 38, 4.6, brown) + paw(37, 64, 52) + paw(60, 66, -52)),
  ],
  backhand_index_pointing_right: ['sway', place('translate(6 4) scale(0.88)', pointing)],
  trophy: [
    'grow',
    '<path d="M26 22H12c0 18 6 26 18 27M70 22h14c0 18-6 26-18 27" stroke="#eba62f" stroke-width="6" fill="none"/><path d="M24 14h48v22c0 16-10 26-24 26S24 52 24 36Z" fill="#f6c453"/><path d="M60 14h12v22c0 16-10 26-24 26 8-6 12-14 12-26Z" fill="#eba62f"/><path d="M43 60h10v12H43Z" fill="#eba62f"/><rect x="30" y="72" width="36" height="12" rx="5" fill="#5566ee"/>',
  ],
  fire: [
    'grow',
    place(
      'translate(4 6) scale(0.92)',
      `<path d="M50 8c4 14 24 24 24 48 0 18-11 30-27 30S20 74 20 57c0-11 5-18 11-24 1 6 3 9 7 10 0-14 3-26 12-35Z" fill="#ec6a3a"/><path d="M50 36c3 9 13 15 13 29 0 12-7 19-16 19s-16-7-16-17c0-7 3-11 7-15 1 4 3 5 5 5 0-8 2-15 7-21Z" fill="${gold}"/><path d="M48 62c2 4 6 7 6 13s-3 9-7 9-7-3-7-8 4-8 8-14Z" fill="${paper}"/>`,
    ),
  ],
  hundred_points: [
    'grow',
    place(
      'rotate(-8 48 48)',
      line('M14 28l10-8v36', '#d8446f', 9) +
        `<g fill="none" stroke="#d8446f" stroke-width="9"><rect x="37" y="20" width="17" height="36" rx="8.5"/><rect x="67" y="20" width="17" height="36" rx="8.5"/></g>` +
        line('M16 71h64M30 84h36', orange, 7),
    ),
  ],
  direct_hit: [
    'grow',
    place(
      'translate(5 8) scale(0.86)',
      dot(44, 52, 34, pink) +
        dot(44, 52, 25, paper) +
        dot(44, 52, 16, pink) +
        dot(44, 52, 7, paper) +
        line('M44 52 74 22', deep, 5) +
        `<path d="M68 28V14L80 2l2 12 12 2-12 12Z" fill="${ink}"/>`,
    ),
  ],
  thumbs_up: [
    'grow',
    `<rect x="12" y="42" width="15" height="38" rx="5" fill="${ink}"/><path d="M25 45c10-2 15-10 16-24 0-6 4-10 9-10 6 0 9 5 9 11 0 8-2 14-4 20v37H38c-5 0-9-1-13-3Z" fill="${gold}"/>` +
      fingers(48, 42, 34),
  ],
  flexed_biceps: [
    'grow',
    place(
      'translate(3 6) scale(0.88)',
      `<path d="M35 22 28 68l54 4" stroke="${gold}" stroke-width="24" stroke-linejoin="round" fill="none"/><ellipse cx="58" cy="58" rx="20" ry="15" fill="${gold}"/>` +
        line('M44 60c4-8 14-12 24-8', shade, 4) +
        `<rect x="23.2" y="8" width="28" height="25" rx="10" fill="${gold}"/>` +
        [0, 1, 2].map((i) => bar(39, 9 + i * 8, 15, 8, i % 2 ? gold : shade)).join('') +
        `<rect x="74" y="55" width="16" height="33" rx="5" fill="${ink}"/>`,
    ),
  ],
  party_popper: [
    'grow',
    place(
      'translate(4 6) scale(0.88)',
      `<path d="M32 38c12 0 31 17 32 31L19 87c-5 2-9-2-7-7Z" fill="${ink}"/><path d="M28 48c7 9 15 18 25 25l-13 5c-7-5-12-11-16-18ZM19 70c3 5 6 9 10 12l-10 5c-5 2-9-2-7-7Z" fill="${gold}"/><ellipse cx="48" cy="54" rx="22.5" ry="9" transform="rotate(44 48 54)" fill="${deep}"/>` +
        leaf(47, 48, -50, 0.95, orange) +
        leaf(53, 49, -8, 1.1, mint) +
        leaf(58, 56, 34, 0.85, pink) +
        dot(28, 24, 4, pink) +
        dot(62, 12, 4, gold) +
        dot(86, 42, 3.5, teal) +
        dot(76, 80, 4, orange) +
        dot(16, 42, 3, mint),
    ),
  ],
  confetti_ball: [
    'grow',
    place(
      'translate(5 7) scale(0.86)',
      place(
        'rotate(-58 20 56)',
        `<path d="M18 56a27 27 0 0 1 54 0Z" fill="${deep}"/><path d="M38 30a27 27 0 0 1 14 0v26H38Z" fill="${shade}"/>`,
      ) +
        leaf(40, 60, -62, 1.05, orange) +
        leaf(48, 60, -18, 1.25, mint) +
        leaf(54, 62, 26, 0.95, pink) +
        `<path d="M18 58h54a27 27 0 0 1-54 0Z" fill="${ink}"/><path d="M38 58h14v26a27 27 0 0 1-14 0Z" fill="${gold}"/>` +
        dot(56, 12, 4, gold) +
        dot(84, 32, 3.5, teal) +
        dot(84, 74, 4, orange) +
        dot(78, 14, 3, pink),
    ),
  ],
};

export const moves = {
  hop: '30%{transform:scale(1.06,.92)}60%{transform:translateY(-7px) rotate(4deg)}',
  sway: '25%{transform:rotate(-9deg)}75%{transform:rotate(9deg)}',
  grow: '50%{transform:scale(1.12)}',
};
