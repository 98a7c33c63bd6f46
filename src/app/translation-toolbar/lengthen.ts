/** Repeats a text: 2.5 makes "Save Save Sa" of "Save". */
export function lengthen(text: string, factor: number): string {
  const whole = Math.floor(factor);
  const rest = text.slice(0, Math.floor(text.length * (factor - whole)));
  return [...Array<string>(whole).fill(text), ...(factor === whole ? [] : [rest])].join(' ');
}
