import type { ElementRef } from '@angular/core';

/** Names an element in one of three ways. */
export interface HighlightElementInfo {
  readonly elementId?: string;
  readonly elementRef?: ElementRef<HTMLElement>;
  readonly element?: HTMLElement;
}

export function isElementHorizontallyInside(element: Element, container: Element): boolean {
  const [inner, outer] = [element.getBoundingClientRect(), container.getBoundingClientRect()];
  return inner.left >= outer.left && inner.right <= outer.right;
}

export function isElementVerticallyInside(element: Element, container: Element): boolean {
  const [inner, outer] = [element.getBoundingClientRect(), container.getBoundingClientRect()];
  return inner.top >= outer.top && inner.bottom <= outer.bottom;
}

export function isElementFullyVisible(element: Element, container: Element): boolean {
  return isElementHorizontallyInside(element, container) && isElementVerticallyInside(element, container);
}

/** True also for an element of which only a part can be seen. */
export function isElementVisibleWithin(element: Element, container: Element): boolean {
  const [inner, outer] = [element.getBoundingClientRect(), container.getBoundingClientRect()];
  return inner.bottom > outer.top && inner.top < outer.bottom && inner.right > outer.left && inner.left < outer.right;
}

/** How far, in px, the container has to scroll down (up when negative) for the element to lie between the offsets. */
export function getScrollDeltaIntoView(element: Element, container: Element, topOffset = 0, bottomOffset = 0): number {
  const [inner, outer] = [element.getBoundingClientRect(), container.getBoundingClientRect()];
  const toTop = inner.top - (outer.top + topOffset);
  const toBottom = inner.bottom - (outer.bottom - bottomOffset);
  if (toTop > 0 && toBottom < 0) return 0;
  return Math.abs(toTop) < Math.abs(toBottom) ? toTop : toBottom;
}

export function haveBoundingClientRect(...items: readonly (Partial<Element> | null | undefined)[]): boolean {
  return items.every((item) => !!item?.getBoundingClientRect?.());
}

/** Pages that were left stay in the document, hidden: of several matching elements it takes one that can be seen. */
export function findShownElement(selector: string): HTMLElement | undefined {
  const elements = [...document.querySelectorAll<HTMLElement>(selector)];
  return elements.find(({ clientHeight }) => clientHeight > 0) ?? elements[0];
}

export function resolveHighlightElement({
  elementId,
  elementRef,
  element,
}: HighlightElementInfo): HTMLElement | undefined {
  return elementId ? findShownElement(`#${elementId}`) : (elementRef?.nativeElement ?? element);
}

export function isPointerEventInsideElement(element: Element, { pageX, pageY }: MouseEvent): boolean {
  const { left, top, width, height } = element.getBoundingClientRect();
  return pageX >= left && pageX <= left + width && pageY >= top && pageY <= top + height;
}
