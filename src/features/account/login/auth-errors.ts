import { HttpErrorResponse } from '@angular/common/http';

/** How the backend says, in an answer that is otherwise a success, why it refused a login. */
export const ErrorCode = { UNKNOWN: '000', LOGIN_WRONG_CREDENTIALS: '001' } as const;
export type ErrorCode = (typeof ErrorCode)[keyof typeof ErrorCode];

export class ErrorWithCode extends Error {
  readonly isErrorWithCode = true;

  constructor(readonly code: ErrorCode) {
    super();
  }
}

/** Codes that the app does not know count as unknown. */
export function createErrorWithCode(code: unknown): ErrorWithCode {
  return new ErrorWithCode(Object.values(ErrorCode).find((known) => known === code) ?? ErrorCode.UNKNOWN);
}

export function isErrorWithCode(error: unknown): error is ErrorWithCode {
  return (error as Partial<ErrorWithCode> | undefined)?.isErrorWithCode === true;
}

/** The answer to a sign-up by e-mail with a known address. */
export function isUserAlreadyExistsError(error: unknown): boolean {
  return hasOnlyMessage(error, 'user', 'Already exists');
}

/** The answer to a provider's account whose address is known from another way of signing in. */
export function isEmailAlreadyExistsError(error: unknown): boolean {
  return hasOnlyMessage(error, 'errors', 'Email already exists');
}

function hasOnlyMessage(error: unknown, field: string, message: string): boolean {
  const messages: unknown = backendBody(error)?.[field];
  return Array.isArray(messages) && messages.length === 1 && messages[0] === message;
}

/** What the backend says about a request that it refused. */
export function backendBody(error: unknown): Readonly<Record<string, unknown>> | undefined {
  const body: unknown = (error as Partial<HttpErrorResponse> | undefined)?.error;
  return typeof body === 'object' && body !== null ? (body as Record<string, unknown>) : undefined;
}
