import { Component, ViewEncapsulation, booleanAttribute, input } from '@angular/core';
import { FlashcardEntry } from '@/models/flashcard';
import { AutoScaleHtmlDirective } from '@/ui/rich-text/auto-scale-html.directive';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { RichTextViewDirective } from '@/ui/rich-text/rich-text-view.directive';

/** A question or an answer in the middle of its card, larger when it is short. */
@Component({
  selector: 'app-scalable-flashcard-entry-view',
  imports: [AutoScaleHtmlDirective, LatexRendererDirective, RichTextViewDirective],
  template: `
    <div
      class="flashcard-text"
      appLatexRenderer
      [appAutoScaleHtml]="isMcCard() ? null : flashcardEntry()?.text"
      [appRichTextView]="flashcardEntry()?.text"
    ></div>
  `,
  styleUrls: ['./flashcard-text.css', './scalable-flashcard-entry-view.component.css'],
  encapsulation: ViewEncapsulation.None,
  host: { '[class.is-mc-card]': 'isMcCard()' },
})
export class ScalableFlashcardEntryViewComponent {
  readonly flashcardEntry = input<FlashcardEntry>();
  /** Above options it takes no more room than it needs. */
  readonly isMcCard = input(false, { transform: booleanAttribute });
}
