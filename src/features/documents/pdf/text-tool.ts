import { PdfFreeTextAnnoObject } from '@embedpdf/models';
import { AnnotationCapability } from '@embedpdf/plugin-annotation';

/** As the kit sets them. */
const LINE_HEIGHT = 1.18;

function heightOf({ contents, fontSize, rect }: PdfFreeTextAnnoObject): number {
  const context = document.createElement('canvas').getContext('2d');
  if (!context) return 0;
  context.font = `${fontSize}px Helvetica, Arial, sans-serif`;
  let lines = 0;
  for (const paragraph of contents.split('\n')) {
    let width = Infinity;
    for (const word of paragraph.split(' ')) {
      const length = context.measureText(`${word} `).width;
      width += length;
      if (width <= rect.size.width) continue;
      // A word that is longer than the frame goes on in the next line
      lines += Math.max(1, Math.ceil(length / rect.size.width));
      width = length % rect.size.width;
    }
  }
  return lines * fontSize * LINE_HEIGHT;
}

/** The kit cuts off text that has no room in its frame: this makes the frame higher. */
export function letTextGrow(annotations: AnnotationCapability): void {
  const tool = annotations.getTool('freeText');
  if (!tool) return;
  annotations.addTool({
    ...tool,
    transform: (original, context) => {
      const changes = tool.transform?.(original, context) ?? context.changes;
      if (context.type !== 'property-update' || original.rotation) return changes;
      const changed = { ...original, ...changes } as PdfFreeTextAnnoObject;
      const height = Math.max(heightOf(changed), changed.rect.size.height);
      return { ...changes, rect: { ...changed.rect, size: { width: changed.rect.size.width, height } } };
    },
  });
}

/** The fields in which text on the pages is written. */
export class TextFields {
  /** Browsers write into nodes of their own, which the kit would leave beside its text. */
  private readonly kitNodes = new WeakMap<EventTarget, ChildNode | null>();

  constructor(
    private readonly frame: HTMLElement,
    onLeave: () => void,
  ) {
    frame.addEventListener('focusin', ({ target }) => {
      if (target instanceof HTMLElement && target.isContentEditable) this.kitNodes.set(target, target.firstChild);
    });
    frame.addEventListener('focusout', ({ target }) => {
      const node = target && this.kitNodes.get(target);
      if (node && target instanceof HTMLElement) target.replaceChildren(node);
    });
    const leaveByTap = (event: PointerEvent) => {
      const field = this.getActive();
      const { target } = event;
      if (!field || !(target instanceof Element) || field.contains(target) || target.closest('.pdf-menu')) return;
      // Or the tap would begin another text
      event.stopPropagation();
      onLeave();
    };
    frame.addEventListener('pointerdown', leaveByTap, { capture: true });
  }

  /** Text counts once its field has lost the focus. */
  finish(): void {
    this.getActive()?.blur();
  }

  private getActive(): HTMLElement | undefined {
    const { activeElement } = document;
    const isField = activeElement instanceof HTMLElement && activeElement.isContentEditable;
    return isField && this.frame.contains(activeElement) ? activeElement : undefined;
  }
}
