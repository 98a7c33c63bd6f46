/*
 * Shows the buttons of a celebration and passes clicks on as outputs, without closing or tracking
 * anything itself. The count decides on the layout: with 0 there are feedback and done, with 3 the
 * action button joins them and done steps back to the secondary look. Whoever uses it has to
 * handle the outputs and supply a label that is already translated.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';

/** How the learner goes on. */
@Component({
  selector: 'app-celebration-screen-buttons',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <button tertiary type="button" uiButton data-cy="celebration-screen-feedback-button" (click)="feedbackClick.emit()">
      <i class="app-icon-feedback" aria-hidden="true"></i>
      {{ 'CELEBRATION_SCREEN.GIVE_FEEDBACK' | translate }}
    </button>
    <div>
      <button
        type="button"
        uiButton
        data-cy="celebration-screen-done-button"
        [secondary]="count() > 0"
        (click)="doneClick.emit()"
      >
        {{ 'CELEBRATION_SCREEN.IM_DONE' | translate }}
      </button>
      @if (count() > 0) {
        <button type="button" uiButton data-cy="celebration-screen-action-button" (click)="actionClick.emit()">
          {{ actionLabel() }}
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--spacer-sm);
      justify-items: center;
      padding: 0 var(--column-edge) calc(var(--spacer-lg) + var(--ion-safe-area-bottom, 0px));
    }
    div {
      display: flex;
      gap: var(--spacer-md);
      width: 100%;
    }
    div button {
      flex: 1;
    }
  `,
})
export class CelebrationScreenButtonsComponent {
  /** Without anything left to learn there is no way on. */
  readonly count = input(0);
  /**
   * Printed as it is, without the translate pipe, and seen only while count is above 0.
   */
  readonly actionLabel = input('');

  readonly doneClick = output();
  readonly actionClick = output();
  readonly feedbackClick = output();
}
