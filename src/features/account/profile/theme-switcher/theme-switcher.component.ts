/*
 * Shows the chosen color theme as a row and lets the user pick another from a bottom sheet. The
 * store is asked for the theme when the component is created; after that the component keeps the
 * choice itself and passes it on to the store.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ColorThemeOptions } from '@/core/theming/color-theme';
import { ThemingStore } from '@/session/theming.store';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';

@Component({
  selector: 'app-theme-switcher',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="plain-button setting-wrapper" (click)="chooseTheme()">
      <span class="setting-toggle-text">{{ 'PROFILE.COLOR_THEME.TITLE' | translate }}</span>
      <span class="setting-value">{{ currentOption().translationKey | translate }}</span>
      <i class="app-icon-chevron-down" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: '../setting-row.css',
})
export class ThemeSwitcherComponent {
  private readonly themingStore = inject(ThemingStore);
  private readonly selectModalService = inject(SelectModalService);

  /**
   * A theme without an option falls back to the first one, so the row still has a label. The store
   * is read just once here, which is why chooseTheme sets this signal as well.
   */
  protected readonly currentOption = signal(
    ColorThemeOptions.find(({ value }) => value === this.themingStore.getCurrentTheme()) ?? ColorThemeOptions[0]!,
  );

  protected async chooseTheme(): Promise<void> {
    const choice = await this.selectModalService.showBottomSheetSelection({
      options: ColorThemeOptions,
      selectedValue: this.currentOption().value,
      titleTranslationKey: 'PROFILE.COLOR_THEME.TITLE',
      cssClass: 'auto-height-modal',
    });
    if (!choice) return;
    this.currentOption.set(choice);
    this.themingStore.updateCurrentTheme(choice.value);
  }
}
