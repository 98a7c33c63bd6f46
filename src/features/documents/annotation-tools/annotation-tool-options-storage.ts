/*
 * Keeps the style and the recent colours of each tool in local storage, under two keys for each
 * place. A key holds one object with an entry per tool, so a write reads that object, replaces one
 * entry and stores the whole again. Defaults are filled in on reading and are not stored until
 * something is saved. The recent colours build on this: adding one starts from the list that
 * reading gives, defaults included.
 */
import { Injectable, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { AnnotationTool, AnnotationToolOptions, RgbaColor } from '../public/pdf/annotation-tool';
import { AnnotationColorPalettes, colorsEqual } from './annotation-color-palettes';

/** Where the tools are used; each place remembers its own styles. */
export enum AnnotationToolsInstance {
  DOCUMENT_VIEWER,
  SKETCH,
}

const { baseColors, black, defaultRed, defaultYellow, transparent } = AnnotationColorPalettes;

/**
 * Tools without an entry, such as the eraser, get an empty colors object from getToolOptions, so
 * callers can read colors without a check.
 */
const defaultOptions: Partial<Readonly<Record<AnnotationTool, AnnotationToolOptions>>> = {
  [AnnotationTool.HIGHLIGHT]: { colors: { strokeColor: defaultYellow } },
  [AnnotationTool.FREETEXT]: {
    colors: { textColor: defaultRed, strokeColor: transparent, fillColor: transparent },
    fontSize: 16,
  },
  [AnnotationTool.FREEHAND]: { colors: { strokeColor: defaultRed }, strokeWidth: 4 },
  [AnnotationTool.RECTANGLE]: { colors: { strokeColor: defaultRed, fillColor: transparent }, strokeWidth: 4 },
};

const KEYS = {
  [AnnotationToolsInstance.DOCUMENT_VIEWER]: {
    options: AppStorageKey.DOCUMENT_VIEWER_ANNOTATION_TOOL_OPTIONS,
    colors: AppStorageKey.DOCUMENT_VIEWER_ANNOTATION_TOOL_LAST_COLORS,
  },
  [AnnotationToolsInstance.SKETCH]: {
    options: AppStorageKey.SKETCH_ANNOTATION_TOOL_OPTIONS,
    colors: AppStorageKey.SKETCH_ANNOTATION_TOOL_LAST_COLORS,
  },
};

const MAX_LAST_COLORS = 5;

type ByTool<Value> = Partial<Readonly<Record<AnnotationTool, Value>>>;

/** The styles last used with each tool, on this device. */
@Injectable({ providedIn: 'root' })
export class AnnotationToolOptionsStorage {
  private readonly browserStorageService = inject(BrowserStorageService);

  getToolOptions(tool: AnnotationTool, instance: AnnotationToolsInstance): AnnotationToolOptions {
    // A saved style replaces the default as a whole: one saved without strokeWidth comes back
    // without it, not with 4.
    return this.read<AnnotationToolOptions>(KEYS[instance].options)[tool] ?? defaultOptions[tool] ?? { colors: {} };
  }
  saveToolOptions(tool: AnnotationTool, options: AnnotationToolOptions, instance: AnnotationToolsInstance): void {
    this.write(KEYS[instance].options, tool, options);
  }

  /** The newest first. */
  getLastUsedColors(tool: AnnotationTool, instance: AnnotationToolsInstance): readonly RgbaColor[] {
    // Free text begins with black and then has room for four of the seven base colours; other
    // tools get the first five.
    const defaults = tool === AnnotationTool.FREETEXT ? [black, ...baseColors] : baseColors;
    return this.read<readonly RgbaColor[]>(KEYS[instance].colors)[tool] ?? defaults.slice(0, MAX_LAST_COLORS);
  }
  addLastUsedColor(tool: AnnotationTool, color: RgbaColor, instance: AnnotationToolsInstance): void {
    // Taking out an equal colour first makes a known one move to the front instead of appearing
    // twice; a new one pushes out the last of five.
    const others = this.getLastUsedColors(tool, instance).filter((other) => !colorsEqual(other, color));
    this.write(KEYS[instance].colors, tool, [color, ...others].slice(0, MAX_LAST_COLORS));
  }

  private read<Value>(key: string): ByTool<Value> {
    // Before the first save there is no object, and the empty one lets callers look up a tool at
    // once.
    return this.browserStorageService.getItemLocalStorage<ByTool<Value>>(key) || {};
  }
  private write<Value>(key: string, tool: AnnotationTool, value: Value): void {
    // The other tools under this key are copied along, since setting the item replaces all of it.
    this.browserStorageService.setItemLocalStorage(key, { ...this.read<Value>(key), [tool]: value });
  }
}
