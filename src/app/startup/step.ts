import { EnvironmentInjector, ProviderToken, inject, onIdle, runInInjectionContext } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';

/** Runs in an injection context. Nobody waits for it. */
export type StartupStep = () => unknown;

/** For services that begin their work themselves. */
export function start(service: ProviderToken<{ init(): unknown }>): StartupStep {
  return () => inject(service).init();
}

/** In this order; what fails is logged and stops nothing else. */
export function runSteps(steps: readonly StartupStep[], injector: EnvironmentInjector): void {
  const loggerService = injector.get(LoggerService);
  for (const step of steps)
    (async () => runInInjectionContext(injector, step))().catch((error: unknown) =>
      loggerService.error('A step of the start failed:', error),
    );
}

/** The same, each when there is time for it: together they would hold up the first taps. */
export async function runStepsApart(steps: readonly StartupStep[], injector: EnvironmentInjector): Promise<void> {
  for (const step of steps) {
    await runInInjectionContext(injector, () => onIdle({ timeout: 500 }));
    runSteps([step], injector);
  }
}
