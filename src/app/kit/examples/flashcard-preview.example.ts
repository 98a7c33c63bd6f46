/*
 * Puts flashcard previews and the parts of a quiz question on one page, with small counters that
 * make their behaviour visible. In the first half, typing in the search input feeds the search
 * text of the long preview, and a click on either preview raises the same tap count. In the second
 * half, option clicks raise a pick count that decides when the solution shows, and the button
 * starts a new round by replacing the option objects. The cards are built once per component; the
 * signals hold what changes.
 */
import { Component, computed, signal } from '@angular/core';
import { AiGeneratedDisclaimerComponent } from '@/features/flashcards/public/flashcard-badges/ai-generated-disclaimer.component';
import { QuizQuestionTypeInfoComponent } from '@/features/flashcards/public/flashcard-badges/quiz-question-type-info.component';
import { MultipleChoiceFlashcardOptionComponent } from '@/features/flashcards/public/flashcard-entry/multiple-choice-flashcard-option.component';
import { RandomEmoteDirective } from '@/features/flashcards/public/flashcard-entry/random-emote.directive';
import { ScalableFlashcardEntryViewComponent } from '@/features/flashcards/public/flashcard-entry/scalable-flashcard-entry-view.component';
import { FlashcardPreviewCardComponent } from '@/features/flashcards/public/flashcard-preview/flashcard-preview-card.component';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { FeedbackState } from '@/models/feedback-state';
import { FlashcardEntry } from '@/models/flashcard';
import { FlashcardQuestionType } from '@/models/flashcard-question-type';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { ColoredChipComponent } from '@/ui/kit/colored-chip/colored-chip.component';
import { EmoteSentiment } from '@/ui/kit/emotes/emote-gif';
import { FeedbackStateBorderDirective } from '@/ui/widgets/feedback-state-border.directive';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ExampleComponent } from '../example.component';

/**
 * Entries hold HTML, so plain words and markup both go through here. Questions use the default
 * isCorrect too, as the type is shared with answers; wrong options have to pass false.
 */
const text = (html: string, isCorrect = true): FlashcardEntry => ({ text: html, isCorrect });
/**
 * The backslashes are doubled because this is a template literal: with a single one, the formula's
 * arrow command \to would turn into a tab followed by an "o". The repeated paragraph makes the
 * answer long enough to try the overflow revealer on.
 */
const Long = text(
  `<p>Sie stellen durch <b>Zellatmung</b> Energie in Form von ATP bereit:</p>
   $$C_6H_{12}O_6 + 6\\,O_2 \\to 6\\,CO_2 + 6\\,H_2O$$ ${'<p>Die Zelle braucht sie für alles, was sie tut.</p>'.repeat(4)}`,
);

/**
 * The solution appears once picks() is above 1, so the first click on an option leaves it hidden
 * and the second reveals it on all options together. The option loop tracks by object identity,
 * which the answers signal relies on to start afresh.
 */
@Component({
  selector: 'app-flashcard-preview-example',
  imports: [
    ButtonComponent,
    AiGeneratedDisclaimerComponent,
    ColoredChipComponent,
    ExampleComponent,
    FeedbackStateBorderDirective,
    FlashcardPreviewCardComponent,
    MultipleChoiceFlashcardOptionComponent,
    QuizQuestionTypeInfoComponent,
    RandomEmoteDirective,
    ScalableFlashcardEntryViewComponent,
  ],
  template: `
    <app-example
      name="Flashcard in a list"
      usage='<app-flashcard-preview-card appFeedbackStateBorder value="variable" [feedbackState]="flashcard.state" [flashcard]="flashcard" />'
    >
      <input aria-label="Search" data-cy="preview-search" #search (input)="searchText.set(search.value)" />
      <app-flashcard-preview-card
        appFeedbackStateBorder
        data-cy="long-preview"
        value="variable"
        [feedbackState]="FeedbackState.GOOD"
        [flashcard]="long"
        [searchInput]="searchText()"
        [showOverflowRevealer]="true"
        (click)="taps.set(taps() + 1)"
      >
        <ui-colored-chip colorId="orange" hasBackgroundSubtlest pre [hasBorder]="false">Klausur</ui-colored-chip>
      </app-flashcard-preview-card>
      <app-flashcard-preview-card [flashcard]="multipleChoice" (click)="taps.set(taps() + 1)" />
      <output data-cy="preview-taps">{{ taps() }}</output>
    </app-example>

    <app-example
      name="Question and options"
      usage='<app-multiple-choice-flashcard-option [answerEntry]="entry" [index]="0" (selected)="decide()" />'
    >
      <app-quiz-question-type-info [questionType]="FlashcardQuestionType.EXAM_AI" />
      <app-scalable-flashcard-entry-view [flashcardEntry]="question" />
      @for (answer of answers(); track answer) {
        <app-multiple-choice-flashcard-option
          data-cy="option"
          [answerEntry]="answer"
          [index]="$index"
          [showSolution]="picks() > 1"
          (selected)="picks.set(picks() + 1)"
        />
      }
      <button secondary type="button" uiButton (click)="round.set(round() + 1); picks.set(0)">Next round</button>
      <img alt="" width="48" [appRandomEmote]="EmoteSentiment.NEGATIVE" />
      <app-ai-generated-disclaimer />
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    app-flashcard-preview-card,
    app-multiple-choice-flashcard-option,
    app-scalable-flashcard-entry-view {
      width: 100%;
      box-sizing: border-box;
    }
  `,
})
export class FlashcardPreviewExample {
  /**
   * Templates resolve names against the component instance, so imported enums have to be fields
   * before a binding can use them.
   */
  protected readonly EmoteSentiment = EmoteSentiment;
  protected readonly FeedbackState = FeedbackState;
  protected readonly FlashcardQuestionType = FlashcardQuestionType;
  /**
   * Has to stay above the long card, whose initialiser reads this field; initialisers run from top
   * to bottom.
   */
  protected readonly question = text('Was ist die Hauptfunktion der <i>Mitochondrien</i>?');
  /**
   * Shares its question entry with the separate question view further down, so a change to the
   * text shows in both places.
   */
  protected readonly long = FlashcardFactory.create({
    questionFlashcardEntry: this.question,
    answerFlashcardEntries: [Long],
    aiGeneratedSource: AiGeneratedSource.FREE_TEXT,
  });
  /**
   * One correct option between two wrong ones. Its entries serve as the source for the answers
   * signal, which copies them and leaves this card as it is.
   */
  protected readonly multipleChoice = FlashcardFactory.create({
    questionFlashcardEntry: text('Wo findet die Glykolyse statt?'),
    answerFlashcardEntries: [text('Im Zellkern', false), text('Im Zellplasma'), text('Im Golgi-Apparat', false)],
  });
  protected readonly searchText = signal('');
  /**
   * Counts clicks on both preview cards together, so one tap on each gives 2.
   */
  protected readonly taps = signal(0);
  /**
   * Goes back to 0 with each new round; otherwise the new options would show their solution from
   * the start.
   */
  protected readonly picks = signal(0);
  protected readonly round = signal(0);
  /**
   * Copies the entries so that each round has new objects. Angular then drops the old option
   * components and creates new ones, which start without the state of the last round.
   */
  protected readonly answers = computed(() => {
    // Read for the dependency alone. Without it nothing here would change, and the computed signal
    // would keep returning its cached array after "Next round".
    this.round();
    return this.multipleChoice.answerFlashcardEntries.map((entry) => ({ ...entry }));
  });
}
