import { AbstractControl, FormArray, FormControl, FormGroup, ValidationErrors } from '@angular/forms';
import { htmlToText } from '@/core/util/html';
import { SharedState } from '@/models/shared-state';
import { LocalFlashcardImage } from '../public/editor.types';

export type LocalFlashcardImagesControl = FormControl<readonly LocalFlashcardImage[]>;

interface ImagesControl {
  localFlashcardImages: LocalFlashcardImagesControl;
}
interface TextControls extends ImagesControl {
  text: FormControl<string>;
}

export type QuestionForm = FormGroup<TextControls>;
/** The ids only tell apart what is shown. */
export type AnswerForm = FormGroup<TextControls & { id: FormControl<number>; isCorrect: FormControl<boolean> }>;
export type HintForm = FormGroup<TextControls & { id: FormControl<number> }>;
/** A card without an explanation has null in place of its text. */
export type SolutionForm = FormGroup<ImagesControl & { text: FormControl<string | null> }>;

/** One text field of a card, with the images that lie beside the text. */
export type FlashcardTextForm = QuestionForm | AnswerForm | HintForm | SolutionForm;

/** All that the user can change in a flashcard. */
export type FlashcardForm = FormGroup<{
  question: QuestionForm;
  answers: FormArray<AnswerForm>;
  tagIds: FormControl<readonly number[]>;
  hints: FormArray<HintForm>;
  solution: SolutionForm;
  sharingMode: FormControl<SharedState>;
}>;

export type FlashcardFormValue = ReturnType<FlashcardForm['getRawValue']>;

/** An image alone is content enough; blanks and empty paragraphs are none. */
export function whitespaceContentValidator(group: AbstractControl): ValidationErrors | null {
  const { text, localFlashcardImages } = (group as FlashcardTextForm).getRawValue();
  const hasContent = localFlashcardImages.length || text?.includes('img') || htmlToText(text ?? '').trim();
  return hasContent ? null : { whitespace: true };
}

export function atLeastOneCorrectAnswerValidator(answers: AbstractControl): ValidationErrors | null {
  const hasCorrectAnswer = (answers as FormArray<AnswerForm>).getRawValue().some(({ isCorrect }) => isCorrect);
  return hasCorrectAnswer ? null : { atLeastOneCorrectAnswerError: true };
}
