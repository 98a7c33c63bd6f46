/*
 * Maps each language to the files that hold its texts and loads one file at a time through a
 * dynamic import. A caller takes the names from languageChain and passes each to the loader behind
 * the token, which tests replace to answer by hand.
 */
import { InjectionToken } from '@angular/core';
import { ObservableInput } from 'rxjs';
import { SupportedLanguage, toSupportedBaseLanguage } from './languages';
import { TranslationTree } from './translation-tree';

export type TranslationFile = SupportedLanguage | 'de-school';

const files: Readonly<Record<TranslationFile, () => Promise<{ texts: TranslationTree }>>> = {
  de: () => import('./texts/de'),
  'de-school': () => import('./texts/de-school'),
  en: () => import('./texts/en'),
  'en-gb': () => import('./texts/en-gb'),
  es: () => import('./texts/es'),
  fr: () => import('./texts/fr'),
  it: () => import('./texts/it'),
  pt: () => import('./texts/pt'),
  tr: () => import('./texts/tr'),
};

/** Fails without a network; may then be asked again. */
export async function loadTexts(file: TranslationFile): Promise<TranslationTree> {
  const { texts } = await files[file]();
  return texts;
}

export const TranslationLoaderToken = new InjectionToken<(file: TranslationFile) => ObservableInput<TranslationTree>>(
  'Translation loader',
  { factory: () => loadTexts },
);

/** The files that make up a language; a second one holds only what it says differently. */
export function languageChain(language: SupportedLanguage, isPupil: boolean): TranslationFile[] {
  const base = toSupportedBaseLanguage(language);
  // The base comes first, so that later files can override it when merged in this order. The Set
  // drops the repeat when a language is its own base: 'de' for a pupil gives de, de-school;
  // 'en-gb' gives en, en-gb, with or without the flag.
  return [...new Set([base, language, ...(isPupil && base === 'de' ? (['de-school'] as const) : [])])];
}
