/*
 * Finds the element an explanation is about, scrolls it to the middle and makes sure that nothing
 * covers it. Each condition that isn't met throws its own error, and the whole attempt is then
 * repeated until the patience runs out; the last error reaches the subscriber.
 */
import { Observable, defer, retry } from 'rxjs';
import { findShownElement } from '@/core/util/element-geometry';
import { GlobalElementId } from '@/core/util/element-ids';
import { smoothScrollIntoView } from '@/core/util/scrolling';
import { TutorialExplanation } from '../contextual-tutorial';
import { ContextualTutorialError } from '../contextual-tutorial-error.service';

/** Class of the bubble's pane. */
export const EXPLANATION_PANE = 'explanation-overlay-pane';

export abstract class ExplanationTargetError extends ContextualTutorialError {
  constructor(element: TutorialExplanation['element'], fault: string) {
    super(`Explanation target with identifier "${element}" ${fault}`);
  }
}
export class ExplanationTargetNotFoundError extends ExplanationTargetError {
  constructor(element: TutorialExplanation['element']) {
    super(element, 'not found');
  }
}
export class ExplanationTargetNoHeightError extends ExplanationTargetError {
  constructor(element: TutorialExplanation['element']) {
    super(element, 'has clientHeight of 0');
  }
}
export class ExplanationTargetNotVisibleError extends ExplanationTargetError {
  constructor(element: TutorialExplanation['element']) {
    super(element, 'is not visible');
  }
}

interface Patience {
  /** How often it tries again. */
  readonly count?: number;
  /** In ms, before it does. */
  readonly delay?: number;
}

/** Brings the element into the middle of the screen; fails when it does not appear, or stays behind something else. */
export function waitForExplanationTarget(
  element: TutorialExplanation['element'],
  { count = 5, delay = 1000 }: Patience = {},
): Observable<HTMLElement> {
  // defer starts a new search for every attempt, so an element that was built anew in between is
  // found. By default there are six attempts, the first and five more, a second apart.
  return defer(() => showTarget(element)).pipe(retry({ count, delay }));
}

async function showTarget(element: TutorialExplanation['element']): Promise<HTMLElement> {
  const target = typeof element === 'string' ? findShownElement(`#${element}`) : element();
  if (!target) throw new ExplanationTargetNotFoundError(element);
  // An element without height has no area to point at, so it fails before anything scrolls.
  if (!target.clientHeight) throw new ExplanationTargetNoHeightError(element);
  await smoothScrollIntoView(target, { block: 'center' });
  // Must come after the scrolling, since elementsFromPoint finds nothing outside the window.
  if (!isOnTop(target)) throw new ExplanationTargetNotVisibleError(element);
  return target;
}

/** What the tutorial itself lays over it does not count. */
function isOnTop(target: HTMLElement): boolean {
  // Looks through the middle of the target from the top down, past the highlight canvas and the
  // bubble. The first other element has to be the target, something inside it or its direct
  // parent; a point outside the window gives an empty list and so false.
  const { left, top, width, height } = target.getBoundingClientRect();
  const element = document
    .elementsFromPoint(left + width / 2, top + height / 2)
    .find((other) => !other.closest(`#${GlobalElementId.HIGHLIGHT_LAYER_CANVAS}, .${EXPLANATION_PANE}`));
  return !!element && (element === target.parentElement || target.contains(element));
}
