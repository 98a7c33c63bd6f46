/*
 * Renders a string of HTML through directives on a single div; the style rule needs ::ng-deep
 * because elements inserted as HTML do not carry the attribute by which Angular scopes a
 * component's styles.
 */
import { Component, input } from '@angular/core';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { RichTextViewDirective } from '@/ui/rich-text/rich-text-view.directive';
import { ImagePopoverTriggerDirective } from '@/ui/widgets/image-popover/image-popover-trigger.directive';

/** One text of an exercise with its formulas and pictures. */
@Component({
  selector: 'app-exercise-text',
  imports: [ImagePopoverTriggerDirective, LatexRendererDirective, RichTextViewDirective],
  template: '<div appImagePopoverTrigger appLatexRenderer [appRichTextView]="html()"></div>',
  styles: `
    :host {
      display: block;
    }
    /* Remarks of the authors to each other */
    :host ::ng-deep .creator-comment {
      display: none;
    }
  `,
})
export class ExerciseTextComponent {
  /**
   * May be left out, in which case the directive receives undefined.
   */
  readonly html = input<string>();
}
