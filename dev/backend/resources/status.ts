import type { Route } from '../api.ts';

/** What the app asks about itself at its start. Tests and people set other answers by a rule for the path. */
export const routes: Route[] = [
  {
    method: 'GET',
    path: 'mobile-version/',
    token: 'never',
    answer: () => ({ latest_version: '0.1.0', breaking_change: false }),
  },
  { method: 'GET', path: 'status/', token: 'never', answer: () => ({}) },
  {
    method: 'GET',
    // Its address holds "maintenance", or the client could not ask during one
    path: 'maintenance.json',
    token: 'file',
    answer: () => ({ planned_maintenance_start: null, planned_maintenance_end: null, maintenance_ongoing: false }),
  },
];
