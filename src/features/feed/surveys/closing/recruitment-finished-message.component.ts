/*
 * Shows a page of thanks with one button, which runs the function that the parent passed in.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';

/** Awaits those who come back from signing up for an interview. */
@Component({
  selector: 'app-recruitment-finished-message',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <img src="assets/svgs/star.svg" alt="" />
    <h2>{{ 'SURVEY.THANKS_HEADING' | translate }}</h2>
    <p>{{ 'SURVEY.RECRUITMENT_FINISHED_DESCRIPTION' | translate }}</p>
    <button type="button" uiButton (click)="onClose()()">{{ 'GLOBAL.INFO_GOT_IT' | translate }}</button>
  `,
  host: { class: 'empty-page' },
})
export class RecruitmentFinishedMessageComponent {
  /**
   * An input and not an output, so the template calls twice: first to read the signal, then to run
   * the function. By default that does nothing.
   */
  readonly onClose = input<() => void>(() => undefined);
}
