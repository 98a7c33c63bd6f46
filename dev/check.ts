// Formatting, lint and the test of single files, side by side.
import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';

const files = process.argv.slice(2);
if (!files.length) {
  console.log('npm run check -- src/some/file.ts');
  process.exit(1);
}

/**
 * Leads a source, its template, its styles and the test itself to the same test file, so
 * src/a.html gives src/a.test.ts. Names without such a file drop out.
 */
const tests = files.map((file) => file.replace(/(\.test)?\.(ts|html|css)$/, '.test.ts')).filter(existsSync);
const unitTests = [...new Set(tests)].filter((file) => file.startsWith('src/'));
const nodeTests = [...new Set(tests)].filter((file) => file.startsWith('dev/'));
const journeys = [...new Set(tests)].filter((file) => file.startsWith('e2e/'));
const code = files.filter((file) => /\.(ts|js|html)$/.test(file));

/**
 * A runner without files is left out altogether, since node --test and playwright test would
 * otherwise run every test they find.
 */
const steps: string[][] = [
  ['prettier', '--check', '--ignore-unknown', ...files],
  ...(code.length ? [['eslint', ...code]] : []),
  ...(unitTests.length ? [['ng', 'test', 'app', ...unitTests.flatMap((file) => ['--include', file])]] : []),
  ...(nodeTests.length ? [['node', '--test', ...nodeTests]] : []),
  ...(journeys.length ? [['playwright', 'test', ...journeys]] : []),
];

/** Prints what a step said only when it fails. */
async function run([command = '', ...args]: string[]): Promise<boolean> {
  const step = spawn(command, args, { shell: process.platform === 'win32' });
  let output = '';
  step.stdout.on('data', (data) => (output += data));
  step.stderr.on('data', (data) => (output += data));
  // Unlike exit, close comes only after both output streams have ended, so no output is missing.
  const code = await new Promise((resolve) => step.on('close', resolve));
  console.log(code ? `✗ ${command}\n${output}` : `✓ ${command}`);
  return !code;
}

/**
 * A failed step resolves to false instead of rejecting, so the other steps still finish and
 * report.
 */
const results = await Promise.all(steps.map(run));
process.exitCode = results.every(Boolean) ? 0 : 1;
