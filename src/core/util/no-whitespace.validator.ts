import { AbstractControl, ValidationErrors } from '@angular/forms';

/** Blanks alone are no text. */
export function noWhitespaceValidator({ value }: AbstractControl<string | null>): ValidationErrors | null {
  return value?.trim() ? null : { whitespace: true };
}
