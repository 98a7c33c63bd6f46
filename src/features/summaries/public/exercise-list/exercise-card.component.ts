/*
 * Prepares one exercise for display as a card and hands clicks to the list around it. Name and
 * tags are computed from the inputs, so they follow when the exercise or the studyset's tags
 * change.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { htmlToText } from '@/core/util/html';
import { TagListComponent } from '@/features/flashcards/public/flashcard-tags/tag-list.component';
import { Exercise } from '@/models/exercise';
import { Tag } from '@/models/tag';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { FeedbackStateBorderDirective } from '@/ui/widgets/feedback-state-border.directive';
import { FeedbackStateIconComponent } from '@/ui/widgets/feedback-states/feedback-state-icon.component';

/** An exercise in a list of its studyset. */
@Component({
  selector: 'app-exercise-card',
  imports: [
    FeedbackStateBorderDirective,
    FeedbackStateIconComponent,
    IconButtonComponent,
    LatexRendererDirective,
    TagListComponent,
    TranslatePipe,
  ],
  templateUrl: './exercise-card.component.html',
  styleUrl: './exercise-card.component.css',
  host: { 'data-cy': 'exercise-card' },
})
export class ExerciseCardComponent {
  readonly exercise = input.required<Exercise>();
  /** All tags that exercises of the studyset have. */
  readonly exerciseStudysetTags = input<readonly Tag[]>([]);
  /**
   * Carries nothing, since the list that renders the card already holds its exercise.
   */
  readonly exerciseClick = output();
  readonly moreClicked = output<number>();

  /**
   * The title can contain markup, which the card's name should not show.
   */
  protected readonly name = computed(() => htmlToText(this.exercise().title));
  /**
   * With tags 1, 3 and 5 in the studyset and tagIds 5 and 3, the result is 3 and 5: the studyset's
   * order counts, and ids without a tag there drop out. The tags are copied so that the input's
   * objects stay unchanged.
   */
  protected readonly tags = computed(() =>
    this.exerciseStudysetTags()
      .filter(({ id }) => this.exercise().tagIds.includes(id))
      // All are the makers', so that a mark for those of others would say nothing
      .map((tag) => ({ ...tag, isSelfApplied: true })),
  );
}
