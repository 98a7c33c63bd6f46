/*
 * Shows a one-line hint, with an icon and a close button, that a long press selects several
 * flashcards. It holds no state, and its single grid row may shrink below the height of its
 * content, which is then clipped.
 */
import { Component, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { IconComponent } from '@/ui/kit/icon/icon.component';

/** Teaches the long press. */
@Component({
  selector: 'app-flashcard-search-multiselect-info',
  imports: [IconButtonComponent, IconComponent, TranslatePipe],
  template: `
    <div>
      <ui-icon iconName="hint" />
      <b>{{ 'FLASHCARD_SEARCH.LONG_PRESS_MULTISELECT' | translate }}</b>
      <button type="button" uiIconButton [attr.aria-label]="'GLOBAL.CLOSE' | translate" (click)="closeClick.emit()">
        <i class="app-icon-close" aria-hidden="true"></i>
      </button>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-rows: 1fr;
    }
    div {
      display: flex;
      align-items: center;
      gap: var(--spacer-sm);
      min-height: 0;
      overflow: hidden;
      font-size: var(--font-size-body-small);
    }
    ui-icon {
      flex: none;
      width: 48px;
      height: 48px;
    }
    b {
      flex: 1;
    }
  `,
})
export class FlashcardSearchMultiselectInfoComponent {
  /**
   * Closing is only reported: the hint stays until the parent removes it.
   */
  readonly closeClick = output();
}
