/*
 * Turns the highlighted elements into one SVG path, measuring them afresh at each call. Every
 * element becomes a closed rectangle, widened by a margin and rounded at the corners that ask for
 * it. Without highlights the path is empty.
 */
import { resolveHighlightElement } from '@/core/util/element-geometry';
import { HighlightCorners, HighlightInfo } from '../../public/highlight-info';

const DEFAULT_PADDING = 20;
/** On every side of a plain hole, in px. */
const PLAIN_HOLE_MARGIN = 5;
const SQUARE: HighlightCorners = {
  topLeft: false,
  topRight: false,
  bottomRight: false,
  bottomLeft: false,
  radius: 0,
};

/** The outline of all holes as an SVG path, measured from the canvas: a banner above the app moves that too. */
export function findHoles(highlights: readonly HighlightInfo[], canvas: Element): string {
  const offset = canvas.getBoundingClientRect();
  let path = '';
  for (const { elementInfo, roundedCorners, padding = DEFAULT_PADDING } of highlights) {
    const rect = resolveHighlightElement(elementInfo)?.getBoundingClientRect();
    if (!rect) break;
    if (!rect.width || !rect.height) continue;
    // With corners, the padding is shared between both sides: 20 adds 10 on each, so an element of
    // 100 by 40 gets a hole of 120 by 60.
    const margin = roundedCorners ? padding / 2 : PLAIN_HOLE_MARGIN;
    const hole = {
      x: rect.left - offset.left - margin,
      y: rect.top - offset.top - margin,
      width: rect.width + 2 * margin,
      height: rect.height + 2 * margin,
    };
    path += roundedPath(hole, roundedCorners ?? SQUARE);
  }
  return path;
}

type Rect = Pick<DOMRectReadOnly, 'x' | 'y' | 'width' | 'height'>;

/**
 * Runs clockwise from the top left, and Z draws the left side. As all holes turn the same way,
 * overlapping ones stay open under the canvas's default fill rule.
 */
function roundedPath({ x, y, width, height }: Rect, corners: HighlightCorners): string {
  const { radius } = corners;
  const [right, bottom] = [x + width, y + height];
  const arc = (toX: number, toY: number) => `A${radius} ${radius} 0 0 1 ${toX} ${toY}`;
  return [
    corners.topLeft ? `M${x} ${y + radius}${arc(x + radius, y)}` : `M${x} ${y}`,
    corners.topRight ? `L${right - radius} ${y}${arc(right, y + radius)}` : `L${right} ${y}`,
    corners.bottomRight ? `L${right} ${bottom - radius}${arc(right - radius, bottom)}` : `L${right} ${bottom}`,
    corners.bottomLeft ? `L${x + radius} ${bottom}${arc(x, bottom - radius)}` : `L${x} ${bottom}`,
    'Z',
  ].join('');
}
