/*
 * Erases whole annotations under a pressed pointer. Each press or move on a page runs through that
 * page's annotations: a test against the frame comes first, then the distance to the lines for
 * those that have any, and whatever is hit is deleted by its id. Positions, frames and the reach
 * are all in the page's coordinates.
 */
import { PdfAnnotationObject, PdfAnnotationSubtype, Position } from '@embedpdf/models';
import { AnnotationScope, HandlerContext, HandlerFactory } from '@embedpdf/plugin-annotation';

/** How far beside a line a finger still meets it, in points. */
const REACH = 8;

/**
 * Projects the point on the line and clamps the place to 0 to 1, so that beyond an end the
 * distance to that end counts. From (0, 0) to (10, 0), the point (13, 4) has place 1.3, clamped to
 * 1, and distance 5. A line without length keeps place 0, which avoids dividing by zero.
 */
function distanceToLine(point: Position, start: Position, end: Position): number {
  const [width, height] = [end.x - start.x, end.y - start.y];
  const square = width ** 2 + height ** 2;
  const place = square && ((point.x - start.x) * width + (point.y - start.y) * height) / square;
  const nearest = Math.max(0, Math.min(1, place));
  return Math.hypot(point.x - start.x - nearest * width, point.y - start.y - nearest * height);
}

/** The lines of what can be touched only there; others can be touched all over. */
function linesOf(annotation: PdfAnnotationObject): readonly (readonly Position[])[] | undefined {
  switch (annotation.type) {
    case PdfAnnotationSubtype.INK:
      return annotation.inkList.map(({ points }) => points);
    case PdfAnnotationSubtype.LINE:
      return [[annotation.linePoints.start, annotation.linePoints.end]];
    case PdfAnnotationSubtype.SQUARE:
    case PdfAnnotationSubtype.CIRCLE: {
      // A filled shape can be touched inside as well; without a fill, just its border counts.
      if (annotation.color !== 'transparent') return undefined;
      const { origin, size } = annotation.rect;
      const [right, bottom] = [origin.x + size.width, origin.y + size.height];
      // The first corner is repeated to close the outline.
      return [[origin, { x: right, y: origin.y }, { x: right, y: bottom }, { x: origin.x, y: bottom }, origin]];
    }
    default:
      return undefined;
  }
}

function isTouched(annotation: PdfAnnotationObject, point: Position): boolean {
  const { origin, size } = annotation.rect;
  const isNear = (place: number, start: number, length: number) =>
    place > start - REACH && place < start + length + REACH;
  // Cheap test that spares the walk along every stroke; for annotations without lines it is the
  // whole test.
  if (!isNear(point.x, origin.x, size.width) || !isNear(point.y, origin.y, size.height)) return false;
  const lines = linesOf(annotation);
  // Thick lines reach further from their middle: a width of 6 gives 8 + 3 = 11.
  const reach = REACH + ('strokeWidth' in annotation ? (annotation.strokeWidth ?? 0) / 2 : 0);
  // The last point is paired with itself, so that a stroke of a single point, a dot, can be erased
  // too.
  return (
    !lines ||
    lines.some((line) => line.some((start, index) => distanceToLine(point, start, line[index + 1] ?? start) < reach))
  );
}

/** Deletes every annotation that it touches. */
export class EraserTool implements HandlerFactory<PdfAnnotationObject> {
  readonly annotationType = PdfAnnotationSubtype.UNKNOWN;

  constructor(private readonly getAnnotations: () => AnnotationScope) {}

  create({ pageIndex }: HandlerContext<PdfAnnotationObject>) {
    let isDown = false;
    const erase = (point: Position) => {
      // Moves also arrive while nothing is pressed, as from a hovering mouse.
      if (!isDown) return;
      const annotations = this.getAnnotations();
      for (const { object } of annotations.getAnnotations({ pageIndex })) {
        if (isTouched(object, point)) annotations.deleteAnnotation(pageIndex, object.id);
      }
    };
    const stop = () => {
      isDown = false;
    };
    return {
      onPointerDown: (point: Position, event: { setPointerCapture?(): void }) => {
        isDown = true;
        // Keeps the moves coming when the pointer leaves the page's element before it is lifted.
        event.setPointerCapture?.();
        erase(point);
      },
      onPointerMove: erase,
      onPointerUp: stop,
      onPointerCancel: stop,
    };
  }
}
