import { DestroyRef, Directive, ElementRef, NgZone, effect, inject, input } from '@angular/core';
import { LatexRendererService } from './latex-renderer.service';
import { sanitizeHtml } from './sanitize-html';

/**
 * Shows HTML with its formulas. Without `contentWithLatex` it typesets what the template writes into the host; text
 * that changes later belongs into `contentWithLatex`, since the formulas take the place of the template's text.
 */
@Directive({ selector: '[appLatexRenderer]' })
export class LatexRendererDirective {
  readonly contentWithLatex = input<string | null>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const latexRendererService = inject(LatexRendererService);
    const observer = inject(NgZone).runOutsideAngular(
      () => new MutationObserver(() => latexRendererService.renderLatex([host])),
    );
    observer.observe(host, { childList: true });
    inject(DestroyRef).onDestroy(() => observer.disconnect());

    let isFilledHere = false;
    effect(() => {
      const html = this.contentWithLatex();
      isFilledHere ||= typeof html === 'string';
      // A text that is gone must not stay beside those of the next card
      if (isFilledHere) host.innerHTML = sanitizeHtml(html ?? '');
    });
  }
}
