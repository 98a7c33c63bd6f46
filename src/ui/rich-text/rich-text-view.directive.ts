import { Directive, ElementRef, effect, inject, input } from '@angular/core';
import { sanitizeHtml } from './sanitize-html';

/** Shows what was written in the editor, as the editor shows it. Add `appLatexRenderer` where it may hold formulas. */
@Directive({ selector: '[appRichTextView]', host: { class: 'rich-text-view' } })
export class RichTextViewDirective {
  readonly html = input<string | null | undefined>('', { alias: 'appRichTextView' });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => {
      host.innerHTML = sanitizeHtml(this.html() ?? '');
    });
  }
}
