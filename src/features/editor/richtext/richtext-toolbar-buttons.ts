/*
 * Decides which buttons the toolbar of a flashcard or summary has, and in which order.
 * toolbarButtons picks the list, and the two lookup tables tell which icon a button shows and
 * which further row it opens. Both tables are partial, so whoever reads them must expect
 * undefined.
 */
import { RichtextEditorType } from '../public/editor.types';

export const RichtextToolbarButton = {
  SEPARATOR: 'separator',
  TABLE: 'table',
  PARAGRAPH_FORMAT: 'paragraph_format',
  SKETCH: 'sketch',
  IMAGE: 'image',
  COLOR: 'color',
  BG_COLOR: 'bg_color',
  BOLD: 'bold',
  ITALIC: 'italic',
  UNDERLINE: 'underline',
  STRIKETHROUGH: 'strikethrough',
  ALIGN_LEFT: 'align_left',
  ALIGN_CENTER: 'align_center',
  ALIGN_RIGHT: 'align_right',
  UL: 'ul',
  OL: 'ol',
} as const;
/**
 * The union of the values above, under the same name, so that plain strings such as 'bold' are
 * checked too.
 */
export type RichtextToolbarButton = (typeof RichtextToolbarButton)[keyof typeof RichtextToolbarButton];

/** The row that a button opens above the others. */
export const RichtextSubToolbar = { COLOR: 'color', BG_COLOR: 'bgColor', PARAGRAPH_FORMAT: 'paragraphFormat' } as const;
export type RichtextSubToolbar = (typeof RichtextSubToolbar)[keyof typeof RichtextSubToolbar];

/**
 * The text colour has no entry here, unlike the background colour.
 */
export const ToolbarIcons: Readonly<Partial<Record<RichtextToolbarButton, string>>> = {
  table: 'app-icon-grid',
  paragraph_format: 'app-icon-text',
  sketch: 'app-icon-freehand',
  image: 'app-icon-image',
  bg_color: 'app-icon-highlight',
  bold: 'app-icon-bold',
  italic: 'app-icon-italic',
  underline: 'app-icon-underline',
  strikethrough: 'app-icon-strikethrough',
  align_left: 'app-icon-align-left',
  align_center: 'app-icon-align-center',
  align_right: 'app-icon-align-right',
  ul: 'app-icon-list-unordered',
  ol: 'app-icon-list-ordered',
};

/**
 * Buttons that are missing here open no row. Keys and values are spelled differently: "bg_color"
 * leads to "bgColor".
 */
export const SubToolbars: Readonly<Partial<Record<RichtextToolbarButton, RichtextSubToolbar>>> = {
  color: RichtextSubToolbar.COLOR,
  bg_color: RichtextSubToolbar.BG_COLOR,
  paragraph_format: RichtextSubToolbar.PARAGRAPH_FORMAT,
};

const FlashcardButtons: readonly RichtextToolbarButton[] = [
  'image',
  'sketch',
  'ul',
  'color',
  'bold',
  'italic',
  'underline',
];
const SummaryButtons: readonly RichtextToolbarButton[] = [
  'table',
  'paragraph_format',
  'color',
  'bg_color',
  'sketch',
  'image',
  'bold',
  'italic',
  'underline',
  'strikethrough',
  'align_left',
  'align_center',
  'align_right',
  'ul',
  'ol',
];
/**
 * Taken out of a summary's toolbar on smaller devices, which leaves 13 of its 15 buttons.
 */
const TabletOnly: readonly RichtextToolbarButton[] = ['strikethrough', 'align_center'];

/**
 * The order of the lists is kept. A flashcard has the same seven buttons on every device.
 */
export function toolbarButtons(type: RichtextEditorType, isTablet: boolean): readonly RichtextToolbarButton[] {
  if (type === RichtextEditorType.FLASHCARD) return FlashcardButtons;
  return SummaryButtons.filter((button) => isTablet || !TabletOnly.includes(button));
}
