import { HttpErrorResponse } from '@angular/common/http';
import { RetryConfig, TimeoutError, throwError, timer } from 'rxjs';

/**
 * For `retry`: how often a failed question is asked again, and after how many milliseconds. Whoever has waited to the end
 * for a silent server does not wait for it once more.
 */
export function retriesUnlessSilent(count: number, pause: number): RetryConfig {
  return { count, delay: (error: unknown) => (isSilence(error) ? throwError(() => error) : timer(pause)) };
}

function isSilence(error: unknown): boolean {
  return error instanceof TimeoutError || (error instanceof HttpErrorResponse && error.statusText === 'Timeout');
}
