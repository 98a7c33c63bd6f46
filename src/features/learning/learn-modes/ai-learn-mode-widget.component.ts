/*
 * Turns a click on the exam card into startExam or, from the badge, into showInfo; what follows is
 * up to the parent. The inputs feed computed signals, and onClick tests studyset, connection and
 * card count before it emits.
 */
import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { QuizHistory } from '@/models/quiz-history';
import { QuizQuantityLimits } from '@/models/quiz-quantity-limits';
import { Studyset } from '@/models/studyset';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { TargetMarketService } from '@/session/target-market.service';
import { BadgeComponent } from '@/ui/kit/badge/badge.component';
import { ColorVariable } from '@/ui/kit/color/colors';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { ElapsedDurationPipe } from '@/ui/widgets/elapsed-duration.pipe';
import { LearnModeCardComponent } from './learn-mode-card/learn-mode-card.component';

/** The way into the exam that is scored by AI, and how the last one went. */
@Component({
  selector: 'app-ai-learn-mode-widget',
  imports: [
    BadgeComponent,
    ElapsedDurationPipe,
    LearnModeCardComponent,
    PreventParentActivatedDirective,
    TranslatePipe,
  ],
  templateUrl: '../public/learn-modes/ai-learn-mode-widget.component.html',
  styleUrl: './learn-mode-widget.css',
  host: { '(click)': 'onClick()' },
})
export class AiLearnModeWidgetComponent {
  readonly studyset = input<Studyset>();
  readonly isOffline = input(false);
  /** The fewest flashcards that make an exam. */
  readonly minimumExamQuantity = input<number>(QuizQuantityLimits.MIN_QUIZ_QUANTITY);
  /** The last exam. */
  readonly quizHistory = input<QuizHistory>();
  /** Lets the badge explain the exam, where the market has a help centre for it. */
  readonly hasInfo = input(false, { transform: booleanAttribute });
  readonly startExam = output();
  readonly showInfo = output();

  private readonly targetMarketService = inject(TargetMarketService);
  protected readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);

  /**
   * A missing studyset counts as 0 cards, and the minimum itself is enough: with a minimum of 5, 5
   * cards pass and 4 do not.
   */
  protected readonly hasEnoughFlashcards = computed(
    () => (this.studyset()?.flashcardCount ?? 0) >= this.minimumExamQuantity(),
  );
  protected readonly canShowInfo = computed(() => this.hasInfo() && this.targetMarketService.targetMarket() === 'core');
  /**
   * Stays undefined without a last exam. The test is on the history and not on its score, so a
   * score of 0 still gives a section.
   */
  protected readonly lastQuizProgressSections = computed(() => {
    const quizHistory = this.quizHistory();
    return quizHistory && [{ color: ColorVariable.ACCENT, progress: quizHistory.score }];
  });

  /**
   * The listener sits on the host, so clicks arrive in every state of the card; one that fails a
   * condition is dropped silently.
   */
  protected onClick(): void {
    if (this.studyset() && !this.isOffline() && this.hasEnoughFlashcards()) this.startExam.emit();
  }

  /**
   * A click on the badge would otherwise bubble to the host, whose listener could start the exam
   * as well.
   */
  protected onBetaBadgeClick(event: Event): void {
    event.stopPropagation();
    this.showInfo.emit();
  }
}
