/*
 * Feeds each list of messages to both functions: bare to `mapPasswordErrorToKey`, and wrapped like
 * a failed request to `isBackendPasswordError`.
 */
import { AuthErrorKey, isBackendPasswordError, mapPasswordErrorToKey } from './password-messages';

const TOO_SHORT = 'This password is too short. It must contain at least 8 characters.';

// The last column is false where a key exists but no password rule is broken, as with a blank
// field, and for input that is no usable list.
it.each<[unknown, AuthErrorKey, isRule: boolean]>([
  [['This password is too common.'], AuthErrorKey.PASSWORD_TOO_EASY_TO_GUESS, true],
  [['This password is entirely numeric.', TOO_SHORT], AuthErrorKey.PASSWORD_TOO_EASY_TO_GUESS, true],
  [['The password is too similar to the email address.'], AuthErrorKey.PASSWORD_TOO_SIMILAR_TO_USERNAME, true],
  [[TOO_SHORT], AuthErrorKey.PASSWORD_MIN_LENGTH, true],
  [['This field may not be blank.'], AuthErrorKey.BLANK_FIELD, false],
  [['Invalid value'], AuthErrorKey.INVALID_ACTIVATION, false],
  [[42], AuthErrorKey.INVALID_ACTIVATION, false],
  [[], AuthErrorKey.INVALID_ACTIVATION, false],
  [undefined, AuthErrorKey.INVALID_ACTIVATION, false],
])('the messages %j read as %s', (errors, key, isRule) => {
  expect(mapPasswordErrorToKey(errors)).toBe(key);
  expect(isBackendPasswordError({ error: { errors } })).toBe(isRule);
});
