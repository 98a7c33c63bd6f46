const SECRET_KEY = /token|password|authorization/i;
const SECRET_TEXT =
  /\b(Token )\S+|([?&](?:token|password)=)[^&\s]+|("(?:[\w-]*token|[\w-]*password\d?)"\s*:\s*)"[^"]*"/gi;

/** A copy for the console and for error reports, in which tokens and passwords are dots. */
export function hideSecrets(value: unknown): unknown {
  return hide(value, new Set());
}

function hide(value: unknown, parents: ReadonlySet<unknown>): unknown {
  if (typeof value === 'string') return value.replace(SECRET_TEXT, '$1$2$3…');
  if (typeof value !== 'object' || value === null || parents.has(value)) return value;
  const inside = new Set(parents).add(value);
  if (Array.isArray(value)) return value.map((entry) => hide(entry, inside));
  // Errors, elements and other instances keep their own look in the console
  if (Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, entry]) => [key, SECRET_KEY.test(key) && entry ? '…' : hide(entry, inside)]),
  );
}
