/*
 * Switches between two displays: a bar with its percentage, or a bar without an end beside a text
 * that says what is going on. The parent chooses through the inputs, and the component keeps no
 * state of its own.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ProgressBarComponent } from '@/ui/kit/progress-bar/progress-bar.component';

/** How much of a file has been sent, or that something else is going on with it. */
@Component({
  selector: 'app-file-upload-status',
  imports: [ProgressBarComponent, TranslatePipe],
  template: `
    @if (isIndeterminateProgress()) {
      <ui-progress-bar indeterminate [attr.aria-label]="indeterminateText()" />
      <span>{{ indeterminateText() }}</span>
    } @else {
      <ui-progress-bar [attr.aria-label]="'SLIDESET_UPLOAD.LOADING' | translate" [progress]="progress()" />
      <span>{{ progress() }}%</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--spacer-sm);
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
    }
    ui-progress-bar {
      flex: 1;
    }
  `,
})
export class FileUploadStatusComponent {
  /** In percent. */
  readonly progress = input(0);
  /**
   * Wins over `progress`, which is not shown while this is set.
   */
  readonly isIndeterminateProgress = input(false, { transform: booleanAttribute });
  /**
   * Serves twice, as the visible text and as the label of the bar, and only in the indeterminate
   * state.
   */
  readonly indeterminateText = input('');
}
