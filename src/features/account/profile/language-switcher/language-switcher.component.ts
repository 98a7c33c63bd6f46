/*
 * Lets the user pick the app's language from a bottom sheet and applies it. The current language
 * comes from TranslationService, and its option serves both as the label of the row and as the
 * preselection in the sheet. A choice takes effect in the app first and is then saved to the
 * user's profile through ProfileUpdateService.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LanguageOptions } from '@/core/i18n/language-options';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';
import { ProfileUpdateService } from '../profile-update.service';

@Component({
  selector: 'app-language-switcher',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="plain-button setting-wrapper" (click)="chooseLanguage()">
      <span class="setting-toggle-text">{{ 'PROFILE.APP_LANGUAGE' | translate }}</span>
      <span class="setting-value">{{ selectedLanguage()?.translationKey ?? '' | translate }}</span>
      <i class="app-icon-chevron-down" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: '../setting-row.css',
})
export class LanguageSwitcherComponent {
  private readonly translationService = inject(TranslationService);
  private readonly selectModalService = inject(SelectModalService);
  private readonly profileUpdateService = inject(ProfileUpdateService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly user = toSignal(inject(UserStoreFacade).user$);

  /**
   * Undefined when no option matches the current language; the row then shows no value and the
   * sheet opens without a preselection.
   */
  protected readonly selectedLanguage = computed(() =>
    LanguageOptions.find(({ value }) => value === this.translationService.currentLanguage),
  );

  protected async chooseLanguage(): Promise<void> {
    const choice = await this.selectModalService.showBottomSheetSelection({
      options: LanguageOptions,
      selectedValue: this.selectedLanguage()?.value,
      cssClass: 'auto-height-modal',
    });
    // Closing the sheet without a choice changes nothing and tracks nothing.
    if (!choice) return;
    // Switched before saving, so the app does not wait for the server to change its texts.
    this.translationService.useLanguage(choice.value);
    this.analyticsService.trackEvent({ action: 'profile_change_language' });
    // Needs no error handling here: update() turns a failure into an alert and null, so the
    // promise that is dropped does not reject for it.
    void this.profileUpdateService.update(new UserUpdateBuilder(this.user()).language(choice.value));
  }
}
