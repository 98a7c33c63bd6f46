/*
 * The template hands one form control to the shared list, and a tap on the button passes that
 * control's value back to the list's `continue`. The button is disabled while no exam is chosen
 * and otherwise shows how many are.
 */
import { Component, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Exam } from '@/models/exam';
import { LoadingButtonComponent } from '../../loading-button/loading-button.component';
import { ExamSelectionSharedComponent } from './exam-selection-shared.component';

/** The step that asks pupils which final exams they prepare for. */
@Component({
  selector: 'app-exam-selection',
  imports: [ExamSelectionSharedComponent, LoadingButtonComponent, TranslatePipe],
  template: `
    <app-exam-selection-shared #list [control]="control" (failed)="isBusy.set(false)">
      <app-loading-button
        [disabled]="!selectedExams().length"
        [(loading)]="isBusy"
        (click)="list.continue(control.value)"
      >
        {{ 'GLOBAL.CONTINUE' | translate }}{{ selectedExams().length ? '&nbsp;(' + selectedExams().length + ')' : '' }}
      </app-loading-button>
    </app-exam-selection-shared>
  `,
})
export class ExamSelectionComponent {
  protected readonly control = new FormControl<Exam[]>([], { nonNullable: true });
  /**
   * `valueChanges` does not emit the value a control starts with, so the initial value has to
   * match the empty list above.
   */
  protected readonly selectedExams = toSignal(this.control.valueChanges, { initialValue: [] });
  /**
   * Bound both ways to the button; the list's `failed` event sets it back to false, so that the
   * step can be tried again.
   */
  protected readonly isBusy = signal(false);
}
