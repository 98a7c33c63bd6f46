import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** Thanks for the answers, and asks for an interview. */
@Component({
  selector: 'app-survey-recruitment-finish',
  imports: [TranslatePipe],
  template: `
    <img src="assets/illustrations/svgs/online-elections.svg" alt="" />
    <h2>{{ 'SURVEY.RECRUITMENT_THANKS_HEADING' | translate }}</h2>
    <p>{{ 'SURVEY.RECRUITMENT_THANKS_DESCRIPTION' | translate }}</p>
  `,
  styles: `
    img {
      height: auto;
    }
  `,
  host: { class: 'empty-page' },
})
export class SurveyRecruitmentFinishComponent {}
