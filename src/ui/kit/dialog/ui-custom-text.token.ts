import { InjectionToken } from '@angular/core';

/** Texts for the buttons of ready-made dialogs that were opened without any. */
export interface UiCustomTextService {
  readonly uiCustomText: {
    readonly confirmDialog?: { readonly cancel?: string; readonly confirm?: string };
    readonly simpleDialog?: { readonly ok?: string };
  };
}

export const UI_CUSTOM_TEXT_SERVICE = new InjectionToken<UiCustomTextService>('UI_CUSTOM_TEXT_SERVICE');
