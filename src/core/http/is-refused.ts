import { HttpErrorResponse } from '@angular/common/http';

/** Whether the server has answered that the thing is gone, or not for this user: another try would change nothing. */
export function isRefused(error: unknown): boolean {
  return error instanceof HttpErrorResponse && [403, 404, 410].includes(error.status);
}
