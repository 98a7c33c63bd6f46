const MARKER = 'app-code=';

/** The code that the web app shows, out of the text of its QR code. The marker stands there once, and nothing follows. */
export function readLoginCode(text: string): string | undefined {
  const [, code, ...others] = text.split(MARKER);
  return code && !others.length && /^[a-zA-Z0-9]{6,}$/.test(code) ? code : undefined;
}
