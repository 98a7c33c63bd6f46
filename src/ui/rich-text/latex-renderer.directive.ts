import { DestroyRef, Directive, ElementRef, NgZone, effect, inject, input } from '@angular/core';
import { ownFrame } from '@/core/util/own-frame';
import { LatexRendererService } from './latex-renderer.service';
import { sanitizeHtml } from './sanitize-html';

/**
 * Shows HTML with its formulas. Without `contentWithLatex` it typesets what the template writes into the host; text
 * that changes later belongs into `contentWithLatex`, since the formulas take the place of the template's text.
 *
 * Formulas are typeset shortly before they come into sight: those of a long list would keep the user waiting.
 */
@Directive({ selector: '[appLatexRenderer]' })
export class LatexRendererDirective {
  readonly contentWithLatex = input<string | null>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const latexRendererService = inject(LatexRendererService);
    const destroyRef = inject(DestroyRef);
    inject(NgZone).runOutsideAngular(() => {
      let isInSight = false;
      const renderInSight = () => {
        if (isInSight) latexRendererService.renderLatex([host]);
        else latexRendererService.forget(host);
      };
      const sight = new IntersectionObserver(
        (entries) => {
          const { isIntersecting, boundingClientRect, rootBounds } = entries.at(-1)!;
          isInSight = isIntersecting;
          const isOnScreen = boundingClientRect.bottom > 0 && boundingClientRect.top < (rootBounds?.height ?? Infinity);
          // What only comes near can wait, but nobody shall read the source of a formula
          if (isOnScreen) renderInSight();
          else void ownFrame().then(renderInSight);
        },
        { scrollMargin: '50%' },
      );
      const changes = new MutationObserver(() => {
        if (!latexRendererService.renderFromMemory(host)) renderInSight();
      });
      sight.observe(host);
      changes.observe(host, { childList: true });
      destroyRef.onDestroy(() => {
        latexRendererService.forget(host);
        sight.disconnect();
        changes.disconnect();
      });
    });

    let isFilledHere = false;
    effect(() => {
      const html = this.contentWithLatex();
      isFilledHere ||= typeof html === 'string';
      // A text that is gone must not stay beside those of the next card
      if (isFilledHere) host.innerHTML = sanitizeHtml(html ?? '');
    });
  }
}
