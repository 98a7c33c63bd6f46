/*
 * Draws the bar with search, page number, edit and filter for a document. It keeps no state of its
 * own: inputs say what is shown or pressed, and clicks and page entries leave as outputs. A button
 * looks pressed only after the parent has answered with a new input.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ElementId } from '@/core/util/element-ids';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { NumberInputComponent } from '@/ui/widgets/number-input/number-input.component';

/** The way through a document, and to what can be done with it. */
@Component({
  selector: 'app-document-toolbar',
  imports: [IconButtonComponent, NumberInputComponent, TranslatePipe],
  template: `
    <button
      uiIconButton
      type="button"
      [attr.aria-label]="'TABS.SEARCH' | translate"
      [attr.aria-pressed]="isSearchActive()"
      (click)="toggleSearch.emit()"
    >
      <i class="app-icon-search" aria-hidden="true"></i>
    </button>
    <app-number-input
      [ariaLabel]="'DOCUMENT_VIEWER.PAGE' | translate"
      [max]="totalPages()"
      [min]="1"
      [showButtons]="false"
      [value]="pageNumber()"
      (valueChange)="updatePageNumber.emit($event)"
    />
    <div>
      <button
        uiIconButton
        type="button"
        [attr.aria-label]="'DOCUMENT_VIEWER.EDIT' | translate"
        [attr.aria-pressed]="isEditMode()"
        [id]="editButtonId"
        (click)="toggleEditMode.emit()"
      >
        <i class="app-icon-edit" aria-hidden="true"></i>
      </button>
      <button
        uiIconButton
        type="button"
        [attr.aria-label]="'DOCUMENT_VIEWER.FILTER' | translate"
        [attr.aria-pressed]="isFilterActive()"
        (click)="filterClick.emit()"
      >
        <i class="app-icon-filters" aria-hidden="true"></i>
      </button>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr auto 1fr;
      align-items: center;
      padding: var(--spacer-2xs) var(--spacer-sm);
    }
    button {
      justify-self: start;
    }
    div {
      display: flex;
      justify-self: end;
    }
    [aria-pressed='true'] {
      background: var(--clr-background-active-subtlest);
      color: var(--clr-text-active);
    }
  `,
  host: { role: 'toolbar' },
})
export class DocumentToolbarComponent {
  /**
   * Pages count from 1, which is also the lowest number the field accepts. Until the parent binds
   * something, the bar stands at page 1 of 1.
   */
  readonly pageNumber = input(1);
  readonly totalPages = input(1);
  /**
   * Sets aria-pressed, which the styles select on too, so the highlight and what a screen reader
   * announces cannot drift apart.
   */
  readonly isSearchActive = input(false);
  readonly isEditMode = input(false);
  readonly isFilterActive = input(false);

  /**
   * Carries no value. The parent knows the current mode and decides on the next.
   */
  readonly toggleEditMode = output();
  readonly toggleSearch = output();
  readonly filterClick = output();
  /**
   * The page asked for, which becomes the page shown once it returns through pageNumber.
   */
  readonly updatePageNumber = output<number>();

  /**
   * A field, because the template cannot reach an imported constant.
   */
  protected readonly editButtonId = ElementId.EDIT_DOCUMENT;
}
