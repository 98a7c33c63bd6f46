/*
 * Draws ink with the pen and stores each stroke when the pen is lifted. While it is down, points
 * are collected, smoothed and shown as a preview; lifting it either adds the stroke to the
 * annotation drawn just before or creates a new one. The state of the stroke in progress belongs
 * to the handler that create returns, whereas the memory of the last annotation belongs to the
 * tool and outlives the handlers.
 */
import {
  PdfAnnotationObject,
  PdfAnnotationSubtype,
  PdfInkAnnoObject,
  PdfInkListObject,
  Position,
  Rect,
} from '@embedpdf/models';
import { AnnotationScope, HandlerContext, HandlerFactory } from '@embedpdf/plugin-annotation';

/** Letters of a word belong together: what follows this quickly joins the annotation before, in milliseconds. */
const JOINS_WITHIN = 800;

type InkStyle = Pick<PdfInkAnnoObject, 'strokeColor' | 'strokeWidth' | 'opacity'>;

/**
 * Ink of another colour, width or opacity must not join, since an annotation has one style for all
 * its strokes.
 */
const hasStyle = (ink: InkStyle, { strokeColor, strokeWidth, opacity }: InkStyle) =>
  ink.strokeColor === strokeColor && ink.strokeWidth === strokeWidth && ink.opacity === opacity;

/**
 * The box around all points, wider by half the stroke on each side so that the ink is not cut off.
 * Points (10, 10) and (20, 30) with width 4 give the origin (8, 8) and the size 14 by 24. It needs
 * at least one point; without any, the infinities would remain.
 */
function frameOf(strokes: readonly PdfInkListObject[], strokeWidth: number): Rect {
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const { points } of strokes) {
    for (const { x, y } of points) {
      left = Math.min(left, x);
      top = Math.min(top, y);
      right = Math.max(right, x);
      bottom = Math.max(bottom, y);
    }
  }
  const origin = { x: left - strokeWidth / 2, y: top - strokeWidth / 2 };
  return { origin, size: { width: right - left + strokeWidth, height: bottom - top + strokeWidth } };
}

/** Points of a stroke lie this far apart at most; the pen tells of fewer the faster it moves. */
const STEP = 4;

/** Puts points between those that the pen told, on a curve through them, or a quick circle would have corners. */
export function smooth(points: readonly Position[]): Position[] {
  // Each point yields the curve from itself up to, but without, the next one, and the last yields
  // itself, so no point comes twice. At a distance of 10 there are ceil(10 / 4) = 3 steps, at t =
  // 0, 1/3 and 2/3. At the ends, where a neighbour is missing, the point itself stands in.
  return points.flatMap((point, index) => {
    const next = points[index + 1];
    if (!next) return [point];
    const before = points[index - 1] ?? point;
    const after = points[index + 2] ?? next;
    const steps = Math.max(1, Math.ceil(Math.hypot(next.x - point.x, next.y - point.y) / STEP));
    // After Catmull and Rom
    const place = (a: number, b: number, c: number, d: number, t: number) =>
      b + 0.5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    return Array.from({ length: steps }, (_, step) => ({
      x: place(before.x, point.x, next.x, after.x, step / steps),
      y: place(before.y, point.y, next.y, after.y, step / steps),
    }));
  });
}

/** Unlike the kit's own, keeps each stroke as soon as the pen is lifted. */
export class FreehandTool implements HandlerFactory<PdfAnnotationObject> {
  readonly annotationType = PdfAnnotationSubtype.INK;
  /**
   * The annotation that the next stroke may join, and when its latest stroke was lifted.
   */
  private last?: { readonly id: string; readonly end: number };

  constructor(private readonly getAnnotations: () => AnnotationScope) {}

  create({ pageIndex, pageSize, getTool, onPreview, onCommit }: HandlerContext<PdfAnnotationObject>) {
    // Undefined while no stroke is being drawn, which makes moves without a press do nothing.
    let stroke: PdfInkListObject | undefined;
    let style = { strokeColor: '#000000', strokeWidth: 1, opacity: 1 };

    const add = ({ x, y }: Position) => {
      if (!stroke) return;
      // Beyond the edge the stroke runs along it: an x of -5 is stored as 0.
      stroke.points.push({ x: Math.max(0, Math.min(x, pageSize.width)), y: Math.max(0, Math.min(y, pageSize.height)) });
      // The raw points are kept and smoothed afresh each time, because a new point also bends the
      // curve just before it.
      const inkList = [{ points: smooth(stroke.points) }];
      const rect = frameOf(inkList, style.strokeWidth);
      onPreview({ type: this.annotationType, bounds: rect, data: { ...style, rect, inkList } });
    };
    const stop = () => {
      stroke = undefined;
      onPreview(null);
    };
    return {
      onPointerDown: (position: Position, event: { setPointerCapture?(): void }) => {
        // A second finger wants to zoom
        if (stroke) return stop();
        // The style is read once per stroke, so preview and stored ink agree even if the tool's
        // defaults change meanwhile.
        const defaults = (getTool()?.defaults ?? {}) as Partial<PdfInkAnnoObject>;
        const { strokeColor = '#000000', strokeWidth = 1, opacity = 1 } = defaults;
        style = { strokeColor, strokeWidth, opacity };
        stroke = { points: [] };
        add(position);
        event.setPointerCapture?.();
      },
      onPointerMove: add,
      // Keeping has to come before stop, which discards the stroke.
      onPointerUp: () => {
        if (stroke) this.keep(stroke, style, pageIndex, onCommit);
        stop();
      },
      onPointerCancel: stop,
    };
  }

  private keep(
    stroke: PdfInkListObject,
    style: InkStyle,
    pageIndex: number,
    create: (annotation: PdfInkAnnoObject) => void,
  ): void {
    // Decides between joining and creating. The time is checked here, at the lift, so the limit
    // runs from lift to lift and includes the drawing of the new stroke: after a lift at 1000 ms,
    // one at 1700 joins, and the next has until 2500.
    const previous = this.findPrevious(style, pageIndex);
    // The dot on an i counts, a tap beside all words does not
    if (!previous && stroke.points.length < 2) return;
    const id = previous?.id ?? crypto.randomUUID();
    // Earlier strokes are smoothed already and are taken over as they are; the frame is then
    // computed over all of them.
    const inkList = [...(previous?.inkList ?? []), { points: smooth(stroke.points) }];
    const rect = frameOf(inkList, style.strokeWidth);
    // Joining changes just the geometry of the existing annotation; a new one goes through the
    // kit's commit callback.
    if (previous) this.getAnnotations().updateAnnotation(pageIndex, id, { inkList, rect });
    else create({ ...style, type: this.annotationType, id, pageIndex, inkList, rect, created: new Date() });
    this.last = { id, end: Date.now() };
  }

  private findPrevious(style: InkStyle, pageIndex: number): PdfInkAnnoObject | undefined {
    if (!this.last || Date.now() - this.last.end > JOINS_WITHIN) return undefined;
    const tracked = this.getAnnotations().getAnnotationById(this.last.id);
    const previous = tracked?.object;
    // The annotation may be gone by now or marked as deleted, for example by the eraser; adding to
    // it would lose the stroke.
    const isInk = previous?.type === PdfAnnotationSubtype.INK && tracked?.commitState !== 'deleted';
    return isInk && previous.pageIndex === pageIndex && hasStyle(previous, style) ? previous : undefined;
  }
}
