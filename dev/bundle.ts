// What the app loads at its start, the largest first: packages and folders, then files with the imports that bring them
// in. The build's last step then makes all of it about a quarter smaller.
import { readFileSync } from 'node:fs';

interface Stats {
  readonly inputs: Record<string, { readonly imports: readonly { readonly path: string; readonly kind?: string }[] }>;
  readonly outputs: Record<string, { readonly inputs: Record<string, { readonly bytesInOutput: number }> }>;
}

const { inputs, outputs }: Stats = JSON.parse(readFileSync('dist/app/browser-stats.json', 'utf8'));

/** Found from the entry outwards, so that the way back is the shortest. */
const importers = new Map([['src/main.ts', '']]);
for (const [file] of importers)
  for (const { path, kind } of inputs[file]?.imports ?? [])
    if (kind === 'import-statement' && !importers.has(path)) importers.set(path, file);

function wayFromEntry(file: string): string {
  const importer = importers.get(file);
  return importer ? `${file} < ${wayFromEntry(importer)}` : file;
}

function groupOf(file: string): string {
  return /node_modules\/((@[^/]+\/)?[^/]+)/.exec(file)?.[1] ?? file.split('/').slice(0, 3).join('/');
}

const sizes = { groups: new Map<string, number>(), files: new Map<string, number>() };
const main = Object.keys(outputs).find((name) => /^main-.*\.js$/.test(name)) ?? '';
for (const [file, { bytesInOutput }] of Object.entries(outputs[main]?.inputs ?? {})) {
  sizes.groups.set(groupOf(file), (sizes.groups.get(groupOf(file)) ?? 0) + bytesInOutput);
  sizes.files.set(wayFromEntry(file), bytesInOutput);
}
for (const list of [sizes.groups, sizes.files]) {
  for (const [name, bytes] of [...list].toSorted(([, a], [, b]) => b - a))
    if (bytes >= 100) console.log(`${(bytes / 1000).toFixed(1).padStart(6)} kB  ${name}`);
  console.log();
}
