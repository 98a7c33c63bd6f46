import { InjectionToken } from '@angular/core';
import { phoneSqlite } from './phone-sqlite';
import { SqlOpener } from './sql-database';

/** The phone's plug-in; a desktop browser that plays a phone brings its own, see `dev/phone-mode.js`. */
export const SqlOpenerToken = new InjectionToken<SqlOpener>('SqlOpener', {
  providedIn: 'root',
  factory: () => (window as { phoneModeSqlite?: SqlOpener }).phoneModeSqlite ?? phoneSqlite,
});
