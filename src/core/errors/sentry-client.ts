import { ErrorHandler, InjectionToken, inject } from '@angular/core';
import { EnvironmentBase } from '@/core/config/environment.base';
import { hideSecrets } from './hide-secrets';

/** What the app uses of the outside error reporter. */
export interface SentryClient {
  captureMessage(message: string): void;
  handleError(error: unknown): void;
}

/** Undefined without an address for reports. The package is large, so it loads beside the first page. */
export const SentryClientToken = new InjectionToken<Promise<SentryClient> | undefined>('Sentry Client', {
  providedIn: 'root',
  factory: () => {
    const { SENTRY_DSN: dsn, version: release } = inject(EnvironmentBase);
    return dsn ? startClient(dsn, release) : undefined;
  },
});

async function startClient(dsn: string, release: string): Promise<SentryClient> {
  const [capacitor, angular] = await Promise.all([import('@sentry/capacitor'), import('@sentry/angular')]);
  capacitor.init(
    { dsn, release, beforeBreadcrumb: (breadcrumb) => hideSecrets(breadcrumb) as typeof breadcrumb },
    angular.init,
  );
  const errorHandler: ErrorHandler = angular.createErrorHandler();
  return {
    captureMessage: (message) => void capacitor.captureMessage(message),
    handleError: (error) => errorHandler.handleError(error),
  };
}
