// Colours and shapes that all animated pictures are drawn from.

// Gold for faces and prizes, dark brown for what is drawn on them, the study colours for the rest
export const gold = '#f6c453';
export const shade = '#eba62f';
export const brown = '#3b2a12';
export const paper = '#fffdf8';
export const ink = '#5566ee';
export const deep = '#4353dd';
export const tint = '#dbe2ff';
export const teal = '#00a5ad';
export const mint = '#62cba2';
export const pink = '#dc6288';
export const orange = '#f3955b';
export const rust = '#b95a10';

export const line = (d, colour = brown, width = 5) =>
  `<path d="${d}" stroke="${colour}" stroke-width="${width}" fill="none" stroke-linecap="round" stroke-linejoin="round"/>`;
export const dot = (x, y, r, colour) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}"/>`;
export const bar = (x, y, w, h, colour, deg = 0) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${Math.min(w, h) / 2}" fill="${colour}" transform="rotate(${deg} ${x + w / 2} ${y + h / 2})"/>`;
export const leaf = (x, y, deg, size, colour) =>
  `<path transform="translate(${x} ${y}) rotate(${deg}) scale(${size})" d="M0 0C0-15 11-26 28-26 28-9 17 1 0 0Z" fill="${colour}"/>`;
export const place = (transform, art) => `<g transform="${transform}">${art}</g>`;
export const star = (x, y, r, colour) =>
  `<path d="M${[...Array(10)].map((_, i) => [x + (i % 2 ? r / 2 : r) * Math.sin((i * Math.PI) / 5), y - (i % 2 ? r / 2 : r) * Math.cos((i * Math.PI) / 5)].map((n) => n.toFixed(1))).join('L')}Z" fill="${colour}" stroke="${colour}" stroke-width="${r / 3}" stroke-linejoin="round"/>`;

// A hand that points right, its fingertip at 92 40
export const pointing =
  `<rect x="4" y="34" width="16" height="40" rx="5" fill="${ink}"/>` +
  bar(34, 34, 58, 13, gold) +
  `<path d="M18 38h28c10 0 14 6 14 16s-6 20-18 20H18Z" fill="${gold}"/>` +
  bar(42, 46, 22, 10, shade) +
  bar(42, 55, 20, 10, gold) +
  bar(40, 64, 18, 10, shade) +
  bar(26, 26, 30, 12, gold, -14);
