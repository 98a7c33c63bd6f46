import { Component, input } from '@angular/core';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';

/** How a note looks in a list. Children with the attribute "summary-icons" or "summary-button" go to their places. */
@Component({
  selector: 'app-summary-presentation',
  imports: [LatexRendererDirective],
  template: `
    <img alt="" [src]="thumbnail()" />
    <div class="text">
      <h3 class="one-liner">{{ name() }}</h3>
      <!-- A template begins with its empty table, of which the first words say nothing -->
      @if (!templateType() && preview(); as text) {
        <!-- Anew for each text: formulas take its place -->
        @for (preview of [text]; track preview) {
          <p class="two-liner" appLatexRenderer>{{ preview }}</p>
        }
      }
    </div>
    <div class="icons"><ng-content select="[summary-icons]" /></div>
    <div class="button"><ng-content select="[summary-button]" /></div>
  `,
  styleUrl: './summary-presentation.component.css',
})
export class SummaryPresentationComponent {
  readonly name = input.required<string>();
  /** Address of a picture. */
  readonly thumbnail = input.required<string>();
  readonly preview = input<string>();
  /** The template that it was made from. */
  readonly templateType = input<string>();
}
