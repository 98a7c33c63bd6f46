/*
 * Lists headings as buttons in a bottom sheet, in the order given, with a class made from the tag
 * name, such as h2 for H2. Rows and the close button both go through close(), which dismisses the
 * modal around the component.
 */
import { Component, ElementRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { SummaryHeadline } from '../summary-elements';

/** The headings of a note. The sheet is dismissed with the index of the chosen one. */
@Component({
  selector: 'app-summary-outline',
  imports: [BottomSheetTemplateComponent, LatexRendererDirective, TranslatePipe],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="close()">
      <ng-container slot="header-title">{{ 'SUMMARY.SUMMARY_OUTLINE_CONTENT_TITLE' | translate }}</ng-container>
      <div slot="content" class="sheet-rows">
        @for (headline of headlines(); track $index) {
          <button
            class="list-row"
            type="button"
            data-cy="outline-row"
            [attr.aria-current]="$index === selectedIndex()"
            (click)="close($index)"
          >
            <span appLatexRenderer class="{{ headline.tagName.toLowerCase() }}">{{ headline.textContent }}</span>
            @if ($index === selectedIndex()) {
              <i class="app-icon-check" aria-hidden="true"></i>
            }
          </button>
        }
      </div>
    </app-bottom-sheet-template>
  `,
  styleUrl: './summary-outline.component.css',
})
export class SummaryOutlineComponent {
  readonly headlines = input.required<readonly SummaryHeadline[]>();
  /**
   * Counts from 0 like the rows. While it is undefined, no row is marked.
   */
  readonly selectedIndex = input<number>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * The close button passes no index, so the answer is undefined, whereas the first row answers
   * with 0. Whoever receives it has to compare with undefined and not test for truthiness. Outside
   * an ion-modal the call does nothing.
   */
  protected close(index?: number): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss(index);
  }
}
