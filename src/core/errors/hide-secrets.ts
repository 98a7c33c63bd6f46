import { HttpErrorResponse } from '@angular/common/http';

/** With a signature anybody can open a file in storage; the `uid` belongs to the one-time links in e-mails. */
const SECRET_KEY = /token|password|authorization|signature|^uid$/i;
const NAME = String.raw`(?:[\w-]*(?:[Tt]oken|[Pp]assword|[Ss]ignature)\d?|uid)`;
const SECRET_TEXT = new RegExp(
  [
    // In headers, in the query of an address, and in JSON, which an error message may cut off
    String.raw`\b(Token )[^\s"]+`,
    String.raw`([?&#]${NAME}=)[^&#\s"]+`,
    String.raw`("${NAME}"\s*:\s*)"(?:\\.|[^"\\])*"?`,
  ].join('|'),
  'g',
);

/** A copy for the console and for outside services, in which dots stand for everything secret. */
export function hideSecrets<Value>(value: Value): Value {
  return hide(value, new Set()) as Value;
}

function hide(value: unknown, parents: ReadonlySet<unknown>): unknown {
  if (typeof value === 'string') return hideInText(value);
  if (typeof value !== 'object' || value === null || parents.has(value)) return value;
  if (value instanceof Error) return hideInError(value);
  const inside = new Set(parents).add(value);
  if (Array.isArray(value)) return value.map((entry) => hide(entry, inside));
  // Elements and other instances keep their own look in the console; a failed request names its address
  if (Object.getPrototypeOf(value) !== Object.prototype && !(value instanceof HttpErrorResponse)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, entry]) => [key, SECRET_KEY.test(key) && entry ? '…' : hide(entry, inside)]),
  );
}

function hideInText(text: string): string {
  return text.replace(SECRET_TEXT, '$1$2$3…');
}

/** The error itself when there is nothing to hide. */
function hideInError(error: Error): Error {
  const { name, message, stack = '' } = error;
  const hidden = { name, message: hideInText(message), stack: hideInText(stack) };
  return hidden.message === message && hidden.stack === stack ? error : Object.assign(new Error(), hidden);
}
