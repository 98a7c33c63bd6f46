import { ProviderToken, injectAsync } from '@angular/core';

/** Everything that can be asked of the service is answered with a promise. */
export type AnswersWithPromises<Service> = {
  readonly [Member in keyof Service]: (...parameters: never[]) => Promise<unknown>;
};

/** Like `inject`, for a service of the root that is used late or seldom: its code loads with the first call. */
export function injectLazily<Service extends AnswersWithPromises<Service>>(
  load: () => Promise<ProviderToken<Service>>,
): Service {
  const getService = injectAsync(load);
  return new Proxy({} as Service, {
    get: (_, member) => {
      // Angular and promises look for these on everything that they are given
      if (member === 'ngOnDestroy' || member === 'then') return undefined;
      return async (...parameters: never[]) => (await getService())[member as keyof Service](...parameters);
    },
  });
}
