/*
 * Offers a text area with a button to cancel and one to report, and words its hints by the reason.
 * The text is not kept in the class: the report button reads it from the element when tapped and
 * emits it, so an untouched field gives an empty string. Sending and closing are up to the parent.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { ContentReportReasonSelection } from './content-report-reasons';

/** What the user has to say about the reason. */
@Component({
  selector: 'app-report-form',
  imports: [ButtonComponent, FormFieldComponent, InputDirective, TranslatePipe],
  template: `
    <ui-form-field>
      <textarea
        #text
        uiInput
        autocapitalize="sentences"
        rows="3"
        [attr.aria-label]="placeholderKey() | translate"
        [placeholder]="placeholderKey() | translate"
      ></textarea>
    </ui-form-field>
    @if (noteKey(); as key) {
      <p>{{ key | translate }}</p>
    }
    <div class="buttons">
      <button secondary type="button" uiButton (click)="closed.emit()">{{ 'GLOBAL.CANCEL' | translate }}</button>
      <button type="button" uiButton (click)="reported.emit(text.value)">
        {{ 'FLASHCARD_REPORTS.REPORT' | translate }}
      </button>
    </div>
  `,
  styles: `
    :host {
      --ui-field-margin: 0;
      display: grid;
      gap: var(--spacer-sm);
    }
    p {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
    }
    .buttons {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--spacer-sm);
      margin-top: var(--spacer-md);
    }
  `,
})
export class ReportFormComponent {
  readonly reason = input.required<ContentReportReasonSelection>();
  readonly closed = output();
  /** As typed. */
  readonly reported = output<string>();

  /**
   * These two reasons have wording of their own; all others share the general texts.
   */
  private readonly isIncorrect = computed(() => this.reason() === ContentReportReasonSelection.INCORRECT_INFORMATION);
  private readonly isOther = computed(() => this.reason() === ContentReportReasonSelection.OTHER);
  /**
   * Labels the field for screen readers as well. "other" gets REASON, "spam" gets TELL_US_MORE.
   */
  protected readonly placeholderKey = computed(() =>
    this.isIncorrect() || this.isOther() ? 'FLASHCARD_REPORTS.REASON' : 'FLASHCARD_REPORTS.TELL_US_MORE',
  );
  /**
   * Undefined leaves out the paragraph below the field. So "other" has no note, "incorrect
   * information" gets AFTER_TEXT_INCORRECT and "scam or fraud" AFTER_TEXT_OTHERS.
   */
  protected readonly noteKey = computed(() => {
    if (this.isOther()) return undefined;
    return this.isIncorrect() ? 'FLASHCARD_REPORTS.AFTER_TEXT_INCORRECT' : 'FLASHCARD_REPORTS.AFTER_TEXT_OTHERS';
  });
}
