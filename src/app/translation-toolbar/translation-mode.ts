import { Signal, inject, signal } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';

/** Whether translators have turned on their toolbar, from the browser's console. Builds for the stores have none. */
export function translationMode(): Signal<boolean> {
  const loggerService = inject(LoggerService);
  const isOn = signal(false);
  const activateTranslationMode = () => {
    isOn.set(true);
    loggerService.info('Translation Mode has been turned on.');
  };
  if (inject(TranslationService).isTranslationDevToolbarAllowed) Object.assign(window, { activateTranslationMode });
  return isOn;
}
