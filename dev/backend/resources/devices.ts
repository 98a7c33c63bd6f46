/*
 * Registers devices for an account, finds them and removes them. The lists live in memory only, in
 * `devices`, and `find` serves both reading and deleting, so an unknown registration id gives 404
 * in either case.
 */
import type { Account } from '../accounts.ts';
import { ApiError, readBody, type ApiRequest, type Json, type Route } from '../api.ts';

/**
 * Keyed by the account object itself, so a list can be freed together with its account.
 */
const devices = new WeakMap<Account, Json[]>();

function find({ account, params }: ApiRequest): Json {
  const device = devices.get(account)?.find(({ registration_id }) => registration_id === params['registrationId']);
  if (!device) throw new ApiError(404, { detail: 'Not found.' });
  return device;
}

export const routes: Route[] = [
  {
    method: 'POST',
    path: 'devices/',
    answer: ({ account, body }) => {
      const device = { ...readBody(body, ['registration_id', 'type']), name: null, device_id: null, active: true };
      devices.set(account, [...(devices.get(account) ?? []), device]);
      return device;
    },
  },
  { method: 'GET', path: 'devices/:registrationId/', answer: find },
  {
    method: 'DELETE',
    path: 'devices/:registrationId/',
    answer: (request) => {
      const gone = find(request);
      // Compares objects and not ids, so if an id was registered twice, just the device that was
      // found goes.
      devices.set(request.account, devices.get(request.account)?.filter((device) => device !== gone) ?? []);
    },
  },
];
