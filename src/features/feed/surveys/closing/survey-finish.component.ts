/*
 * Shows a fixed page of thanks with a picture, a heading and a message, without inputs, outputs or
 * state.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

@Component({
  selector: 'app-survey-finish',
  imports: [TranslatePipe],
  template: `
    <img src="assets/svgs/positive-vote.svg" alt="" />
    <h2>{{ 'SURVEY.THANKS_HEADING' | translate }}</h2>
    <p>{{ 'SURVEY.THANKS_MESSAGE' | translate }}</p>
  `,
  host: { class: 'empty-page' },
})
export class SurveyFinishComponent {}
