/*
 * Checks how a flag's value comes about from its default, from what is stored on the device and
 * from later changes, in production and outside it. Each test builds the service through `start`,
 * since the service reads the storage once, while it is constructed.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { FeatureToggleService } from './feature-toggle.service';

const featureToggle = 'isRedesign';

function start({ production, stored }: { production: boolean; stored?: string }): FeatureToggleService {
  // Has to come before the service is injected: what is stored later is not read by it.
  if (stored) localStorage.setItem(featureToggle, stored);
  TestBed.configureTestingModule({
    providers: [{ provide: EnvironmentBase, useValue: { ...environment, production } }],
  });
  return TestBed.inject(FeatureToggleService);
}

describe('FeatureToggleService', () => {
  beforeEach(() => localStorage.clear());

  // Just the exact text "true" switches a flag on, so "TRUE" counts as false. In production the
  // stored text is ignored and the default, false, stays.
  it.each([
    { production: false, stored: 'true', value: true },
    { production: false, stored: 'TRUE', value: false },
    { production: true, stored: 'true', value: false },
  ])('reads an override: %o', ({ value, ...given }) => {
    expect(start(given).getFeatureToggleSync({ featureToggle })).toBe(value);
  });

  it('lets nobody change a value that is fixed for production', () => {
    const service = start({ production: true });
    service.setFeatureToggle(featureToggle, true);
    expect(service.getFeatureToggleSync({ featureToggle, valueToUseInProduction: false })).toBe(false);
    // Without a production value the changed flag counts in production as well.
    expect(service.getFeatureToggleSync({ featureToggle })).toBe(true);
  });

  it('tells who listens, and keeps what it is asked to keep', () => {
    const service = start({ production: false });
    const values: boolean[] = [];
    service.getFeatureToggle(featureToggle).subscribe((value) => values.push(value));
    service.setFeatureToggle(featureToggle, true);
    expect(localStorage.getItem(featureToggle)).toBeNull();
    service.setFeatureToggle(featureToggle, false, { shouldPersistInStorage: true });
    expect(localStorage.getItem(featureToggle)).toBe('false');
    // The first false is the current value, which a subscriber gets at once; the other two are the
    // changes.
    expect(values).toEqual([false, true, false]);
  });
});
