import { Directive, ElementRef, effect, inject, input } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { sanitizeHtml } from './sanitize-html';

/** Shows what was written in the editor, as the editor shows it. Add `appLatexRenderer` where it may hold formulas. */
@Directive({ selector: '[appRichTextView]', host: { class: 'rich-text-view' } })
export class RichTextViewDirective {
  readonly html = input<string | null | undefined>('', { alias: 'appRichTextView' });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const translationService = inject(TranslationService);
    effect(() => {
      host.innerHTML = sanitizeHtml(this.html() ?? '');
      // Their signs stand where the text begins
      for (const list of host.querySelectorAll<HTMLElement>('ul, ol')) list.dir ||= 'auto';
      // Without a name screen readers read the address of a picture
      for (const picture of host.querySelectorAll('img:not([alt])'))
        picture.setAttribute('alt', translationService.get('GLOBAL.IMAGE'));
    });
  }
}
