export abstract class SentryBaseService {
  /** The parts are joined by blanks. */
  abstract reportToSentry(...parts: unknown[]): void;
}
