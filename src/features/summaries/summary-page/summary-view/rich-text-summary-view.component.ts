/*
 * Shows one piece of HTML in a single div on which three directives work together: one is given
 * the text, while those for formulas and for the image popover need only sit there.
 */
import { Component, input } from '@angular/core';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { RichTextViewDirective } from '@/ui/rich-text/rich-text-view.directive';
import { ImagePopoverTriggerDirective } from '@/ui/widgets/image-popover/image-popover-trigger.directive';

/** One part of a note, to be read. */
@Component({
  selector: 'app-rich-text-summary-view',
  imports: [ImagePopoverTriggerDirective, LatexRendererDirective, RichTextViewDirective],
  template: '<div appImagePopoverTrigger appLatexRenderer [appRichTextView]="html()"></div>',
})
export class SummaryRichTextViewComponent {
  readonly html = input.required<string>();
}
