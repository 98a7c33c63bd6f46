const NAMES = ['lea', 'jonas', 'quillora', 'mia', 'oliver', 'nora', 'theo'] as const;
export type PersonName = (typeof NAMES)[number];

/** Other people have ids that no account gets. */
export const personId = (name: PersonName): number => 900_000 + NAMES.indexOf(name);
export const emailOf = (name: PersonName): string => `${name}@example.org`;
