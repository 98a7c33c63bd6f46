/*
 * Reads how the text at the caret looks, so that controls can show it. readFormat finds the
 * selected element, takes colours and alignment from its computed style, and the rest from the
 * tags around it. It changes nothing in the editor, and its result is a snapshot that must be read
 * again after each change.
 */
import { ColorUtils } from '@/ui/kit/color/color-utils';
import { RichtextEditorType } from '../public/editor.types';
import type { RichtextEditor } from '../public/richtext/richtext-editor.service';

/**
 * Tag and class belong together: readFormat recognises a format only where one element has both.
 */
export interface ParagraphFormatOption {
  readonly tagName: string;
  readonly cssClass: string;
  readonly translationKey: string;
}
/**
 * The last entry is also what readFormat falls back to, so normal text must stay at the end.
 */
export const ParagraphFormatOptions: readonly ParagraphFormatOption[] = [
  { tagName: 'H2', cssClass: 'title-big', translationKey: 'SUMMARY.PARAGRAPH.TITLE' },
  { tagName: 'H3', cssClass: 'title-medium', translationKey: 'SUMMARY.PARAGRAPH.HEADING' },
  { tagName: 'H4', cssClass: 'title-small', translationKey: 'SUMMARY.PARAGRAPH.SUBHEADING' },
  { tagName: 'P', cssClass: 'text-default', translationKey: 'SUMMARY.PARAGRAPH.NORMAL' },
];

/** How the text at the caret looks. What only summaries have is false in a flashcard. */
export interface RichtextCurrentFormat {
  readonly textColor: string;
  readonly backgroundColor: string | false;
  readonly isBold: boolean;
  readonly isItalic: boolean;
  readonly isUnderline: boolean;
  readonly isStrikethrough: boolean;
  readonly listType?: 'UL' | 'OL';
  readonly textAlign: string | false;
  readonly paragraphFormat: ParagraphFormatOption | false;
}

/** Nothing while the selection is elsewhere. */
export function readFormat(editor: RichtextEditor | undefined, type: RichtextEditorType) {
  const element = editor && selectedElement(editor);
  if (!element) return undefined;
  // Stops at the editor's root, so that a list or bold element around the editor itself doesn't
  // count as format of its text.
  const closest = (selector: string) => {
    const found = element.closest<HTMLElement>(selector);
    return found && editor.editor.contains(found) && found !== editor.editor ? found : undefined;
  };
  const style = getComputedStyle(element);
  const isSummary = type === RichtextEditorType.SUMMARY;
  // In a flashcard `isSummary &&` makes the summary's fields false. The computed alignment "start"
  // is reported as "left", and a paragraph without a known class, such as a bare H2, as normal
  // text.
  return {
    textColor: normalizeColor(style.color),
    backgroundColor: isSummary && normalizeColor(style.backgroundColor),
    isBold: !!closest('strong, b'),
    isItalic: !!closest('em, i'),
    isUnderline: !!closest('u'),
    isStrikethrough: !!closest('s'),
    listType: closest('ul, ol')?.tagName as 'UL' | 'OL' | undefined,
    textAlign: isSummary && style.textAlign.replace('start', 'left'),
    paragraphFormat:
      isSummary &&
      (ParagraphFormatOptions.find(({ tagName, cssClass }) => closest(`${tagName}.${cssClass}`)) ??
        ParagraphFormatOptions.at(-1)!),
  } satisfies RichtextCurrentFormat;
}

/**
 * Undefined while the editor is being destroyed or the selection lies outside of it. The caret
 * mostly stands in a text node, whose parent is then taken.
 */
export function selectedElement({ editor, isInDestruct, s }: RichtextEditor): Element | undefined {
  if (isInDestruct) return undefined;
  const node = s.isInsideArea ? s.current() : null;
  const element = node instanceof Element ? node : node?.parentElement;
  return element && editor.contains(element) ? element : undefined;
}

/**
 * Browsers compute "rgba(0, 0, 0, 0)" for an element without background. "rgb(209, 0, 68)" becomes
 * its hex form, while a half-transparent colour stays as it is.
 */
function normalizeColor(color: string): string {
  if (color === 'rgba(0, 0, 0, 0)') return 'transparent';
  return color.startsWith('rgb(') ? ColorUtils.rgbToHex(color) : color;
}
