// What the journeys run against: the app as built for development, and the backend, on one port.
// Pages load much quicker than from the development server, and nobody's edits reload them.
import { execFileSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { rolldown } from 'rolldown';
import { startBackend } from './backend/server.ts';
import { NG } from './commands.ts';

const port = process.env['PORT'] ?? '4210';
const folder = `dist/journeys-${port}`;

/**
 * Puts what several pages share into one file: a page then opens with 40 requests in place of 400, and with a third less
 * work. The build's own optimisation would do so, too, but also switch off the checks of the development mode.
 */
async function mergeChunks(dir: string): Promise<void> {
  const bundle = await rolldown({ input: `${dir}/main.js`, treeshake: false });
  await bundle.write({
    dir,
    minify: { mangle: false, compress: false },
    codeSplitting: {
      groups: [
        { name: 'main', tags: ['$initial'] },
        // Without the large kits, which few pages need
        { name: 'shared', minShareCount: 2, maxModuleSize: 100_000 },
      ],
    },
  });
  const index = `${dir}/index.html`;
  writeFileSync(index, readFileSync(index, 'utf8').replace(/<link rel="modulepreload"[^>]*>/g, ''));
}

const options = ['--configuration', 'development', '--source-map', 'false', '--output-path', folder];
execFileSync(process.execPath, [NG, 'build', 'app', ...options], { stdio: ['ignore', 'ignore', 'inherit'] });
await mergeChunks(`${folder}/browser`);
await startBackend(Number(port), `${folder}/browser`);
