/*
 * Chooses the side of the target for a bubble and the CDK position that goes with it, from the
 * room the window has at that moment.
 */
import { ConnectedPosition } from '@angular/cdk/overlay';
import { ExplanationPosition } from '../contextual-tutorial';

/** In px. */
export const MAX_BUBBLE_WIDTH = 415;
/** In px, from the bubble to the sides of the window. */
export const WINDOW_MARGIN = 16;

/** The side with more room, above or below. */
export function findSide(target: Element): ExplanationPosition {
  const { top, bottom } = target.getBoundingClientRect();
  return top > innerHeight - bottom ? 'top' : 'bottom';
}

export function getPlacement(target: Element, position?: ExplanationPosition): ConnectedPosition {
  const side = position ?? findSide(target);
  if (side === 'left') return { originX: 'start', originY: 'center', overlayX: 'end', overlayY: 'center' };
  if (side === 'right') return { originX: 'end', originY: 'center', overlayX: 'start', overlayY: 'center' };
  const { left, right } = target.getBoundingClientRect();
  // Only a side that was asked for can center the bubble, and only on a target at least as wide as
  // the widest bubble.
  const isCentered = position && target.clientWidth >= MAX_BUBBLE_WIDTH;
  const edge = isCentered ? 'center' : left > innerWidth - right ? 'end' : 'start';
  const width = Math.min(MAX_BUBBLE_WIDTH, innerWidth - 2 * WINDOW_MARGIN);
  const bubbleLeft = { start: left, center: (left + right - width) / 2, end: right - width }[edge];
  // Keeps the bubble within the margins. In a window of 400 with a target from 300 to 390, the
  // edge is 'end', the width 368 and the left side 22; the limit is 16, so it shifts by -6.
  const offsetX = Math.max(WINDOW_MARGIN, Math.min(bubbleLeft, innerWidth - WINDOW_MARGIN - width)) - bubbleLeft;
  return side === 'top'
    ? { originX: edge, originY: 'top', overlayX: edge, overlayY: 'bottom', offsetX }
    : { originX: edge, originY: 'bottom', overlayX: edge, overlayY: 'top', offsetX };
}
