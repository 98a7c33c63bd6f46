/*
 * Translates between the app's tools and options and the names and fields of the annotation kit.
 * Two tables lead from a tool to the kit's tool and from an annotation's type back to a tool. The
 * style functions do the same for colours, widths and sizes, by way of the hex and RGBA helpers. A
 * round trip is not exact: one opacity stands for the alphas of three colours, and widths and
 * sizes are rounded on the way back.
 */
import { PdfAnnotationObject, PdfAnnotationSubtype } from '@embedpdf/models';
import { AnnotationTool, AnnotationToolOptions, RgbaColor } from '../public/pdf/annotation-tool';

const KIT_TOOL_NAMES: Partial<Readonly<Record<AnnotationTool, string>>> = {
  [AnnotationTool.HIGHLIGHT]: 'highlight',
  [AnnotationTool.FREETEXT]: 'freeText',
  [AnnotationTool.FREEHAND]: 'ink',
  [AnnotationTool.RECTANGLE]: 'square',
  [AnnotationTool.ERASER]: 'eraser',
};

const TOOLS: Partial<Readonly<Record<PdfAnnotationSubtype, AnnotationTool>>> = {
  [PdfAnnotationSubtype.HIGHLIGHT]: AnnotationTool.HIGHLIGHT,
  [PdfAnnotationSubtype.FREETEXT]: AnnotationTool.FREETEXT,
  [PdfAnnotationSubtype.INK]: AnnotationTool.FREEHAND,
  [PdfAnnotationSubtype.SQUARE]: AnnotationTool.RECTANGLE,
  [PdfAnnotationSubtype.UNDERLINE]: AnnotationTool.UNDERLINE,
  [PdfAnnotationSubtype.STRIKEOUT]: AnnotationTool.STRIKEOUT,
  [PdfAnnotationSubtype.CIRCLE]: AnnotationTool.CIRCLE,
  [PdfAnnotationSubtype.LINE]: AnnotationTool.LINE,
};

/** What the kit can draw with it; some tools only occur as kinds of annotations that are there already. */
export const toKitToolName = (tool: AnnotationTool): string | undefined => KIT_TOOL_NAMES[tool];

export const toolOfAnnotation = ({ type }: PdfAnnotationObject): AnnotationTool | undefined => TOOLS[type];

/** The fields of the kit's annotations that options stand for. */
// An interface would not pass as a record of any fields, which the kit takes
// eslint-disable-next-line @typescript-eslint/consistent-type-definitions
export type KitStyles = {
  readonly strokeColor?: string;
  readonly color?: string;
  readonly fontColor?: string;
  readonly opacity?: number;
  readonly strokeWidth?: number;
  readonly fontSize?: number;
};

/**
 * Channels have to be whole numbers from 0 to 255; the padding keeps a 5 as '05'. An alpha other
 * than 0 is lost here and travels as the opacity.
 */
const toHex = ({ r, g, b, a }: RgbaColor) =>
  a === 0 ? 'transparent' : `#${[r, g, b].map((part) => part.toString(16).padStart(2, '0')).join('')}`;

/**
 * Reads '#rrggbb' by the slices at 1, 3 and 5: '#ff8000' gives 255, 128 and 0. A missing or too
 * short string makes one part NaN, thereby the sum, and the result is undefined.
 */
function toRgba(color: string | undefined, opacity: number): RgbaColor | undefined {
  if (color === 'transparent') return { r: 0, g: 0, b: 0, a: 0 };
  const [r, g, b] = [1, 3, 5].map((start) => parseInt((color ?? '').slice(start, start + 2), 16));
  return r === undefined || g === undefined || b === undefined || isNaN(r + g + b)
    ? undefined
    : { r, g, b, a: opacity };
}

/**
 * A missing option leaves its key out altogether, and a width or size of 0 counts as missing. The
 * first colour of stroke, text and fill that can be seen gives the opacity: a stroke with alpha 0
 * and a fill with 0.5 yield 'transparent' and 0.5.
 */
export function toKitStyles({ colors, strokeWidth, fontSize }: AnnotationToolOptions): KitStyles {
  const { strokeColor, fillColor, textColor } = colors;
  // An annotation has a single opacity
  const visible = [strokeColor, textColor, fillColor].find((color) => color && color.a !== 0);
  return {
    ...(strokeColor && { strokeColor: toHex(strokeColor) }),
    ...(fillColor && { color: toHex(fillColor) }),
    ...(textColor && { fontColor: toHex(textColor) }),
    ...(visible && { opacity: visible.a ?? 1 }),
    ...(strokeWidth && { strokeWidth }),
    ...(fontSize && { fontSize }),
  };
}

export function fromKitStyles(annotation: PdfAnnotationObject): AnnotationToolOptions {
  const { strokeColor, color, fontColor, opacity = 1, strokeWidth, fontSize } = annotation as KitStyles;
  const hasFill = [PdfAnnotationSubtype.SQUARE, PdfAnnotationSubtype.CIRCLE, PdfAnnotationSubtype.FREETEXT];
  // A width of 1.26 becomes 1.3, a size of 12.7 becomes 12.
  return {
    colors: {
      strokeColor: toRgba(strokeColor, opacity),
      fillColor: hasFill.includes(annotation.type) ? toRgba(color, opacity) : undefined,
      textColor: toRgba(fontColor, opacity),
    },
    strokeWidth: strokeWidth === undefined ? undefined : Math.round(strokeWidth * 10) / 10,
    fontSize: fontSize === undefined ? undefined : Math.floor(fontSize),
  };
}
