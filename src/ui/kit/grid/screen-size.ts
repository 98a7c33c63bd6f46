import { BreakpointObserver } from '@angular/cdk/layout';
import { Signal, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, map, of, switchMap } from 'rxjs';

export const ScreenSizeBreakpoints = {
  mobile: '(max-width: 599px)',
  tablet_small: '(min-width: 600px) and (max-width: 839px)',
  from_tablet_small: '(min-width: 600px)',
  tablet_large: '(min-width: 840px) and (max-width: 1199px)',
  from_tablet_large: '(min-width: 840px)',
  desktop: '(min-width: 1200px)',
} as const;

/** Says for which screens an entry of a list is meant. */
export interface ScreenSizeConfig {
  /** One of the names above, or any media query. */
  readonly screenSize?: string;
  readonly isLandscape?: boolean;
}

/** An entry that names no screens fits none. */
function toMediaQuery({ screenSize = '(width < 0)', isLandscape }: ScreenSizeConfig): string {
  const query = ScreenSizeBreakpoints[screenSize as keyof typeof ScreenSizeBreakpoints] ?? screenSize;
  return isLandscape ? `${query} and (orientation: landscape)` : query;
}

/** Of a list, the last entry that fits the screen. While none does, the one before stays. */
export function matchScreenSize<Config extends ScreenSizeConfig>(
  config: Signal<Config | readonly Config[]>,
): Signal<Config | undefined> {
  const breakpointObserver = inject(BreakpointObserver);
  const matchList = (entries: readonly Config[]) => {
    const queries = entries.map(toMediaQuery);
    return breakpointObserver.observe(queries).pipe(
      map(({ breakpoints }) => queries.findLast((query) => breakpoints[query])),
      filter((query) => query !== undefined),
      map((query) => entries[queries.indexOf(query)]),
    );
  };
  return toSignal(
    toObservable(config).pipe(switchMap((current) => (isList(current) ? matchList(current) : of(current)))),
  );
}

function isList<Config>(config: Config | readonly Config[]): config is readonly Config[] {
  return Array.isArray(config);
}
