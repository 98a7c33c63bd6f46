/*
 * Changes what is selected in an editor: puts in a table, switches bold or italic, colours text
 * and gives paragraphs their format. Each function works on the kit's own selection. Changes made
 * past the kit's commands are followed by setEditorValue or by a command, so that the kit's value
 * keeps up with its content.
 */
import type { RichtextEditor } from '../public/richtext/richtext-editor.service';
import { ParagraphFormatOption, ParagraphFormatOptions } from './richtext-format';

const TABLE = `<table style="width: 100%;"><tbody>${'<tr><td><br></td><td><br></td></tr>'.repeat(2)}</tbody></table>`;

export function insertTable(editor: RichtextEditor): void {
  editor.s.insertHTML(TABLE);
  editor.setEditorValue();
}

const OldTags = { bold: 'b', italic: 'i' } as const;
const Tags = { bold: 'strong', italic: 'em' } as const;

/** The kit would put its own tag into an old one, where it could take away only the new one. */
export function toggleEmphasis(editor: RichtextEditor, command: 'bold' | 'italic'): void {
  const { range } = editor.s;
  // An array, since the loop below takes these elements out of the document. An old tag inside
  // another moves along with its parent's children and is still replaced in its turn.
  const old = [...editor.editor.querySelectorAll(OldTags[command])].filter((element) => range.intersectsNode(element));
  if (old.length) {
    // Replacing elements would lose the selection, which the command below needs.
    editor.s.save();
    for (const element of old) {
      const modern = document.createElement(Tags[command]);
      for (const { name, value } of element.attributes) modern.setAttribute(name, value);
      modern.append(...element.childNodes);
      element.replaceWith(modern);
    }
    editor.s.restore();
  }
  editor.execCommand(command);
}

/** The kit's own command knows no variables, by which a colour follows the theme. */
export function setTextColor(editor: RichtextEditor, color: string): void {
  // "#F5A623" goes to the kit, "var(--clr-text-default, #000000)" is set as a style.
  if (!color.startsWith('var(')) return void editor.execCommand('forecolor', false, color);
  editor.s.commitStyle({ attributes: { style: { color } } });
  editor.setEditorValue();
}

export function setParagraphFormat(editor: RichtextEditor, { tagName, cssClass }: ParagraphFormatOption): void {
  editor.execCommand('removeFormat');
  editor.execCommand('formatblock', false, tagName.toLowerCase());
  // Read only now, since the commands above may have replaced the blocks.
  const { range } = editor.s;
  for (const block of editor.editor.querySelectorAll(tagName)) {
    if (!range.intersectsNode(block)) continue;
    // A block keeps one format class at most: a "title-big" would otherwise stay beside a new
    // "title-small".
    block.classList.remove(...ParagraphFormatOptions.map((option) => option.cssClass));
    block.classList.add(cssClass);
  }
  editor.setEditorValue();
}
