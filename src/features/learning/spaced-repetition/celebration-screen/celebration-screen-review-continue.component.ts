import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { CelebrationScreenBaseComponent } from './celebration-screen-base.component';
import { CelebrationScreenButtonsComponent } from './celebration-screen-buttons.component';
import { CelebrationScreenStatsComponent } from './celebration-screen-stats.component';
import { CelebrationScreenTemplateComponent } from './celebration-screen-template.component';

/** After a review while more cards are due. */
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
        [studyset]="studyset"
        [updateErrorCount]="updateErrorCount()"
      >
        <ng-container slot="header">{{ 'CELEBRATION_SCREEN.CHUNK_COMPLETE' | translate }}</ng-container>
        <img alt="" slot="progress-image" width="100%" [src]="EmoteGif.FLEXED_BICEPS" />
        <app-celebration-screen-stats
          slot="stats"
          statsIcon="app-icon-spaced-repetition"
          [count]="studyset.repetitionCount"
          [shouldShowAllFlashcardsCount]="false"
          [statsTitle]="'CELEBRATION_SCREEN.REVIEWS_REMAINING' | translate"
          [totalTimeStat]="totalTime()"
        />
        <app-celebration-screen-buttons
          slot="buttons"
          [actionLabel]="'CELEBRATION_SCREEN.CONTINUE' | translate: { flashcardCount: flashcardsToLearnCount() }"
          [count]="studyset.repetitionCount"
          (actionClick)="continueWith('review', 'celebration_screen_review_session')"
          (doneClick)="finish()"
          (feedbackClick)="giveFeedback()"
        />
      </app-celebration-screen-template>
    }
  `,
})
export class CelebrationScreenReviewContinueComponent extends CelebrationScreenBaseComponent {
  protected readonly EmoteGif = EmoteGif;
}
