/*
 * Shows the HTML of a hint in a bottom sheet and adds the step to the title when there is one. The
 * template tests the step for truth, which is enough because steps count from 1: 2 adds a small
 * label for step 2, undefined adds none. Hint and step are only displayed, and the close button
 * dismisses the sheet.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { ExerciseTextComponent } from '../exercise-text.component';

/** A hint to an exercise, or to one step of its solution. */
@Component({
  selector: 'app-exercise-hint-modal',
  imports: [BottomSheetTemplateComponent, ExerciseTextComponent, TranslatePipe],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="close()">
      <span slot="header-title">
        {{ 'EXERCISE.HINT' | translate }}
        @if (stepNumber(); as num) {
          <small>{{ 'EXERCISE.STEP_X' | translate: { num } }}</small>
        }
      </span>
      <app-exercise-text slot="content" [html]="hint()" />
    </app-bottom-sheet-template>
  `,
  styles: `
    :host {
      display: flex;
      min-height: 50vh;
      max-height: 80vh;
    }
    small {
      margin-inline-start: var(--spacer-xs);
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
      font-weight: var(--font-weight-normal);
    }
  `,
})
export class ExerciseHintModalComponent {
  /** HTML. */
  readonly hint = input.required<string>();
  /** From 1; without one the hint is to the question. */
  readonly stepNumber = input<number>();

  private readonly modalController = inject(ModalController);

  /**
   * Passes no data, since a hint has no answer; whoever waits for the sheet learns only that it
   * has closed.
   */
  protected close(): void {
    void this.modalController.dismiss();
  }
}
