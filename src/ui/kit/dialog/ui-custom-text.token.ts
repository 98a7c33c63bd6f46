/*
 * Supplies button texts for dialogs through an injection token whose factory builds them from the
 * translation service, so injecting it works without a provider of its own.
 */
import { InjectionToken, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';

/** Texts for the buttons of ready-made dialogs that were opened without any. */
export interface UiCustomTextService {
  readonly uiCustomText: {
    readonly confirmDialog?: { readonly cancel?: string; readonly confirm?: string };
    readonly simpleDialog?: { readonly ok?: string };
  };
}

export const UI_CUSTOM_TEXT_SERVICE = new InjectionToken<UiCustomTextService>('UI_CUSTOM_TEXT_SERVICE', {
  factory: () => {
    const translationService = inject(TranslationService);
    return {
      // Being a getter, it translates again at each read; a plain object would keep the texts from
      // when the factory ran.
      get uiCustomText() {
        return {
          confirmDialog: {
            cancel: translationService.get('GLOBAL.CANCEL'),
            confirm: translationService.get('GLOBAL.CONFIRM'),
          },
          simpleDialog: { ok: translationService.get('GLOBAL.OK') },
        };
      },
    };
  },
});
