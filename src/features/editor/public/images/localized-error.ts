/** Carries the key of the text that tells the user what went wrong. */
export class LocalizedError extends Error {
  readonly isLocalizedError = true;

  constructor(readonly translationKey: string) {
    super(translationKey);
  }
}

export function isLocalizedError(error: unknown): error is LocalizedError {
  return !!(error as Partial<LocalizedError> | undefined)?.isLocalizedError;
}
