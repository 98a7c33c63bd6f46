/*
 * Hands an HTML string to two directives on one element, one for its markup and one for its
 * formulas; the styles are unscoped, so they also reach elements inserted at runtime.
 */
import { Component, ViewEncapsulation, input } from '@angular/core';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { RichTextViewDirective } from '@/ui/rich-text/rich-text-view.directive';

/** Other people's text with its formulas. */
@Component({
  selector: 'app-html-view',
  imports: [LatexRendererDirective, RichTextViewDirective],
  template: '<div class="flashcard-text" appLatexRenderer [appRichTextView]="html()"></div>',
  styleUrl: '../flashcard-entry/flashcard-text.css',
  encapsulation: ViewEncapsulation.None,
})
export class HtmlViewComponent {
  readonly html = input('');
}
