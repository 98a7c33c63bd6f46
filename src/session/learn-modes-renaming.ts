import { InjectionToken, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { defer, map } from 'rxjs';
import { AbTestService } from './ab-test.service';
import { ExperimentFlag } from './experiments';

/**
 * Whether the learning modes have their other names (the texts with AB_). One question for all that names them, so that
 * a screen never mixes the two; until the answer they have their usual names.
 */
export const SHOULD_RENAME_LEARN_MODES = new InjectionToken('whether learning modes have other names', {
  providedIn: 'root',
  factory: () => {
    const abTestService = inject(AbTestService);
    const value$ = defer(() => abTestService.getExperimentValue(ExperimentFlag.LEARN_MODES_RENAMING));
    return toSignal(value$.pipe(map(({ value }) => value === 'treatment')), { initialValue: false });
  },
});
