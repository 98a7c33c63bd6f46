import { inject } from '@angular/core';
import { NavigationError, RedirectCommand, Router } from '@angular/router';
import { LoggerService } from '@/core/errors/logger.service';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

const RETRY_AFTER_MS = 1000;

/**
 * Nobody knows the address, or the code of the page did not arrive, which happens in browsers only. At the start that
 * must not leave a blank screen, and later no tap without an answer.
 */
export function handleNavigationError({ url, error }: NavigationError): RedirectCommand | undefined {
  const router = inject(Router);
  // Also a fault of the page itself, which would pass unnoticed
  inject(LoggerService).error(`${url} did not open:`, error);
  if (router.navigated) {
    if (!navigator.onLine)
      void inject(CustomDialogService).showAlertMessage(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
  } else if (url !== '/') {
    return new RedirectCommand(router.parseUrl('/'));
  } else {
    setTimeout(() => router.navigateByUrl('/').catch(() => undefined), RETRY_AFTER_MS);
  }
  return undefined;
}
