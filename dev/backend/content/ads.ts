// Invented employers and their advertisements.
import { readFileSync } from 'node:fs';

/**
 * Company, tagline, dark and light colour. The place in the list makes the id, and drawAd finds
 * its row by the same number, so a new row belongs at the end.
 */
const ADS = [
  ['Werkhof Nord', 'Ausbildung, bei der du etwas baust', '#1f5c4a', '#9fe0c4'],
  ['Lindenklinik', 'Pflege studieren und dabei verdienen', '#7a2e4f', '#f6bcd0'],
  ['Sternwarte Talheim', 'A gap year under the stars', '#232a5c', '#c3caff'],
] as const;
/** Width and height of a picture, by the key that names it. */
const SIZES = {
  logo: [300, 300],
  image_feed: [640, 360],
  image_mobile: [480, 480],
  image_flashcards: [480, 480],
  image_mobile_fullscreen: [450, 800],
} as const;

export type AdPicture = keyof typeof SIZES;
export const AD_PICTURES = Object.keys(SIZES) as AdPicture[];

/**
 * Built once when the module loads, the year included. The backslash in link keeps ${GDPR} as
 * literal text for the client instead of filling it in here.
 */
export const ads = ADS.map(([company, tagline], i) => ({
  id: i + 1,
  campaign_name: `${company} ${new Date().getFullYear()}`,
  company_name: company,
  company_url: `${company.toLowerCase().replaceAll(' ', '-')}.example`,
  link: `https://${company.toLowerCase().replaceAll(' ', '-')}.example/jobs?gdpr=\${GDPR}`,
  external_link: i === 1,
  is_lead_gen_ad: i === 2,
  tagline,
  description: i === 2 ? '<p>Six months on the mountain: you show visitors the sky, and learn to read it.</p>' : null,
  pixel_source: null,
}));

export const readAdVideo = () =>
  new Blob([readFileSync(new URL('./files/ad.webm', import.meta.url))], { type: 'video/webm' });

/** Undefined for a name that no advertisement has, such as "ad-1-image_feed". */
export function drawAd(name: string): string | undefined {
  // Without a match both parts are undefined, the index becomes NaN and no row is found. The
  // pattern takes a single digit, so it reaches nine advertisements at most.
  const [, number, picture] = /^ad-(\d)-(\w+)$/.exec(name) ?? [];
  const ad = ADS[Number(number) - 1];
  const size = SIZES[picture as AdPicture];
  if (!ad || !size) return undefined;
  const [[width, height], [company, tagline, dark, light]] = [size, ad];
  // The words go into the SVG unescaped, so the rows above must not hold a bare "&" or "<".
  const text = (y: number, fontSize: number, words: string) =>
    `<text x="32" y="${y}" font-family="sans-serif" font-weight="bold" font-size="${fontSize}" fill="#fff">${words}</text>`;
  // Breaks the tagline at the first space from its middle on: "A gap year under the stars" has 26
  // characters, the search starts at 13 and finds 16, which gives "A gap year under" and "the
  // stars". Each tagline needs a space in its second half.
  const half = tagline.indexOf(' ', tagline.length / 2);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}"><rect width="100%" height="100%" fill="${dark}"/><circle cx="${width * 0.85}" cy="${height * 0.2}" r="${width * 0.24}" fill="${light}"/><circle cx="${width * 0.65}" cy="${height * 0.38}" r="${width * 0.09}" fill="#fff5"/>${text(height - 104, 28, tagline.slice(0, half))}${text(height - 70, 28, tagline.slice(half + 1))}${text(height - 32, 18, company)}</svg>`;
}
