/*
 * Shows a question and the typed answer in one scrolling box, which jumps to its end whenever the
 * size observer reports a change. Both texts are rendered as HTML, so a literal < in either has to
 * arrive escaped.
 */
import { Component, ElementRef, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { QuizQuestionTypeInfoComponent } from '@/features/flashcards/public/flashcard-badges/quiz-question-type-info.component';
import { HtmlViewComponent } from '@/features/flashcards/public/flashcard-view/html-view.component';
import { FlashcardQuestionType } from '@/models/flashcard-question-type';
import { SizeObserverDirective } from '@/ui/widgets/size-observer.directive';

/** What was asked, and what the learner typed. */
@Component({
  selector: 'app-flashcard-question-answer',
  imports: [HtmlViewComponent, QuizQuestionTypeInfoComponent, SizeObserverDirective, TranslatePipe],
  template: `
    <app-quiz-question-type-info [questionType]="questionType()" />
    <div #scroller appSizeObserver class="scroller" (sizeChange)="scrollToBottom()">
      <app-html-view class="question" [html]="question()" />
      <h3>{{ 'FLASHCARDS.YOUR_ANSWER' | translate }}</h3>
      <app-html-view class="answer" data-cy="your-answer" [html]="userAnswer()" />
    </div>
  `,
  styleUrl: './flashcard-question-answer.component.css',
})
export class FlashcardQuestionAnswerComponent {
  /** HTML, like the other. */
  readonly question = input('');
  readonly userAnswer = input('');
  readonly questionType = input<FlashcardQuestionType>(FlashcardQuestionType.TYPE_ANSWER);

  /**
   * Reading it before the view exists throws; the handler is bound to an event on this very
   * element.
   */
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  /** What comes below takes its room from here: the answer stays in view. */
  protected scrollToBottom(): void {
    // The browser caps scrollTop at the height of the content minus that of the box: with 900 and
    // 400 pixels it ends at 500. Content that fits stays at 0.
    const { nativeElement } = this.scroller();
    nativeElement.scrollTop = nativeElement.scrollHeight;
  }
}
