/** What the user chose; stored as it stands here. Light and dark are also the body's class. */
export const ColorTheme = { SYSTEM: 'system-theme', LIGHT: 'light-theme', DARK: 'dark-theme' } as const;
export type ColorTheme = (typeof ColorTheme)[keyof typeof ColorTheme];

/** What a user can choose from, in the order shown. */
export const ColorThemeOptions: readonly { readonly translationKey: string; readonly value: ColorTheme }[] = [
  { translationKey: 'PROFILE.COLOR_THEME.SYSTEM', value: ColorTheme.SYSTEM },
  { translationKey: 'PROFILE.COLOR_THEME.DARK', value: ColorTheme.DARK },
  { translationKey: 'PROFILE.COLOR_THEME.LIGHT', value: ColorTheme.LIGHT },
];
