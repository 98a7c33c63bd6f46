import { HttpErrorResponse } from '@angular/common/http';

const SECRET_KEY = /token|password|authorization/i;
/** After "Token " as in headers, in the query of an address, and in JSON. */
const SECRET_TEXT =
  /\b(Token )[^\s"]+|([?&#][\w-]*(?:[Tt]oken|[Pp]assword)\d?=)[^&#\s"]+|("[\w-]*(?:[Tt]oken|[Pp]assword)\d?"\s*:\s*)"(?:\\.|[^"\\])*"/g;

/** A copy for the console and for outside services, in which tokens and passwords are dots. */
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
