import { DOCUMENT, Injectable, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { AmplitudeUserProperty, AnalyticsEvent } from '@/core/analytics/analytics-event';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { ColorTheme } from '@/core/theming/color-theme';
import { AnalyticsService } from './analytics.service';

interface ThemingState {
  readonly prefersDarkTheme: boolean;
  readonly userThemeSetting: ColorTheme;
}

/** Light or dark: as the user chose, or as the system is. */
@Injectable({ providedIn: 'root' })
export class ThemingStore extends ComponentStore<ThemingState> {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly body = inject(DOCUMENT).body;

  readonly prefersDarkTheme$ = this.select((state) => state.prefersDarkTheme);
  readonly darkThemeActive$ = this.select(
    ({ prefersDarkTheme, userThemeSetting }) =>
      userThemeSetting === ColorTheme.DARK || (prefersDarkTheme && userThemeSetting !== ColorTheme.LIGHT),
  );

  constructor() {
    // Some web views and the unit tests have no media queries
    const darkPreference = window.matchMedia?.('(prefers-color-scheme: dark)');
    super({ prefersDarkTheme: !!darkPreference?.matches, userThemeSetting: ColorTheme.SYSTEM });

    darkPreference?.addEventListener('change', ({ matches: prefersDarkTheme }) => {
      this.sendColorThemeChangeAnalyticsEvent(this.getCurrentTheme(), prefersDarkTheme);
      this.patchState({ prefersDarkTheme });
    });
    this.prefersDarkTheme$.subscribe((prefersDarkTheme) => {
      this.analyticsService.setAmplitudeUserProperty(
        AmplitudeUserProperty.DARK_THEME_PREFERENCE_MOBILE,
        prefersDarkTheme,
      );
      this.updateColorThemeAmplitudeUserProperty();
    });
  }

  /** Shows the stored theme. */
  init(): void {
    const theme = this.getCurrentTheme();
    this.body.classList.remove(ColorTheme.DARK, ColorTheme.LIGHT);
    // Without a class the styles follow the system
    if (theme === ColorTheme.DARK || theme === ColorTheme.LIGHT) this.body.classList.add(theme);
    this.patchState({ userThemeSetting: theme });
  }

  /** Makes the page's styles follow the theme where its HTML does not ask for that yet. */
  enableTheming(): this {
    this.body.classList.add('theming-enabled');
    return this;
  }

  updateCurrentTheme(theme: ColorTheme): void {
    // Before the new theme is stored: the event also names the old one
    this.sendColorThemeChangeAnalyticsEvent(theme, this.get().prefersDarkTheme);
    this.updateColorThemeAmplitudeUserProperty(theme);
    this.browserStorageService.setItemLocalStorage(AppStorageKey.COLOR_THEME_SETTING_KEY, theme);
    this.init();
  }

  getCurrentTheme(): ColorTheme {
    return this.browserStorageService.getItemLocalStorage(AppStorageKey.COLOR_THEME_SETTING_KEY) ?? ColorTheme.SYSTEM;
  }

  sendColorThemeChangeAnalyticsEvent(newTheme: ColorTheme, prefersDarkTheme: boolean): void {
    this.analyticsService.trackEvent({
      action: AnalyticsEvent.COLOR_THEME_CHANGE,
      properties: {
        previousTheme: explicitName(this.getCurrentTheme(), this.get().prefersDarkTheme),
        newTheme: explicitName(newTheme, prefersDarkTheme),
      },
    });
  }

  updateColorThemeAmplitudeUserProperty(theme = this.getCurrentTheme()): void {
    this.analyticsService.setAmplitudeUserProperty(
      AmplitudeUserProperty.COLOR_THEME,
      explicitName(theme, this.get().prefersDarkTheme),
    );
  }
}

/** For analytics, which wants to know what people see. */
function explicitName(theme: ColorTheme, prefersDarkTheme: boolean): string {
  if (theme !== ColorTheme.SYSTEM) return theme;
  return prefersDarkTheme ? 'dark-system-theme' : 'light-system-theme';
}
