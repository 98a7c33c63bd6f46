/*
 * Renders the text of a flashcard entry in a single element that the rich text and LaTeX
 * directives share. The flags merely switch CSS classes. View encapsulation is off so that the
 * stylesheet also reaches markup inserted at runtime, which would lack Angular's scoping
 * attributes.
 */
import { Component, ViewEncapsulation, booleanAttribute, input } from '@angular/core';
import { FlashcardEntry } from '@/models/flashcard';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { RichTextViewDirective } from '@/ui/rich-text/rich-text-view.directive';

/** A question or an answer, as large as the text around it. */
@Component({
  selector: 'app-flashcard-entry-view',
  imports: [LatexRendererDirective, RichTextViewDirective],
  template: `
    <div
      class="flashcard-text"
      appLatexRenderer
      [appRichTextView]="flashcardEntry()?.text"
      [class.bold]="bold()"
      [class.text-only]="textOnly()"
    ></div>
  `,
  styleUrl: './flashcard-text.css',
  encapsulation: ViewEncapsulation.None,
})
export class FlashcardEntryViewComponent {
  /**
   * Optional: without an entry the rich text directive gets undefined.
   */
  readonly flashcardEntry = input<FlashcardEntry>();
  /** Leaves the pictures out. */
  readonly textOnly = input(false, { transform: booleanAttribute });
  readonly bold = input(false, { transform: booleanAttribute });
}
