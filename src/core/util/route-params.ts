import { ParamMap } from '@angular/router';
import { OperatorFunction, distinctUntilChanged, filter, map } from 'rxjs';

export function selectParam(name: string): OperatorFunction<ParamMap, string | undefined> {
  return (params$) =>
    params$.pipe(
      map((params) => params.get(name) ?? undefined),
      distinctUntilChanged(),
    );
}

/** For ids in the address. Instead of passing a missing or damaged one on it calls `onError`, which leaves the page. */
export function selectNumericParam(
  name: string,
  { onError }: { onError: () => void },
): OperatorFunction<ParamMap, number> {
  return (params$) =>
    params$.pipe(
      map((params) => toNumber(name, params.get(name))),
      filter((value) => {
        if (value === undefined) onError();
        return value !== undefined;
      }),
      distinctUntilChanged(),
    );
}

function toNumber(name: string, text: string | null): number | undefined {
  if (text === null) {
    console.debug(`KEY ${name} DOES NOT EXIST IN PARAM MAP`);
    return undefined;
  }
  // An empty text would count as 0
  const value = Number(text || NaN);
  if (!Number.isNaN(value)) return value;
  console.warn(`KEY "${name}" IN PARAM MAP IS NaN: calling error handler function...`);
  return undefined;
}
