import { ProviderToken, injectAsync } from '@angular/core';

/** What can be asked of a service that has yet to load: all that it answers with a promise. */
export type Lazily<Service> = {
  readonly [
    Member in keyof Service as Service[Member] extends (...parameters: never[]) => Promise<unknown> ? Member : never
  ]: Service[Member];
};

/** Like `inject`, for a service of the root that is used late or seldom: its code loads with the first call. */
export function injectLazily<Service extends object>(load: () => Promise<ProviderToken<Service>>): Lazily<Service> {
  const getService = injectAsync(load);
  return new Proxy({} as Lazily<Service>, {
    get: (target, member) => {
      // Angular, promises and the store's effects look for these on everything that they are given
      if (member === 'ngOnDestroy' || member === 'then' || member in target) return Reflect.get(target, member);
      return async (...parameters: never[]) => {
        const service = (await getService()) as Record<PropertyKey, (...parameters: never[]) => unknown>;
        return service[member]?.(...parameters);
      };
    },
  });
}
