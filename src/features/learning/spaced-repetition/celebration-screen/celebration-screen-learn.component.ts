import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { CelebrationScreenBaseComponent } from './celebration-screen-base.component';
import { CelebrationScreenButtonsComponent } from './celebration-screen-buttons.component';
import { CelebrationScreenStatsComponent } from './celebration-screen-stats.component';
import { CelebrationScreenTemplateComponent } from './celebration-screen-template.component';

/** After a session with new cards. */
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
        [showMoreConfetti]="!studyset.unlearnedCount"
        [studyset]="studyset"
        [updateErrorCount]="updateErrorCount()"
      >
        <ng-container slot="header">
          {{ 'CELEBRATION_SCREEN.INTRO_MESSAGE' | translate: { count: flashcardsLearnedInThisSessionCount() } }}
        </ng-container>
        <img alt="" slot="progress-image" width="100%" [src]="EmoteGif.CLAPPING_HANDS" />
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
          (actionClick)="continueWith('learn', 'celebration_screen_learn_session')"
          (doneClick)="finish()"
          (feedbackClick)="giveFeedback()"
        />
      </app-celebration-screen-template>
    }
  `,
})
export class CelebrationScreenLearnComponent extends CelebrationScreenBaseComponent {
  protected readonly EmoteGif = EmoteGif;
}
