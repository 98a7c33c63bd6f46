import { Jodit } from './jodit-kit';

const NO_BREAK = '\u00A0';
/** Which the kit puts where a format begins. */
const INVISIBLE = '\uFEFF';

interface Letter {
  readonly text: Text;
  readonly offset: number;
}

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
    // Before the next one takes its place
    this.turnBack();
    this.find();
    this.turnBack();
  }

  /** While a keyboard still proposes a word, which must stay as it is. */
  settleOutside(word: Node | null | undefined): void {
    if (this.blank?.startContainer !== word) this.turnBack();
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

  private turnBack(): void {
    const { text, offset } = this.locate() ?? {};
    if (!text || ![-1, 1].every((step) => /\S/.test(readLetter(findLetter(text, offset!, step))))) return;
    const { focusNode, focusOffset } = getSelection()!;
    text.replaceData(offset!, 1, ' ');
    if (focusNode === text) getSelection()!.collapse(text, focusOffset);
    this.blank = undefined;
  }

  private locate(): Letter | undefined {
    const { startContainer: text, startOffset: offset } = this.blank ?? {};
    if (!text) return undefined;
    if (text instanceof Text) return this.blank!.toString() === NO_BREAK ? { text, offset: offset! } : undefined;
    // Where a format ends, the kit puts a copy in the place of the text before the caret
    const caret = getSelection()?.focusNode;
    const last = caret instanceof Text ? findLetter(caret, 0, -1) : undefined;
    return readLetter(last) === NO_BREAK ? last : undefined;
  }
}

function readLetter(letter: Letter | undefined): string {
  return letter?.text.data[letter.offset] ?? '';
}

/** The next one in the same line, forwards or backwards, whatever format it has. */
function findLetter(from: Text, offset: number, step: number): Letter | undefined {
  const line = from.parentElement!.closest('div, p, li, td, th, h1, h2, h3, h4, h5, h6, blockquote, pre')!;
  const walker = document.createTreeWalker(line, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
  walker.currentNode = from;
  let node: Node | null = from;
  let index = offset + step;
  while (node && !Jodit.modules.Dom.isBlock(node) && !(node instanceof Element && node.matches('br, img, video'))) {
    if (node instanceof Text) {
      while (node.data[index] === INVISIBLE) index += step;
      if (node.data[index]) return { text: node, offset: index };
    }
    node = step > 0 ? walker.nextNode() : walker.previousNode();
    index = step > 0 ? 0 : (node instanceof Text ? node.length : 0) - 1;
  }
  return undefined;
}
