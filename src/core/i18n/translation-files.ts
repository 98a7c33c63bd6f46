import { InjectionToken } from '@angular/core';
import { DefaultLanguage, SupportedLanguage, toSupportedBaseLanguage } from './languages';

/** Stands for the language in the path of a translation file. */
export const LanguagePlaceholder = '$LANG$';

/** The file with the texts that belong to no area; left out when nobody provides it. */
export const AppTranslationFilePathToken = new InjectionToken<string>('[I18n] App translation file path');

/** Where two files hold the same key, the later one wins. */
export const FeatureTranslationFiles = [
  'global',
  'onboarding',
  'flashcards',
  'flashcard-creation',
  'studysets',
  'advertisement',
  'ai-generation',
  'ui-components',
  'auth',
  'contextual-tutorial',
  'statistics',
  'documents',
  'studyset-creation',
  'maintopics',
  'library-view',
].map((area) => `assets/${area}/i18n/${LanguagePlaceholder}.json`);

/** Names of the files that make up a language: each fills or overrides what the ones before it hold. */
export function languageChain(language: SupportedLanguage, isPupil: boolean): string[] {
  const base = toSupportedBaseLanguage(language);
  return [...new Set([DefaultLanguage, base, language, ...(isPupil && base === 'de' ? ['de-school'] : [])])];
}
