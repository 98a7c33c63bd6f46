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
  // A report also tells the page's address, which in links from e-mails holds a one-time key
  const options = { dsn, release, beforeBreadcrumb: hideSecrets, beforeSend: hideSecrets };
  // Reports are lost until the phone's part has started, and the one for web views after it
  await new Promise<void>((resolve) =>
    capacitor.init(options, (webOptions) => {
      angular.init(webOptions);
      resolve();
    }),
  );
  const errorHandler: ErrorHandler = angular.createErrorHandler({ logErrors: false });
  return {
    captureMessage: (message) => void capacitor.captureMessage(message),
    handleError: (error) => errorHandler.handleError(error),
  };
}
