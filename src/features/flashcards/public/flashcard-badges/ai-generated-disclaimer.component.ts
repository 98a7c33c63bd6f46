/*
 * Shows a badge and, on a tap, opens an explanation in a CDK overlay above an anchor. One call of
 * explain covers the whole life of the overlay: it is created, filled, shown, kept until the
 * backdrop is tapped, hidden and disposed. If the component is destroyed in between, a destroy
 * callback disposes the overlay instead.
 */
import { createFlexibleConnectedPositionStrategy, createOverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { Component, DestroyRef, ElementRef, Injector, TemplateRef, inject, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { BadgeComponent } from '@/ui/kit/badge/badge.component';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { TooltipComponent } from '@/ui/kit/tooltip/tooltip.component';

/** In px, so that the notch touches the anchor. */
const OFFSET = 5;

/** Marks what AI has written; a tap explains what that means. */
@Component({
  selector: 'app-ai-generated-disclaimer',
  imports: [BadgeComponent, PreventParentActivatedDirective, TranslatePipe],
  templateUrl: './ai-generated-disclaimer.component.html',
  styleUrl: './ai-generated-disclaimer.component.css',
})
export class AiGeneratedDisclaimerComponent {
  /** Above which the explanation shows; the mark itself without it. */
  readonly flexibleConnectedTo = input<ElementRef<HTMLElement> | HTMLElement>();

  /**
   * Required, so the template must contain a reference named explanation outside of any condition.
   */
  private readonly explanation = viewChild.required<TemplateRef<unknown>>('explanation');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);

  protected async explain(event: Event): Promise<void> {
    // Keeps the tap from also activating what the badge lies on, such as a card.
    event.stopPropagation();
    const anchor = this.flexibleConnectedTo() ?? this.host;
    // The transparent backdrop catches the next tap anywhere. The bottom of the tooltip sits at
    // the top of the anchor, moved down by the offset: with the anchor's top at 200 px, it ends at
    // 205 px.
    const overlay = createOverlayRef(this.injector, {
      hasBackdrop: true,
      backdropClass: 'cdk-overlay-transparent-backdrop',
      width: '80%',
      positionStrategy: createFlexibleConnectedPositionStrategy(this.injector, anchor).withPositions([
        { originX: 'center', originY: 'top', overlayX: 'center', overlayY: 'bottom', offsetY: OFFSET },
      ]),
    });
    // The overlay lives outside the component's own elements and would stay on the page without
    // this. The returned function takes the callback back.
    const stopWaiting = this.destroyRef.onDestroy(() => overlay.dispose());
    // Asked for before the tooltip is shown, so that a tap during the opening is not missed.
    const closed = firstValueOrNull(overlay.backdropClick());
    const tooltip = overlay.attach(new ComponentPortal(TooltipComponent));
    // The keys must match the input names of TooltipComponent; as setInput takes plain strings,
    // the compiler does not notice a renamed one.
    const inputs = {
      content: this.explanation(),
      variant: 'shortcut',
      notchPosition: 'top',
      backgroundColor: 'var(--clr-surface-accent)',
      textColor: 'var(--clr-text-inverse-stable)',
      borderRadius: 'var(--border-radius-md)',
    };
    for (const [name, value] of Object.entries(inputs)) tooltip.setInput(name, value);
    await tooltip.instance.show();
    // The inputs and the opening can change the tooltip's size, so the position is worked out
    // again.
    overlay.updatePosition();
    await closed;
    // Awaited before the disposal, which would cut the hiding short.
    await tooltip.instance.hide();
    // Otherwise each tap on the badge would leave one more callback behind until the component is
    // destroyed.
    stopWaiting();
    overlay.dispose();
  }
}
