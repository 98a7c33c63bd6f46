/*
 * Puts one explanation on screen as a CDK overlay attached to its target, and turns the outputs of
 * the component inside into a single stream of results. The constructor does all the work of
 * showing it; after that the owner may point it at another element and has to remove it in the
 * end. The stream only reports what the user chose and leaves the overlay open.
 */
import {
  FlexibleConnectedPositionStrategy,
  OverlayRef,
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
} from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { ComponentRef, Injector } from '@angular/core';
import { outputToObservable } from '@angular/core/rxjs-interop';
import { Observable, map, merge } from 'rxjs';
import { TutorialExplanation } from '../contextual-tutorial';
import { ExplanationOverlayResult } from './explanation-overlay-result';
import { ExplanationOverlayComponent } from './explanation-overlay.component';
import { MAX_BUBBLE_WIDTH, WINDOW_MARGIN, getPlacement } from './explanation-placement';
import { EXPLANATION_PANE } from './explanation-target';

/** The bubble of one step on screen. */
export class ExplanationBubble {
  readonly result$: Observable<ExplanationOverlayResult>;
  private readonly positionStrategy: FlexibleConnectedPositionStrategy;
  private readonly overlay: OverlayRef;
  private readonly component: ComponentRef<ExplanationOverlayComponent>;

  constructor(
    injector: Injector,
    public target: HTMLElement,
    private readonly explanation: TutorialExplanation,
    step: { readonly index: number; readonly steps: number },
  ) {
    // getPlacement has already chosen the one position, so there is no second one to fall back on,
    // and the bubble isn't squeezed to fit.
    this.positionStrategy = createFlexibleConnectedPositionStrategy(injector, target)
      .withFlexibleDimensions(false)
      .withPositions([getPlacement(target, explanation.position)]);
    // At most 415px wide; in a window of 400px the second term wins and gives 368px.
    this.overlay = createOverlayRef(injector, {
      positionStrategy: this.positionStrategy,
      width: `min(${MAX_BUBBLE_WIDTH}px, 100vw - ${2 * WINDOW_MARGIN}px)`,
      panelClass: EXPLANATION_PANE,
    });
    this.component = this.overlay.attach(new ComponentPortal(ExplanationOverlayComponent));
    const { icon, titleTranslationKey, contentTranslationKey, position } = explanation;
    const inputs = {
      explanationTarget: target,
      icon,
      titleTranslationKey,
      contentTranslationKey,
      position,
      ...describe(step),
    };
    for (const [name, value] of Object.entries(inputs)) this.component.setInput(name, value);

    const { next, back, closed } = this.component.instance;
    this.result$ = merge(
      outputToObservable(next).pipe(map(() => ExplanationOverlayResult.NEXT)),
      outputToObservable(back).pipe(map(() => ExplanationOverlayResult.BACK)),
      outputToObservable(closed).pipe(map(() => ExplanationOverlayResult.CLOSE)),
    );
  }

  /** The page can have moved it, or built it anew. */
  pointAt(target: HTMLElement): void {
    this.target = target;
    // The side and the shift depend on where the target is now, so they are worked out again even
    // for the same element. The strategy applies them only with the updatePosition that follows.
    this.positionStrategy.setOrigin(target).withPositions([getPlacement(target, this.explanation.position)]);
    this.overlay.updatePosition();
    this.component.setInput('explanationTarget', target);
    // Setting the input to the same element changes no signal, so the component's effect would not
    // run; this call moves the pointer in that case too.
    this.component.instance.updatePointerPosition();
  }

  remove(): void {
    this.overlay.dispose();
  }
}

/**
 * A single step gets nothing but an OK button. The second of three has index 1: Next, a back
 * button, and 2 as the current step.
 */
function describe({ index, steps }: { readonly index: number; readonly steps: number }) {
  if (steps === 1) return { continueButtonTranslationKey: 'GLOBAL.OK' };
  return {
    continueButtonTranslationKey: index === steps - 1 ? 'GLOBAL.DONE' : 'GLOBAL.NEXT',
    hasCloseButton: true,
    hasBackButton: index > 0,
    currentStep: index + 1,
    steps,
  };
}
