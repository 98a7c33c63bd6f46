import { setTimeout as wait } from 'node:timers/promises';

/** The Angular CLI, as a script for Node: so it starts on every system without a shell. */
export const NG = 'node_modules/@angular/cli/bin/ng.js';

export function isServed(address: string): Promise<boolean> {
  return fetch(address).then(
    ({ ok }) => ok,
    () => false,
  );
}

export async function waitFor(address: string): Promise<void> {
  while (!(await isServed(address))) await wait(300);
}
