import { backendBody } from '../auth-errors';

/** What the user reads when the backend objects to a password. */
export const AuthErrorKey = {
  PASSWORD_TOO_EASY_TO_GUESS: 'AUTH.ERRORS.PASSWORD_TOO_EASY_TO_GUESS',
  PASSWORD_TOO_SIMILAR_TO_USERNAME: 'AUTH.ERRORS.PASSWORD_TOO_SIMILAR_TO_USERNAME',
  INVALID_ACTIVATION: 'AUTH.ERRORS.INVALID_ACTIVATION',
  BLANK_FIELD: 'AUTH.ERRORS.BLANK_FIELD',
  PASSWORD_MIN_LENGTH: 'AUTH.ERRORS.PASSWORD_MIN_LENGTH',
} as const;
export type AuthErrorKey = (typeof AuthErrorKey)[keyof typeof AuthErrorKey];

/** The backend's own words. */
const BrokenRules = new Map<unknown, AuthErrorKey>([
  ['This password is too common.', AuthErrorKey.PASSWORD_TOO_EASY_TO_GUESS],
  ['This password is entirely numeric.', AuthErrorKey.PASSWORD_TOO_EASY_TO_GUESS],
  ['The password is too similar to the email address.', AuthErrorKey.PASSWORD_TOO_SIMILAR_TO_USERNAME],
  ['This password is too short. It must contain at least 8 characters.', AuthErrorKey.PASSWORD_MIN_LENGTH],
]);

/** Of several messages the first counts. A link that no longer works is none of them. */
export function mapPasswordErrorToKey(messages: unknown): AuthErrorKey {
  const message = firstOf(messages);
  if (message === 'This field may not be blank.') return AuthErrorKey.BLANK_FIELD;
  return BrokenRules.get(message) ?? AuthErrorKey.INVALID_ACTIVATION;
}

/** Whether a request failed because its password breaks a rule. */
export function isBackendPasswordError(error: unknown): boolean {
  return BrokenRules.has(firstOf(backendBody(error)?.['errors']));
}

function firstOf(messages: unknown): unknown {
  return Array.isArray(messages) ? messages[0] : undefined;
}
