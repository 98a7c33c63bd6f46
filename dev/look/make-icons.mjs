// Makes the icon font with its style sheet, and the sprite of coloured icons, from the drawings that icons.json names.
import { readFileSync, writeFileSync } from 'node:fs';
import { Readable } from 'node:stream';
import { text } from 'node:stream/consumers';
import svg2ttf from 'svg2ttf';
import { SVGIcons2SVGFontStream } from 'svgicons2svgfont';
import woff2 from 'wawoff2';

const STYLE_SHEET = 'src/ui/kit/icons/icons.css';
const FONT = 'src/ui/kit/icons/quillora-icon-font.woff2';
const SPRITE = 'public/colored-icons/quillora-icon-sprite.svg';
const GENERATED_PART = '/* Made by npm run icons */\n';
const FIRST_CODE_POINT = 0xf101;

const { font, sprite } = JSON.parse(readFileSync(new URL('icons.json', import.meta.url), 'utf8'));
const drawing = (file) =>
  readFileSync(new URL(`node_modules/@phosphor-icons/core/assets/${file}.svg`, import.meta.url), 'utf8');

const glyphs = Object.entries(font).map(([name, file], i) => ({ name, file, codePoint: FIRST_CODE_POINT + i }));

async function makeFont() {
  const svgFont = new SVGIcons2SVGFontStream({ fontName: 'quillora-icon-font', fontHeight: 1000, normalize: true });
  const result = text(svgFont);
  for (const { name, file, codePoint } of glyphs) {
    const glyph = Readable.from([drawing(file)]);
    svgFont.write(Object.assign(glyph, { metadata: { name, unicode: [String.fromCodePoint(codePoint)] } }));
  }
  svgFont.end();
  // Without a time of its own the same icons always give the same file
  return woff2.compress(svg2ttf(await result, { ts: 0 }).buffer);
}

function makeStyleSheet() {
  const [written] = readFileSync(STYLE_SHEET, 'utf8').split(GENERATED_PART);
  const rules = glyphs.map(
    ({ name, codePoint }) => `.${name}::before {\n  content: '\\${codePoint.toString(16)}';\n}\n`,
  );
  return written + GENERATED_PART + rules.join('');
}

/** Glyphs on a round ground, both in the tokens of their colour, so that an icon follows the theme. */
function makeSprite() {
  const icons = Object.entries(sprite).map(([id, [file, colour]]) => {
    const paths = drawing(file).replace(/<svg[^>]*>|<\/svg>/g, '');
    return (
      `<svg id="${id}" viewBox="0 0 32 32"><circle cx="16" cy="16" r="16" fill="var(--clr-background-accent-subtle-${colour})"/>` +
      `<g transform="translate(6.5 6.5) scale(.07421875)" fill="var(--clr-icon-accent-${colour})">${paths}</g></svg>`
    );
  });
  return `<svg xmlns="http://www.w3.org/2000/svg"><defs>\n${icons.join('\n')}\n</defs></svg>\n`;
}

writeFileSync(FONT, await makeFont());
writeFileSync(STYLE_SHEET, makeStyleSheet());
writeFileSync(SPRITE, makeSprite());
console.log(`${glyphs.length} icons in the font, ${Object.keys(sprite).length} in the sprite`);
