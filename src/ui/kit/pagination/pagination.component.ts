/*
 * Shows the current page between a back and a forward button and moves it by one per click.
 * `currentPage` is a model, so each step also reaches a parent that binds it both ways. The two
 * computed flags disable the buttons at the ends.
 */
import { Component, computed, input, model } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '../button/icon-button.component';

/** Leafs through a few pages: `<ui-pagination [totalPages]="3" [(currentPage)]="page" />` */
@Component({
  selector: 'ui-pagination',
  imports: [IconButtonComponent, TranslatePipe],
  template: `
    <button
      type="button"
      uiIconButton
      [attr.aria-label]="'GLOBAL.BACK' | translate"
      [disabled]="isFirstPage()"
      (click)="onLoadPrevious()"
    >
      <i class="app-icon-chevron-back" aria-hidden="true"></i>
    </button>
    <span aria-live="polite">{{ currentPage() }} / {{ totalPages() }}</span>
    <button
      type="button"
      uiIconButton
      [attr.aria-label]="'GLOBAL.NEXT' | translate"
      [disabled]="isLastPage()"
      (click)="onLoadNext()"
    >
      <i class="app-icon-chevron-forward" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: center;
    }
    span {
      min-width: 5rem;
      font-size: var(--font-size-body-small);
      text-align: center;
    }
  `,
})
export class PaginationComponent {
  /** From 1. */
  readonly currentPage = model.required<number>();
  readonly totalPages = input.required<number>();

  /**
   * With a single page, or none, page 1 is both first and last and neither button works.
   */
  protected readonly isFirstPage = computed(() => this.currentPage() <= 1);
  /**
   * Not a test for equality: if the total shrinks to 2 while page 4 is shown, forward is disabled
   * and back still leads to 3.
   */
  protected readonly isLastPage = computed(() => this.currentPage() >= this.totalPages());

  /**
   * The limits are not checked here; the disabled button keeps the page in range.
   */
  protected onLoadNext(): void {
    this.currentPage.update((page) => page + 1);
  }
  protected onLoadPrevious(): void {
    this.currentPage.update((page) => page - 1);
  }
}
