/** The values are stored on devices and reported. */
export enum AnnotationTool {
  HIGHLIGHT = 'HIGHLIGHT',
  FREETEXT = 'FREETEXT',
  FREEHAND = 'FREEHAND',
  RECTANGLE = 'RECTANGLE',
  ERASER = 'ERASE',
  UNDERLINE = 'UNDERLINE',
  STRIKEOUT = 'STRIKEOUT',
  CIRCLE = 'CIRCLE',
  LINE = 'LINE',
}

/** 0 to 255; `a` from 0 to 1, and 1 where it is missing. */
export interface RgbaColor {
  readonly r: number;
  readonly g: number;
  readonly b: number;
  readonly a?: number;
}

/** Widths and sizes in points. */
export interface AnnotationToolOptions {
  readonly colors: {
    readonly strokeColor?: RgbaColor;
    readonly fillColor?: RgbaColor;
    readonly textColor?: RgbaColor;
  };
  readonly strokeWidth?: number;
  readonly fontSize?: number;
}
