/** Equal positions in a row after which a scroll has come to rest. */
const SETTLED_FRAMES = 5;

/** The next element around a node on screen; pages scroll inside the shadow root of their content. */
function parentOnScreen(node: Node): Node | null {
  if (node instanceof Element && node.assignedSlot) return node.assignedSlot;
  return node instanceof ShadowRoot ? node.host : node.parentNode;
}

/** The nearest element that can scroll, beginning with the node itself; the body when there is none. */
export function getScrollableParent(node: Node | null | undefined): Element | null {
  if (!node) return null;
  for (let next: Node | null = node; next; next = parentOnScreen(next)) {
    if (!(next instanceof Element)) continue;
    const { overflowY } = getComputedStyle(next);
    if (!['visible', 'hidden', 'clip'].includes(overflowY) && next.scrollHeight >= next.clientHeight) return next;
  }
  return document.body;
}

/** Resolves when the scrolling has come to rest. */
export async function smoothScrollIntoView(element: Element, options?: ScrollIntoViewOptions): Promise<void> {
  if (!(element instanceof Element)) throw new TypeError('Argument 1 must be an Element');
  const wantsMotion = !matchMedia('(prefers-reduced-motion: reduce)').matches;
  element.scrollIntoView({ behavior: wantsMotion ? 'smooth' : 'auto', ...options });
  let lastTop: number | undefined;
  for (let frames = 0; frames < SETTLED_FRAMES;) {
    await new Promise(requestAnimationFrame);
    const { top } = element.getBoundingClientRect();
    frames = top === lastTop ? frames + 1 : 1;
    lastTop = top;
  }
}
