import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';

/** While the server writes flashcards. */
@Component({
  selector: 'app-flashcards-generation-loading',
  imports: [InfoCardComponent, SpinnerComponent, TranslatePipe],
  template: `
    <ui-spinner [size]="48" />
    <ui-info-card isCenteredLayout isFlatDesign>
      <ng-container slot="header">
        {{ 'SUBJECT.NO_CONTENT.FLASHCARDS_AI_GENERATION_PROGRESS' | translate }}
      </ng-container>
      <ng-container slot="description">
        {{ 'SUBJECT.NO_CONTENT.FLASHCARDS_AI_GENERATION_PROGRESS_DESC' | translate }}
      </ng-container>
    </ui-info-card>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      padding-top: var(--spacer-xl);
    }
  `,
  host: { role: 'status' },
})
export class FlashcardsGenerationLoadingComponent {}
