// Makes the animated pictures: the emotes and the gestures of the tutorials.
import { mkdirSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import gifenc from 'gifenc';
import { findChromium } from '../chromium.mjs';
import { emotes, moves } from './emotes.mjs';
import { gestures } from './gestures.mjs';

const FOLDER = 'src/assets/gifs';
/** Pixels per unit of a drawing. */
const SCALE = 1.5;
const FRAMES_PER_SECOND = 12.5;

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();

/** Pixels of an SVG. Drawn by a canvas, since screenshots of the same page differ in single pixels. */
const draw = (svg) =>
  page.evaluate(async (source) => {
    const image = new Image();
    image.src = `data:image/svg+xml,${encodeURIComponent(source)}`;
    await image.decode();
    const { width, height } = image;
    const context = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true });
    context.drawImage(image, 0, 0);
    return Array.from(new Uint32Array(context.getImageData(0, 0, width, height).data.buffer));
  }, svg);

/** A frame's most frequent colours as drawn; other pixels take the nearest. Colour 0 is clear: a GIF knows no half-clear pixels. */
function reduceColours(pixels) {
  const colour = (pixel) => [pixel & 255, (pixel >> 8) & 255, (pixel >> 16) & 255];
  const count = new Map();
  for (const pixel of pixels) if (pixel >>> 24 > 127) count.set(pixel, (count.get(pixel) ?? 0) + 1);
  const palette = [...count]
    .sort((a, b) => b[1] - a[1])
    .slice(0, 15)
    .map(([pixel]) => colour(pixel));
  const nearest = new Map(
    [...count.keys()].map((pixel) => [pixel, 1 + gifenc.nearestColorIndex(palette, colour(pixel))]),
  );
  return { palette: [[0, 0, 0], ...palette], index: Uint8Array.from(pixels, (pixel) => nearest.get(pixel) ?? 0) };
}

/** `parts` gives the keyframes of each moving class of the drawing, `origin` the point they turn around. */
async function record(name, { width, height, seconds, origin, art, parts }) {
  const gif = gifenc.GIFEncoder();
  const frames = Math.round(seconds * FRAMES_PER_SECOND);
  for (let i = 0; i < frames; i++) {
    const timing = `${seconds}s ease-in-out ${(-seconds * i) / frames}s paused`;
    const style = Object.entries(parts).map(
      ([part, keys]) => `.${part}{transform-origin:${origin};animation:${part} ${timing}}@keyframes ${part}{${keys}}`,
    );
    const size = `viewBox="0 0 ${width} ${height}" width="${width * SCALE}" height="${height * SCALE}"`;
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" ${size}><style>${style.join('')}</style>${art}</svg>`;
    const { palette, index } = reduceColours(await draw(svg));
    const delay = 1000 / FRAMES_PER_SECOND;
    gif.writeFrame(index, width * SCALE, height * SCALE, { palette, delay, transparent: true, dispose: 2 });
  }
  gif.finish();
  writeFileSync(`${FOLDER}/${name}.gif`, gif.bytes());
}

mkdirSync(`${FOLDER}/emotes`, { recursive: true });
for (const [name, [move, art]] of Object.entries(emotes)) {
  const drawing = { width: 96, height: 96, origin: '48px 80px', art: `<g class="all">${art}</g>` };
  await record(`emotes/${name}`, { ...drawing, seconds: 1.28, parts: { all: moves[move] } });
}
for (const [name, { art, ...parts }] of Object.entries(gestures)) {
  await record(name, { width: 200, height: 150, origin: '100px 55px', art, seconds: 2.4, parts });
}
await browser.close();
