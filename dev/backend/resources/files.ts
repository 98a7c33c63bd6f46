import { findAccountById } from '../accounts.ts';
import type { Route } from '../api.ts';
import { readFile } from '../storage.ts';

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'files/:ownerId/:name',
    token: 'file',
    answer: ({ params, query }) => {
      const file = readFile(findAccountById(params['ownerId']), params['name'] ?? '', query.get('signature'));
      return new Response(file, { headers: { 'content-type': file.type, 'access-control-allow-origin': '*' } });
    },
  },
];
