import type { RichtextEditor } from '@/features/editor/public/richtext/richtext-editor.service';
import { ELEMENT_ID_ATTRIBUTE, SummaryImage } from '@/models/summary';
import { toBlocks } from '../summary-elements';

/** Gives an open editor another text. Blocks that both have stay where they are, and with them the caret. */
export function replaceBlocks(editor: RichtextEditor, html: string): void {
  const { editor: root } = editor;
  const blocks = toBlocks(html);
  const waiting = new Map<string, number>();
  for (const { outerHTML } of blocks) waiting.set(outerHTML, (waiting.get(outerHTML) ?? 0) + 1);
  let current = root.firstElementChild;
  for (const block of blocks) {
    while (current && !waiting.get(current.outerHTML)) {
      const gone: Element = current;
      current = current.nextElementSibling;
      gone.remove();
    }
    waiting.set(block.outerHTML, waiting.get(block.outerHTML)! - 1);
    if (current?.outerHTML === block.outerHTML) current = current.nextElementSibling;
    else root.insertBefore(block, current);
  }
  while (current) {
    const gone: Element = current;
    current = current.nextElementSibling;
    gone.remove();
  }
  editor.setEditorValue();
  // Otherwise a step back would take away what others have written
  editor.history.clear();
}

/** Named by its id alone once it is saved. */
export function buildSummaryImageHtml({ id, source, xfdfString }: SummaryImage): string {
  const sketchClass = xfdfString ? ' class="sketch-image"' : '';
  return `<p> <img id="${id}" src="${source.replaceAll('"', '&quot;')}"${sketchClass} alt="" /> </p>`;
}

/** Below the line with the caret, or in place of an empty one. The caret goes on in a new line below the picture. */
export function insertImageBlock({ editor: root, s }: RichtextEditor, image: SummaryImage): void {
  const [block] = toBlocks(buildSummaryImageHtml(image));
  const range = root.contains(s.range.startContainer) ? s.range : undefined;
  const node = range?.startContainer;
  const line = (node instanceof Element ? node : node?.parentElement)?.closest('p, h1, h2, h3, h4, h5, h6, pre');
  if (!range) root.append(block!);
  else if (line && root.contains(line)) line.after(block!);
  else range.insertNode(block!);
  if (line && !line.textContent.trim() && !line.querySelector('img, svg, math')) {
    const elementId = line.getAttribute(ELEMENT_ID_ATTRIBUTE);
    if (elementId) block!.setAttribute(ELEMENT_ID_ATTRIBUTE, elementId);
    line.remove();
  }
  block!.insertAdjacentHTML('afterend', '<p><br></p>');
  getSelection()?.collapse(block!.nextElementSibling, 0);
}
