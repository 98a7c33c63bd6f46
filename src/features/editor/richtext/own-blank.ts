import { Jodit } from './jodit-kit';

const NO_BREAK = '\u00A0';
/** Which the kit puts where a format begins. */
const INVISIBLE = '\uFEFF';

/**
 * Browsers make a blank at the end of a text non-breaking, so that it can be seen. Where the next word has another format
 * they leave it like that, and since the two can't part at the end of a line, one breaks in its middle. This turns the
 * blank back as soon as it stands between words. Those that somebody meant stay.
 */
export class OwnBlank {
  /** Moves along with whatever happens to the text. */
  private blank?: Range;
  private before?: { readonly node: Node | null; readonly data: string };

  /** Before something is typed or deleted. */
  remember({ data }: InputEvent): void {
    const node = getSelection()?.focusNode ?? null;
    const isMeant = data?.includes(NO_BREAK);
    this.before = isMeant ? undefined : { node, data: node instanceof Text ? node.data : '' };
  }

  /** Once it stands in the text. */
  settle(): void {
    this.find();
    const { startContainer: text, startOffset: offset } = this.blank ?? {};
    if (!(text instanceof Text) || this.blank!.toString() !== NO_BREAK || !isBetweenWords(text, offset!)) return;
    const { focusNode, focusOffset } = getSelection()!;
    text.replaceData(offset!, 1, ' ');
    if (focusNode === text) getSelection()!.collapse(text, focusOffset);
    this.blank = undefined;
  }

  private find(): void {
    const { focusNode: node, focusOffset: end = 0 } = getSelection() ?? {};
    if (!this.before || !(node instanceof Text) || node.data[end - 1] !== NO_BREAK) return;
    const wasThere = this.before.node === node && this.before.data[end - 1] === NO_BREAK;
    if (wasThere) return;
    this.blank = document.createRange();
    this.blank.setStart(node, end - 1);
    this.blank.setEnd(node, end);
  }
}

function isBetweenWords(text: Text, offset: number): boolean {
  const before = text.data.slice(0, offset);
  const after = text.data.slice(offset + 1);
  const neighbours = [findLetter(before, text, 'previousNode'), findLetter(after, text, 'nextNode')];
  return neighbours.every((letter) => /\S/.test(letter));
}

/** The next one in the same line, whatever format it has. */
function findLetter(data: string, from: Text, step: 'previousNode' | 'nextNode'): string {
  const { Dom } = Jodit.modules;
  const line = from.parentElement!.closest('div, p, li, td, th, h1, h2, h3, h4, h5, h6, blockquote, pre')!;
  const walker = document.createTreeWalker(line, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
  walker.currentNode = from;
  for (;;) {
    const letters = data.replaceAll(INVISIBLE, '');
    if (letters) return step === 'nextNode' ? letters[0]! : letters.at(-1)!;
    const node = walker[step]();
    if (!node || Dom.isBlock(node) || (node instanceof Element && node.matches('br, img, video'))) return '';
    data = node instanceof Text ? node.data : '';
  }
}
