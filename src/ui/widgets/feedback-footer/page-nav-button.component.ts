/*
 * Shows an icon button whose arrow and spoken label follow the direction, and passes its taps on
 * to the parent.
 */
import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';

/** Leads to the thing before or after the one on screen. */
@Component({
  selector: 'app-page-nav-button',
  imports: [IconButtonComponent, TranslatePipe],
  template: `
    <button
      uiIconButton
      type="button"
      [attr.aria-label]="(isForward() ? 'GLOBAL.NEXT' : 'GLOBAL.PREVIOUS') | translate"
      [disabled]="disabled()"
      (click)="btnClick.emit()"
    >
      <i aria-hidden="true" [class]="isForward() ? 'app-icon-chevron-forward' : 'app-icon-chevron-back'"></i>
    </button>
  `,
})
export class PageNavButtonComponent {
  /**
   * Changes only the looks and the label: the event does not carry it, so the parent has to handle
   * each button by itself.
   */
  readonly direction = input<'forward' | 'back'>('forward');
  readonly disabled = input(false, { transform: booleanAttribute });
  /**
   * Silent while disabled, since the browser sends no click from a disabled button.
   */
  readonly btnClick = output();

  protected readonly isForward = computed(() => this.direction() === 'forward');
}
