// Invented companies and universities that present themselves.

interface Partner {
  readonly name: string;
  readonly type: 'Company' | 'University';
  /** Open jobs, or degree programs. */
  readonly offers: number;
  readonly color: string;
}

/**
 * Takes its values by position, which keeps the list below to one line for each partner.
 */
const partner = (name: string, type: Partner['type'], offers: number, color: string): Partner => ({
  name,
  type,
  offers,
  color,
});

/**
 * The position decides the logo: "logo-1" belongs to the first entry, so a partner inserted in the
 * middle shifts the logos after it.
 */
export const partners: readonly Partner[] = [
  partner('Werkhof Nord', 'Company', 12, '#1f5c4a'),
  partner('Lindenklinik', 'Company', 3, '#7a2e4f'),
  partner('Hochschule Talheim', 'University', 24, '#232a5c'),
  partner('Kranich Logistik', 'Company', 1, '#8a4b12'),
  partner('Universität Moorbach', 'University', 61, '#12607a'),
  partner('Sternwarte Talheim', 'Company', 0, '#4a2f7a'),
];

/**
 * Umlauts stay: "Universität Moorbach" becomes "universität-moorbach".
 */
export const slugOf = ({ name }: Partner): string => name.toLowerCase().replaceAll(' ', '-');

/** Undefined for a name that no logo has, such as "logo-1". */
export function drawLogo(name: string): string | undefined {
  // A name that does not match gives NaN, and "logo-0" gives -1. Neither is an index of the list,
  // so both end in undefined, as does "logo-7" with six partners.
  const found = partners[Number(/^logo-(\d+)$/.exec(name)?.[1]) - 1];
  if (!found) return undefined;
  // Keeps the first character of each word and drops the spaces: "Werkhof Nord" becomes "WN".
  const letters = found.name.replace(/(\S)\S*\s*/g, '$1');
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 60" width="120" height="60"><circle cx="30" cy="30" r="24" fill="${found.color}"/><text x="62" y="40" font-family="sans-serif" font-weight="bold" font-size="28" fill="${found.color}">${letters}</text></svg>`;
}
