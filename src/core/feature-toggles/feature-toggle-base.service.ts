import { inject } from '@angular/core';
import { BehaviorSubject, Observable, map } from 'rxjs';
import { EnvironmentBase } from '@/core/config/environment.base';
import { objectKeys } from '@/core/util/functions';

export type FeatureToggles<Key extends string = string> = Readonly<Record<Key, boolean>>;

/** Named flags that switch parts of the app. Testers override them; a production build ignores what they stored. */
export abstract class FeatureToggleBaseService<Key extends string = string> {
  private readonly isProduction = inject(EnvironmentBase).production;
  private readonly toggles$: BehaviorSubject<FeatureToggles<Key>>;

  /** All flags, again after each change. */
  readonly allFeatureToggles$: Observable<FeatureToggles<Key>>;

  constructor(defaults: FeatureToggles<Key>) {
    this.toggles$ = new BehaviorSubject(this.isProduction ? defaults : withOverrides(defaults));
    this.allFeatureToggles$ = this.toggles$.asObservable();
  }

  getFeatureToggle(key: Key): Observable<boolean> {
    return this.allFeatureToggles$.pipe(map((toggles) => toggles[key]));
  }

  /** Where a production value is given, no flag can change what production does. */
  getFeatureToggleSync({
    featureToggle,
    valueToUseInProduction,
  }: {
    featureToggle: Key;
    valueToUseInProduction?: boolean;
  }): boolean {
    const current = this.toggles$.value[featureToggle];
    return this.isProduction ? (valueToUseInProduction ?? current) : current;
  }

  setFeatureToggle(key: Key, value: boolean, { shouldPersistInStorage = false } = {}): void {
    if (shouldPersistInStorage) localStorage.setItem(key, String(value));
    this.toggles$.next({ ...this.toggles$.value, [key]: value });
  }
}

/** Stored as plain text under the flag's own name. */
function withOverrides<Key extends string>(defaults: FeatureToggles<Key>): FeatureToggles<Key> {
  const toggles: Record<Key, boolean> = { ...defaults };
  for (const key of objectKeys(defaults)) {
    const override = localStorage.getItem(key);
    if (override !== null) toggles[key] = override === 'true';
  }
  return toggles;
}
