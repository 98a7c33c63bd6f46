import { Component, booleanAttribute, computed, effect, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Flashcard } from '@/models/flashcard';
import { TooltipDirective } from '@/ui/kit/tooltip/tooltip.directive';
import { RatingButtonComponent } from '@/ui/widgets/feedback-footer/rating-button.component';
import { FlashcardTransitionRequest } from '../../public/learning.types';
import { SpacedRepetitionRatingOption, getRatingOptions } from './rating-options';

/** The four ratings of spaced repetition. Each says when the card comes again. */
@Component({
  selector: 'app-spaced-repetition-rating-bar',
  imports: [RatingButtonComponent, TooltipDirective, TranslatePipe],
  template: `
    @for (option of options(); track option.state) {
      <div class="option">
        <app-rating-button
          [disabled]="disabled()"
          [elementId]="option.elementId"
          [icon]="option.iconClass"
          [label]="option.titleTranslationKey | translate"
          [style]="option.color"
          [uiTooltip]="
            canUseHotkeys()
              ? ('FLASHCARDS_SPACED_REPETITION.RATING.SHORTCUT' | translate: { key: option.keyboardHotkey })
              : undefined
          "
          [uiTooltipDelay]="500"
          [uiTooltipIsEnabled]="canUseHotkeys()"
          (buttonClick)="select(option, 'rate_button_click')"
        />
        <p>
          <i class="app-icon-time" aria-hidden="true"></i>
          <span class="visually-hidden">{{ 'FLASHCARDS_SPACED_REPETITION.RATING.SCHEDULE' | translate }}</span>
          {{ option.descriptionTranslationKey | translate: { count: option.count } }}
        </p>
      </div>
    }
  `,
  styleUrl: './spaced-repetition-rating-bar.component.css',
})
export class SpacedRepetitionRatingBarComponent {
  readonly flashcard = input<Flashcard>();
  /** Otherwise the card is being learned. */
  readonly isReview = input(false, { transform: booleanAttribute });
  /** One more good answer finishes the card. */
  readonly isKnownOnce = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** The keys 1 to 4 rate, too. */
  readonly canUseHotkeys = input(false, { transform: booleanAttribute });
  readonly keyboardEventParent = input<HTMLElement>(document.body);
  readonly ratingSelected = output<FlashcardTransitionRequest>();

  protected readonly options = computed(() =>
    getRatingOptions({
      isReview: this.isReview(),
      isKnownOnce: this.isKnownOnce(),
      intervals: this.flashcard()?.spacedRepetitionData?.stateIntervals,
    }),
  );

  constructor() {
    effect((onCleanup) => {
      if (!this.canUseHotkeys()) return;
      const listeners = new AbortController();
      const { signal } = listeners;
      this.keyboardEventParent().addEventListener('keydown', (event) => this.onKeyDown(event), { signal });
      onCleanup(() => listeners.abort());
    });
  }

  protected select({ state }: SpacedRepetitionRatingOption, eventTrackingAction: string): void {
    this.ratingSelected.emit({ feedbackState: state, eventTrackingAction });
  }

  private onKeyDown({ key }: KeyboardEvent): void {
    const option = this.options().find(({ keyboardHotkey }) => keyboardHotkey === key);
    if (option && !this.disabled()) this.select(option, 'rate_press_key');
  }
}
