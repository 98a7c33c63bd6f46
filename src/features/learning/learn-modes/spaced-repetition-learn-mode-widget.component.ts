/*
 * Presents spaced repetition on a card and turns clicks into outputs for the parent, without
 * changing any data itself. Nearly everything derives from the studyset input: isStarted and
 * learnState are computed from it, and count, title, date, description and progress follow from
 * those two, so the parts of the card agree with each other. A click picks its output by the same
 * two signals.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { getDayDifference, isInvalidDate } from '@/core/util/dates';
import { Studyset } from '@/models/studyset';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ProgressSection } from '@/ui/kit/circle-multiple-progressbar/circle-multiple-progressbar.component';
import { ColorVariable } from '@/ui/kit/color/colors';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { FormatDateDifferencePipe } from '@/ui/widgets/format-date-difference.pipe';
import { SpacedRepetitionUtilService } from '../public/spaced-repetition-util.service';
import { LearnModeCardComponent } from './learn-mode-card/learn-mode-card.component';

/** What there is to do next. */
export const SpacedRepetitionLearnState = { LEARN: 'learn', REVIEW: 'review', LEARNED: 'learned' } as const;
export type SpacedRepetitionLearnState = (typeof SpacedRepetitionLearnState)[keyof typeof SpacedRepetitionLearnState];

const { LEARN, REVIEW, LEARNED } = SpacedRepetitionLearnState;
const TEXTS = 'FLASHCARDS.LEARN_MODES_CAROUSEL.SPACED_REPETITION';
const TitleTranslationKeys = {
  [LEARN]: `${TEXTS}.REVIEW.LEARN_FLASHCARDS`,
  [REVIEW]: `${TEXTS}.REVIEW.TITLE`,
  [LEARNED]: `${TEXTS}.ALL_LEARNED`,
};
/** From so many days on the next review is a date. */
const DAYS_LIMIT = 15;

/** The way into spaced repetition: how many cards are due or new, and when the next review comes. */
@Component({
  selector: 'app-spaced-repetition-learn-mode-widget',
  imports: [
    FormatDateDifferencePipe,
    IconButtonComponent,
    LearnModeCardComponent,
    PreventParentActivatedDirective,
    TranslatePipe,
  ],
  templateUrl: '../public/learn-modes/spaced-repetition-learn-mode-widget.component.html',
  styleUrl: './learn-mode-widget.css',
  host: { '[class]': 'isStarted() ? learnState() : undefined', '(click)': 'onClick($event)' },
})
export class SpacedRepetitionLearnModeWidgetComponent {
  readonly studyset = input<Studyset>();
  readonly isOffline = input(false);
  /** How many new cards one session brings. */
  readonly chunkSize = input(10);
  readonly showOptions = input(true);

  readonly startSpacedRepetition = output();
  readonly spacedRepetitionLearnModeButtonClick = output();
  readonly spacedRepetitionReviewModeButtonClick = output();
  readonly spacedRepetitionOptionsClick = output();

  private readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);
  protected readonly daysLimit = DAYS_LIMIT;
  protected readonly offlineTranslationKey = `${TEXTS}.OFFLINE.BUTTON`;

  protected readonly isStarted = computed(() => !!this.studyset()?.isSpacedRepetitionStarted);
  /**
   * Review goes first: with both due and new cards the answer is REVIEW, and LEARN comes only once
   * canReview says no. Where nothing can be reviewed, a missing studyset counts as LEARN, so that
   * the card does not claim that all is learned.
   */
  protected readonly learnState = computed((): SpacedRepetitionLearnState => {
    const studyset = this.studyset();
    if (SpacedRepetitionUtilService.canReview(studyset)) return REVIEW;
    return !studyset || SpacedRepetitionUtilService.canLearn(studyset) ? LEARN : LEARNED;
  });
  protected readonly reviewCount = computed(() => SpacedRepetitionUtilService.getReviewCount(this.studyset()));
  protected readonly learnChunkSize = computed(() => getLearnChunkSize(this.studyset(), this.chunkSize()));
  /**
   * Reviews give a bare number, new cards a text with a plus: with 10 per session and 4 left it is
   * "+4". LEARNED gives undefined rather than a zero.
   */
  protected readonly count = computed(() => {
    if (this.learnState() === LEARNED) return undefined;
    return this.learnState() === REVIEW ? this.reviewCount() : `+${this.learnChunkSize()}`;
  });
  protected readonly titleTranslationKey = computed(() => {
    if (this.isStarted()) return TitleTranslationKeys[this.learnState()];
    return this.shouldRenameLearnModes() ? `${TEXTS}.AB_TITLE` : `${TEXTS}.TITLE`;
  });
  /** Of the next review, if the card tells it. */
  protected readonly nextRepetition = computed(() => {
    const date = this.studyset()?.nextRepetition;
    if (!this.isStarted() || this.learnState() === REVIEW) return undefined;
    // A date that is missing or cannot be parsed becomes undefined here, so the description falls
    // back to the general text instead of computing with it.
    return date && !isInvalidDate(new Date(date)) ? date : undefined;
  });
  protected readonly progressSections = computed(() => {
    const studyset = this.studyset();
    const sections: readonly ProgressSection[] = SpacedRepetitionUtilService.getProgressSections(studyset);
    if (!studyset || this.learnState() !== LEARN) return sections;
    // The share of the whole studyset that the next session would add: 10 new cards out of 40 give
    // 25. It is appended in the LEARN state only, after the sections without progress have been
    // dropped.
    const next = {
      color: ColorVariable.ACCENT_BRIGHT,
      progress: Math.round((this.learnChunkSize() / studyset.flashcardCount) * 100),
    };
    return [...sections.filter(({ progress }) => progress > 0), next];
  });

  /** No signal, since the days pass without one. */
  protected getDescriptionTranslationKey(): string {
    const date = this.nextRepetition();
    if (this.isStarted() && this.learnState() === REVIEW) return `${TEXTS}.REVIEW.READY`;
    // The difference is taken anew on each call: 15 days or more give NEXT_REVIEW, 14 give
    // NEXT_REVIEW_IN.
    if (date)
      return getDayDifference(date) >= DAYS_LIMIT ? `${TEXTS}.REVIEW.NEXT_REVIEW` : `${TEXTS}.REVIEW.NEXT_REVIEW_IN`;
    return this.shouldRenameLearnModes() ? `${TEXTS}.AB_DESCRIPTION` : `${TEXTS}.DESCRIPTION`;
  }

  protected onClick(event: Event): void {
    event.preventDefault();
    // The default action is already prevented by now, so offline or without a studyset the click
    // has no effect. In the LEARNED state none of the branches below applies, and nothing is
    // emitted.
    if (!this.studyset() || this.isOffline()) return;
    if (!this.isStarted()) this.startSpacedRepetition.emit();
    else if (this.learnState() === REVIEW) this.spacedRepetitionReviewModeButtonClick.emit();
    else if (this.learnState() === LEARN) this.spacedRepetitionLearnModeButtonClick.emit();
  }

  protected onOptionsClick(event: Event): void {
    if (this.isOffline()) return;
    // Keeps the click from bubbling up to the host, whose onClick would start a session as well.
    // Offline the event may go on, since onClick returns then too.
    event.stopPropagation();
    this.spacedRepetitionOptionsClick.emit();
  }
}

/**
 * Caps the session by the cards that are neither in repetition nor learned: 50 cards, 12 in
 * repetition and 33 learned leave 5, so a chunk of 10 becomes 5. If the known cards outnumber the
 * total, the result is 0 and not negative.
 */
function getLearnChunkSize(studyset: Studyset | undefined, chunkSize: number): number {
  if (!studyset) return chunkSize;
  const known = studyset.repetitionCount + SpacedRepetitionUtilService.getAllLearnedFlashcardsCount(studyset);
  const remaining = SpacedRepetitionUtilService.getFlashcardCount(studyset) - known;
  // Learned cards that have just been hidden count on both sides until the server has counted anew
  return Math.max(Math.min(chunkSize, remaining), 0);
}
