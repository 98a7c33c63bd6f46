import { NgZone, isSignal, untracked } from '@angular/core';

/**
 * Runs all methods outside Angular's zone: within it, whatever the kit begins to listen to, as each movement of the pen,
 * would have Angular look for changes. Nor does an effect that calls them depend on what they read.
 */
export function outsideAngular<Target extends object>(ngZone: NgZone, target: Target): Target {
  return new Proxy(target, {
    get: (_, member) => {
      const value: unknown = Reflect.get(target, member);
      if (typeof value !== 'function' || isSignal(value)) return value;
      return (...parameters: unknown[]) =>
        ngZone.runOutsideAngular(() => untracked(() => value.apply(target, parameters) as unknown));
    },
  });
}
