/*
 * Shows a short text with the name of the missing studyset beside a button for creating it. The
 * component creates nothing itself: the name comes in from the parent, and the click goes back to
 * it.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';

/** Among many results: perhaps none of them is the right one. */
@Component({
  selector: 'app-create-studyset-prompt',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <div>
      <h3>{{ 'SUBJECT_SEARCH.CREATE_SUBJECT_HEADER' | translate }}</h3>
      <p>{{ 'SUBJECT_SEARCH.CREATE_SUBJECT_TEXT' | translate: { subjectName: studysetName() } }}</p>
    </div>
    <button secondary size="sm" type="button" uiButton (click)="triggerCreate.emit()">
      {{ 'SUBJECT_SEARCH.CREATE_SUBJECT_BUTTON' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--spacer-md);
      padding: var(--spacer-md);
      border-radius: var(--border-radius-lg);
      background: var(--clr-surface-sunken);
    }
    div {
      min-width: 0;
    }
    h3 {
      font-size: var(--font-size-body-normal);
    }
    p {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
      overflow-wrap: anywhere;
    }
    button {
      flex: none;
    }
  `,
})
export class CreateStudysetPromptComponent {
  /**
   * Inserted into the translated text as subjectName. It is optional, and without it the text is
   * built with an empty name. Long names without blanks are broken by the overflow-wrap rule
   * above.
   */
  readonly studysetName = input('');
  /**
   * Emits without the name, which the parent has supplied and therefore knows.
   */
  readonly triggerCreate = output();
}
