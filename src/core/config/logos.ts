import type { TargetMarket } from './markets';

/** The logo of each brand: in its colours, in colours for dark grounds, and all in white. */
export const TargetMarketLogos = {
  default: { core: 'assets/logos/quillora.svg', us: 'assets/logos/kelo.svg' },
  white: { core: 'assets/logos/quillora_white.svg', us: 'assets/logos/kelo_white.svg' },
  'full-white': { core: 'assets/logos/quillora_full_white.svg', us: 'assets/logos/kelo_full_white.svg' },
} as const satisfies Record<string, Record<TargetMarket, string>>;
export type LogoVariant = keyof typeof TargetMarketLogos;

/** Marks that do not depend on the brand. */
export const LogoPath = {
  /** On studysets that the makers of the app wrote. */
  HAT_DEFAULT: 'assets/logos/hat_default.svg',
  HAT_CONTENT: 'assets/logos/hat_content.svg',
} as const;
