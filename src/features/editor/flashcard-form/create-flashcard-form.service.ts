/*
 * Builds the form of a flashcard and adds, removes, restores and resets its parts. The form is
 * passed in with each call; the service itself holds nothing but counters for ids. Validators sit
 * on the question, on the single answers and on their list, so changes made here also decide
 * whether the form is valid.
 */
import { Injectable } from '@angular/core';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { SharedState } from '@/models/shared-state';
import { LocalFlashcardImage } from '../public/editor.types';
import {
  AnswerForm,
  FlashcardForm,
  FlashcardFormValue,
  HintForm,
  LocalFlashcardImagesControl,
  atLeastOneCorrectAnswerValidator,
  whitespaceContentValidator,
} from './flashcard-form';

const MAX_ALLOWED_FLASHCARD_ANSWERS = 6;

/** Makes the form of a flashcard, and changes what it consists of. */
@Injectable({ providedIn: 'root' })
export class CreateFlashcardFormService {
  private nextAnswerId = 0;
  private nextHintId = 0;

  /**
   * Starts with one answer that is already right. Hints and the solution have no validator, so
   * leaving them empty does not block saving.
   */
  initForm(): FlashcardForm {
    return new FormGroup({
      question: new FormGroup(
        { text: textControl(), localFlashcardImages: imagesControl() },
        { validators: whitespaceContentValidator },
      ),
      answers: new FormArray([answerForm(0, '', true)], { validators: atLeastOneCorrectAnswerValidator }),
      tagIds: new FormControl<readonly number[]>([], { nonNullable: true }),
      hints: new FormArray<HintForm>([]),
      solution: new FormGroup({ text: new FormControl<string | null>(null), localFlashcardImages: imagesControl() }),
      sharingMode: new FormControl<SharedState>(SharedState.PUBLIC, { nonNullable: true }),
    });
  }

  /**
   * True for five answers, false for six. Adding does not check this itself.
   */
  canAddMoreAnswers({ controls: { answers } }: FlashcardForm): boolean {
    return answers.length < MAX_ALLOWED_FLASHCARD_ANSWERS;
  }
  /**
   * The counter moves on only when the caller passes no id, as a default is evaluated just then.
   */
  addAnswerOption(form: FlashcardForm, text = '', isCorrect = false, id = this.nextAnswerId++): void {
    form.controls.answers.push(answerForm(id, text, isCorrect));
  }
  /**
   * Leaves no answer at all, which makes the form invalid until a right one is added.
   */
  resetAnswers(form: FlashcardForm): void {
    form.controls.answers.clear();
  }
  /**
   * Leaves the other answers as they are, so several can be right. An index without an answer does
   * nothing.
   */
  toggleAnswerOption({ controls: { answers } }: FlashcardForm, index: number): void {
    const isCorrect = answers.controls[index]?.controls.isCorrect;
    isCorrect?.setValue(!isCorrect.value);
  }
  /** An answer without others is the right one. */
  removeAnswerOption({ controls: { answers } }: FlashcardForm, index: number): void {
    answers.removeAt(index);
    if (answers.length === 1) answers.controls[0]?.controls.isCorrect.setValue(true);
  }

  addHintOption(form: FlashcardForm, text = '', id = this.nextHintId++): void {
    form.controls.hints.push(
      new FormGroup({ text: textControl(text), id: idControl(id), localFlashcardImages: imagesControl() }),
    );
  }
  removeHintOption(form: FlashcardForm, index: number): void {
    form.controls.hints.removeAt(index);
  }

  addSolutionOption(form: FlashcardForm, text = ''): void {
    form.controls.solution.controls.text.setValue(text);
  }
  /**
   * The text goes back to null, meaning no solution, and not to an empty text; the images go back
   * to an empty list.
   */
  removeSolutionOption(form: FlashcardForm): void {
    form.controls.solution.reset();
  }

  setSharingMode(form: FlashcardForm, sharedState: SharedState): void {
    form.controls.sharingMode.setValue(sharedState);
  }

  /** As it was read from such a form before. */
  restore(form: FlashcardForm, value: FlashcardFormValue): void {
    const { answers, hints } = form.controls;
    // The lengths have to match first, since setValue throws on a list of another size. For one
    // answer and a value with three, two blank ones are added and then overwritten, ids included.
    // The index -1 takes the last.
    while (answers.length > value.answers.length) answers.removeAt(-1);
    while (answers.length < value.answers.length) this.addAnswerOption(form);
    while (hints.length > value.hints.length) hints.removeAt(-1);
    while (hints.length < value.hints.length) this.addHintOption(form);
    form.setValue(value);
  }

  /** For the next new card, which is shared as this one was. */
  reset(form: FlashcardForm, { shouldKeepTags = false }: { readonly shouldKeepTags?: boolean } = {}): void {
    const { answers, hints, sharingMode, tagIds } = form.controls;
    // Silent, so that listeners hear of the finished reset and not of each step.
    while (answers.length > 1) answers.removeAt(1, { emitEvent: false });
    hints.clear({ emitEvent: false });
    // Controls that are not named return to the values they were created with. Sharing is passed
    // along because it would otherwise become public again. The reset also clears touched and
    // dirty, so the blank card shows no errors.
    form.reset({ sharingMode: sharingMode.value, tagIds: shouldKeepTags ? tagIds.value : [] });
  }
}

function textControl(text = ''): FormControl<string> {
  return new FormControl(text, { nonNullable: true });
}
function idControl(id: number): FormControl<number> {
  return new FormControl(id, { nonNullable: true });
}
function imagesControl(): LocalFlashcardImagesControl {
  return new FormControl<readonly LocalFlashcardImage[]>([], { nonNullable: true });
}
function answerForm(id: number, text: string, isCorrect: boolean): AnswerForm {
  return new FormGroup(
    {
      id: idControl(id),
      text: textControl(text),
      isCorrect: new FormControl(isCorrect, { nonNullable: true }),
      localFlashcardImages: imagesControl(),
    },
    { validators: whitespaceContentValidator },
  );
}
