/*
 * Sends stored files and takes uploads. Both routes find the owner by the path and hand the
 * signature on to the storage functions.
 */
import { findAccountById } from '../accounts.ts';
import { readBody, type Route } from '../api.ts';
import { readFile, takeUpload } from '../storage.ts';
import { onUploaded } from './slidesets.ts';

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'files/:ownerId/:name',
    token: 'file',
    answer: ({ params, query }) => {
      const file = readFile(findAccountById(params['ownerId']), params['name'] ?? '', query.get('signature'));
      // The wildcard lets pages of any other origin read the file.
      return new Response(file, { headers: { 'content-type': file.type, 'access-control-allow-origin': '*' } });
    },
  },
  {
    method: 'POST',
    path: 'files/:ownerId/',
    token: 'file',
    answer: ({ params, body }) => {
      const account = findAccountById(params['ownerId']);
      const { key, signature, file } = readBody(body, ['key', 'signature', 'file']);
      takeUpload(account, String(key), signature, file as Blob);
      // Comes after `takeUpload`, so an upload that fails there with an error is not announced.
      if (account) onUploaded(account, String(key));
      // A response with status 204 may have no body, hence the `null`.
      return new Response(null, { status: 204 });
    },
  },
];
