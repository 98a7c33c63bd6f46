/*
 * Replaces TranslationService in tests with one that gives back the key or the property name as
 * the text, so that a test sees which text was asked for without loading files.
 */
import { Provider } from '@angular/core';
import { of } from 'rxjs';
import { TranslationService } from './translation.service';

/** English, where each text is its own key. */
export function provideTexts(overrides: Partial<TranslationService> = {}): Provider {
  const texts: Partial<TranslationService> = {
    currentLanguage: 'en',
    language$: of({ value: 'en', isPupil: false }),
    translationsReady$: of(true),
    get: (key) => key,
    getLocalizedProperty: (_, name) => name,
    useLanguage: () => undefined,
  };
  // Overrides come last and so win over the defaults.
  return { provide: TranslationService, useValue: { ...texts, ...overrides } };
}
