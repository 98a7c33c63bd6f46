/** The colours that a user can give to things, each with the id that the backend stores. */
export const ColorPalette = {
  pink: 0,
  denim: 1,
  mint: 2,
  purple: 3,
  teal: 4,
  orange: 5,
  green: 6,
  violet: 7,
} as const;
export const AppColorIds: readonly number[] = Object.values(ColorPalette);

export const SpecialColorIds = { default: 4, danger: 666, gray: 1002 } as const;
export const DefaultColorId = SpecialColorIds.default;
export const GrayColorId = SpecialColorIds.gray;

/** The colour of a partner company's content. */
export const PartnerColorIds = { partner: 100 } as const;

/** Colours of the theme for what cannot read the page's styles: canvases, charts, the document viewer. */
export const ColorVariable = {
  ACTIVE: '--clr-icon-active',
  ACCENT: '--clr-icon-accent-teal',
  SURFACE_ACCENT: '--clr-surface-accent',
  TEXT_SUBTLE: '--clr-text-subtle',
  TEXT_SUBTLEST: '--clr-text-subtlest',
  TEXT_INVERSE_STABLE: '--clr-text-inverse-stable',
  ICON_COLOR: '--clr-icon-default',
  BORDER: '--clr-border-default',
  FEEDBACK_GOOD: '--clr-icon-rate-good',
  FEEDBACK_MEDIUM: '--clr-icon-rate-ok',
  FEEDBACK_BAD: '--clr-icon-rate-bad',
  FEEDBACK_TRASH: '--clr-icon-default',
  FEEDBACK_UNSEEN: '--clr-icon-default',
  BADGE: '--clr-background-attention',
  ACCENT_BRIGHT: '--clr-background-accent-bright',
} as const;
export type ColorVariable = (typeof ColorVariable)[keyof typeof ColorVariable];

// The first name of an id wins: 4 is "teal", not "default"
const NamesAndIds: readonly [string, number][] = [ColorPalette, SpecialColorIds, PartnerColorIds].flatMap((ids) =>
  Object.entries<number>(ids),
);

/** Takes the id as it is; see `colorIdToMirelColor` for ids from the backend. */
export function colorIdToColorName(id: number): string {
  return NamesAndIds.find(([, namedId]) => namedId === id)?.[0] ?? 'teal';
}
