/** The day in numbers, ordered as the device's language has it. */
export function formatLocaleDate(date: Date): string {
  const format = { year: 'numeric', month: '2-digit', day: '2-digit' } as const;
  return new Intl.DateTimeFormat([navigator.language, 'en'], format).format(date);
}
