/*
 * Fills a bottom sheet with one piece of HTML: the hint at the current index, or the solution
 * where the hint list has nothing at that index. An empty hint list therefore turns the same sheet
 * into a solution view. Title and pagination follow from the number of hints alone, and paging
 * moves nothing but the index.
 */
import { Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PaginationComponent } from '@/ui/kit/pagination/pagination.component';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { ImagePopoverTriggerDirective } from '@/ui/widgets/image-popover/image-popover-trigger.directive';
import { HtmlViewComponent } from '../public/flashcard-view/html-view.component';

/** The hints of a card, one at a time, or its solution. */
@Component({
  selector: 'app-flashcard-hint-modal',
  imports: [
    BottomSheetTemplateComponent,
    HtmlViewComponent,
    ImagePopoverTriggerDirective,
    PaginationComponent,
    TranslatePipe,
  ],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="close()">
      <ng-container slot="header-title">
        {{
          (hints().length > 1
            ? 'FLASHCARD_HINTS.HINTS'
            : hints().length
              ? 'FLASHCARD_HINTS.HINT'
              : 'FLASHCARD_HINTS.SOLUTION'
          ) | translate
        }}
      </ng-container>
      @if (hints().length > 1) {
        <ui-pagination
          slot="sub-header"
          [currentPage]="currentIndex() + 1"
          [totalPages]="hints().length"
          (currentPageChange)="onCurrentPageChange($event)"
        />
      }
      <app-html-view appImagePopoverTrigger slot="content" [html]="hints()[currentIndex()] ?? solution()" />
    </app-bottom-sheet-template>
  `,
})
export class FlashcardHintModalComponent {
  /** HTML, like the solution. Only one of both is given. */
  readonly hints = input<readonly string[]>([]);
  readonly solution = input('');

  private readonly modalController = inject(ModalController);

  /**
   * Counts from 0, while the pagination counts from 1, so the template adds 1 on the way out.
   */
  protected readonly currentIndex = signal(0);

  protected onCurrentPageChange(page: number): void {
    // Page 3 becomes index 2. Page 0 would become -1, so the result is held at 0 or above.
    this.currentIndex.set(Math.max(page - 1, 0));
  }
  protected close(): void {
    // The sheet is dismissed without data, and nothing here waits for it to be gone.
    void this.modalController.dismiss();
  }
}
