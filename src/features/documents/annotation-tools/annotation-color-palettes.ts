import { RgbaColor } from '../public/pdf/annotation-tool';

const baseColors: readonly RgbaColor[] = [
  { r: 250, g: 50, b: 86 },
  { r: 255, g: 192, b: 27 },
  { r: 250, g: 255, b: 0 },
  { r: 113, g: 234, b: 129 },
  { r: 0, g: 142, b: 255 },
  { r: 107, g: 94, b: 255 },
  { r: 255, g: 13, b: 216 },
];

const black: RgbaColor = { r: 0, g: 0, b: 0, a: 1 };

/** What people can choose from. */
export const AnnotationColorPalettes = {
  baseColors,
  highlightColors: [1, 0.75, 0.5, 0.25].flatMap((a) => baseColors.map((color) => ({ ...color, a }))),
  greyColors: [1, 0.85, 0.7, 0.56, 0.42, 0.28, 0.14].map((a) => ({ ...black, a })),
  black,
  transparent: { r: 0, g: 0, b: 0, a: 0 },
  defaultRed: { r: 250, g: 50, b: 86 },
  defaultYellow: { r: 255, g: 192, b: 27 },
} as const;

/** A colour that says nothing of its opacity is another than the same one that is opaque. */
export const colorsEqual = (one: RgbaColor, other: RgbaColor): boolean =>
  one.r === other.r && one.g === other.g && one.b === other.b && one.a === other.a;
