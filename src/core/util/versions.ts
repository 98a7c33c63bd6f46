/** "2.10.3" of "app 2.10.3 (beta)"; empty when there is none. */
export function extractVersionNumber(text: string): string {
  return /[\d.]+/.exec(text)?.[0] ?? '';
}

/** Compares group by group as numbers: 2.9.0 is older than 2.10.0. Fails when one has more groups than the other. */
export function isVersionOlder(a: string, b: string): boolean {
  const groupsOfA = digitGroups(a);
  const groupsOfB = digitGroups(b);
  if (groupsOfA.length !== groupsOfB.length)
    throw new Error('The given versions do not have the same number of digit groups');
  const differences = groupsOfA.map((group, i) => group - Number(groupsOfB[i]));
  return Number(differences.find((difference) => difference !== 0)) < 0;
}

function digitGroups(version: string): number[] {
  return extractVersionNumber(version).split('.').map(Number);
}
