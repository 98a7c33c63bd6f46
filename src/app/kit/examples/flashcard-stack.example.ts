/*
 * Runs a small learning session over a fixed set of cards, going round in a circle. A rating in
 * the footer asks the stack to animate; when the animation has ended, the stack reports the
 * request back, and that is the moment the index moves and the next card is handed over. The
 * neighbours on both sides are bound as inputs, while the current card is pushed in by a method
 * call. Finished requests are collected and printed as a log below the footer.
 */
import { Component, afterNextRender, computed, signal, viewChild } from '@angular/core';
import { SwipeableFlashcardComponent } from '@/features/learning/public/flashcard-stack/swipeable-flashcard.component';
import { FlashcardTransitionRequest, TypedAnswerMode } from '@/features/learning/public/learning.types';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard, FlashcardEntry } from '@/models/flashcard';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { Tag } from '@/models/tag';
import { FeedbackFooterComponent } from '@/ui/widgets/feedback-footer/feedback-footer.component';
import { ExampleComponent } from '../example.component';

/**
 * The text is HTML, and formulas stand in it between double dollar signs. Wrong options pass false
 * as the second argument.
 */
const text = (html: string, isCorrect = true): FlashcardEntry => ({ text: html, isCorrect });
const picture = '<img src="assets/illustrations/svgs/card_illustration.svg" width="320" height="200">';

/**
 * Each card covers a different case: tags with several hints and a solution, a picture with a
 * formula, several options of which two are wrong, a bare minimum, and texts of forty paragraphs
 * for scrolling. The last one carries styles, a form, scripts and event handlers that would hide
 * the page, cover it in red or set its title to 'hit' if they took effect, so an unchanged page
 * and title show that they did not.
 */
const Cards: readonly Partial<Flashcard>[] = [
  {
    questionFlashcardEntry: text('Was ist die Hauptfunktion der Mitochondrien?'),
    answerFlashcardEntries: [text('<p>Sie stellen <b>ATP</b> bereit.</p>')],
    tagIds: [1, 2],
    hints: ['Denk an die <b>Zellatmung</b>.', 'Kraftwerk', '$$ADP + P \\to ATP$$'],
    solution: 'In der inneren Membran liegt die Atmungskette.',
  },
  {
    questionFlashcardEntry: text(`${picture}<p>Wie lautet die Bilanz? $$C_6H_{12}O_6 + 6\\,O_2 \\to\\ ?$$</p>`),
    answerFlashcardEntries: [text('$$6\\,CO_2 + 6\\,H_2O$$')],
    hints: ['Nichts geht verloren.'],
  },
  {
    questionFlashcardEntry: text('Was entsteht in der Glykolyse?'),
    answerFlashcardEntries: [text('Pyruvat'), text('ATP'), text('Sauerstoff', false), text('Glukose', false)],
    solution: 'Aus einem Molekül Glukose werden zwei Pyruvat und zwei ATP.',
  },
  {
    questionFlashcardEntry: text('Woraus besteht Wasser?'),
    answerFlashcardEntries: [text('H<sub>2</sub>O')],
  },
  {
    questionFlashcardEntry: text('<p>Die Zelle braucht Energie für alles, was sie tut.</p>'.repeat(40)),
    answerFlashcardEntries: [text('<p>Sie gewinnt sie aus Nahrung.</p>'.repeat(40))],
  },
  {
    questionFlashcardEntry: text(
      `<style>* { display: none }</style><form id="show-answer"><input autofocus onfocus="document.title = 'hit'"></form>
       <img src="x" onerror="document.title = 'hit'"><div style="position: fixed; inset: 0; background: red">Böse</div>`,
    ),
    answerFlashcardEntries: [
      text(`<script>document.title = 'hit'</script><a href="javascript:document.title = 'hit'">Klick</a>`),
    ],
  },
];
/**
 * The ids have to match the tagIds of the cards above; the first card refers to both. The counts
 * are fixed sample values and aren't derived from the cards.
 */
const Tags: readonly Tag[] = [
  { id: 1, name: 'Klausur', colorId: 1, flashcardCount: 3 },
  { id: 2, name: 'Kapitel 3', colorId: 4, flashcardCount: 3 },
];

@Component({
  selector: 'app-flashcard-stack-example',
  imports: [ExampleComponent, FeedbackFooterComponent, SwipeableFlashcardComponent],
  template: `
    <app-example
      name="Stack of flashcards"
      usage='<app-swipeable-flashcard [nextFlashcard]="next" (animateToNextFlashcardEnd)="goOn($event)" />'
    >
      <app-swipeable-flashcard
        [nextFlashcard]="cardAt(index() + 1)"
        [previousFlashcard]="cardAt(index() - 1)"
        [subjectTags]="tags"
        [typedAnswerMode]="TypedAnswerMode.PRACTICE"
        (animateToNextFlashcardEnd)="goOn($event)"
        (canAnimateToNextFlashcard)="isReady.set($event)"
      />
      <app-feedback-footer
        [currentFeedbackState]="ratings()[index()]"
        [disabled]="!isReady()"
        (feedback)="rate($event)"
      />
      <output data-cy="stack-log">{{ log() }}</output>
    </app-example>
  `,
  styles: `
    app-swipeable-flashcard {
      width: 100%;
      height: max(70vh, 400px);
    }
    app-feedback-footer {
      width: 100%;
    }
  `,
})
export class FlashcardStackExample {
  protected readonly TypedAnswerMode = TypedAnswerMode;
  protected readonly tags = Tags;
  protected readonly index = signal(0);
  /**
   * Starts as false, which keeps the footer disabled until the stack reports that it can animate.
   */
  protected readonly isReady = signal(false);
  protected readonly requests = signal<readonly FlashcardTransitionRequest[]>([]);
  protected readonly ratings = signal<readonly (FeedbackState | undefined)[]>([]);
  /**
   * One entry per finished transition, made of the feedback state and the tracking action, such as
   * "previous" followed by the action's name. A request whose animation hasn't ended is not in it
   * yet.
   */
  protected readonly log = computed(() =>
    this.requests()
      .map(({ feedbackState, eventTrackingAction }) => `${feedbackState} ${eventTrackingAction}`)
      .join(', '),
  );
  private readonly stack = viewChild.required(SwipeableFlashcardComponent);
  /**
   * Ids run from 1 in the order of the list. The card is spread last, so an id given in the list
   * would win over the counted one.
   */
  private readonly cards = Cards.map((card, index) => FlashcardFactory.create({ id: index + 1, ...card }));

  constructor() {
    // The required view child can't be read before the view exists; doing this directly in the
    // constructor would throw. Hence the first card is handed over after the first render.
    afterNextRender(() => this.stack().onNewFlashcard(this.cardAt(0)));
  }

  /**
   * Wraps round at both ends. With six cards, index 6 gives 6 % 6 = 0, the first card; index -1
   * stays -1 under the remainder, and at(-1) picks the last one. The undefined in the return type
   * comes from at().
   */
  protected cardAt(index: number): Flashcard | undefined {
    return this.cards.at(index % this.cards.length);
  }
  /**
   * Only starts the animation. The index stays put here, because moving it now would swap the
   * neighbouring cards while they are still in motion; goOn does that at the end.
   */
  protected rate(feedbackState: FeedbackState): void {
    this.stack().animateToNextFlashcard({ feedbackState, eventTrackingAction: 'rate_button_click' });
  }
  protected goOn(request: FlashcardTransitionRequest): void {
    this.requests.update((requests) => [...requests, request]);
    // Any feedback state other than 'previous' counts as a step forward. The index itself isn't
    // wrapped and may become negative or exceed the list, which cardAt takes care of.
    this.index.update((index) => index + (request.feedbackState === 'previous' ? -1 : 1));
    // Has to follow the index update, since it reads the new index. The spread makes a new object,
    // so a card that comes round again differs by reference from the one handed over before.
    this.stack().onNewFlashcard({ ...this.cardAt(this.index())! });
  }
}
