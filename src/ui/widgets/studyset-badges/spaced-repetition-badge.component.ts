/*
 * Shows a count beside an icon and gives the badge a label for screen readers. The label is built
 * from shownCount and not from the raw count, so that both name the number in the same form.
 */
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { NumberWithUnitsPipe } from '../number-with-units.pipe';

/** How many cards are due. */
@Component({
  selector: 'ui-spaced-repetition-badge',
  template: '<i class="app-icon-spaced-repetition" aria-hidden="true"></i>{{ shownCount() }}',
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: var(--spacer-xs);
      height: 24px;
      padding: 0 var(--spacer-sm);
      border-radius: var(--border-radius-max);
      background: var(--clr-background-attention);
      color: var(--clr-text-inverse-stable);
      font-size: var(--font-size-caption);
      font-weight: var(--font-weight-bold);
    }
  `,
  host: { role: 'status', '[attr.aria-label]': 'label()' },
})
export class SpacedRepetitionBadgeComponent {
  readonly count = input(0);
  /**
   * Chooses between two translation keys for the label; the visible text stays the same.
   */
  readonly hasTestLearnModesRenaming = input(false, { transform: booleanAttribute });

  private readonly translationService = inject(TranslationService);

  /**
   * The pipe is called here and not in the template, so that the label can use its result too.
   */
  protected readonly shownCount = computed(() => new NumberWithUnitsPipe().transform(this.count()));
  /**
   * With the renaming on, the key is 'SPACED_REPETITION_BADGE.AB_SPACED_REPETITION_FOR_X_CARDS',
   * otherwise the same without 'AB_'. The texts need both.
   */
  protected readonly label = computed(() => {
    const prefix = this.hasTestLearnModesRenaming() ? 'AB_' : '';
    return this.translationService.get(`SPACED_REPETITION_BADGE.${prefix}SPACED_REPETITION_FOR_X_CARDS`, {
      count: this.shownCount(),
    });
  });
}
