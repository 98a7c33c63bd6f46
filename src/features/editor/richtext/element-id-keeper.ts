import type { RichtextEditor } from '../public/richtext/richtext-editor.service';

/**
 * Each block of a summary names the element that it is saved in. The kit makes new blocks where a text becomes a list or
 * stops being one.
 */
export class ElementIdKeeper {
  private elementId?: string | null;

  remember(editor: RichtextEditor): void {
    this.elementId = selectedBlocks(editor)[0]?.getAttribute('elementid');
  }

  restore(editor: RichtextEditor): void {
    if (!this.elementId) return;
    const blocks = selectedBlocks(editor).filter((block) => !block.hasAttribute('elementid'));
    for (const block of blocks) block.setAttribute('elementid', this.elementId);
  }
}

function selectedBlocks({ editor, s }: RichtextEditor): Element[] {
  return s.isInsideArea ? [...editor.children].filter((block) => s.range.intersectsNode(block)) : [];
}
