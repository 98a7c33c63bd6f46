export function isHttpUrl(text: string): boolean {
  return URL.canParse(text) && ['http:', 'https:'].includes(new URL(text).protocol);
}

/** Completes an address that a person typed without its scheme; gives nothing for what is no web address. */
export function normalizeHttpUrl(text: string): string | undefined {
  if (isHttpUrl(text)) return text;
  const completed = `https://${text}`;
  return !/^https?:\/\//.test(text) && URL.canParse(completed) ? completed : undefined;
}
