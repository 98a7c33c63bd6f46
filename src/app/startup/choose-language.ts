import { inject } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { DefaultLanguage } from '@/core/i18n/languages';
import { TranslationService } from '@/core/i18n/translation.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from '@/session/analytics.service';

/**
 * Takes the system's language when nobody has ever logged in here. Later starts speak the language of the last time, as
 * the texts do by themselves, and a user's own comes with the user.
 */
export function chooseLanguage(): void {
  const { ALREADY_USED_SYSTEM_LOCALE } = AppStorageKey;
  if (inject(AuthStore).isUserLoggedIn || localStorage.getItem(ALREADY_USED_SYSTEM_LOCALE)) return;
  const isE2e = inject(EnvironmentBase).name === 'E2E';
  const language = isE2e ? DefaultLanguage : navigator.language;
  if (language) {
    inject(LoggerService).info('found system language:', language);
    inject(AnalyticsService).trackSingularEvent('detected_browser_language', { language });
    localStorage.setItem(ALREADY_USED_SYSTEM_LOCALE, 'true');
  }
  inject(TranslationService).useLanguage(language || DefaultLanguage);
}
