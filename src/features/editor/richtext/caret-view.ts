import type { RichtextEditor } from '../public/richtext/richtext-editor.service';
import { selectedElement } from './richtext-format';

/** In px, between the line and whatever would cover it. */
const MARGIN = 8;

/** Scrolls the line that is being written out from under the toolbar, and into the frame if there is one. */
export function scrollCaretIntoView(editor: RichtextEditor, toolbar: Element, frame?: Element): void {
  const caret = getCaretRect(editor);
  if (!caret) return;
  let { top, bottom } = caret;
  const borders = frame?.getBoundingClientRect();
  const toolbarTop = toolbar.getBoundingClientRect().top;
  for (const scroller of getScrollersAround(editor.editor)) {
    const box = scroller.getBoundingClientRect();
    const start = Math.max(box.top, borders?.top ?? 0) + MARGIN;
    const end = Math.min(box.bottom, borders?.bottom ?? Infinity, toolbarTop) - MARGIN;
    const { scrollTop, scrollHeight, clientHeight } = scroller;
    // As far as it goes; what is missing is up to the next one outside
    const distance =
      bottom > end
        ? Math.min(bottom - end, scrollHeight - clientHeight - scrollTop)
        : Math.max(Math.min(top - start, 0), -scrollTop);
    if (Math.abs(distance) < 1) continue;
    scroller.scrollBy({ top: distance, behavior: 'smooth' });
    top -= distance;
    bottom -= distance;
  }
}

function getCaretRect(editor: RichtextEditor): DOMRect | undefined {
  const element = selectedElement(editor);
  const { focusNode, focusOffset } = getSelection() ?? {};
  if (!element || !focusNode) return undefined;
  const caret = document.createRange();
  caret.setStart(focusNode, focusOffset!);
  // In an empty line it has no place of its own
  return caret.getClientRects()[0] ?? element.getBoundingClientRect();
}

/** From the inside out, also where a page keeps what scrolls in its shadow. */
function* getScrollersAround(element: Element): Generator<Element> {
  let current: Element | null = element;
  while (current) {
    if (current.scrollHeight > current.clientHeight && /auto|scroll/.test(getComputedStyle(current).overflowY))
      yield current;
    current =
      current.assignedSlot ?? current.parentElement ?? (current.getRootNode() as Partial<ShadowRoot>).host ?? null;
  }
}
