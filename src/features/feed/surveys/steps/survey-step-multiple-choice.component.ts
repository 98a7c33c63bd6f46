/*
 * Shows the options of a question and keeps track of the chosen ones, for single and multiple
 * choice alike. A tap changes the local list first and then hands the whole list to the delegate.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import { SurveyStep } from '@/core/bus/survey';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SurveyStepDelegate, createResponse } from '../survey-step-delegate';
import { SurveyStepOptionComponent } from './survey-step-option.component';

@Component({
  selector: 'app-survey-step-multiple-choice',
  imports: [SurveyStepOptionComponent, TranslatePipe],
  template: `
    @if (isMultipleChoice()) {
      <p>{{ 'SURVEY.MULTIPLE_CHOICES' | translate }}</p>
    }
    @for (choice of choices(); track $index) {
      <app-survey-step-option
        [text]="choice.displayedText"
        [isMultipleChoice]="isMultipleChoice()"
        [selected]="choice.isSelected"
        (selectionToggled)="toggle($index)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--spacer-sm);
    }
    p {
      color: var(--clr-text-subtle);
    }
  `,
})
export class SurveyStepMultipleChoiceComponent {
  /**
   * Narrowed to this one type of step, which is what gives access to choicesData.
   */
  readonly step = input.required<Extract<SurveyStep, { type: 'MULTIPLE_CHOICE' }>>();
  readonly delegate = input.required<SurveyStepDelegate>();

  protected readonly isMultipleChoice = computed(() => !this.step().choicesData.isSingleChoice);
  /**
   * Can be written to like a signal, but starts again with nothing selected when the step changes.
   */
  protected readonly choices = linkedSignal(() =>
    this.step().choicesData.options.map((option) => ({ ...option, isSelected: false })),
  );

  /**
   * Options are told apart by position, so equal texts do no harm. With a single choice, tapping
   * the third option while the first is selected clears the first. Tapping a selected option
   * clears it, so an answer may hold no selection at all.
   */
  protected toggle(toggled: number): void {
    this.choices.update((choices) =>
      choices.map((choice, index) => {
        if (index === toggled) return { ...choice, isSelected: !choice.isSelected };
        return this.isMultipleChoice() ? choice : { ...choice, isSelected: false };
      }),
    );
    // Read after the update, which takes effect at once. Options that are not selected are sent
    // too, marked by isSelected.
    const choicesResponse = { choices: this.choices(), isSingleChoice: !this.isMultipleChoice() };
    this.delegate().onSurveyStepResponse(createResponse(this.step(), { choicesResponse }));
  }
}
