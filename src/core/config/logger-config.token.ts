/*
 * Takes the logger's level from the injected environment, so another `EnvironmentBase` provider
 * changes it too, unless the token itself is provided.
 */
import { InjectionToken, inject } from '@angular/core';
import { EnvironmentBase } from './environment.base';

/** From the most to the least that is written. */
export const LogLevels = ['debug', 'info', 'warn', 'error'] as const;
export type LogLevel = (typeof LogLevels)[number];

export interface LoggerConfig {
  readonly loggerLevel: LogLevel;
}

export const LoggerConfigToken = new InjectionToken<LoggerConfig>('Logger Config', {
  providedIn: 'root',
  factory: () => ({ loggerLevel: inject(EnvironmentBase).LOGGER.LEVEL }),
});
