import type { SupportedLanguage } from './languages';

/** What a user can choose from, in the order shown. */
export const LanguageOptions: readonly { readonly translationKey: string; readonly value: SupportedLanguage }[] = [
  { translationKey: 'PROFILE.LANGUAGE_GERMAN', value: 'de' },
  { translationKey: 'PROFILE.LANGUAGE_ENGLISH_UK', value: 'en-gb' },
  { translationKey: 'PROFILE.LANGUAGE_ENGLISH_US', value: 'en' },
  { translationKey: 'PROFILE.LANGUAGE_SPANISH', value: 'es' },
  { translationKey: 'PROFILE.LANGUAGE_FRENCH', value: 'fr' },
  { translationKey: 'PROFILE.LANGUAGE_ITALIAN', value: 'it' },
  { translationKey: 'PROFILE.LANGUAGE_PORTUGUESE', value: 'pt' },
  { translationKey: 'PROFILE.LANGUAGE_TURKISH', value: 'tr' },
];
