import { globSync, readFileSync } from 'node:fs';
import { strToU8, zipSync } from 'fflate';
import { mergeTrees } from '../../../src/core/i18n/translation-tree.ts';
import type { Route } from '../api.ts';

/** The texts of a language as they stand in the files now, so that an edit shows without a new build. */
function textsOf(name: string): Uint8Array {
  const files = globSync(`src/assets/{,*/}i18n/${name}.json`);
  return strToU8(JSON.stringify(mergeTrees(files.map((file) => JSON.parse(readFileSync(file, 'utf8'))))));
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'translation-proxy',
    token: 'file',
    answer: ({ query }) => {
      if (query.get('action') === 'branches') return ['master', 'next'];
      const names = (query.get('languages') ?? '').split(',');
      const archive = zipSync(Object.fromEntries(names.map((name) => [`${name}.json`, textsOf(name)])));
      return new Response(new Uint8Array(archive), { headers: { 'content-type': 'application/zip' } });
    },
  },
];
