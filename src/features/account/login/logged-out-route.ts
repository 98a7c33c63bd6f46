/** Path segments under "get-started". */
export const LoggedOutRoute = {
  SIGNUP: 'signup',
  LOGIN: 'login',
  EMAIL_LOGIN: 'email-login',
  EMAIL_SIGNUP: 'email-signup',
  FORGOT_PASSWORD: 'forgot-password',
} as const;
/**
 * The union of the values above, so a misspelled segment fails to compile.
 */
export type LoggedOutRoute = (typeof LoggedOutRoute)[keyof typeof LoggedOutRoute];

/**
 * The leading slash makes it absolute: LoggedOutRoute.LOGIN gives '/get-started/login'.
 */
export function loggedOutPath(route: LoggedOutRoute): string {
  return `/get-started/${route}`;
}
