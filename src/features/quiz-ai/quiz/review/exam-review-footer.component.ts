/*
 * Shows the verdict on an answer, or its loading state, and reports what the learner chooses
 * through outputs, leaving it to the parent to act. The review type picks both the heading and the
 * class on the host. A listener on the whole document makes the space bar another way to the next
 * question.
 */
import { Component, ElementRef, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { KeyboardService } from '@/features/learning/public/typed-answer/keyboard.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { SkeletonAnimationComponent } from '@/ui/kit/skeleton/skeleton-animation.component';
import { SkeletonButtonComponent } from '@/ui/kit/skeleton/skeleton-button.component';
import { SkeletonIconComponent } from '@/ui/kit/skeleton/skeleton-icon.component';
import { SkeletonTextComponent } from '@/ui/kit/skeleton/skeleton-text.component';
import { findTopOverlay } from '@/ui/overlays/overlay-back-button';

/** Neutral for an answer that could not be judged. */
export type ExamReviewType = 'good' | 'bad' | 'neutral';

/**
 * The heading is looked up by review type, so each type needs an entry here. The neutral one
 * carries no verdict, just the label for going on.
 */
const Headings = {
  good: { emote: EmoteGif.PARTYING_FACE, key: 'SMART_EXAM.REVIEW_SCORE.GOOD_JOB' },
  bad: { emote: EmoteGif.UPSIDE_DOWN_FACE, key: 'SMART_EXAM.REVIEW_SCORE.BAD' },
  neutral: { emote: EmoteGif.BACKHAND_INDEX_POINTING_RIGHT, key: 'GLOBAL.NEXT' },
} as const;

/** How an answer was judged, and the way on. Its content explains the judgement. */
@Component({
  selector: 'app-exam-review-footer',
  imports: [
    ButtonComponent,
    LinkButtonComponent,
    SkeletonAnimationComponent,
    SkeletonButtonComponent,
    SkeletonIconComponent,
    SkeletonTextComponent,
    TranslatePipe,
  ],
  templateUrl: './exam-review-footer.component.html',
  styleUrl: './exam-review-footer.component.css',
  host: { '[class]': "isLoading() ? 'neutral' : type()", '(document:keyup)': 'onKeyUp($event)' },
})
export class ExamReviewFooterComponent {
  readonly isLoading = input(false, { transform: booleanAttribute });
  /** Of a review that takes long. */
  readonly showSkipButton = input(false, { transform: booleanAttribute });
  readonly showFeedbackButton = input(true, { transform: booleanAttribute });
  readonly type = input<ExamReviewType>('neutral');

  readonly nextQuestion = output();
  readonly showReport = output<Event>();
  readonly skip = output();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly keyboardService = inject(KeyboardService);
  /**
   * Loading plays no part here, unlike in the host class, which is then neutral whatever the type.
   */
  protected readonly heading = computed(() => Headings[this.type()]);

  /** The space bar goes on, also from another button here, but not from what covers the quiz. */
  protected onKeyUp(event: KeyboardEvent): void {
    // While a review loads the space bar does nothing, so it can't skip past a verdict that is
    // still to come.
    if (this.isLoading() || !this.keyboardService.isSpace(event)) return;
    // The document also hears keys meant for other pages. An open overlay, or an inert or hidden
    // element around this one, means that the key is not for this footer.
    if (findTopOverlay() || this.host.closest('[inert], .ion-page-hidden')) return;
    // Browsers click a focused button when space is released; without this, that button would act
    // in addition to going on.
    event.preventDefault();
    event.stopPropagation();
    this.nextQuestion.emit();
  }
}
