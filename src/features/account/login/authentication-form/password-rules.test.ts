/*
 * Compares the exact names and order of the errors of a new password's control.
 */
import { createPasswordControl } from './password-rules';

// An empty password is `required` but not `minlength`; 'abc 7' fails by length alone.
it.each([
  ['', ['required', 'noLetter', 'noNumberOrSymbol']],
  ['abcdefgh', ['noNumberOrSymbol']],
  ['abcdefg7', []],
  ['abcdefg!', []],
  ['ABCDEFG~', []],
  ['12345678', ['noLetter']],
  ['abc 7', ['minlength']],
  ['äöüäöüäö', ['noLetter', 'noNumberOrSymbol']],
])('"%s" breaks the rules %j', (password, errors) => {
  const control = createPasswordControl();
  control.setValue(password);
  expect(Object.keys(control.errors ?? {})).toEqual(errors);
});
