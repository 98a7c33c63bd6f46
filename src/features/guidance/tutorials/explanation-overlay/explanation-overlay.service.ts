import { Injectable, Injector, inject } from '@angular/core';
import {
  Observable,
  Subject,
  catchError,
  concatMap,
  debounceTime,
  filter,
  finalize,
  firstValueFrom,
  fromEvent,
  ignoreElements,
  map,
  merge,
  of,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { fromEvents, fromResizeObserver } from '@/core/util/dom-streams';
import { isElementFullyVisible } from '@/core/util/element-geometry';
import { getScrollableParent } from '@/core/util/scrolling';
import { findTopOverlay } from '@/ui/overlays/overlay-back-button';
import { DEFAULT_HIGHLIGHT_CORNERS } from '../../public/highlight-info';
import { HighlightServiceBase } from '../../public/highlight.service';
import { ContextualTutorial, TutorialExplanation } from '../contextual-tutorial';
import { ContextualTutorialErrorService, TutorialCoveredError } from '../contextual-tutorial-error.service';
import { ExplanationBubble } from './explanation-bubble';
import { ExplanationOverlayResult } from './explanation-overlay-result';
import { waitForExplanationTarget } from './explanation-target';

export interface TutorialInteraction {
  readonly action: string;
  readonly category: string;
}

/** In px, around the target. */
const HIGHLIGHT_PADDING = 10;
/** In ms, until the page has come to rest. */
const RESIZE_REST = 300;
/** A page that has just opened still moves: so often, and every so many ms, the bubble is put right. */
const SETTLING = { looks: 5, interval: 500 };
const OVERLAY_EVENTS = ['Modal', 'Popover', 'Alert', 'ActionSheet'].map((overlay) => `ion${overlay}WillPresent`);

/** Shows the explanations of a tutorial one after the other, each beside what it explains. */
@Injectable({ providedIn: 'root' })
export class ExplanationOverlayService {
  private readonly contextualTutorialErrorService = inject(ContextualTutorialErrorService);
  private readonly highlightService = inject(HighlightServiceBase);
  private readonly injector = inject(Injector);

  readonly ready$ = this.highlightService.ready$;
  /** A tutorial, whenever one of its explanations appears. */
  readonly impression$ = new Subject<ContextualTutorial>();
  readonly interaction$ = new Subject<TutorialInteraction>();

  /** Resolves when the user has finished or closed the tutorial; rejects when it had to end early. */
  async show(tutorial: ContextualTutorial): Promise<void> {
    const explanations = await leaveOutSkipped(tutorial.explanations);
    const steps = explanations.length;
    try {
      for (let index = 0; index < steps;) {
        const result = await firstValueFrom(this.showStep(tutorial, explanations, index));
        const isFinished = result === ExplanationOverlayResult.NEXT && index === steps - 1;
        const action = isFinished ? (steps > 1 ? 'done' : 'ok') : result;
        this.interaction$.next({ action, category: tutorial.category });
        if (result === ExplanationOverlayResult.CLOSE) return;
        index += result === ExplanationOverlayResult.BACK ? -1 : 1;
      }
    } finally {
      this.highlightService.close();
    }
  }

  /** Ends with the first of what it emits, also while the target is still looked for. */
  private showStep(
    tutorial: ContextualTutorial,
    explanations: readonly TutorialExplanation[],
    index: number,
  ): Observable<ExplanationOverlayResult> {
    const explanation = explanations[index]!;
    const steps = explanations.length;
    this.highlightService.close();
    const interruption$ = merge(
      this.contextualTutorialErrorService.onUnexpectedRouteChange(tutorial),
      fromEvents(document, OVERLAY_EVENTS).pipe(map(() => new TutorialCoveredError(tutorial.id))),
    ).pipe(
      map((error) => {
        throw error;
      }),
    );
    const explanation$ = waitForExplanationTarget(explanation.element).pipe(
      // It will come when nothing is open
      catchError((error: unknown) => {
        throw findTopOverlay() ? new TutorialCoveredError(tutorial.id) : error;
      }),
      switchMap((target) => {
        const bubble = new ExplanationBubble(this.injector, target, explanation, { index, steps });
        this.impression$.next(tutorial);
        return merge(
          bubble.result$,
          this.highlight(bubble, { isClickable: index === steps - 1 }),
          this.follow(bubble, explanation),
        ).pipe(finalize(() => bubble.remove()));
      }),
    );
    return merge(interruption$, explanation$);
  }

  /** Emits when the user taps the target, just before it hears of that itself: the bubble must not lie over what opens. */
  private highlight(
    bubble: ExplanationBubble,
    { isClickable }: { readonly isClickable: boolean },
  ): Observable<ExplanationOverlayResult> {
    return new Observable((subscriber) => {
      const onClick = () => {
        subscriber.next(ExplanationOverlayResult.CTA);
        bubble.target.click();
      };
      this.highlightService.showHighlights([
        {
          elementInfo: {
            get element() {
              return bubble.target;
            },
          },
          roundedCorners: DEFAULT_HIGHLIGHT_CORNERS,
          padding: HIGHLIGHT_PADDING,
          onClick: isClickable ? onClick : undefined,
        },
      ]);
    });
  }

  /** Keeps the bubble at its target; emits when that is scrolled out of sight. */
  private follow(bubble: ExplanationBubble, { element }: TutorialExplanation): Observable<ExplanationOverlayResult> {
    const container = getScrollableParent(bubble.target)!;
    const isInSight = () => isElementFullyVisible(bubble.target, container);
    const findAgain = (patience?: Parameters<typeof waitForExplanationTarget>[1]) =>
      waitForExplanationTarget(element, patience).pipe(
        tap((target) => bubble.pointAt(target)),
        ignoreElements(),
      );
    const scrolledBy$ = of(ExplanationOverlayResult.SCROLLED_BY);
    return merge(
      timer(SETTLING.interval, SETTLING.interval).pipe(
        take(SETTLING.looks),
        concatMap(() => findAgain({ count: 1, delay: 0 })),
      ),
      fromResizeObserver(document.body).pipe(
        debounceTime(RESIZE_REST),
        switchMap(() => (isInSight() ? findAgain() : scrolledBy$)),
      ),
      fromEvent(container, 'scroll').pipe(
        tap(() => bubble.pointAt(bubble.target)),
        filter(() => !isInSight()),
        switchMap(() => scrolledBy$),
      ),
    );
  }
}

async function leaveOutSkipped(explanations: readonly TutorialExplanation[]): Promise<TutorialExplanation[]> {
  const wanted: TutorialExplanation[] = [];
  for (const explanation of explanations) if (!(await explanation.skipWhen?.())) wanted.push(explanation);
  return wanted;
}
