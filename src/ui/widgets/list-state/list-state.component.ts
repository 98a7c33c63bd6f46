import { Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';

/**
 * Stands in place of a list, or anything else, that has nothing to show: it is on its way, did not load, or is empty.
 * Take one for all three, which lets screen readers hear how it goes on, and only while there is nothing: what is
 * already there stays on screen.
 */
@Component({
  selector: 'app-list-state',
  imports: [ButtonComponent, SpinnerComponent, TranslatePipe],
  template: `
    @if (isLoading()) {
      <ui-spinner size="40" [attr.aria-label]="'GLOBAL.LOADING' | translate" />
    } @else if (errorKey(); as key) {
      <p>{{ key | translate }}</p>
      <button secondary type="button" uiButton (click)="retried.emit()">{{ 'GLOBAL.RETRY' | translate }}</button>
    } @else {
      @if (image()) {
        <img alt="" [src]="image()" />
      }
      @if (textKey(); as key) {
        <p>{{ key | translate }}</p>
      }
      @if (buttonKey(); as key) {
        <button type="button" uiButton (click)="buttonClicked.emit()">{{ key | translate }}</button>
      }
    }
  `,
  styleUrl: './list-state.component.css',
  host: { class: 'empty-page', role: 'status' },
})
export class ListStateComponent {
  readonly isLoading = input(false, { transform: booleanAttribute });
  /** The text of what did not load; without one the list is empty. */
  readonly errorKey = input<string>();
  readonly retried = output();

  /** Of an empty list: address of its picture, its sentence, and the one thing to do. */
  readonly image = input<string>();
  readonly textKey = input<string>();
  readonly buttonKey = input<string>();
  readonly buttonClicked = output();
}
