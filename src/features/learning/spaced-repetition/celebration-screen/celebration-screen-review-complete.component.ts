import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { CelebrationScreenBaseComponent } from './celebration-screen-base.component';
import { CelebrationScreenButtonsComponent } from './celebration-screen-buttons.component';
import { CelebrationScreenStatsComponent } from './celebration-screen-stats.component';
import { CelebrationScreenTemplateComponent } from './celebration-screen-template.component';

/** After a review that has left no card due. */
@Component({
  selector: 'app-celebration-screen-learn-modal',
  imports: [
    CelebrationScreenButtonsComponent,
    CelebrationScreenStatsComponent,
    CelebrationScreenTemplateComponent,
    TranslatePipe,
  ],
  template: `
    @if (studyset(); as studyset) {
      <app-celebration-screen-template
        shouldHideProgressNumber
        showMoreConfetti
        [studyset]="studyset"
        [updateErrorCount]="updateErrorCount()"
      >
        <ng-container slot="header">{{ 'CELEBRATION_SCREEN.REVIEW_COMPLETE' | translate }}</ng-container>
        <img alt="" slot="progress-image" width="100%" src="assets/illustrations/svgs/sr-success.svg" />
        <app-celebration-screen-stats
          slot="stats"
          statsIcon="app-icon-flashcards"
          [allFlashcardsCount]="flashcardCount()"
          [count]="learnedCount()"
          [statsTitle]="'CELEBRATION_SCREEN.FLASHCARDS_LEARNED' | translate"
          [totalTimeStat]="totalTime()"
        />
        <app-celebration-screen-buttons
          slot="buttons"
          [actionLabel]="'CELEBRATION_SCREEN.LEARN_MORE' | translate: { flashcardCount: flashcardsToLearnCount() }"
          [count]="flashcardsToLearnCount()"
          (actionClick)="continueWith('learn', 'celebration_screen_review_complete')"
          (doneClick)="finish()"
          (feedbackClick)="giveFeedback()"
        />
      </app-celebration-screen-template>
    }
  `,
})
export class CelebrationScreenReviewCompleteComponent extends CelebrationScreenBaseComponent {}
