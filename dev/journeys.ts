// What the journeys run against: the app as built for development, and the backend, on one port.
// Pages load much quicker than from the development server, and nobody's edits reload them.
import { execFileSync } from 'node:child_process';
import { startBackend } from './backend/server.ts';
import { NG } from './commands.ts';

const port = process.env['PORT'] ?? '4210';
const folder = `dist/journeys-${port}`;
const options = ['--configuration', 'development', '--source-map', 'false', '--output-path', folder];
execFileSync(process.execPath, [NG, 'build', 'app', ...options], { stdio: ['ignore', 'ignore', 'inherit'] });
await startBackend(Number(port), `${folder}/browser`);
