import { bar, deep, orange, place, pointing, rust, tint } from './parts.mjs';

// Gestures: a fingertip on the top card of a stack, 200 by 150 units. When a card has left, the next ones move up
const sheet = (name, colour, title) =>
  `<g class="${name}" color="${colour}"><rect x="65" y="10" width="70" height="90" rx="12" fill="currentColor"/>${bar(77, 24, 32, 7, title)}<g opacity=".5">${bar(77, 39, 46, 5, title) + bar(77, 50, 36, 5, title)}</g></g>`;
const stack = (top) =>
  sheet('last', '#98a4f6', deep) + sheet('third', '#98a4f6', deep) + sheet('second', '#bac5fd', deep) + top;
const fingertip = `<g class="hand">${place('translate(100 62) rotate(-90) scale(.76) translate(-92 -40)', pointing)}</g>`;
const below = [
  'transform:translateY(15px) scale(.84);color:#98a4f6',
  'transform:translateY(8px) scale(.92);color:#bac5fd',
  `transform:none;color:${tint}`,
];
const swipe = (way) => ({
  art: stack(sheet('first', tint, deep)) + fingertip,
  first: `0%,18%{transform:none}52%{transform:translateX(${way * 48}px) rotate(${way * 8}deg)}64%,100%{transform:translateX(${way * 52}px) rotate(${way * 10}deg) scale(0)}`,
  second: `0%,50%{${below[1]}}70%,100%{${below[2]}}`,
  third: `0%,50%{${below[0]}}70%,100%{${below[1]}}`,
  last: `0%,50%{transform:translateY(15px) scale(.7)}70%,100%{${below[0]}}`,
  hand: `0%{transform:translateY(10px)}14%,18%{transform:none}52%,60%{transform:translateX(${way * 48}px)}90%,100%{transform:translateY(10px)}`,
});
export const gestures = {
  tap: {
    art:
      stack(sheet('back', '#ffe0cb', rust) + sheet('front', tint, deep)) +
      `<circle class="ring" cx="100" cy="70" r="20" fill="none" stroke="${orange}" stroke-width="4"/>` +
      fingertip,
    front: '0%,16%{transform:none}26%,70%{transform:scaleX(0)}80%,100%{transform:none}',
    back: '0%,26%{transform:scaleX(0)}36%,60%{transform:none}70%,100%{transform:scaleX(0)}',
    second: `0%,100%{${below[1]}}`,
    third: `0%,100%{${below[0]}}`,
    last: `0%,100%{${below[0]}}`,
    ring: '0%,12%{transform:scale(0)}20%{transform:scale(1)}20.1%,66%{transform:scale(0)}74%{transform:scale(1)}74.1%,100%{transform:scale(0)}',
    hand: '0%{transform:translateY(10px)}12%,16%{transform:none}28%,52%{transform:translateY(10px)}66%,70%{transform:none}82%,100%{transform:translateY(10px)}',
  },
  'swipe-left': swipe(-1),
  'swipe-right': swipe(1),
};
