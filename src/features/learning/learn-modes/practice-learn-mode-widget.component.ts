/*
 * Shows practice as a card with a ring of ratings and emits startPractice when it is clicked and
 * allowed. The connection and synchronization inputs decide together whether practice is blocked,
 * and that one signal drives the disabled look, the offline text and the check in onClick. The
 * parent says whether practice has begun, which switches the description to the learned count and
 * lets the ring appear.
 */
import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Studyset } from '@/models/studyset';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { ProgressSection } from '@/ui/kit/circle-multiple-progressbar/circle-multiple-progressbar.component';
import { ColorVariable } from '@/ui/kit/color/colors';
import { NumberWithUnitsPipe } from '@/ui/widgets/number-with-units.pipe';
import { LearnModeCardComponent } from './learn-mode-card/learn-mode-card.component';

const TEXTS = 'FLASHCARDS.LEARN_MODES_CAROUSEL.PRACTICE';

/** The way into practice, and how well the cards are known by what was rated there. */
@Component({
  selector: 'app-practice-learn-mode-widget',
  imports: [LearnModeCardComponent, NumberWithUnitsPipe, TranslatePipe],
  template: `
    <app-learn-mode-card
      [heading]="titleTranslationKey() | translate"
      [icon]="hasLearnedAll() ? 'app-icon-check' : 'app-icon-smiley-good'"
      [isDisabled]="isOfflinePracticeDisabled() || disabled()"
      [offlineText]="isOfflinePracticeDisabled() ? (offlineTranslationKey | translate) : undefined"
      [progressSections]="hasStartedPractice() ? progressSections() : undefined"
      [strokeWidth]="12"
    >
      {{
        descriptionTranslationKey()
          | translate
            : {
                learnedCount: (studyset()?.flashcardGoodCount | numberWithUnits),
                totalCount: (studyset()?.flashcardCount | numberWithUnits),
              }
      }}
    </app-learn-mode-card>
  `,
  styleUrl: './learn-mode-widget.css',
  host: { '[class.practised]': 'hasLearnedAll()', '(click)': 'onClick()' },
})
export class PracticeLearnModeWidgetComponent {
  readonly studyset = input<Studyset>();
  readonly isOffline = input(false);
  readonly isStudysetSynchronized = input(false);
  /** Whether a card has been rated. */
  readonly hasStartedPractice = input(false);
  /**
   * Switches the card off regardless of the connection, and without the offline text.
   */
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly startPractice = output();

  private readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);
  protected readonly offlineTranslationKey = `${TEXTS}.OFFLINE.BUTTON`;

  /**
   * Being offline blocks practice only while the studyset is not synchronized.
   */
  protected readonly isOfflinePracticeDisabled = computed(() => this.isOffline() && !this.isStudysetSynchronized());
  /**
   * Needs the good rating on every card: with 8 cards, 7 good and 1 in the trash, it is false. It
   * decides the check icon and the practised class.
   */
  protected readonly hasLearnedAll = computed(
    () => this.studyset()?.flashcardGoodCount === this.studyset()?.flashcardCount,
  );
  protected readonly titleTranslationKey = computed(() =>
    this.shouldRenameLearnModes() ? `${TEXTS}.AB_TITLE` : `${TEXTS}.TITLE`,
  );
  /**
   * Once practice has begun, the learned count wins over both descriptions, so the renaming no
   * longer matters for this line.
   */
  protected readonly descriptionTranslationKey = computed(() => {
    if (this.hasStartedPractice()) return `${TEXTS}.LEARNED_COUNT`;
    return this.shouldRenameLearnModes() ? `${TEXTS}.AB_DESCRIPTION` : `${TEXTS}.DESCRIPTION`;
  });
  protected readonly progressSections = computed(() => getProgressSections(this.studyset()));

  /**
   * The host receives clicks on a disabled card too, so the conditions are tested again here.
   */
  protected onClick(): void {
    if (this.studyset() && !this.isOfflinePracticeDisabled() && !this.disabled()) this.startPractice.emit();
  }
}

/** One for each rating that was given. Cards without a rating leave their part of the ring open. */
function getProgressSections(studyset: Studyset | undefined): ProgressSection[] {
  if (!studyset) return [];
  // The order here is the order of the sections, from good to trash.
  const counts: readonly [ColorVariable, number][] = [
    [ColorVariable.FEEDBACK_GOOD, studyset.flashcardGoodCount],
    [ColorVariable.FEEDBACK_MEDIUM, studyset.flashcardMediumCount],
    [ColorVariable.FEEDBACK_BAD, studyset.flashcardBadCount],
    [ColorVariable.FEEDBACK_TRASH, studyset.flashcardTrashCount],
  ];
  // Each share is rounded by itself. Of 8 cards with 4 good, 1 medium, 0 bad and 1 in the trash,
  // the sections are 50, 13 and 13; bad is left out and about a quarter stays open. If no card is
  // rated, the filter leaves nothing, so there is no division by a total of 0.
  return counts
    .filter(([, count]) => count > 0)
    .map(([color, count]) => ({ color, progress: Math.round((count / studyset.flashcardCount) * 100) }));
}
