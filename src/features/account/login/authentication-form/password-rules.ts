import { FormControl, ValidatorFn, Validators } from '@angular/forms';
import { createEmailPattern } from '@/core/util/email-pattern';

/** Names of the rules that a password can break, as they stand in a control's errors. */
export const PasswordError = {
  NO_LETTER: 'noLetter',
  NO_NUMBER_OR_SYMBOL: 'noNumberOrSymbol',
  REQUIRED: 'required',
  MIN_LENGTH: 'minlength',
  NO_MATCH: 'noMatch',
} as const;
export type PasswordError = (typeof PasswordError)[keyof typeof PasswordError];

export type TextControl = FormControl<string>;

export function createEmailControl(): TextControl {
  return createTextControl([Validators.required, Validators.pattern(createEmailPattern())]);
}

/** For a password that is chosen now. */
export function createPasswordControl(): TextControl {
  return createTextControl([
    Validators.required,
    Validators.minLength(8),
    holds(/[a-z]/i, PasswordError.NO_LETTER),
    // Of the symbols those of ASCII
    holds(/[\d!-/:-@[-`{-~]/, PasswordError.NO_NUMBER_OR_SYMBOL),
  ]);
}

/** It counts as wrong as long as it differs from the password. */
export function repeats(password: TextControl): ValidatorFn {
  return ({ value }) => (value === password.value ? null : { [PasswordError.NO_MATCH]: true });
}

export function createTextControl(validators: ValidatorFn[] = []): TextControl {
  return new FormControl('', { nonNullable: true, validators });
}

function holds(pattern: RegExp, errorName: PasswordError): ValidatorFn {
  return ({ value }) => (pattern.test(value as string) ? null : { [errorName]: true });
}
