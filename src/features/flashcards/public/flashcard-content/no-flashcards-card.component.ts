import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';

/** In place of the cards that a studyset does not have yet. What is placed inside stands below the text. */
@Component({
  selector: 'app-no-flashcards-card',
  imports: [InfoCardComponent, TranslatePipe],
  template: `
    <ui-info-card icon="app-icon-flashcards" isCenteredLayout isFlatDesign>
      <ng-container slot="header">{{ 'STUDYSETS.SUBJECT.NO_CONTENT.FLASHCARDS' | translate }}</ng-container>
      <ng-container slot="description">{{ 'STUDYSETS.SUBJECT.NO_CONTENT.FLASHCARDS_DESC' | translate }}</ng-container>
    </ui-info-card>
    <ng-content />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--spacer-sm);
    }
  `,
})
export class NoFlashcardsCardComponent {}
