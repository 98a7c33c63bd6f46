/*
 * Turns the four counts of a studyset into a wrapping row of at most three labelled numbers. The
 * list is derived from the input in a fixed order, which decides what gives way when all four are
 * present.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Studyset } from '@/models/studyset';
import { SummaryTranslationKey, getSummaryTranslationKey } from '@/models/summary-translation-key';
import { NumberWithUnitsPipe } from '@/ui/widgets/number-with-units.pipe';

const MAX_COUNTS = 3;

/** "48 flashcards 3 notes": what a studyset holds, the most important first. */
@Component({
  selector: 'app-studyset-counts-bar',
  imports: [NumberWithUnitsPipe, TranslatePipe],
  template: `
    <ul role="list">
      @for (item of counts(); track item.key) {
        <li>
          <b>{{ item.count | numberWithUnits }}</b> {{ item.key | translate: { count: item.count } }}
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
    }
    ul {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--spacer-md);
      margin: 0;
      padding: 0;
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
      line-height: var(--line-height-snug);
      list-style: none;
    }
    li {
      white-space: nowrap;
    }
    b {
      color: var(--clr-text-default);
    }
  `,
})
export class StudysetCountsBarComponent {
  readonly studyset = input.required<Studyset>();

  /**
   * Zeros go before the cut, so that an empty kind does not use up a place: 48, 0, 3 and 2 give
   * 48, 3 and 2, whereas cutting first would lose the 2. With 48, 5, 3 and 2 the documents drop
   * out. The template tracks by key, so the keys have to differ.
   */
  protected readonly counts = computed(() => {
    const studyset = this.studyset();
    return [
      { key: 'STUDYSETS.STUDYSET_COUNTS_BAR.FLASHCARD', count: studyset.flashcardCount },
      { key: getSummaryTranslationKey(SummaryTranslationKey.SUMMARY, studyset), count: studyset.summaryCount },
      { key: 'STUDYSETS.STUDYSET_COUNTS_BAR.EXERCISE', count: studyset.exerciseCount },
      { key: 'STUDYSETS.STUDYSET_COUNTS_BAR.DOCUMENT', count: studyset.slidesetCount },
    ]
      .filter(({ count }) => count > 0)
      .slice(0, MAX_COUNTS);
  });
}
