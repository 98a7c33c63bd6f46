/*
 * Answers whether a flashcard form has an error worth showing. Validity comes from the form's own
 * validators; by default it counts once the user has been at the field.
 */
import { Injectable } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { FlashcardForm } from './flashcard-form';

interface CheckOptions {
  /** Errors of what nobody has touched yet do not count. */
  readonly shouldCheckIfTouched?: boolean;
}

/** Knows what the form of a flashcard has to complain about. */
@Injectable({ providedIn: 'root' })
export class CreateFlashcardFormValidationsService {
  hasQuestionError(
    { controls: { question } }: FlashcardForm,
    { shouldCheckIfTouched = true }: CheckOptions = {},
  ): boolean {
    // Validity is that of text and images together, but only the text tells whether the user was
    // here.
    return question.invalid && (!shouldCheckIfTouched || isTouched(question.controls.text));
  }
  hasAnswerError(
    { controls: { answers } }: FlashcardForm,
    { shouldCheckIfTouched = true }: CheckOptions = {},
  ): boolean {
    return answers.controls.some((answer) => answer.invalid && (!shouldCheckIfTouched || isTouched(answer)));
  }
  hasAtLeastOneCorrectAnswer({ controls: { answers } }: FlashcardForm): boolean {
    return answers.controls.some(({ controls }) => controls.isCorrect.value);
  }
}

/**
 * Dirty covers typing before the field has lost focus.
 */
function isTouched({ dirty, touched }: AbstractControl): boolean {
  return dirty || touched;
}
