import { RichtextEditorType } from '../public/editor.types';
import { Jodit } from './jodit-kit';

/** Marks the block that text without one gets for as long as it is edited. */
const BARE = 'data-bare';
/** Blocks that the kit does not count among them. */
const OTHER_BLOCKS = 'details, center, menu';

/** Texts of other apps may have no block around them, in which the kit could neither break nor align a line. */
export function wrapBareText(html: string, type: RichtextEditorType): string {
  const isFlashcard = type === RichtextEditorType.FLASHCARD;
  const template = parse(html);
  let block: HTMLElement | undefined;
  for (const node of [...template.content.childNodes]) {
    if (isBlock(node)) {
      block = undefined;
    } else if (block) {
      block.append(node);
    } else if (node instanceof Text ? node.data.trim() : isFlashcard && node instanceof Element) {
      // A drawing or formula that stands alone in a summary stays as it is
      block = document.createElement(isFlashcard ? 'div' : 'p');
      block.toggleAttribute(BARE, isFlashcard);
      node.replaceWith(block);
      block.append(node);
    }
  }
  return template.innerHTML;
}

/** What the editor holds, as it is to be stored. */
export function toStoredHtml(html: string): string {
  // Empty lines and lists, such as the one in which the caret waits
  if (!html.replace(/<\/?(br|div|li|ol|p|ul)( data-bare="")?>/g, '')) return '';
  if (!html.includes(BARE)) return html;
  const template = parse(html);
  let isAfterBareText = false;
  for (const element of [...template.content.children]) {
    const isBare = element.hasAttribute(BARE);
    element.removeAttribute(BARE);
    // Only a block keeps the second of two lines apart
    if (isBare && !isAfterBareText && element.matches('div')) element.replaceWith(...element.childNodes);
    isAfterBareText = isBare;
  }
  return template.innerHTML;
}

function isBlock(node: Node): boolean {
  return Jodit.modules.Dom.isBlock(node) || (node instanceof Element && node.matches(OTHER_BLOCKS));
}

function parse(html: string): HTMLTemplateElement {
  return Object.assign(document.createElement('template'), { innerHTML: html });
}
