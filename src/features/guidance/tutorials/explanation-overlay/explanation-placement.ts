import { ConnectedPosition } from '@angular/cdk/overlay';
import { ExplanationPosition } from '../contextual-tutorial';

/** In px. */
export const MAX_BUBBLE_WIDTH = 415;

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
  const isCentered = position && target.clientWidth >= MAX_BUBBLE_WIDTH;
  const edge = isCentered ? 'center' : left > innerWidth - right ? 'end' : 'start';
  return side === 'top'
    ? { originX: edge, originY: 'top', overlayX: edge, overlayY: 'bottom' }
    : { originX: edge, originY: 'bottom', overlayX: edge, overlayY: 'top' };
}
