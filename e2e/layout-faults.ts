/** Names what nobody could read or tap on the page as it stands. For the page itself: `page.evaluate(findLayoutFaults)`. */
export async function findLayoutFaults(): Promise<string[]> {
  // What counts its columns by itself does so after a frame
  for (let i = 0; i < 3; i++) await new Promise(requestAnimationFrame);

  // A finger needs 44 px, of which a neighbour may take some
  const smallestTarget = 40;
  const targets = 'button, a[href], input:not([type=file]), textarea, [role=button], [role=tab], [role=option]';
  const faults = new Set<string>();

  const parentOf = ({ assignedSlot, parentElement, parentNode }: Element) =>
    assignedSlot ?? parentElement ?? (parentNode as ShadowRoot | null)?.host;
  const isWithin = (element: Element | null | undefined, outer: Element) => {
    while (element && element !== outer) element = parentOf(element);
    return !!element;
  };
  const nameOf = (element: Element) => {
    const text = element.getAttribute('aria-label') ?? element.textContent ?? '';
    return `${element.localName} "${text.trim().slice(0, 40)}"`;
  };
  /** Whether it can be scrolled sideways, or ends in an ellipsis. */
  const mayEndEarly = (element: Element) => {
    for (
      let outer: Element | undefined = element;
      outer && outer.localName !== 'ion-content';
      outer = parentOf(outer)
    ) {
      const { overflowX, overflowY, textOverflow } = getComputedStyle(outer);
      if (textOverflow === 'ellipsis' || outer.localName === 'ion-title') return true;
      if (/auto|scroll/.test(overflowX) && !/auto|scroll/.test(overflowY)) return true;
    }
    return false;
  };

  const checkText = (element: Element) => {
    const text = [...element.childNodes].find((node) => node.nodeType === Node.TEXT_NODE && node.textContent?.trim());
    if (!text) return;
    const range = document.createRange();
    range.selectNodeContents(text);
    const { left, right } = range.getBoundingClientRect();
    if ((left < -1 || right > innerWidth + 1) && !mayEndEarly(element)) faults.add(`cut off: ${nameOf(element)}`);
  };

  const checkTarget = (element: Element) => {
    // The name of a card stands for the whole of it
    const target = element.closest('.clickable, ui-info-card') ?? element;
    element.scrollIntoView({ behavior: 'instant', block: 'center', inline: 'center' });
    const { left, top, width, height } = element.getBoundingClientRect();
    const [x, y] = [left + width / 2, top + height / 2];
    const reaches = (dx: number, dy: number) => isWithin(document.elementFromPoint(x + dx, y + dy), target);
    if (!reaches(0, 0)) return void faults.add(`covered: ${nameOf(element)}`);
    const sizeAlong = (dx: number, dy: number) => {
      let size = 1;
      for (const side of [1, -1]) for (let i = 1; i <= 22 && reaches(i * side * dx, i * side * dy); i++) size++;
      return size;
    };
    const [reachX, reachY] = [sizeAlong(1, 0), sizeAlong(0, 1)];
    if (Math.min(reachX, reachY) < smallestTarget) faults.add(`${reachX} x ${reachY} px: ${nameOf(element)}`);
  };

  for (const element of document.querySelectorAll('ion-app *')) {
    if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
    if (element.closest('.ion-page-hidden, [inert], .visually-hidden, mjx-container')) continue;
    checkText(element);
    if (element.matches(targets)) checkTarget(element);
  }
  return [...faults];
}
