/*
 * Checks the form service and the validations together on real forms: what counts as content, when
 * the answers are valid and what a reset keeps.
 */
import { TestBed } from '@angular/core/testing';
import { SharedState } from '@/models/shared-state';
import { CreateFlashcardFormValidationsService } from './create-flashcard-form-validations.service';
import { CreateFlashcardFormService } from './create-flashcard-form.service';

const image = { flashcardImageId: 1, localID: 2, source: '', xfdfString: '' };

function setUp() {
  const service = TestBed.inject(CreateFlashcardFormService);
  const validations = TestBed.inject(CreateFlashcardFormValidationsService);
  const form = service.initForm();
  return { service, validations, form, ...form.controls };
}

// An image counts beside an empty text as well as within it, while blanks, a non-breaking space
// and a line break do not.
it.each([
  ['<p> </p><div>&nbsp;<br></div>', [], false],
  ['', [image], true],
  ['<img src="formula.svg">', [], true],
  ['<p></p>x', [], true],
])('a question of %j with the images %j has content: %s', (text, images, hasContent) => {
  const { question, validations, form } = setUp();
  question.setValue({ text, localFlashcardImages: images });
  expect(question.valid).toBe(hasContent);
  // Setting a value touches nothing, so even an invalid question is not complained about yet.
  expect(validations.hasQuestionError(form)).toBe(false);
  question.controls.text.markAsTouched();
  expect(validations.hasQuestionError(form)).toBe(!hasContent);
});

it('needs a right answer, which a single one always is', () => {
  const { service, form, answers, question } = setUp();
  question.controls.text.setValue('Q');
  answers.at(0).controls.text.setValue('A');
  service.addAnswerOption(form, 'B');
  service.addAnswerOption(form, 'C');
  // Takes away A, the only right answer. B and C are both wrong, so the form is invalid; removing
  // B leaves C alone, which becomes right.
  service.removeAnswerOption(form, 0);
  expect(form.valid).toBe(false);
  service.removeAnswerOption(form, 0);
  expect(form.valid).toBe(true);
});

it('keeps tags and sharing for the next card, and nothing else', () => {
  const { service, validations, form } = setUp();
  const empty = form.getRawValue();
  service.addAnswerOption(form, 'B', true);
  service.addHintOption(form, 'hint');
  service.addSolutionOption(form, 'because');
  service.setSharingMode(form, SharedState.PRIVATE);
  // Makes the first answer wrong too, so the reset has to bring its correctness back.
  form.patchValue({ question: { text: 'Q', localFlashcardImages: [image] }, answers: [{ isCorrect: false }] });
  form.controls.tagIds.setValue([3]);
  form.markAllAsTouched();
  service.reset(form, { shouldKeepTags: true });
  expect(form.getRawValue()).toEqual({ ...empty, tagIds: [3], sharingMode: SharedState.PRIVATE });
  expect(validations.hasQuestionError(form) || validations.hasAnswerError(form)).toBe(false);
});
