// Small drawings in place of the photographs and diagrams that people upload.

function svg(width: number, height: number, content: string): string {
  // The viewBox equals the size in pixels, so one unit in the content is one pixel until the
  // picture is scaled.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${content}</svg>`;
}

export function toAddress(picture: string): string {
  // The encoding is needed because colours such as "#fff" contain "#", which would otherwise begin
  // the fragment of the address and cut the drawing off there.
  return `data:image/svg+xml,${encodeURIComponent(picture)}`;
}

/** Stripes from top to bottom, or from left to right after a leading "|". */
export function drawFlag(colours: string): string {
  const upright = colours.startsWith('|');
  // The bar goes together with the space after it, so "| #25a #fff #e33" leaves three colours.
  // Without that space the bar would stay attached to the first colour.
  const stripes = colours.replace('| ', '').split(' ');
  // Stripes share the width of 36 or the height of 24 equally: three upright ones are 12 wide,
  // three level ones 8 high. A colour given twice in a row makes a stripe of double width, as in
  // "| #063 #d00 #d00".
  const size = (upright ? 36 : 24) / stripes.length;
  const drawn = stripes.map((colour, i) =>
    upright
      ? `<path fill="${colour}" d="M${i * size} 0h${size}v24h-${size}z"/>`
      : `<path fill="${colour}" d="M0 ${i * size}h36v${size}H0z"/>`,
  );
  return toAddress(svg(36, 24, drawn.join('')));
}

/**
 * x is the middle of the words and y their baseline. The words go into the markup as they are.
 */
const text = (x: number, y: number, words: string) =>
  `<text x="${x}" y="${y}" font-family="sans-serif" font-size="15" text-anchor="middle" fill="#333">${words}</text>`;
const curve = (f: (x: number) => number) => {
  // Takes 61 points from x = -3 to 3 in steps of 0.1. The origin lies at (160, 110), one unit is
  // 45 wide and 30 high, and y is subtracted because SVG counts downwards. For the parabola, x = 0
  // gives (160, 155), while x = 3 gives y = -115, which is above the visible area.
  const points = Array.from({ length: 61 }, (_, i) => -3 + i / 10).map((x) => `${160 + x * 45},${110 - f(x) * 30}`);
  return `<polyline points="${points.join(' ')}" fill="none" stroke="#3f4bdc" stroke-width="3"/>`;
};
/**
 * The lines cross at (160, 110), the origin that curve uses, so both have to move together.
 */
const axes = '<path d="M10 110h300M160 10v200" stroke="#888" stroke-width="1.5"/>';
/**
 * The white ground comes first because later shapes cover earlier ones. The result is plain SVG
 * markup, unlike that of drawFlag, which is already a data address.
 */
const drawing = (content: string) => svg(320, 220, `<rect width="320" height="220" fill="#fff"/>${content}`);

/** The pictures on flashcards, by the name that the content files use. */
export const PICTURES: Readonly<Record<string, string>> = {
  parabola: drawing(axes + curve((x) => x * x - 1.5) + text(230, 40, 'f')),
  sine: drawing(axes + curve((x) => 2 * Math.sin(x * 2)) + text(285, 70, 'f')),
  triangle: drawing(
    `<path d="M50 180h200V50z" fill="#dfe2fa" stroke="#3f4bdc" stroke-width="3"/><path d="M232 180v-18h18" fill="none" stroke="#3f4bdc" stroke-width="2"/>${text(150, 202, 'b')}${text(268, 120, 'a')}${text(138, 105, 'c')}${text(85, 172, 'α')}`,
  ),
  cell: drawing(
    `<ellipse cx="160" cy="110" rx="140" ry="95" fill="#e3f4ee" stroke="#0e8a6b" stroke-width="4"/><circle cx="135" cy="105" r="38" fill="#c3b5ee" stroke="#6a4bc4" stroke-width="3"/><circle cx="128" cy="108" r="10" fill="#6a4bc4"/><g fill="#f5b48a" stroke="#b4540a" stroke-width="2"><ellipse cx="230" cy="80" rx="26" ry="12"/><ellipse cx="215" cy="155" rx="26" ry="12"/></g><path d="M175 70q18 10 0 20t0 20 0 20" fill="none" stroke="#3f4bdc" stroke-width="4"/>${text(135, 92, 'A')}${text(230, 85, 'B')}${text(193, 108, 'C')}`,
  ),
  neuron: drawing(
    `<g fill="none" stroke="#3f4bdc" stroke-width="4" stroke-linecap="round"><path d="M65 110 25 70M65 110l-45 5M65 110l-30 45M65 110l5-60M65 110l12 55"/><path d="M90 110h180M270 110l30-30M270 110l35 0M270 110l30 30"/></g><circle cx="65" cy="110" r="26" fill="#dfe2fa" stroke="#3f4bdc" stroke-width="4"/><g fill="#f5b48a"><rect x="110" y="101" width="38" height="18" rx="9"/><rect x="158" y="101" width="38" height="18" rx="9"/><rect x="206" y="101" width="38" height="18" rx="9"/></g>${text(65, 115, 'A')}${text(177, 92, 'B')}${text(290, 60, 'C')}`,
  ),
  market: drawing(
    `<path d="M50 20v170h240" fill="none" stroke="#888" stroke-width="2"/><path d="M70 40 270 170" stroke="#3f4bdc" stroke-width="3"/><path d="M70 170 270 40" stroke="#b4540a" stroke-width="3"/>${text(282, 175, 'D')}${text(282, 45, 'S')}${text(30, 30, 'P')}${text(290, 208, 'Q')}`,
  ),
};
